/*
 * Loads assets from mounted bundles, either at once or in turn, and keeps them in two caches: one
 * by file name alone, one by file and bundle. Requests that must wait stand in a queue per layer;
 * a routine for that layer loads one file at a time and then answers all who asked for it. The
 * cache by name comes first on both ways, so a file once loaded from one bundle is also the answer
 * for another bundle that has a file of that name.
 */
#include <algorithm>
#include <cctype>

#include "core/GameDataStore.h"
#include "platform/assets/Assets.h"
#include "platform/assets/ObjectTemplate.h"
#include "platform/base/Log.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/core/GameCoreManager.h"

using platform::Assets;

namespace {

std::string LowerCase(std::string_view text) {
    std::string lower(text);
    // The letters pass as unsigned char, because std::tolower is undefined for negative values
    // other than EOF.
    std::ranges::transform(lower, lower.begin(), [](unsigned char letter) { return char(std::tolower(letter)); });
    return lower;
}

platform::Bind binaryAssets{
    GameDataStore::LoadBinaryAsset, [](std::string_view asset, std::string_view bundle) -> GameDataStore::Bytes {
        auto* assets = GameCoreManager::instance()->GetGameCoreGroupAssetBundle();
        // The answer is null both when there is no bundle group and when the text isn't found.
        auto text = assets ? assets->AssetBundleLoad<platform::TextAsset>(asset, bundle) : nullptr;
        return text ? GameDataStore::Bytes(text, &text->text) : nullptr;
    }};

}  // namespace

void GameCoreGroupAssetBundle::AddBundle(std::string_view name, std::shared_ptr<const Bundle> bundle) {
    // Mounting comes first, as the next line moves the pointer away.
    Assets::Mount(name, bundle);
    m_AssetBundleDic.Set(name, std::move(bundle));
}

// Templates that are put together by code belong to no bundle.
bool GameCoreGroupAssetBundle::CanLoad(std::string_view file, std::string_view bundle) const {
    return m_AssetBundleDic.Contains(bundle) || platform::ObjectTemplate::Named(file);
}

platform::AssetRef<> GameCoreGroupAssetBundle::LoadByFile(std::string_view file, std::string_view bundle) {
    if (!CanLoad(file, bundle)) return nullptr;
    // An entry that holds null doesn't count here, so a direct load tries again after a failure.
    // The bundle has been checked by then but plays no part in the search.
    if (const AssetRef<>* cached = CachedAssetbundleDic.Find(file); cached && *cached) return *cached;
    return CachedAssetbundleDic.Set(file, LoadByFileAndBundle(file, bundle));
}

platform::AssetRef<> GameCoreGroupAssetBundle::LoadByFileAndBundle(std::string_view file, std::string_view bundle) {
    if (!CanLoad(file, bundle)) return nullptr;
    // This refers to the entry in the map, so the load below fills it in place. A load that fails
    // leaves null there, and the next call tries again.
    AssetRef<>& cached = m_CachedAssetbundleDicByBundleNameKey[{std::string(file), std::string(bundle)}];
    if (!cached) cached = Assets::Load(bundle, file);
    return cached;
}

void GameCoreGroupAssetBundle::ReleaseUnusedAssets() {
    // An asset is unused when nobody but the caches holds it. One that stands in both has a count
    // of 2, so a count of 3 means that someone else still has it. Null entries have a count of 0
    // and go as well, which lets them be loaded anew.
    m_CachedAssetbundleDicByBundleNameKey.RemoveIf([this](const auto& key, const AssetRef<>& asset) {
        const AssetRef<>* byFile = CachedAssetbundleDic.Find(key.first);
        // The assets are compared too, since the entry by name may come from another bundle.
        const bool standsInBoth = byFile && *byFile == asset;
        if (asset.use_count() > 1 + standsInBoth) return false;
        if (standsInBoth) CachedAssetbundleDic.Remove(key.first);
        return true;
    });
}

