#pragma once
#include "libs/asset_library/AssetSetting.h"
#include "platform/scene/Component.h"

// What a scene object needs of the library. Each asset stands there once.
struct ExternalResourceLibrary : platform::Component {
    std::vector<AssetSetting> ExternalAssets;

    void Add(const AssetSetting& setting);
    bool IsDuplicated(const AssetSetting& setting) const;
};

// Loads what several objects need, each asset once.
class ExternalResourceLoader {
public:
    void Add(const platform::Object* objectToContain);
    void LoadExternalResource();
    int TotalResourceCount() const { return int(mExternalAssets.size()); }
    float LoadingProgress() const;

private:
    std::vector<AssetSetting> mExternalAssets;
    size_t mLoadedResourceCount = 0;  // also those that weren't found
};
