/*
 * Reads the JSON list of game-data files and keeps the entries of one form, splitting each listed
 * name at its # into a local name and a stamp. A malformed list or nameless entry throws, while an
 * unusable name costs just that entry.
 */
#include "startup/content/FileList.h"

#include <set>
#include <stdexcept>

#include "libs/bundles/PlainName.h"
#include "platform/base/Log.h"
#include "platform/text/Json.h"

std::vector<FileListModel> ReadFileList(std::string_view document, bool packed) {
    const auto list = platform::ReadJson(document);
    if (!list.is_array()) throw std::runtime_error("the file list is no JSON list");

    std::vector<FileListModel> files;
    std::set<std::string> seen;
    for (const auto& entry : list) {
        const auto name = entry.is_object() ? entry.find("name") : entry.end();
        if (!entry.is_object() || name == entry.end() || !name->is_string())
            throw std::runtime_error("an entry of the file list has no name");
        FileListModel file{.name = *name, .localName = {}, .stamp = {}};
        // Entries of the other form leave before the name checks, so they are neither logged nor
        // counted as duplicates.
        if ((file.name.find("_Binary") != file.name.npos) != packed) continue;

        const size_t mark = file.name.find('#');
        if (mark != file.name.npos) {
            file.localName = file.name.substr(0, mark) + ".json";
            // For "Level_Binary#7#8.json" the mark is at 12 and the next # at 14, so one
            // character, "7", is taken.
            file.stamp = file.name.substr(mark + 1, file.name.find_first_of(".#", mark + 1) - mark - 1);
        }
        // The name is noted as seen only after it passed as plain, and the first entry wins.
        if (mark == 0 || !IsPlainName(file.localName) || !seen.insert(file.localName).second) {
            platform::Log::Error("GameData", "The file list's entry \"{}\" is left out", file.name);
            continue;
        }
        if (const auto size = entry.find("size"); size != entry.end() && size->is_number())
            file.size = std::max<int64_t>(0, size->get<int64_t>());
        files.push_back(std::move(file));
    }
    return files;
}
