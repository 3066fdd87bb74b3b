#include <filesystem>

#include "core/GameCoreSetting.h"
#include "libs/asset_library/Messages.h"
#include "libs/asset_library/UniversalAssetManager.h"
#include "libs/bundles/BundleCache.h"
#include "platform/scene/Answer.h"
#include "platform/text/Text.h"

using platform::Work;

static constexpr const char kNoBundle[] = "it is no bundle";

void UniversalAssetManager::SetUri(std::string_view uri) {
    if (uri.ends_with('/') || uri.ends_with('\\')) uri.remove_suffix(1);
    AssetBundleHandler::RootPath = uri;
}

std::string UniversalAssetManager::GetUri() {
    return AssetBundleHandler::RootPath + "/" + GameCoreSetting::instance()->BundleFolder;
}

UniversalAssetManager::Download UniversalAssetManager::RequestToLoadAssetBundle(std::string_view assetBundleName,
                                                                                bool unloadAsset) {
    for (const Download& known : assetBundleLoadRequests)
        if (known->assetBundleName == assetBundleName) {
            known->UnloadAsset &= unloadAsset;
            return known;
        }
    const auto download = std::make_shared<AssetBundleLoadingAsyncOperation>();
    download->assetBundleName = assetBundleName;
    download->uri = GetAssetbundleUrl(assetBundleName) + "/" + download->assetBundleName;
    download->UnloadAsset = unloadAsset;
    assetBundleLoadRequests.push_back(download);
    Resume();
    return download;
}

platform::Routine UniversalAssetManager::LoadAssetBundleAsync() {
    co_await platform::NextFrame();
    while (!assetBundleLoadRequests.empty()) {
        if (!mIsCoroutineRunning || assetBundleManifest.IsEmpty()) {
            co_await platform::Seconds(0.1);
            continue;
        }
        const Download download = assetBundleLoadRequests.front();
        const std::string& name = download->assetBundleName;
        for (int retries = assetBundleManifest.Contains(name) ? MaxRetryCount : 0; retries >= 0; --retries) {
            download->error.clear();
            if (auto bundle = co_await Fetch(*download)) {
                InitializeHandler(name, std::move(bundle));
                if (download->UnloadAsset) Unload(name);
                break;
            }
            if (download->error == kNoBundle)
                Refuse(kNoBundleCame, name, retries);
            else
                Refuse(kDownloadFailed, download->error, name, retries);
        }
        assetBundleLoadRequests.pop_front();
        download->done.Give();
    }
}

// What the cache has is up to date: its files are named after what is in them.
platform::Task<std::shared_ptr<const Bundle>> UniversalAssetManager::Fetch(AssetBundleLoadingAsyncOperation& download) {
    const std::string hash = assetBundleManifest.Get(download.assetBundleName);
    const std::string path = BundleCache::PathOf(hash), part = path + ".part";
    if (hash.empty()) {
        download.error = "the manifest doesn't have it";
        co_return nullptr;
    }
    if (!co_await Work([hash] { return BundleCache::Has(hash); })) {
        // One may still be under way, from before another component took over.
        if (!download.mWebRequest)
            download.mWebRequest = platform::Http::Send({.address = download.uri, .toFile = part});
        const platform::HttpReply reply = co_await *download.mWebRequest;
        download.mWebRequest.reset();
        download.error = reply.error;
        if (!reply.IsGood()) co_return nullptr;
        if (!co_await Work([part, hash] { return BundleCache::Accept(part, hash); })) {
            download.error = "its content isn't what the manifest says";
            co_return nullptr;
        }
    }
    auto bundle = co_await Work([path] { return Bundle::Open(path); });
    if (!bundle) download.error = kNoBundle;
    co_return bundle;
}

platform::Task<std::optional<std::string>> UniversalAssetManager::GetScenePath(std::string bundleName,
                                                                               std::string scene) {
    for (bool isFetched = false;; isFetched = true) {
        const auto handler = std::dynamic_pointer_cast<AssetBundleHandler>(LookupResourceHandler(bundleName));
        const std::vector<std::string> paths = handler ? handler->GetAllScenePaths() : std::vector<std::string>();
        for (const std::string& path : paths)
            if (platform::EqualsIgnoringCase(std::filesystem::path(path).stem().string(), scene)) co_return path;
        if (!paths.empty()) co_return "";
        if (isFetched || assetBundleManifest.IsEmpty()) {
            Refuse(kNoScene, bundleName, scene);
            co_return std::nullopt;
        }
        Refuse(handler ? kFetchingForScenes : kFetchingForHandler, bundleName);
        co_await RequestToLoadAssetBundle(bundleName)->done.Wait();
    }
}
