#include "libs/asset_library/ExternalResources.h"

#include <algorithm>

#include "libs/asset_library/Messages.h"
#include "libs/asset_library/UniversalAssetManager.h"
#include "platform/scene/Object.h"

void ExternalResourceLibrary::Add(const AssetSetting& setting) {
    if (setting.AssetBundleName.empty()) return void(Refuse(kNoBundleNameToList));
    if (setting.AssetName.empty()) return void(Refuse(kNoAssetNameToList));
    if (!IsDuplicated(setting)) ExternalAssets.push_back(setting);
}

bool ExternalResourceLibrary::IsDuplicated(const AssetSetting& setting) const {
    return std::ranges::count(ExternalAssets, setting);
}

void ExternalResourceLoader::Add(const platform::Object* objectToContain) {
    const auto* library = objectToContain ? objectToContain->Get<ExternalResourceLibrary>() : nullptr;
    if (!library) return;
    for (const AssetSetting& setting : library->ExternalAssets)
        if (setting.IsOk() && !std::ranges::count(mExternalAssets, setting)) mExternalAssets.push_back(setting);
}

void ExternalResourceLoader::LoadExternalResource() {
    for (; mLoadedResourceCount < mExternalAssets.size(); ++mLoadedResourceCount)
        UniversalAssetManager::Instance()->GetAsset(mExternalAssets[mLoadedResourceCount]);
}

float ExternalResourceLoader::LoadingProgress() const {
    return mExternalAssets.empty() ? 1 : float(mLoadedResourceCount) / float(mExternalAssets.size());
}
