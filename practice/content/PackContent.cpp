#include "practice/content/PackContent.h"

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>

#include "core/GameCoreSetting.h"
#include "gamedata/loading/TableFolder.h"
#include "gamedata/table/PackedTable.h"
#include "platform/storage/File.h"
#include "platform/storage/ObjectFormat.h"
#include "startup/content/Bundle.h"
#include "startup/content/BundleManifest.h"

namespace files = std::filesystem;

namespace {

std::string Read(const files::path& path) {
    if (auto bytes = platform::ReadFile(path.string())) return std::move(*bytes);
    throw std::runtime_error(path.string() + " can't be read");
}

void Write(const files::path& path, std::string_view bytes) {
    if (!platform::WriteFile(path.string(), bytes, false))
        throw std::runtime_error(path.string() + " can't be written");
}

std::vector<files::path> Sorted(const files::path& folder, bool below) {
    std::vector<files::path> found;
    if (below)
        for (const auto& entry : files::recursive_directory_iterator(folder))
            if (entry.is_regular_file()) found.push_back(entry.path());
    if (!below)
        for (const auto& entry : files::directory_iterator(folder)) found.push_back(entry.path());
    std::ranges::sort(found);
    return found;
}

void PackTables(const files::path& from, const files::path& to) {
    std::vector<std::string> problems;
    nlohmann::json list = nlohmann::json::array();
    for (const auto& [table, rows] : gamedata::ReadTableFolder(from.string(), problems)) {
        const std::string packed = gamedata::WritePacked(rows);
        std::string name = table->schema.PackedFile();
        name.insert(name.rfind('.'), "#" + BundleHashOf(packed).substr(0, 12));
        Write(to / name, packed);
        list.push_back({{"name", name}, {"size", packed.size()}});
    }
    std::string all;
    for (const std::string& problem : problems) all += (all.empty() ? "" : "\n") + problem;
    if (!all.empty()) throw std::runtime_error(all);
    Write(to / GameCoreSetting::FileListName, list.dump(1));
}

bool IsModel(const files::path& file) { return file.extension() == ".recipe" || file.extension() == ".glb"; }

void PackBundles(const files::path& from, const files::path& to) {
    BundleHashes hashes;
    BundleSizes sizes;
    std::set<std::string> assets;  // the client finds an asset by its file name alone
    platform::OrderedMap<std::string, std::string> bundleOfModel;
    auto add = [&](const std::string& name, const std::vector<std::pair<std::string, std::string>>& entries) {
        files::create_directories((to / name).parent_path());
        Bundle::Write((to / name).string(), entries);
        const std::string packed = Read(to / name);
        hashes.Add(name, BundleHashOf(packed));
        sizes.Add(name, int64_t(packed.size()));
    };
    for (const files::path& folder : Sorted(from, false)) {
        // A "+" in a folder's name stands for the "/" in the bundle's.
        std::string name = folder.filename().string();
        std::ranges::replace(name, '+', '/');
        std::vector<std::pair<std::string, std::string>> entries;
        for (const files::path& file : Sorted(folder, true)) {
            if (!assets.insert(file.stem().string()).second)
                throw std::runtime_error(file.string() + ": another bundle has an asset of that name");
            entries.emplace_back(files::relative(file, folder).string(), Read(file));
            if (IsModel(file)) bundleOfModel.Set(file.stem().string(), name);
        }
        add(name, entries);
    }
    add("json/resources", {{"Binary_ModelPath.bytes", platform::WriteObject(bundleOfModel)}});
    Write(to / GameCoreSetting::AssetBundleSizeJsonName, WriteBundleSizes(sizes));
    for (const char* platform : {"Android", "Windows"}) Write(to / platform, WriteBundleManifest(hashes));
}

}  // namespace

void PackContent(const std::string& world, const std::string& to) {
    files::remove_all(to);
    PackTables(files::path(world) / "tables", files::path(to) / "data");
    PackBundles(files::path(world) / "bundles", files::path(to) / "bundles");
}
