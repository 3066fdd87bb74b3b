#pragma once
#include <optional>

#include "platform/assets/Asset.h"
#include "platform/scene/Routine.h"

namespace platform {

// Where assets come from: a folder, a bundle. Names go without the file's ending. Any thread may read.
class AssetSource {
public:
    virtual ~AssetSource() = default;
    // The asset's file, with its ending; empty when there is none.
    virtual std::string_view Find(std::string_view name) const = 0;
    virtual std::optional<std::string> Read(std::string_view name) const = 0;
};

// The catalogue of all assets: those of the program by path, those of a bundle by (bundle, name).
//
//     AssetRef<PictureAsset> logo = Assets::Load<PictureAsset>("Pictures/Logo");
//     AssetRef<ModelAsset> orc = co_await Assets::LoadSoon<ModelAsset>("monsters", "orc");
//
// A miss, a damaged file and an asset of another kind all give null. What somebody still holds is loaded only once.
class Assets {
public:
    static void Mount(std::string_view bundle, std::shared_ptr<const AssetSource> source);
    static void Unmount(std::string_view bundle);
    static bool Has(std::string_view bundle, std::string_view name);
    // The program's own folder, which stands under the empty bundle name from the start.
    static std::shared_ptr<const AssetSource> Folder(const std::string& path);

    template <class T = Asset>
    static AssetRef<T> Load(std::string_view bundle, std::string_view name) {
        return std::dynamic_pointer_cast<const T>(LoadAny(bundle, name));
    }
    template <class T = Asset>
    static AssetRef<T> Load(std::string_view path) {
        return Load<T>({}, path);
    }
    // Reads and decodes on another thread.
    template <class T = Asset>
    static Task<AssetRef<T>> LoadSoon(std::string bundle, std::string name) {
        co_return std::dynamic_pointer_cast<const T>(co_await LoadAnySoon(std::move(bundle), std::move(name)));
    }

private:
    static AssetRef<> LoadAny(std::string_view bundle, std::string_view name);
    static Task<AssetRef<>> LoadAnySoon(std::string bundle, std::string name);
};

}  // namespace platform
