#pragma once
#include <memory>
#include <vector>

#include "platform/scene/Answer.h"
#include "startup/content/Bundle.h"
#include "startup/content/BundleManifest.h"
#include "startup/core/GameCoreGroupBase.h"

// The third group: fetches the bundles that are missing here. Afterwards it serves all assets from them.
class GameCoreGroupAssetBundle final : public GameCoreGroupBase {
public:
    // The player's answer to code 302.
    void DownloadCheckResult(bool go) { goOn.Give(go); }

    static bool isEnableAssetBundle() { return true; }

private:
    platform::Task<GameCoreOutcome> DoWork() override;
    struct Wanted {
        std::string name, hash;
        bool isLocal;  // from the program's own package
    };
    static std::string GetAssetbundlePath(bool isLocal);
    platform::Task<std::optional<BundleHashes>> LoadAssetBundleManifest(bool isLocal);
    platform::Task<std::optional<BundleSizes>> LoadSizes();
    platform::Task<void> FindMissing();
    platform::Task<bool> IsHere(const Wanted& bundle);
    platform::Task<void> DownloadMissing();
    platform::Task<bool> Download(const Wanted& bundle, size_t place);
    platform::Task<void> OpenAll();
    platform::Task<bool> Open(const Wanted& bundle);

    platform::Answer<bool> goOn;
    BundleHashes m_AssetBundleManifest, AssetBundleHashByLocal;
    std::vector<Wanted> m_HaveAssetBundleNames, m_DownLoadBundles;
    int64_t downloadingSize = 0;
    size_t done = 0;  // of the bundles that one step works on
    platform::OrderedMap<std::string, std::shared_ptr<const Bundle>> m_AssetBundleDic;
};
