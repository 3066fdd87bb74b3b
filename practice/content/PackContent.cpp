/*
 * Builds the folder that the content server serves from the practice world's tables, bundles,
 * stages and videos. PackContent empties the target and then runs the steps in turn: tables go to
 * `data` and, for a few of them, also to `AssetTables/KO`; bundles go to `bundles`; stage files
 * for the server go to `stages`. Bundles are first gathered in memory through one `add` function,
 * which PackStages uses too, and are written only when the last file is in. Errors leave as
 * exceptions, so a failed run can leave a half-filled target behind.
 */
#include "practice/content/PackContent.h"

#include <algorithm>
#include <filesystem>
#include <map>
#include <nlohmann/json.hpp>
#include <set>
#include <stdexcept>

#include "core/GameCoreSetting.h"
#include "gamedata/loading/TableFolder.h"
#include "gamedata/table/JsonTable.h"
#include "gamedata/table/PackedTable.h"
#include "libs/bundles/Bundle.h"
#include "libs/bundles/BundleManifest.h"
#include "libs/table_storage/FlatTableWriter.h"
#include "libs/table_storage/HalcyNativeConfigurations.h"
#include "platform/storage/File.h"
#include "platform/storage/ObjectFormat.h"
#include "practice/content/PackStages.h"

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

// With `below` it goes through subfolders and takes regular files only; without it, it takes the
// direct entries of whatever kind. The order in which a directory is listed is unspecified, so
// sorting keeps the packing order the same from run to run.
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

// A few tables in the form of the table storage: each row as JSON, under its key.
void PackTableStorage(const std::map<gamedata::TableSlot*, gamedata::RowStore>& tables, const files::path& to) {
    using namespace HalcyNativeConfigurations;
    // The hash of each written file by its table's name, which becomes the content of the version
    // table.
    platform::OrderedMap<std::string, std::string> hashes;
    const auto write = [&](const std::string& name, const FlatTableWriter& table) {
        hashes.Set(name, BundleHashOf(table.File()));
        Write(to / (name + outputFile_Ext_Binary), table.File());
    };
    for (const char* name : {"Config", "Level", "Tendency"}) {
        gamedata::TableSlot* table = gamedata::FindTable(name);
        // The key is the first column as JSON text, so a number 7 becomes 7 while a string keeps
        // its quotation marks.
        platform::OrderedMap<std::string, std::string> rows;
        // `at` throws if the folder brought no rows for this table.
        for (const auto& row : nlohmann::json::parse(gamedata::WriteJson(tables.at(table))))
            rows.Set(row.at(table->schema.columns[0].name).dump(), row.dump());
        write(name, FlatTableWriter::Dictionary(rows));
    }
    // Goes last because it lists the hashes of the tables above. Its content is built before
    // `write` adds a hash for the version table itself, so it doesn't list itself.
    write(className_VersionTable, FlatTableWriter().Add(FlatTableWriter::Dictionary(hashes)));
}

// Problems of reading are gathered and thrown together, one on each line, so that one run shows
// them all. The packed tables are written by then, but the table storage isn't.
void PackTables(const files::path& from, const files::path& to) {
    std::vector<std::string> problems;
    const auto tables = gamedata::ReadTableFolder(from.string(), problems);
    for (const auto& [table, rows] : tables) {
        const std::string packed = gamedata::WritePacked(rows);
        Write(to / NameWithHash(table->schema.PackedFile(), packed), packed);
    }
    std::string all;
    for (const std::string& problem : problems) all += (all.empty() ? "" : "\n") + problem;
    if (!all.empty()) throw std::runtime_error(all);
    PackTableStorage(tables, to.parent_path() / "AssetTables/KO");
}

bool IsModel(const files::path& file) { return file.extension() == ".recipe" || file.extension() == ".glb"; }

void PackBundles(const files::path& world, const files::path& to) {
    std::map<std::string, std::map<std::string, std::string>> bundles;  // files by their path in the bundle
    std::set<std::string> assets;  // the client finds an asset by its file name alone
    platform::OrderedMap<std::string, std::string> bundleOfModel;
    // Takes one file into a bundle. The name without folder and extension must be unique across
    // all bundles: `a/Tree.glb` and `b/Tree.recipe` clash, and the second one throws.
    const auto add = [&](std::string bundle, const files::path& file, std::string content) {
        if (!assets.insert(file.stem().string()).second)
            throw std::runtime_error(file.string() + " of " + bundle + ": another asset has that name");
        // Has to come before the next statement, which moves `bundle` away.
        if (IsModel(file)) bundleOfModel.Set(file.stem().string(), bundle);
        bundles[std::move(bundle)][file.string()] = std::move(content);
    };
    for (const files::path& folder : Sorted(world / "bundles", false)) {
        // A "+" in a folder's name stands for the "/" in the bundle's.
        std::string name = folder.filename().string();
        std::ranges::replace(name, '+', '/');
        for (const files::path& file : Sorted(folder, true)) add(name, files::relative(file, folder), Read(file));
    }
    // Stages share `add`, so their names are checked against the files of the bundle folders as
    // well.
    PackStages((world / "stages").string(), (to.parent_path() / "stages").string(), add);
    // The index of models must be the last thing added: a model that came after it would be in a
    // bundle but not in the index.
    add("json/resources", "Binary_ModelPath.bytes", platform::WriteObject(bundleOfModel));

    BundleHashes hashes;
    BundleSizes sizes;
    for (const auto& [name, entries] : bundles) {
        // A bundle's name may hold a "/", as `mapobject/common` does, and then lies in a
        // subfolder.
        files::create_directories((to / name).parent_path());
        Bundle::Write((to / name).string(), {entries.begin(), entries.end()});
        // Hash and size are taken from the file as it lies on the disk, since that is what gets
        // served.
        const std::string packed = Read(to / name);
        hashes.Add(name, BundleHashOf(packed));
        sizes.Add(name, int64_t(packed.size()));
    }
    Write(to / GameCoreSetting::AssetBundleSizeJsonName, WriteBundleSizes(sizes));
    // Both platforms get the same manifest, as there is one set of bundles for both.
    for (const char* platform : {"Android", "Windows"}) Write(to / platform, WriteBundleManifest(hashes));
}

}  // namespace

// Puts the hash before the extension, or in place of an older one. In `Item_Info.json` the dot is
// at 9 and there is no "#", so nothing is cut out; in `Item_Info#old.json` the four characters
// from 9 to the dot at 13 give way. The name must have a dot or a "#", otherwise `replace` throws.
std::string NameWithHash(std::string name, std::string_view content) {
    const size_t dot = name.rfind('.'), hash = std::min(name.find('#'), dot);
    return name.replace(hash, dot - hash, "#" + BundleHashOf(content).substr(0, 12));
}

void PackContent(const std::string& world, const std::string& to) {
    // Packed tables have their hash in the name, so without this the tables of earlier runs would
    // stay beside the new ones.
    files::remove_all(to);
    PackTables(files::path(world) / "tables", files::path(to) / "data");
    PackBundles(world, files::path(to) / "bundles");
    // Copies the files directly in `videos`, not its subfolders. The target's own folder must
    // exist by now, which the steps before see to.
    files::copy(files::path(world) / "videos", files::path(to) / "videos");
    // Whoever plays needn't be the one who built.
    for (const auto& entry : files::recursive_directory_iterator(to))
        files::permissions(entry, files::perms::group_read | files::perms::others_read, files::perm_options::add);
}
