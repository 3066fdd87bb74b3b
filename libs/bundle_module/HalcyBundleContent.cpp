#include "libs/bundle_module/HalcyBundleContent.h"

#include <algorithm>
#include <filesystem>

#include "libs/bundle_module/HalcyBundleProvider.h"
#include "platform/base/Log.h"
#include "platform/scene/Answer.h"
#include "platform/stages/StageScene.h"

void HalcyBundleContent::Start(platform::Routine routine) { HalcyBundleProvider::Start(std::move(routine)); }

void HalcyBundleContent::LoadFromCache() {
    if (isOpening) return;
    isOpening = true;
    loadStatus = LoadStatus::Load_Progress;
    Start(Open());
}

platform::Routine HalcyBundleContent::Open() {
    const auto self = shared_from_this();
    assetBundle = co_await platform::Work([path = contentPath] { return Bundle::Open(path); });
    isOpening = false;
    loadStatus = LoadStatus::Load_Complete;
    if (assetBundle) {
        static int count = 0;
        mounted = contentPath + "#" + std::to_string(++count);  // an earlier one may still be held
        platform::Assets::Mount(mounted, assetBundle);
        co_return;
    }
    platform::Log::Error("Bundles", "{} is missing or damaged; the next revision fetches it", contentPath);
    std::error_code ignored;
    std::filesystem::remove(contentPath, ignored);
}

void HalcyBundleContent::Unload() {
    if (assetBundle) platform::Assets::Unmount(mounted);
    assetBundle = nullptr;
}

std::vector<std::string> HalcyBundleContent::Names() const {
    if (!assetBundle) return {};
    const auto names = assetBundle->AssetNames();
    return {names.begin(), names.end()};
}

bool HalcyBundleContent::ExistAsset(std::string_view name) const {
    const std::string_view path = assetBundle ? assetBundle->Find(name) : std::string_view();
    return !path.empty() && !ExistSceneAsset(path);
}

bool HalcyBundleContent::ExistSceneAsset(std::string_view path) const {
    return assetBundle && std::ranges::count(assetBundle->ScenePaths(), path);
}

void HalcyBundleContent::LoadSceneAsync(std::string_view path, platform::Scenes::Mode mode, Bound<float> progress,
                                        Bound<bool> finished) {
    Start([](auto self, std::string path, auto mode, auto progress, auto finished) -> platform::Routine {
        bool found = self->ExistSceneAsset(path);
        if (found) {
            co_await platform::NextFrame();  // whoever asked may end with the old scene
            found = platform::LoadStageFrom(self->mounted, std::filesystem::path(path).stem().string(), mode);
            progress(1);
        }
        finished(!found);
    }(shared_from_this(), std::string(path), mode, std::move(progress), std::move(finished)));
}
