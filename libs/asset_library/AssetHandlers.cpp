/*
 * Serves assets by name and caches them with a reference count. The base class holds the cache,
 * the counting and a queue of asynchronous requests, while derived handlers say by Find how a name
 * is spelled in their source. LoadAsset answers from the cache or loads, registers and counts at
 * once; LoadAssetAsync queues what it can't answer at once, and a single routine, UpdateAsync,
 * works through the queue in order. A bundle gets a new source name whenever it's set or dropped,
 * by which a load in progress notices that its bundle has changed.
 */
#include "libs/asset_library/AssetHandlers.h"

#include <filesystem>

#include "libs/asset_library/AssetSetting.h"
#include "libs/asset_library/Constants.h"
#include "libs/asset_library/IOHelper.h"
#include "libs/asset_library/Messages.h"
#include "platform/text/Text.h"
#include "platform/time/Clock.h"

using namespace platform;

// Tries the name as given, then without its extension: "sword.png" first, then "sword". An empty
// result means that the source has neither.
std::string BaseAssetHandler::OwnName(std::string_view name) const {
    std::string own = Find(name);
    return own.empty() ? Find(std::filesystem::path(name).replace_extension().string()) : own;
}

// An empty name is refused with the caller's own message; a name that isn't cached just gives
// null.
BaseAssetHandler::CachingAsset* BaseAssetHandler::GetCachingAsset(std::string_view name, const Refusal& noName) {
    if (name.empty()) return Refuse(noName, HandlerName);
    return mCachedAssets.Find(name);
}

bool BaseAssetHandler::IsAssetLoaded(std::string_view name) { return GetCachingAsset(name, kNoNameToFind); }

std::vector<AssetRef<>> BaseAssetHandler::AllAssets() const {
    std::vector<AssetRef<>> all;
    for (const auto& [name, cached] : mCachedAssets) all.push_back(cached.asset);
    return all;
}

void BaseAssetHandler::Optimize() {
    if (mCachedAssets.IsEmpty()) return;
    mCachedAssetNames.clear();
    for (const auto& [name, cached] : mCachedAssets) mCachedAssetNames.push_back(name);
}

// ---- loading

AssetRef<> BaseAssetHandler::GetAsset(std::string_view name) {
    const CachingAsset* cached = mCachedAssets.Find(name);
    // Each hit counts as a use and renews the time of last use, so whoever takes an asset here has
    // to give it back by DecreaseRefCount or Unload.
    if (cached) IncreaseRefCount(name, 1);
    return cached ? cached->asset : nullptr;
}

AssetRef<> BaseAssetHandler::LoadAsset(std::string_view name, std::string_view extension) {
    if (AssetRef<> cached = GetAsset(name)) return cached;
    if (!IsHandlerLoaded()) return Refuse(refusals.notLoaded, HandlerName, name);
    const std::string own = OwnName(name);
    AssetRef<> asset = own.empty() ? nullptr : Assets::Load(mSource, own);
    // An asset of another type than the extension stands for becomes null and is reported as not
    // found.
    asset = AssetType::GetTypeWithExtension(extension).as(asset);
    if (!asset) return Refuse(refusals.notFound, HandlerName, name);
    // Has to come before the count, which works only on what is cached.
    RegisterLoadedAsset(name, asset);
    IncreaseRefCount(name, 1);
    return asset;
}

Task<AssetRef<>> BaseAssetHandler::LoadSoon(std::string name, std::string extension) {
    // Keeps the handler alive while the load is awaited.
    const auto self = shared_from_this();
    // The source is copied for a comparison after the wait, as SetSource may have renamed mSource
    // by then.
    const std::string own = OwnName(name), source = mSource;
    AssetRef<> asset;
    if (IsHandlerLoaded() && !own.empty()) asset = co_await Assets::LoadSoon(source, own);
    // Its bundle may have been unloaded meanwhile.
    asset = source == mSource ? AssetType::GetTypeWithExtension(extension).as(asset) : nullptr;
    if (!asset) Refuse(refusals.notFound, HandlerName, name);
    co_return asset;
}

