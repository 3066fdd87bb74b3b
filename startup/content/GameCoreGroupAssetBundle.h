#pragma once
#include <memory>
#include <vector>

#include "libs/bundles/Bundle.h"
#include "libs/bundles/BundleManifest.h"
#include "platform/assets/ObjectTemplate.h"
#include "platform/scene/Answer.h"
#include "platform/scene/Object.h"
#include "startup/core/GameCoreGroupBase.h"

enum class eAssetAsyncLoadLayer : uint8_t { Normal, Unit, MapObject, Sound, Effect, Max };
enum class UnitAnimationClipType : uint8_t {
    None,
    Bow,
    Hammer_1hand,
    Hammer_2hand,
    Hand,
    knife,
    Orb,
    Staff,
    Sword_1hand,
    Sword_2hand,
    Lobby = 20,
    Polymorph_Pose = 30,
    ClassChange = 40,
};

// The third group: fetches the bundles that are missing here. Afterwards it serves all assets from them, by the asset's
// file name and the name of its bundle, and keeps pools of the objects that are made from them.
class GameCoreGroupAssetBundle final : public GameCoreGroupBase {
public:
    using Object = platform::Object;
    template <class T = platform::Asset>
    using AssetRef = platform::AssetRef<T>;

    // The player's answer to code 302.
    void DownloadCheckResult(bool go) { goOn.Give(go); }
    static bool isEnableAssetBundle() { return true; }

    // ---- assets (AssetLoading.cpp)

    // At once; null when the bundle isn't loaded or has no such asset. What was loaded stays until the next scene, and
    // is found under its file name, whatever loaded bundle is named.
    template <class T = platform::Asset>
    AssetRef<T> AssetBundleLoad(std::string_view file, std::string_view bundle) {
        return std::dynamic_pointer_cast<const T>(LoadByFile(file, bundle));
    }
    // For the few files that lie in several bundles under one name.
    template <class T = platform::Asset>
    AssetRef<T> AssetBundleLoadByBundleNameCheck(std::string_view file, std::string_view bundle) {
        return std::dynamic_pointer_cast<const T>(LoadByFileAndBundle(file, bundle));
    }
    // In its turn: each layer loads one file at a time, and serves one a frame. One of the two callbacks runs, unless
    // the scene changes first.
    using Loaded = platform::Bound<void(std::string_view tag, std::string_view file, const AssetRef<>& asset)>;
    void AssetBundleLoadBySyncNew(std::string_view file, std::string_view bundle, std::string_view tag,
                                  eAssetAsyncLoadLayer layer, Loaded done, platform::Bound<void()> failed = {});
    // The name of the scene in that bundle whose path holds this one; the given name when there is none.
    std::string AssetBundleLoadScenePath(std::string_view scene, std::string_view bundle) const;
    void ReleaseAsset(std::string_view file) { CachedAssetbundleDic.Remove(file); }
    void ReleaseUnusedAssets();  // all that nobody else holds

    // ---- pools of objects, one for each file (ObjectPools.cpp)

    // An idle object, or a new one unless `onlyFromPool`. An empty bundle name means the one of the model tables.
    Object* GetGameObjectByPool(std::string_view file, Object* parent = nullptr, std::string_view bundle = {},
                                bool onlyFromPool = false);
    // The same in its turn. An idle object comes at once, and switched off. `tag` tells this request from later ones.
    using Made = platform::Bound<void(std::string_view tag, std::string_view file, Object* object)>;
    void GetGameObjectByPoolAndSync(std::string_view file, std::string_view bundle, std::string& tag,
                                    eAssetAsyncLoadLayer layer, Made done, platform::Bound<void()> failed = {});
    void ReleaseObject(Object* object);  // back into its pool; others are left as they are
    // Ends all objects of a file, idle or not, and forgets the file.
    void RemoveAssetBundle(std::string_view file);
    void RemoveAssetBundle(const Object* object);
    void RemoveUnusedAssetBundle(std::string_view file);  // unless an object is out, or waited for
    Object* CreatePolymorphModel(std::string_view model, Object* parent, UnitAnimationClipType animations);

    // Between two scenes: pools, caches and waiting requests go.
    void EmptySceneRestartData();
    void AddBundle(std::string_view name, std::shared_ptr<const Bundle> bundle);
    // Takes the bundles that only the world needs out of memory.
    void UnloadInGameAssets();

private:
    // ---- at start-up (BundlePatch.cpp)
    struct Wanted {
        std::string name, hash;
        bool isLocal;  // from the program's own package
    };
    platform::Task<GameCoreOutcome> DoWork() override;
    static std::string GetAssetbundlePath(bool isLocal);
    platform::Task<std::optional<BundleHashes>> LoadAssetBundleManifest(bool isLocal);
    platform::Task<std::optional<BundleSizes>> LoadSizes();
    platform::Task<void> FindMissing();
    platform::Task<bool> IsHere(const Wanted& bundle);
    platform::Task<void> DownloadMissing();
    platform::Task<bool> Download(const Wanted& bundle, size_t place);
    platform::Task<void> FetchVideos();
    platform::Task<void> OpenAll();
    platform::Task<bool> Open(const Wanted& bundle);

    platform::Answer<bool> goOn;
    bool isAgreed = false;  // to the download; a second attempt doesn't ask again
    BundleHashes m_AssetBundleManifest, AssetBundleHashByLocal;
    std::vector<Wanted> m_HaveAssetBundleNames, m_DownLoadBundles;
    std::string diskFault;  // why the disk takes no more of them
    int64_t downloadingSize = 0;
    size_t done = 0;  // of the bundles that one step works on

    // ---- assets
    struct Request {
        std::string tag, bundle;
        Loaded done;
        platform::Bound<void()> failed;
    };
    struct Waiting {
        std::string file;
        std::vector<Request> requests;
    };
    bool CanLoad(std::string_view file, std::string_view bundle) const;
    AssetRef<> LoadByFile(std::string_view file, std::string_view bundle);
    AssetRef<> LoadByFileAndBundle(std::string_view file, std::string_view bundle);
    void StartAsseBundleAsyncLoadUpdate();
    platform::Routine AssetBundleAsyncLoadUpdate(eAssetAsyncLoadLayer layer);

    platform::OrderedMap<std::string, std::shared_ptr<const Bundle>> m_AssetBundleDic;
    platform::OrderedMap<std::string, AssetRef<>> CachedAssetbundleDic;
    platform::OrderedMap<std::pair<std::string, std::string>, AssetRef<>> m_CachedAssetbundleDicByBundleNameKey;
    std::vector<Waiting> waiting[int(eAssetAsyncLoadLayer::Max)];

    // ---- pools
    struct Pool {
        std::vector<platform::Ref<Object>> idle, all;
        platform::Ref<Object> root;  // of the idle ones
        AssetRef<platform::ObjectTemplate> model;
    };
    Object* TakeIdle(std::string_view file);
    Object* MakePooled(std::string_view file, const AssetRef<>& from, Object* parent);

    platform::OrderedMap<std::string, Pool> m_CachedGameObjectDic;
    platform::Ref<Object> AssetGameObjectPoolParent;
    uint32_t AssetLoadTagIndex = 0;
    uint32_t scenes = 0;  // how often the pools were reset
};
