#pragma once
#include <deque>

#include "libs/bundles/Bundle.h"
#include "platform/base/Bound.h"
#include "platform/base/OrderedMap.h"
#include "platform/scene/Component.h"

struct HandlerRefusals;
struct Refusal;

// Tells whoever asked for an asset: its bundle, name and extension, and the asset when it comes along.
using AssetLoadedCallback = platform::Bound<void(std::string_view bundle, std::string_view asset,
                                                 std::string_view extension, const platform::AssetRef<>& loaded)>;

// The assets that were loaded from one source, and how many use each. The source finds a name in any case, with or
// without its ending; what is loaded is known by the name that it was asked for.
class BaseAssetHandler : public std::enable_shared_from_this<BaseAssetHandler> {
public:
    template <class T = platform::Asset>
    using AssetRef = platform::AssetRef<T>;
    static constexpr double MaxTimeToUnload = 60;  // seconds after the last use began

    BaseAssetHandler(std::string name, const HandlerRefusals& refusals)
        : HandlerName(std::move(name)), refusals(refusals) {}
    virtual ~BaseAssetHandler() = default;

    const std::string HandlerName;
    bool IsPersistentHandler = false;  // then a bundle keeps all that it has

    void AttachMainLoop(platform::Component* mono);  // that runs what takes time

    virtual bool IsHandlerLoaded() const { return true; }
    bool HasAsset(std::string_view name) const { return !OwnName(name).empty(); }
    bool IsAssetLoaded(std::string_view name);
    std::vector<AssetRef<>> AllAssets() const;
    // Of what was loaded at the last Optimize.
    const std::vector<std::string>& AssetNames() const { return mCachedAssetNames; }
    void Optimize();
    int LoadedAssetCount() const { return mLoadedAssetCount; }
    int ReleasedAssetCount() const { return mReleasedAssetCount; }

    // Each answer of these two is a use; the first finds only what is loaded.
    AssetRef<> GetAsset(std::string_view name);
    AssetRef<> LoadAsset(std::string_view name, std::string_view extension = {});
    // Answers in turn, once the handler is loaded. What had to be loaded for it counts no use yet.
    bool LoadAssetAsync(AssetLoadedCallback callback, std::string_view name, std::string_view extension = {});
    // Only reads it.
    platform::Task<AssetRef<>> LoadSoon(std::string name, std::string extension);
    void RegisterLoadedAsset(std::string_view name, AssetRef<> asset);

    // What is listed, or else all that a bundle has. The second spreads it over frames.
    void AddAssetPathToLoad(std::string_view path) { mAssetNamesToLoad.emplace_back(path); }
    void LoadAllAssets();
    platform::Routine LoadAllAssetsAsync();

    // The count afterwards; -1 where there is nothing to count.
    int IncreaseRefCount(std::string_view name, int count);
    int DecreaseRefCount(std::string_view name, int count);
    int GetRefCount(std::string_view name);
    void ResetRefCount();

    // Ends one use, and forgets what nobody uses then. Answers whether it is forgotten.
    virtual bool Unload(std::string_view name);
    virtual void UnloadAll() { Initialize(); }
    virtual void CheckAndUnloadUnusedAsset() {}  // one of a bundle's at most
    void Initialize();                           // forgets all assets and counts
    void Destroy();                              // and answers all who wait

protected:
    struct CachingAsset {
        AssetRef<> asset;
        int refCount = 0;
        double lastRefTime = 0;
    };
    struct AsyncAssetRequest {
        std::string name, extension;
        AssetLoadedCallback callback;
    };

    // As the source spells it; empty when it has none.
    virtual std::string Find(std::string_view name) const = 0;
    virtual std::vector<std::string> NamesToLoad() { return mAssetNamesToLoad; }
    void ReadAnew();

    std::string mSource;  // among all bundles
    platform::OrderedMap<std::string, CachingAsset> mCachedAssets;
    std::vector<std::string> mAssetNamesToLoad, mCachedAssetNames;
    int mLoadedAssetCount = 0, mReleasedAssetCount = 0;

private:
    std::string OwnName(std::string_view name) const;
    CachingAsset* GetCachingAsset(std::string_view name, const Refusal& noName);
    void LoadListed(const std::string& name);
    void Resume();
    platform::Routine UpdateAsync();

    const HandlerRefusals& refusals;
    platform::Ref<platform::Component> mMainLoop;
    std::deque<AsyncAssetRequest> mRequestedAssets;
    platform::RoutineHandle mLoader;
};

// One bundle. It stands beside the game's own of that name.
class AssetBundleHandler final : public BaseAssetHandler {
public:
    explicit AssetBundleHandler(std::string_view assetBundleName);
    ~AssetBundleHandler() override { SetSource(nullptr); }

    static inline std::string RootPath;  // of all bundles: a folder, or the address that they are fetched from
    static std::string GetAssetBundlePath(std::string_view assetBundleName);
    static std::vector<std::string> FindAllAssetBundlePathes();

    bool IsHandlerLoaded() const override { return mAssetBundle != nullptr; }
    void LoadHandler();  // from the folder
    void SetAssetBundle(std::shared_ptr<const Bundle> assetBundle);
    std::vector<std::string> GetAllScenePaths() const;

    bool Unload(std::string_view name) override;
    void UnloadAll() override;
    void CheckAndUnloadUnusedAsset() override;

private:
    std::string Find(std::string_view name) const override;
    std::vector<std::string> NamesToLoad() override;
    void SetSource(std::shared_ptr<const Bundle> assetBundle);

    const std::string mBundleName;
    std::shared_ptr<const Bundle> mAssetBundle;
    platform::OrderedMap<std::string, std::string> mAssetNames;  // by their small letters
};

// The program's own assets, by their path.
class InternalResourceHandler final : public BaseAssetHandler {
public:
    static constexpr const char* DefaultHandlerName = "resources";
    InternalResourceHandler();

private:
    std::string Find(std::string_view name) const override;
};

// Has only what was registered: the assets of an editor, which isn't there.
class AssetDatabaseHandler final : public BaseAssetHandler {
public:
    static constexpr const char* DefaultHandlerName = "assetdatabase";
    AssetDatabaseHandler();
    bool Unload(std::string_view name) override;  // whoever uses it

private:
    std::string Find(std::string_view) const override { return {}; }
};