std::string GameCoreGroupAssetBundle::AssetBundleLoadScenePath(std::string_view scene, std::string_view bundle) const {
    const auto* loaded = m_AssetBundleDic.Find(bundle);
    // The name comes back as it was given in a full build, for a bundle that isn't loaded, and
    // when no path matches.
    if (GameCoreSetting::instance()->FULL_BUILD || !loaded) return std::string(scene);
    const std::string wanted = LowerCase(scene);
    for (const std::string& path : (*loaded)->ScenePaths())
        if (LowerCase(path).find(wanted) != path.npos) {
            // Cuts off folders and ending: "harbour" finds "scenes/Harbour_Day.txt" and gives
            // "Harbour_Day". Without a slash, npos + 1 is 0 and the whole path is kept.
            const std::string_view file = std::string_view(path).substr(path.rfind('/') + 1);
            return std::string(file.substr(0, file.rfind('.')));
        }
    return std::string(scene);
}

// ---- in turn

void GameCoreGroupAssetBundle::AssetBundleLoadBySyncNew(std::string_view file, std::string_view bundle,
                                                        std::string_view tag, eAssetAsyncLoadLayer layer, Loaded done,
                                                        platform::Bound<void()> failed) {
    if (file.empty() || bundle.empty())
        platform::Log::Error("Assets", "AssetBundleLoadBySyncNew AssetbundleFileName {} , AssetBundleName {}", file,
                             bundle);
    if (file.empty() || bundle.empty() || !CanLoad(file, bundle)) {
        failed();
        return;
    }
    // An entry that holds null is answered through done with a null asset, not through failed.
    if (const AssetRef<>* cached = CachedAssetbundleDic.Find(file)) {
        // The copy keeps the asset alive even if the callback empties the cache.
        done(tag, file, AssetRef<>(*cached));
        return;
    }
    auto& queue = waiting[int(layer)];
    // Requests for the same file in one layer share an entry, so it is loaded once, from the
    // bundle of the first who asked.
    auto place = std::ranges::find(queue, file, &Waiting::file);
    if (place == queue.end()) place = queue.insert(place, {std::string(file), {}});
    place->requests.push_back({std::string(tag), std::string(bundle), std::move(done), std::move(failed)});
}

// Each layer has a routine of its own, so a slow load in one doesn't hold up the others.
void GameCoreGroupAssetBundle::StartAsseBundleAsyncLoadUpdate() {
    StopRoutine("AssetBundleAsyncLoadUpdate");  // of an earlier attempt
    for (int layer = 0; layer < int(eAssetAsyncLoadLayer::Max); ++layer)
        Run(AssetBundleAsyncLoadUpdate(eAssetAsyncLoadLayer(layer)), "AssetBundleAsyncLoadUpdate");
}

platform::Routine GameCoreGroupAssetBundle::AssetBundleAsyncLoadUpdate(eAssetAsyncLoadLayer layer) {
    auto& queue = waiting[int(layer)];
    // The pause stands in the loop's step, so every continue below waits for a frame too instead
    // of spinning.
    for (;; co_await platform::NextFrame()) {
        if (queue.empty()) continue;
        // These are copies, as the queue can change while the load is awaited.
        const std::string file = queue[0].file, bundle = queue[0].requests[0].bundle;
        // If the bundle has gone since the request was made, nothing is loaded and the requests
        // end in failed.
        if (!CachedAssetbundleDic.Contains(file) && CanLoad(file, bundle)) {
            AssetRef<> loaded = co_await Assets::LoadSoon(bundle, file);
            CachedAssetbundleDic.Add(file, std::move(loaded));
        }
        // More may have asked meanwhile, and callbacks may ask for more.
        const auto place = std::ranges::find(queue, file, &Waiting::file);
        // The queue may have been emptied during the load; then nobody is left to answer.
        if (place == queue.end()) continue;
        // The requests are taken out before the first callback runs, because a callback that asks
        // again may change the queue and make place invalid.
        const std::vector<Request> requests = std::move(place->requests);
        queue.erase(place);
        const AssetRef<> asset = CachedAssetbundleDic.Get(file);
        for (const Request& request : requests)
            if (asset)
                request.done(request.tag, file, asset);
            else
                request.failed();
    }
}