void BaseAssetHandler::RegisterLoadedAsset(std::string_view name, AssetRef<> asset) {
    // Only new names are counted. Registering a known one replaces its asset and leaves its
    // reference count alone.
    if (!mCachedAssets.Contains(name)) ++mLoadedAssetCount;
    mCachedAssets[name].asset = std::move(asset);
}

bool BaseAssetHandler::LoadAssetAsync(AssetLoadedCallback callback, std::string_view name, std::string_view extension) {
    // After any of these refusals the callback isn't called; the false result is the only answer.
    if (!callback.IsAlive()) return Refuse(refusals.noCallback);
    if (name.empty()) return Refuse(refusals.noName);
    if (!mMainLoop) return Refuse(kNoMainLoop);
    const auto self = shared_from_this();  // the callback may end it
    // The cache answers at once only if nobody is waiting; otherwise this request would overtake
    // earlier ones. GetAsset isn't even called then, so no use is counted too early.
    if (const AssetRef<> cached = mRequestedAssets.empty() ? GetAsset(name) : nullptr) {
        callback(HandlerName, name, extension, cached);
        return true;
    }
    mRequestedAssets.push_back({std::string(name), std::string(extension), std::move(callback)});
    Resume();
    return true;
}

void BaseAssetHandler::AttachMainLoop(Component* mono) {
    mMainLoop = mono;
    Resume();
}
void BaseAssetHandler::Resume() {
    // Starts a routine only if none is running, so requests are never worked on by two at once.
    if (mMainLoop && !mRequestedAssets.empty() && !mLoader.IsRunning()) mLoader = mMainLoop->Run(UpdateAsync());
}

Routine BaseAssetHandler::UpdateAsync() {
    const auto self = shared_from_this();
    co_await NextFrame();
    while (!mRequestedAssets.empty()) {
        if (!IsHandlerLoaded()) {
            // The request stays in the queue and is tried again until the handler has loaded.
            // Destroy ends the wait by emptying the queue.
            co_await Seconds(0.07);
            continue;
        }
        // Name and extension are copied and the request stays at the front during the load, so
        // that Destroy can still answer it.
        const std::string name = mRequestedAssets.front().name, extension = mRequestedAssets.front().extension;
        AssetRef<> asset = GetAsset(name);
        const bool isNew = !asset;
        if (isNew) asset = co_await LoadSoon(name, extension);
        if (mRequestedAssets.empty()) break;  // answered already, for the handler goes
        const AsyncAssetRequest request = std::move(mRequestedAssets.front());
        mRequestedAssets.pop_front();
        request.callback(HandlerName, name, extension, asset);
        if (!asset)
            Refuse(kNothingCame, HandlerName, name);
        else if (isNew)
            RegisterLoadedAsset(name, asset);
    }
}

// Whoever asks from now on gets what the new source has. What it lacks stays as it was.
void BaseAssetHandler::ReadAnew() {
    // Only the asset is exchanged; reference counts and times stay, as the users of the old one
    // still have to give it back.
    for (auto& [name, cached] : mCachedAssets) {
        const std::string own = OwnName(name);
        if (AssetRef<> asset = own.empty() ? nullptr : Assets::Load(mSource, own)) cached.asset = std::move(asset);
    }
}

// LoadAsset adds one use. With a list of names it's taken back, so a fresh asset goes from 1 to 0
// and can be dropped when idle; without a list it stays at 1.
void BaseAssetHandler::LoadListed(const std::string& name) {
    // Who lists what to load doesn't use it yet.
    if (LoadAsset(name) && !mAssetNamesToLoad.empty()) DecreaseRefCount(name, 1);
}

void BaseAssetHandler::LoadAllAssets() {
    for (const std::string& name : NamesToLoad()) LoadListed(name);
}

