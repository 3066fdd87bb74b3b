#pragma once
#include <list>

#include "libs/asset_library/AssetHandlers.h"
#include "libs/asset_library/AssetSetting.h"
#include "libs/bundles/BundleManifest.h"
#include "libs/common/Singletons.h"
#include "platform/http/Http.h"
#include "platform/scene/Signal.h"

struct AssetRefusals;

enum class LoadingRequestPriorityLevel : int32_t { HIGHEST, HIGHER, HIGH, MIDDLE, LOW, LOWER, LOWEST };

// A bundle that is on its way: `co_await download->done.Wait();`
struct AssetBundleLoadingAsyncOperation {
    std::string assetBundleName, uri;
    bool UnloadAsset = false;  // it is only fetched, for later
    platform::Signal done;
    std::string error;  // of the last attempt; empty once it is here
    std::optional<platform::HttpCall> mWebRequest;
    float progress() const { return done.IsGiven() ? 1 : mWebRequest ? mWebRequest->Progress() : 0; }
};

// All assets that the library has loaded, by the names of their bundles, in any case. It counts who uses each; a bundle
// goes with the last use of its assets.
//
//     manager->AttachMainLoop(this);
//     manager->InitializeHandler("monsters");  // from now on its assets can be asked for
//     manager->RequestToLoadAssetBundle("monsters");
//     manager->GetAssetAsync({this, [=](auto...) { Show(manager->GetAsset(wolf)); }}, wolf);
//     ...
//     manager->ReleaseAsset(wolf);
class UniversalAssetManager final : public LazySingleton<UniversalAssetManager>, public ISingleton {
public:
    template <class T = platform::Asset>
    using AssetRef = platform::AssetRef<T>;
    using Handler = std::shared_ptr<BaseAssetHandler>;

    ~UniversalAssetManager() override;
    // What takes time runs on this component, and rests while there is none.
    void AttachMainLoop(platform::Component* mono);
    void Initialize() override { mIsCoroutineRunning = true; }
    void StopCoroutine() { mIsCoroutineRunning = false; }  // until it is initialized again

    // ---- handlers: "resources" for the program's own assets, else one for a bundle
    Handler InitializeHandler(std::string_view handlerName);  // the one that is there, or a new one
    void InitializeHandler(std::string_view assetBundleName, std::shared_ptr<const Bundle> assetBundle);
    Handler LookupResourceHandler(std::string_view handlerName) const;  // or null
    void DeleteAssetHandler(std::string_view handlerName);
    void SetPersistentHandler(std::string_view handlerName, bool isPersistent);
    // As they were at the first call, or at the last Optimize, which also lists what each handler has loaded.
    const std::vector<std::string>& AllBundleNames();
    void Optimize();

    // ---- assets
    AssetRef<> GetAsset(const AssetSetting& setting);
    // Calls back once GetAsset has it without loading: at once when it is here, else in its turn. A request that waits
    // for its bundle holds up no other.
    bool GetAssetAsync(AssetLoadedCallback callback, const AssetSetting& setting,
                       LoadingRequestPriorityLevel priorityLevel = LoadingRequestPriorityLevel::MIDDLE);
    void ReleaseAsset(const AssetSetting& setting, int count = 1);
    bool IsAssetCached(const AssetSetting& setting) const;
    bool IsAssetBundleLoaded(std::string_view assetBundleName) const;
    bool HasAsset(const AssetSetting& setting) const;
    int GetRefCount(const AssetSetting& setting) const;
    void ResetRefCount();

    void AddAssetPathToLoad(const AssetSetting& setting);
    static AssetSetting SplitResourcePath(std::string_view resourcePath);  // "monsters/wolf"
    void LoadAllAssets();
    void LoadAllAssets(std::string_view bundleName);  // anew
    std::vector<AssetRef<>> GetAllAssets(std::string_view bundleName) const;

    // ---- forgetting
    void Unload(std::string_view handlerName);
    void UnloadAll();                                   // and all requests
    void Clear();                                       // the requests
    void ClearAll();                                    // the handlers, with all that they loaded
    void Refresh();                                     // both: it begins anew
    void Destroy();                                     // everything
    static platform::Routine UnloadUnusedAssetAsync();  // every second what nobody uses, for the owner to run

    // ---- downloads (BundleDownloads.cpp)
    BundleHashes assetBundleManifest;  // nothing is fetched without it
    static void SetUri(std::string_view uri);
    static std::string GetUri();
    void AddAssetbundleUrlData(std::string_view name, std::string_view url) { AssetbundleUrlDic.Set(name, url); }
    std::string GetAssetbundleUrl(std::string_view name) const { return AssetbundleUrlDic.Get(name, GetUri()); }
    using Download = std::shared_ptr<AssetBundleLoadingAsyncOperation>;
    Download RequestToLoadAssetBundle(std::string_view assetBundleName, bool unloadAsset = false);
    // Fetches the bundle if need be. Empty when it has no such scene, none when there is no such bundle.
    platform::Task<std::optional<std::string>> GetScenePath(std::string bundleName, std::string scene);

private:
    struct AssetLoadRequest {
        AssetSetting asset;
        AssetLoadedCallback callback;
    };
    static constexpr int MaxRetryCount = 3;

    Handler HandlerOf(const AssetSetting& setting, const AssetRefusals& refusals) const;
    void Resume();
    bool HasRequests() const;
    std::optional<AssetLoadRequest> GetAvailableRequest();
    platform::Routine UpdateToPendingRequest();
    platform::Routine LoadAssetBundleAsync();
    platform::Task<std::shared_ptr<const Bundle>> Fetch(AssetBundleLoadingAsyncOperation& download);

    platform::Ref<platform::Component> mMainLoop;
    bool mIsCoroutineRunning = true;
    platform::OrderedMap<std::string, Handler> mAssetHandlerContainer;
    std::optional<std::vector<std::string>> mAllBundleNames;
    std::list<AssetLoadRequest> mRequests[7];  // by priority
    std::optional<AssetLoadRequest> mLoading;  // the one that is being served
    platform::RoutineHandle mAssetLoader, mAssetBundleUploader;

    platform::OrderedMap<std::string, std::string> AssetbundleUrlDic;
    std::deque<Download> assetBundleLoadRequests;
};
