/*
 * Keeps one handler for each bundle name and passes a call for an asset to the handler that its
 * setting names. Asynchronous requests for what isn't loaded yet wait in queues by priority; one
 * routine on the main loop takes them singly, loads through the handler and calls back. Downloads
 * have a queue and a routine of their own. Both routines start from Resume, so what waits stays
 * put until AttachMainLoop was called, and a bundle needs InitializeHandler before its assets can
 * be asked for.
 */
#include "libs/asset_library/UniversalAssetManager.h"

#include <algorithm>

#include "libs/asset_library/Messages.h"
#include "libs/common/Logger.h"
#include "platform/text/Text.h"

using platform::Routine;

// Both routines work on members of this object, so they have to end before it does.
UniversalAssetManager::~UniversalAssetManager() {
    mAssetLoader.Stop();
    mAssetBundleUploader.Stop();
}

// Handlers that are made later get the component from InitializeHandler. Resume starts what was
// asked for before there was a main loop.
void UniversalAssetManager::AttachMainLoop(platform::Component* mono) {
    mMainLoop = mono;
    for (const auto& [name, handler] : mAssetHandlerContainer) handler->AttachMainLoop(mono);
    Resume();
}

// A routine starts only when it has work and isn't running yet, so a call too many changes nothing
// and two loaders never share mLoading.
void UniversalAssetManager::Resume() {
    if (!mMainLoop) return;
    if (HasRequests() && !mAssetLoader.IsRunning()) mAssetLoader = mMainLoop->Run(UpdateToPendingRequest());
    if (!assetBundleLoadRequests.empty() && !mAssetBundleUploader.IsRunning())
        mAssetBundleUploader = mMainLoop->Run(LoadAssetBundleAsync());
}

// ---- handlers

UniversalAssetManager::Handler UniversalAssetManager::LookupResourceHandler(std::string_view handlerName) const {
    // Finds "Monsters" and "monsters" alike. An empty name doesn't stand for the default handler
    // here, as it does in InitializeHandler.
    return mAssetHandlerContainer.Get(platform::LowerCase(handlerName));
}

UniversalAssetManager::Handler UniversalAssetManager::InitializeHandler(std::string_view handlerName) {
    const std::string name =
        handlerName.empty() ? InternalResourceHandler::DefaultHandlerName : platform::LowerCase(handlerName);
    // For a new name this puts an empty entry into the container, and the branches below fill that
    // very entry through the reference.
    Handler& handler = mAssetHandlerContainer[name];
    if (handler) return handler;
    if (name == InternalResourceHandler::DefaultHandlerName)
        handler = std::make_shared<InternalResourceHandler>();
    else if (name == AssetDatabaseHandler::DefaultHandlerName)
        handler = std::make_shared<AssetDatabaseHandler>();
    else
        handler = std::make_shared<AssetBundleHandler>(handlerName);
    // There may be no main loop yet; AttachMainLoop hands it on to the handlers that are there by
    // then.
    handler->AttachMainLoop(mMainLoop.Get());
    return handler;
}

void UniversalAssetManager::InitializeHandler(std::string_view assetBundleName,
                                              std::shared_ptr<const Bundle> assetBundle) {
    if (!assetBundle) return void(Refuse(kNoBundleToHandle));
    if (assetBundleName.empty()) return void(Refuse(kNoNameToHandle));
    // The cast gives null when the name belongs to a handler of another kind, which can't take a
    // bundle.
    const auto handler = std::dynamic_pointer_cast<AssetBundleHandler>(InitializeHandler(assetBundleName));
    if (!handler) return void(Refuse(kNoBundleHandler, assetBundleName));
    handler->SetAssetBundle(std::move(assetBundle));
}

void UniversalAssetManager::DeleteAssetHandler(std::string_view handlerName) {
    // This copy keeps the handler alive after the container has let go of it, so Destroy can still
    // run.
    const Handler handler = LookupResourceHandler(handlerName);
    if (!handler) return;
    mAssetHandlerContainer.Remove(handler->HandlerName);
    handler->Destroy();
}

