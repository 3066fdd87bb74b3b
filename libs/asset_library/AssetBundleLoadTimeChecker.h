#pragma once
#include <vector>

#include "core/Immortal.h"

// Notes how long bundles took to load, in a file among the player's data that is whole after each.
class AssetBundleLoadTimeChecker : public Immortal<AssetBundleLoadTimeChecker> {
public:
    enum class BundleLoadType : int32_t { Sync, Async };
    struct LoadTimeCheckData {
        std::string assetBundleName, assetBundleFileName;
        int64_t loadingMs = 0;
        BundleLoadType bundleLoadType = BundleLoadType::Sync;
    };

    static std::string TotalPath();
    void AddCheckData(LoadTimeCheckData data);

private:
    std::vector<LoadTimeCheckData> checkDataList;
};