Routine BaseAssetHandler::LoadAllAssetsAsync() {
    const auto self = shared_from_this();
    int loaded = 0;
    for (const std::string& name : NamesToLoad()) {
        LoadListed(name);
        // Spreads the work over frames: it pauses after the 1st, 5th, 9th asset and so on.
        if (loaded++ % 4 == 0) co_await NextFrame();
    }
}

// ---- counting

int BaseAssetHandler::IncreaseRefCount(std::string_view name, int count) {
    CachingAsset* cached = GetCachingAsset(name, kNoNameToIncrease);
    if (!cached) return -1;
    // Only taking renews the time, not giving back, so idle time runs from the last taking.
    cached->lastRefTime = Clock::Time();
    return cached->refCount += count;
}

int BaseAssetHandler::DecreaseRefCount(std::string_view name, int count) {
    CachingAsset* cached = GetCachingAsset(name, kNoNameToDecrease);
    // -1 means that there was nothing to take off. Otherwise the count stops at 0: 2 less 5 gives
    // 0.
    if (!cached || cached->refCount <= 0) return -1;
    return cached->refCount = std::max(0, cached->refCount - count);
}

int BaseAssetHandler::GetRefCount(std::string_view name) {
    // -1 for an empty name differs from the 0 of a name that isn't cached.
    if (name.empty()) return Refuse(kNoNameToCount, HandlerName), -1;
    const CachingAsset* cached = mCachedAssets.Find(name);
    return cached ? cached->refCount : 0;
}

void BaseAssetHandler::ResetRefCount() {
    for (auto& [name, cached] : mCachedAssets) cached.refCount = 0;
}

bool BaseAssetHandler::Unload(std::string_view name) {
    // Gives back one use and removes the asset only when none is left: from 2 it goes to 1 and
    // stays, from 1 it goes to 0 and is removed. An asset already at 0 gives -1 and is removed
    // too.
    if (DecreaseRefCount(name, 1) > 0) return false;
    mCachedAssets.Remove(name);
    return true;
}

void BaseAssetHandler::Initialize() {
    mCachedAssets.Clear();
    mLoadedAssetCount = mReleasedAssetCount = 0;
}

void BaseAssetHandler::Destroy() {
    // A callback below may let go of the last other reference to the handler.
    const auto self = shared_from_this();
    // Has to come before UnloadAll, which a bundle's handler ignores while it's persistent.
    IsPersistentHandler = false;
    UnloadAll();
    // The queue is emptied before the first callback, so UpdateAsync finds nothing left to answer,
    // and requests made by a callback don't get into this loop.
    for (const AsyncAssetRequest& request : std::exchange(mRequestedAssets, {}))
        request.callback(HandlerName, request.name, request.extension, nullptr);
}

// ---- a bundle

AssetBundleHandler::AssetBundleHandler(std::string_view assetBundleName)
    : BaseAssetHandler(LowerCase(assetBundleName), kOfBundles), mBundleName(assetBundleName) {}

std::string AssetBundleHandler::GetAssetBundlePath(std::string_view assetBundleName) {
    if (assetBundleName.empty()) return Refuse(kNoBundleForPath);
    return RootPath + "/" + std::string(assetBundleName) + std::string(CommonRuntimeConstants::AssetBundleExtension);
}

std::vector<std::string> AssetBundleHandler::FindAllAssetBundlePathes() {
    return IOHelper::FindFilePathWithExtension(RootPath, CommonRuntimeConstants::AssetBundleExtension);
}

// Uses the bundle's name as it was given, since HandlerName is in lower case and may not match the
// file.
void AssetBundleHandler::LoadHandler() { SetAssetBundle(Bundle::Open(GetAssetBundlePath(mBundleName))); }