void UniversalAssetManager::SetPersistentHandler(std::string_view handlerName, bool isPersistent) {
    if (handlerName.empty()) return void(Refuse(kNoNameToKeep));
    const Handler handler = LookupResourceHandler(handlerName);
    if (!handler) return void(Refuse(kNoHandlerToKeep, handlerName));
    handler->IsPersistentHandler = isPersistent;
}

// The list isn't renewed when handlers come or go. The reference holds until the next Optimize or
// Destroy, which throw the list away.
const std::vector<std::string>& UniversalAssetManager::AllBundleNames() {
    if (!mAllBundleNames) Optimize();
    return *mAllBundleNames;
}
void UniversalAssetManager::Optimize() {
    mAllBundleNames.emplace();
    for (const auto& [name, handler] : mAssetHandlerContainer) {
        mAllBundleNames->push_back(name);
        handler->Optimize();
    }
}

// ---- assets

UniversalAssetManager::Handler UniversalAssetManager::HandlerOf(const AssetSetting& setting,
                                                                const AssetRefusals& refusals) const {
    // Takes the names as they are, so a caller that wants them normalized does that first. Each
    // caller brings its own set of messages, and gets null after a refusal.
    const std::string &bundle = setting.AssetBundleName, &asset = setting.AssetName;
    if (bundle.empty()) return Refuse(refusals.noBundleName);
    if (asset.empty()) return Refuse(refusals.noAssetName, bundle);
    Handler handler = LookupResourceHandler(bundle);
    // No return is needed here: the handler is already the null that the caller tests for.
    if (!handler) Refuse(refusals.noHandler, bundle, asset);
    return handler;
}

platform::AssetRef<> UniversalAssetManager::GetAsset(const AssetSetting& setting) {
    const AssetSetting fixed = ResourceHelper::FixNaming(setting);
    const Handler handler = HandlerOf(fixed, kGetAsset);
    if (!handler) return nullptr;
    AssetRef<> asset = handler->LoadAsset(fixed.AssetName, fixed.AssetExtension);
    if (!asset) Refuse(kNoAsset, fixed.AssetBundleName, fixed.AssetName);
    return asset;
}

bool UniversalAssetManager::GetAssetAsync(AssetLoadedCallback callback, const AssetSetting& setting,
                                          LoadingRequestPriorityLevel priorityLevel) {
    if (!callback.IsAlive()) return Refuse(kNoCallback);
    // The cast turns a negative level into a huge number, so one comparison covers both ends: 0 to
    // 6 pass, 7 and -1 are refused.
    if (size_t(priorityLevel) >= std::size(mRequests)) return Refuse(kNoPriority, int(priorityLevel));
    AssetSetting fixed = ResourceHelper::FixNaming(setting);
    const Handler handler = HandlerOf(fixed, kGetAssetAsync);
    if (!handler) return false;
    // The callback runs inside this call, before the caller sees the result.
    if (handler->IsAssetLoaded(fixed.AssetName)) {
        callback(fixed.AssetBundleName, fixed.AssetName, fixed.AssetExtension, nullptr);
        return true;
    }
    // The request goes in first, because Resume starts the loader only if it finds one. The result
    // true means that it was accepted, not that the asset will load.
    mRequests[size_t(priorityLevel)].push_back({std::move(fixed), std::move(callback)});
    Resume();
    return true;
}

// The request being served has left its queue but still counts. If its routine ends halfway,
// Resume can start another that takes it up again.
bool UniversalAssetManager::HasRequests() const {
    return mLoading || std::ranges::any_of(mRequests, [](const auto& queue) { return !queue.empty(); });
}

// Goes from the highest priority down and takes the first request whose bundle is loaded. One
// whose handler is gone is taken as well, so that its callback runs instead of waiting forever.
std::optional<UniversalAssetManager::AssetLoadRequest> UniversalAssetManager::GetAvailableRequest() {
    for (auto& queue : mRequests) {
        const auto found = std::ranges::find_if(queue, [this](const AssetLoadRequest& request) {
            const Handler* handler = mAssetHandlerContainer.Find(request.asset.AssetBundleName);
            return !handler || (*handler)->IsHandlerLoaded();  // nothing comes from one that went
        });
        if (found == queue.end()) continue;
        std::optional<AssetLoadRequest> request = std::move(*found);
        // With A, B, C, D in the queue and only C ready, the list becomes C, D, A, B, and D, A, B
        // once C is erased. Splicing moves the nodes themselves, so found still points at C.
        queue.splice(queue.end(), queue, queue.begin(), found);  // who still waits goes behind the others
        queue.erase(found);
        return request;
    }
    return std::nullopt;
}

