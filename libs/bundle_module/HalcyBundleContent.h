#pragma once
#include "libs/bundle_module/HalcyBundleDefinitions.h"
#include "libs/bundles/Bundle.h"
#include "platform/scene/Scene.h"

// One bundle of a group. Its assets are found under its own name only, so none of the game's is in their way, and live
// as long as somebody holds them.
//
// Of the calls that end with Async each runs `finished` once, also when it fails; both callbacks may be left out.
class HalcyBundleContent : public std::enable_shared_from_this<HalcyBundleContent> {
public:
    using Asset = platform::Asset;
    template <class T>
    using AssetRef = platform::AssetRef<T>;
    template <class... A>
    using Bound = platform::Bound<void(A...)>;

    enum class LoadStatus : uint8_t { Load_Progress, Load_Complete };

    HalcyBundleContent(std::string_view name, std::string path) : contentName(name), contentPath(std::move(path)) {}
    ~HalcyBundleContent() { Unload(); }

    const std::string contentName, contentPath;
    LoadStatus loadStatus = LoadStatus::Load_Progress;  // complete after a failure too
    std::shared_ptr<const Bundle> assetBundle;          // none then

    void LoadFromCache();  // unless it is under way
    void Unload();

    bool ExistAsset(std::string_view name) const;
    bool ExistSceneAsset(std::string_view path) const;

    // Null for what it hasn't, and for an asset of another kind.
    template <class T = Asset>
    AssetRef<T> LoadAsset(std::string_view name) const {
        return ExistAsset(name) ? platform::Assets::Load<T>(mounted, name) : nullptr;
    }
    template <class T = Asset>
    std::vector<AssetRef<T>> LoadAllAssets() const {
        std::vector<AssetRef<T>> all;
        for (const std::string_view name : Names())
            if (auto asset = LoadAsset<T>(name)) all.push_back(std::move(asset));
        return all;
    }
    template <class T = Asset>
    void LoadAssetAsync(std::string_view name, Bound<std::string_view, float> progress,
                        Bound<const AssetRef<T>&, bool> finished) {
        HalcyBundleDefinitions::Log("Request Load Assets: {0}", contentName);
        Start([](auto self, std::string name, auto progress, auto finished) -> platform::Routine {
            AssetRef<T> asset;
            if (self->ExistAsset(name)) {
                asset = co_await platform::Assets::LoadSoon<T>(self->mounted, name);
                progress(name, 1);
            }
            HalcyBundleDefinitions::Log("Asset Loading(LoadAsset) was Load Finished..");
            finished(asset, !asset);
        }(shared_from_this(), std::string(name), std::move(progress), std::move(finished)));
    }
    // The damaged ones are left out, and make it a failure.
    template <class T = Asset>
    void LoadAllAssetsAsync(Bound<float> progress, Bound<const std::vector<AssetRef<T>>&, bool> finished) {
        HalcyBundleDefinitions::Log("Request Load AllAssets: {0}", contentName);
        Start([](auto self, auto progress, auto finished) -> platform::Routine {
            std::vector<AssetRef<T>> all;
            bool retError = !self->assetBundle;
            const std::vector<std::string> names = self->Names();
            for (size_t i = 0; i < names.size(); progress(float(++i) / float(names.size()))) {
                const AssetRef<Asset> asset = co_await platform::Assets::LoadSoon(self->mounted, names[i]);
                retError |= !asset;
                if (auto typed = std::dynamic_pointer_cast<const T>(asset)) all.push_back(std::move(typed));
            }
            HalcyBundleDefinitions::Log("Asset Loading(LoadAllAssets) was Load Finished..");
            finished(all, retError);
        }(shared_from_this(), std::move(progress), std::move(finished)));
    }
    void LoadSceneAsync(std::string_view path, platform::Scenes::Mode mode, Bound<float> progress,
                        Bound<bool> finished);

private:
    static void Start(platform::Routine routine);
    std::vector<std::string> Names() const;
    platform::Routine Open();

    bool isOpening = false;
    std::string mounted;  // its name among all bundles
};
