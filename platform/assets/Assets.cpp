/*
 * Finds, reads and remembers assets by bundle and name. A load first looks for a copy that
 * somebody still holds, then for a file in the mounted source, and last for an object template of
 * that name. LoadAnySoon reads and decodes on a worker and returns to the main thread to record
 * the result, because the catalogue has no lock and belongs to that thread.
 */
#include "platform/assets/Assets.h"

#include <filesystem>

#include "platform/assets/ObjectTemplate.h"
#include "platform/base/MainThread.h"
#include "platform/base/OrderedMap.h"
#include "platform/scene/Signal.h"
#include "platform/storage/File.h"
#include "platform/text/Text.h"

namespace platform {

namespace {

// Lists the folder once, when made, so files added later aren't found.
class FolderSource final : public AssetSource {
public:
    explicit FolderSource(const std::string& path) : path(path + "/") {
        std::error_code error;
        for (auto at = std::filesystem::recursive_directory_iterator(path, error);
             !error && at != std::filesystem::recursive_directory_iterator(); at.increment(error)) {
            if (!at->is_regular_file(error)) continue;
            // Cuts off the folder and its slash: under "assets", "assets/Pictures/Logo.png"
            // becomes "Pictures/Logo.png", listed as "Pictures/Logo". The path has to be given
            // without a slash at its end, or the cut is one too long.
            std::string file = at->path().string().substr(this->path.size());
            const std::string name = std::filesystem::path(file).replace_extension();
            files.Add(name, file);
            inSmallLetters.Add(LowerCase(name), file);
        }
    }
    std::string_view Find(std::string_view name) const override {
        const std::string* file = files.Find(name);
        // The name asked for isn't lowered itself, so "pictures/logo" finds that file, but
        // "PICTURES/LOGO" doesn't.
        if (!file) file = inSmallLetters.Find(name);
        // The view points into the map and is valid only as long as the source lives.
        return file ? std::string_view(*file) : std::string_view();
    }
    std::optional<std::string> Read(std::string_view name) const override {
        const std::string_view file = Find(name);
        return file.empty() ? std::nullopt : ReadFile(path + std::string(file));
    }

private:
    std::string path;
    OrderedMap<std::string, std::string> files, inSmallLetters;  // by name without the ending
};

using Place = std::pair<std::string, std::string>;

// One asset that another thread is working on.
struct Loading {
    AssetRef<> result;
    Signal done;
};

// Where the program was started, or else beside it: a build stands some folders below.
std::string OwnAssets() {
    namespace fs = std::filesystem;
    const std::string name = "assets";
    std::error_code error;
    // The JsonData folder inside is the mark, so another folder that happens to be called assets
    // isn't taken.
    const auto isIn = [&](const fs::path& folder) { return fs::is_directory(folder / name / "JsonData", error); };
    if (isIn("")) return name;
    // Climbs from the program's folder: /p/build/bin, then /p/build, then /p. It ends where a path
    // is its own parent, which also holds for the empty path left when the link can't be read.
    for (fs::path at = fs::read_symlink("/proc/self/exe", error).parent_path(); at != at.parent_path();
         at = at.parent_path())
        if (isIn(at)) return at / name;
    return name;
}

struct Catalogue {
    OrderedMap<std::string, std::shared_ptr<const AssetSource>> sources{
        {"", std::make_shared<FolderSource>(OwnAssets())}};
    // Weak, so the catalogue keeps no asset alive by itself.
    OrderedMap<Place, std::weak_ptr<const Asset>> loaded;
    OrderedMap<Place, std::shared_ptr<Loading>> loading;
    int sinceTidying = 0;