// Serves at most one request a frame and ends when none is left; Resume starts it again for the
// next. The callback also runs when the handler is gone or the load gave nothing, so whoever asked
// has to look at what GetAsset returns.
Routine UniversalAssetManager::UpdateToPendingRequest() {
    do {
        co_await platform::NextFrame();
        // StopCoroutine only keeps new requests from being taken; one that is already in mLoading
        // is still finished.
        if (!mLoading && mIsCoroutineRunning) mLoading = GetAvailableRequest();
        // This jumps to the test at the bottom and from there to the wait for the next frame, so a
        // queue in which nothing is ready doesn't spin.
        if (!mLoading) continue;
        // These are copies, since Clear may empty mLoading while the load is awaited.
        const auto [bundle, name, extension, path, type] = mLoading->asset;
        // Holding the handler keeps it alive through the wait, even if it is deleted meanwhile.
        const Handler handler = LookupResourceHandler(bundle);
        // An earlier request may have brought the same asset while this one stood in the queue.
        if (handler && !handler->IsAssetLoaded(name))
            if (AssetRef<> asset = co_await handler->LoadSoon(name, extension))
                handler->RegisterLoadedAsset(name, asset);
        // Unless it was cleared meanwhile.
        if (const auto request = std::exchange(mLoading, std::nullopt))
            request->callback(bundle, name, extension, nullptr);
    } while (HasRequests());
}

void UniversalAssetManager::ReleaseAsset(const AssetSetting& setting, int count) {
    const AssetSetting fixed = ResourceHelper::FixNaming(setting);
    const Handler handler = HandlerOf(fixed, kReleaseAsset);
    // Without a handler, or with a count of zero or less, nothing happens.
    for (int i = 0; handler && i < count; ++i) {
        handler->Unload(fixed.AssetName);
        const int loaded = handler->LoadedAssetCount(), released = handler->ReleasedAssetCount();
        Logger::Message(platform::Format("[ReleaseAsset] {0}:{1}, LoadedAsset:{2}, ReleasedAsset:{3}, refCount:{4}",
                                         handler->HandlerName, fixed.AssetName, loaded, released,
                                         handler->GetRefCount(fixed.AssetName)));
        // With three assets loaded, the handler lets go of everything when the released count
        // reaches 3. The first test keeps a handler with nothing loaded, 0 and 0, out of this.
        if (loaded > 0 && loaded == released) handler->UnloadAll();
    }
}

bool UniversalAssetManager::IsAssetBundleLoaded(std::string_view assetBundleName) const {
    if (assetBundleName.empty()) return Refuse(kNoNameToAskFor);
    const Handler handler = LookupResourceHandler(assetBundleName);
    return handler && handler->IsHandlerLoaded();
}

bool UniversalAssetManager::IsAssetCached(const AssetSetting& setting) const {
    const AssetSetting fixed = ResourceHelper::FixNaming(setting);
    // The first test has to come first: it proves that there is a handler, so the second lookup
    // can't give null.
    return IsAssetBundleLoaded(fixed.AssetBundleName) &&
           LookupResourceHandler(fixed.AssetBundleName)->IsAssetLoaded(fixed.AssetName);
}

bool UniversalAssetManager::HasAsset(const AssetSetting& setting) const {
    const Handler handler = HandlerOf(setting, kHasAsset);
    return handler && handler->HasAsset(setting.AssetName);
}

// A refused setting gives 0 too, the same as an asset that nobody uses.
int UniversalAssetManager::GetRefCount(const AssetSetting& setting) const {
    const AssetSetting fixed = ResourceHelper::FixNaming(setting);
    const Handler handler = HandlerOf(fixed, kGetRefCount);
    return handler ? handler->GetRefCount(fixed.AssetName) : 0;
}

void UniversalAssetManager::ResetRefCount() {
    for (const auto& [name, handler] : mAssetHandlerContainer) handler->ResetRefCount();
}

