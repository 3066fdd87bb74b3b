/*
 * Opens one bundle file, mounts it under a name of its own and loads scenes from it. LoadFromCache
 * starts Open, which reports completion through loadStatus whether or not there is a bundle, so
 * callers look at assetBundle as well. Unload takes the mount away again. The routines share
 * ownership of the content and may outlast its group.
 */
#include "libs/bundle_module/HalcyBundleContent.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>

#include "libs/bundle_module/HalcyBundleProvider.h"
#include "platform/base/Log.h"
#include "platform/scene/Answer.h"
#include "platform/stages/StageScene.h"
#include "platform/storage/File.h"

void HalcyBundleContent::Start(platform::Routine routine) { HalcyBundleProvider::Start(std::move(routine)); }

void HalcyBundleContent::LoadFromCache() {
    // After a failure both are unset, so another call tries again.
    if (isOpening || assetBundle) return;
    isOpening = true;
    HalcyBundleDefinitions::Log("Request LoadBundle: {0}", contentPath);
    // A failed attempt left this complete; whoever waits for the new one would otherwise take the
    // old result.
    loadStatus = LoadStatus::Load_Progress;
    Start(Open());
}

// What can be read and still is no bundle is thrown away, so the next revision fetches it.
static std::shared_ptr<const Bundle> OpenBundle(const std::string& path) {
    auto bundle = Bundle::Open(path);
    if (bundle) return bundle;
    platform::Log::Error("Bundles", "{} is missing or damaged", path);
    if (platform::ReadFile(path)) std::remove(path.c_str());
    return nullptr;
}

platform::Routine HalcyBundleContent::Open() {
    // Keeps the content alive if its group drops it during the wait.
    const auto self = shared_from_this();
    assetBundle = co_await platform::Work([path = contentPath] { return OpenBundle(path); });
    // Both are set before the failure is looked at, or those who wait would never go on.
    isOpening = false;
    loadStatus = LoadStatus::Load_Complete;
    if (!assetBundle) co_return;  // that is an error, which shows in any case
    HalcyBundleDefinitions::Log("Bundle: {0} / Load Finised..", contentPath);
    static int count = 0;
    mounted = contentPath + "#" + std::to_string(++count);  // an earlier one may still be held
    platform::Assets::Mount(mounted, assetBundle);
}

void HalcyBundleContent::Unload() {
    if (assetBundle) platform::Assets::Unmount(mounted);
    assetBundle = nullptr;
}

// Copies, so LoadAllAssetsAsync can go on through them after an Unload between two waits.
std::vector<std::string> HalcyBundleContent::Names() const {
    if (!assetBundle) return {};
    const auto names = assetBundle->AssetNames();
    return {names.begin(), names.end()};
}

// A scene is in the bundle too but doesn't count, as it can't be loaded like an asset.
bool HalcyBundleContent::ExistAsset(std::string_view name) const {
    const std::string_view path = assetBundle ? assetBundle->Find(name) : std::string_view();
    return !path.empty() && !ExistSceneAsset(path);
}

bool HalcyBundleContent::ExistSceneAsset(std::string_view path) const {
    return assetBundle && std::ranges::count(assetBundle->ScenePaths(), path);
}

void HalcyBundleContent::LoadSceneAsync(std::string_view path, platform::Scenes::Mode mode, Bound<float> progress,
                                        Bound<bool> finished) {
    HalcyBundleDefinitions::Log("Request Load Scene: {0}", path);
    // The lambda captures nothing and takes all as parameters: those live in the routine, while
    // the lambda itself is gone after this statement.
    Start([](auto self, std::string path, auto mode, auto progress, auto finished) -> platform::Routine {
        bool found = self->ExistSceneAsset(path);
        if (found) {
            co_await platform::NextFrame();  // whoever asked may end with the old scene
            // A path like "maps/cave.scene" asks for the stage "cave".
            found = platform::LoadStageFrom(self->mounted, std::filesystem::path(path).stem().string(), mode);
            HalcyBundleDefinitions::Log("Scene Loading(LoadScene) was Load Finished..");
            progress(1);
        }
        // The flag means failure, so true says that the scene is missing or didn't load.
        finished(!found);
    }(shared_from_this(), std::string(path), mode, std::move(progress), std::move(finished)));
}