void AssetBundleHandler::SetAssetBundle(std::shared_ptr<const Bundle> assetBundle) {
    // Refused before anything changes, so the present bundle and its names stay.
    if (!assetBundle) return void(Refuse(kNoBundleToSet, HandlerName));
    mAssetNames.Clear();
    // Maps the lower-case name to the bundle's own spelling. ReadAnew needs both these names and
    // the new source, so it comes last.
    for (const std::string_view name : assetBundle->AssetNames()) mAssetNames.Add(LowerCase(name), name);
    SetSource(std::move(assetBundle));
    ReadAnew();
}

void AssetBundleHandler::SetSource(std::shared_ptr<const Bundle> assetBundle) {
    static int count = 0;
    // The old bundle has to be unmounted while mSource still holds its name.
    if (mAssetBundle) Assets::Unmount(mSource);
    mAssetBundle = std::move(assetBundle);
    // The counter is shared by all handlers and never goes back, so a bundle mounted again
    // becomes, say, "hero#2" after "hero#1". The name changes for a null bundle too.
    mSource = HandlerName + "#" + std::to_string(++count);
    if (mAssetBundle) Assets::Mount(mSource, mAssetBundle);
}

std::string AssetBundleHandler::Find(std::string_view name) const {
    // Looks only at what follows the last slash: "UI/Icons/Sword" becomes "sword". Without a
    // slash, rfind gives npos, and adding 1 wraps it to 0, so the whole name is used.
    return mAssetNames.Get(LowerCase(name.substr(name.rfind('/') + 1)));
}

std::vector<std::string> AssetBundleHandler::GetAllScenePaths() const {
    if (!mAssetBundle) return Refuse(kNoBundleForScenes, HandlerName);
    return mAssetBundle->ScenePaths();
}

std::vector<std::string> AssetBundleHandler::NamesToLoad() {
    // An open bundle with anything in its cache is taken as loaded already, so there is nothing
    // left to do.
    if (mAssetBundle && !mCachedAssets.IsEmpty()) return {};
    if (!mAssetBundle) LoadHandler();
    if (!mAssetBundle) return Refuse(kNoBundleToLoadAll);
    // An explicit list goes before the bundle's full contents.
    if (!mAssetNamesToLoad.empty()) return mAssetNamesToLoad;
    std::vector<std::string> all;
    for (const auto& [name, own] : mAssetNames) all.push_back(name);
    return all;
}

bool AssetBundleHandler::Unload(std::string_view name) {
    // Persistence is asked first, so that a refused call doesn't take off a use.
    if (IsPersistentHandler || !BaseAssetHandler::Unload(name)) return false;
    ++mReleasedAssetCount;
    return true;
}

void AssetBundleHandler::UnloadAll() {
    if (IsPersistentHandler) return;
    Initialize();
    if (!mAssetBundle) Refuse(kNoBundleToUnload, HandlerName);
    SetSource(nullptr);
}

void AssetBundleHandler::CheckAndUnloadUnusedAsset() {
    for (const auto& [name, cached] : mCachedAssets)
        if (cached.refCount < 1 && Clock::Time() - cached.lastRefTime >= MaxTimeToUnload) {
            // Drops at most one asset per call and then returns, because the removal changes the
            // map being walked. The name is copied, as it belongs to the entry that goes.
            Unload(std::string(name));
            return;
        }
}

// ---- what is no bundle

InternalResourceHandler::InternalResourceHandler() : BaseAssetHandler(DefaultHandlerName, kOfResources) {}
std::string InternalResourceHandler::Find(std::string_view name) const {
    // The name serves as it is if Assets has it. An empty result makes OwnName try again without
    // the extension.
    return Assets::Has({}, name) ? std::string(name) : std::string();
}

AssetDatabaseHandler::AssetDatabaseHandler() : BaseAssetHandler(DefaultHandlerName, kOfDatabase) {}
// Removes the entry at once, without asking the reference count.
bool AssetDatabaseHandler::Unload(std::string_view name) { return mCachedAssets.Remove(LowerCase(name)); }