    static Catalogue& Get() {
        static Catalogue catalogue;
        return catalogue;
    }
    AssetRef<> Held(const Place& place) {
        const auto* found = loaded.Find(place);
        return found ? found->lock() : nullptr;
    }
    void Keep(const Place& place, const AssetRef<>& asset) {
        // Entries of assets that nobody holds any more would pile up, so every 1001st Keep clears
        // them out.
        if (++sinceTidying > 1000) {
            loaded.RemoveIf([](auto&, auto& held) { return held.expired(); });
            sinceTidying = 0;
        }
        loaded.Set(place, asset);
    }
};

// Uses only the source and not the catalogue, so a worker may run it. The file name goes along
// because its ending decides how the bytes are decoded.
AssetRef<> ReadAsset(const AssetSource& source, const std::string& name) {
    std::string file(source.Find(name));
    std::optional<std::string> bytes = source.Read(name);
    return bytes ? DecodeAsset(file, std::move(*bytes)) : nullptr;
}

}  // namespace

std::shared_ptr<const AssetSource> Assets::Folder(const std::string& path) {
    return std::make_shared<FolderSource>(path);
}

void Assets::Mount(std::string_view bundle, std::shared_ptr<const AssetSource> source) {
    // Also forgets what was loaded under this bundle name, so that the old source's assets aren't
    // handed out for the new one.
    Unmount(bundle);
    Catalogue::Get().sources.Set(bundle, std::move(source));
}

void Assets::Unmount(std::string_view bundle) {
    Catalogue& catalogue = Catalogue::Get();
    catalogue.sources.Remove(bundle);
    catalogue.loaded.RemoveIf([&](const Place& place, auto&) { return place.first == bundle; });
    // What is still being loaded from it reaches those who wait, but nobody after them.
    catalogue.loading.RemoveIf([&](const Place& place, auto&) { return place.first == bundle; });
}

bool Assets::Has(std::string_view bundle, std::string_view name) {
    const auto* source = Catalogue::Get().sources.Find(bundle);
    return (source && !(*source)->Find(name).empty()) || ObjectTemplate::Named(name);
}

AssetRef<> Assets::LoadAny(std::string_view bundle, std::string_view name) {
    Catalogue& catalogue = Catalogue::Get();
    Place place(bundle, name);
    if (AssetRef<> held = catalogue.Held(place)) return held;
    const auto* source = catalogue.sources.Find(bundle);
    // A template stands in only where there is no file. A damaged file gives null and isn't
    // remembered, so the next call reads it again.
    if (!source || (*source)->Find(name).empty()) return ObjectTemplate::Named(name);
    AssetRef<> asset = ReadAsset(**source, place.second);
    if (asset) catalogue.Keep(place, asset);
    return asset;
}

// Takes its strings by value, because the coroutine may go on after the caller's are gone.
Task<AssetRef<>> Assets::LoadAnySoon(std::string bundle, std::string name) {
    Catalogue& catalogue = Catalogue::Get();
    Place place(std::move(bundle), std::move(name));
    if (AssetRef<> held = catalogue.Held(place)) co_return held;
    const auto* source = catalogue.sources.Find(place.first);
    if (!source || (*source)->Find(place.second).empty()) co_return ObjectTemplate::Named(place.second);

    // Callers who ask while the asset is being loaded join the same Loading instead of reading it
    // again.
    std::shared_ptr<Loading> loading = catalogue.loading.Get(place);
    if (!loading) {
        loading = std::make_shared<Loading>();
        catalogue.loading.Set(place, loading);
        // The worker holds the source itself, so an Unmount in the meantime can't destroy it
        // during the read.
        Worker::Run([place, loading, source = *source] {
            loading->result = ReadAsset(*source, place.second);
            MainThread::Post([place, loading] {
                Catalogue& catalogue = Catalogue::Get();
                // After an Unmount the place may be empty or belong to a newer load. Only the load
                // still listed there may remove the entry and keep its result.
                if (catalogue.loading.Get(place) == loading) {
                    catalogue.loading.Remove(place);
                    if (loading->result) catalogue.Keep(place, loading->result);
                }
                // Given in either case, even for a null result, or those who wait would never go
                // on.
                loading->done.Give();
            });
        });
    }
    co_await loading->done.Wait();
    co_return loading->result;
}

}  // namespace platform
