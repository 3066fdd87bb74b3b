/*
 * Collects load times in memory and writes them out as a JSON array.
 */
#include "libs/asset_library/AssetBundleLoadTimeChecker.h"

#include "platform/storage/File.h"
#include "platform/storage/Folders.h"
#include "platform/text/Json.h"

std::string AssetBundleLoadTimeChecker::TotalPath() {
    return platform::DataFolder() + "/LoadTimeCheckData/CheckFile.json";
}

void AssetBundleLoadTimeChecker::AddCheckData(LoadTimeCheckData data) {
    checkDataList.push_back(std::move(data));
    // Builds the whole array again at each call, since adding to the end of the file would break
    // the JSON.
    auto all = nlohmann::ordered_json::array();
    for (const LoadTimeCheckData& each : checkDataList)
        all.push_back({{"assetBundleName", each.assetBundleName},
                       {"assetBundleFileName", each.assetBundleFileName},
                       {"loadingMs", each.loadingMs},
                       {"bundleLoadType", each.bundleLoadType == BundleLoadType::Sync ? "Sync" : "Async"}});
    // The three bytes in front are the UTF-8 byte order mark.
    platform::WriteFile(TotalPath(), "\xEF\xBB\xBF" + all.dump(2), false);
}