// ---- all of a bundle

void UniversalAssetManager::AddAssetPathToLoad(const AssetSetting& setting) {
    if (const Handler handler = HandlerOf(setting, kAddAssetPathToLoad)) handler->AddAssetPathToLoad(setting.AssetName);
}

// Only the first slash divides: "monsters/wolf/grey" gives the bundle "monsters" and the asset
// "wolf/grey". An empty half, as in "/wolf", passes here and is refused by HandlerOf later.
AssetSetting UniversalAssetManager::SplitResourcePath(std::string_view resourcePath) {
    const size_t slash = resourcePath.find('/');
    if (slash == resourcePath.npos) return Refuse(kNoResourcePath, resourcePath);
    return {std::string(resourcePath.substr(0, slash)), std::string(resourcePath.substr(slash + 1))};
}

void UniversalAssetManager::LoadAllAssets() {
    for (const auto& [name, handler] : mAssetHandlerContainer) handler->LoadAllAssets();
}

void UniversalAssetManager::LoadAllAssets(std::string_view bundleName) {
    if (bundleName.empty()) return void(Refuse(kNoNameToLoadAll));
    const Handler handler = LookupResourceHandler(bundleName);
    if (!handler) return;
    handler->Initialize();
    handler->LoadAllAssets();
}

std::vector<platform::AssetRef<>> UniversalAssetManager::GetAllAssets(std::string_view bundleName) const {
    if (bundleName.empty()) return Refuse(kNoNameToGetAll);
    const Handler handler = LookupResourceHandler(bundleName);
    return handler ? handler->AllAssets() : std::vector<AssetRef<>>();
}

// ---- forgetting

void UniversalAssetManager::Unload(std::string_view handlerName) {
    const Handler handler = LookupResourceHandler(handlerName);
    if (!handler) return void(Refuse(kNoHandlerToUnload, handlerName));
    handler->UnloadAll();
}

void UniversalAssetManager::UnloadAll() {
    // The requests go first, or the loader would fetch again what is unloaded here.
    Clear();
    for (const auto& [name, handler] : mAssetHandlerContainer)
        if (handler->LoadedAssetCount() > 0) handler->UnloadAll();
}

// Callbacks of dropped requests never run. Emptying mLoading tells a load that is under way the
// same when it comes back.
void UniversalAssetManager::Clear() {
    for (auto& queue : mRequests) queue.clear();
    mLoading.reset();
}

void UniversalAssetManager::ClearAll() {
    for (const auto& [name, handler] : mAssetHandlerContainer)
        if (handler->LoadedAssetCount() > 0) handler->UnloadAll();
    // Requests that still wait find no handler after this, so the loader takes them and just calls
    // back. Refresh avoids that by calling Clear first.
    mAssetHandlerContainer.Clear();
}
void UniversalAssetManager::Refresh() {
    Clear();
    ClearAll();
    // This also ends the effect of an earlier StopCoroutine.
    Initialize();
}

void UniversalAssetManager::Destroy() {
    Clear();
    // The list may be older than some handlers, so it is made anew. The loop goes over these names
    // because DeleteAssetHandler changes the container itself.
    Optimize();
    for (const std::string& name : AllBundleNames()) DeleteAssetHandler(name);
    mAllBundleNames.reset();
    assetBundleManifest.Clear();
    AssetbundleUrlDic.Clear();
    mAssetBundleUploader.Stop();
    // The queue is emptied before anybody is woken, so a download requested in answer lands in the
    // new queue and not in the one being walked.
    for (const Download& download : std::exchange(assetBundleLoadRequests, {})) {
        if (download->mWebRequest) download->mWebRequest->Cancel();
        // The error is set before the signal, so those who wait on it find the reason when they
        // wake.
        download->error = "nobody wants it any more";
        download->done.Give();
    }
}

Routine UniversalAssetManager::UnloadUnusedAssetAsync() {
    // The first check comes at once and the wait after each. The loop has no end of its own, so
    // the owner has to stop it.
    for (;; co_await platform::Seconds(1))
        for (const auto& [name, handler] : Instance()->mAssetHandlerContainer) handler->CheckAndUnloadUnusedAsset();
}
