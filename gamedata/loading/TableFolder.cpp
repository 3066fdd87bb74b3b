/*
 * Reads a folder of JSON files into one RowStore per table and gathers problems instead of
 * stopping at the first. Each file is matched to its table by name, then its rows are completed
 * from "like" and freed of repeats from other files before ReadJson stores them. The rows found so
 * far are shared between all files of a table, so the order of files matters. Missing translations
 * are filled in after the last file, and the keys are checked at the end.
 */
#include "gamedata/loading/TableFolder.h"

#include <algorithm>
#include <filesystem>
#include <nlohmann/json.hpp>

#include "gamedata/table/JsonTable.h"
#include "platform/storage/File.h"

namespace files = std::filesystem;

namespace gamedata {

TableSlot* TableOfFile(std::string_view fileName) {
    for (TableSlot* table : AllTables())
        if (fileName == std::string(table->schema.table) + ".json" || fileName == table->schema.JsonFile() ||
            fileName == table->schema.PackedFile())
            return table;
    return nullptr;
}

namespace {

using nlohmann::json;

// Where each row of a table was found first, by its key.
struct Found {
    std::string file;
    json row;
};

// {"TID": 3, "like": 1, ...} has all columns of row 1 but those that it names.
bool TakeFromLike(json& row, const std::map<std::string, Found>& known) {
    const auto like = row.find("like");
    if (like == row.end()) return false;
    // Keys are compared as JSON text, so the number 1 and the string "1" differ. Only rows read
    // earlier can be a model, from this file or one before it.
    const auto model = known.find(like->dump());
    // The row keeps its "like", which ReadJson then reports as an unknown column.
    if (model == known.end()) return false;
    json whole = model->second.row;
    row.erase(like);
    // The row's own values win over the model's. "like" was erased before, or it would come back
    // here.
    whole.update(row);
    row = std::move(whole);
    return true;
}

// Several files may hold an equal row, such as a text that two topics use: it counts once.
std::string WithoutEqualRows(const Schema& schema, const std::string& file, std::string text,
                             std::map<std::string, Found>& known, std::vector<std::string>& problems) {
    // Parsing doesn't throw here. Text that isn't an array of objects with keys goes on unaltered,
    // for ReadJson to judge.
    json document = json::parse(text, nullptr, false);
    if (!document.is_array()) return text;
    json left = json::array();
    bool isChanged = false;
    for (json& row : document) {
        const char* key = schema.columns[0].name;
        if (!row.is_object() || !row.contains(key)) return text;
        isChanged |= TakeFromLike(row, known);
        // Stores the row as completed, so a later row can be like one that was itself filled from
        // another.
        const auto [at, isNew] = known.try_emplace(row[key].dump(), file, row);
        // A key that repeats within one file stays in and reaches CheckKeys. From another file an
        // equal row is dropped silently, and a different one is dropped and reported; the first
        // found counts.
        if (isNew || at->second.file == file)
            left.push_back(std::move(row));
        else if (at->second.row != row)
            problems.push_back(std::string(schema.table) + " " + at->first + " differs in " + at->second.file +
                               " and " + file);
    }
    return left.size() == document.size() && !isChanged ? text : left.dump();
}

using Known = std::map<TableSlot*, std::map<std::string, Found>>;

// Gives the rows of texts whose keys translated lacks, as a JSON array. If translated had no file
// at all, these are all rows.
std::string Untranslated(const Known& known, TableSlot* texts, TableSlot* translated) {
    json left = json::array();
    const auto all = known.find(texts), done = known.find(translated);
    if (all != known.end())
        for (const auto& [key, found] : all->second)
            if (done == known.end() || !done->second.contains(key)) left.push_back(found.row);
    return left.dump();
}

}  // namespace

std::map<TableSlot*, RowStore> ReadTableFolder(const std::string& folder, std::vector<std::string>& problems) {
    std::map<TableSlot*, RowStore> tables;
    // Every table gets a store, even without a file, so the later tables.at finds it.
    for (TableSlot* table : AllTables()) tables.emplace(table, RowStore(table->schema));

    std::vector<files::path> found;
    for (const auto& entry : files::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".json") found.push_back(entry.path());
    // The file system promises no order. Sorting makes it the same everywhere which row is first
    // and which models are known.
    std::ranges::sort(found);
    Known known;
    for (const files::path& file : found) {
        const auto complain = [&](const std::string& what) { problems.push_back(file.string() + ": " + what); };
        const auto text = platform::ReadFile(file.string());
        TableSlot* table = TableOfFile(file.filename().string());
        if (!table || !text) {
            complain(text ? "there is no such table" : "can't be read");
            continue;
        }
        std::vector<std::string> unknown;
        try {
            ReadJson(tables.at(table), WithoutEqualRows(table->schema, file.string(), *text, known[table], problems),
                     &unknown);
        } catch (const TableError& error) {
            complain(error.what());
        }
        for (const std::string& column : unknown) complain("there is no column " + column);
    }
    // Must wait for all files, as a translation may stand in any of them.
    for (const auto& [texts, translated] :
         {std::pair{"Locale", "Locale_TW"}, std::pair{"ServerErrorLocale", "ServerErrorLocale_TW"}}) {
        TableSlot* to = FindTable(translated);
        ReadJson(tables.at(to), Untranslated(known, FindTable(texts), to));
    }
    // Comes last, so that the rows filled in above are checked too. Each table has its own try, so
    // one bad table doesn't hide the next.
    for (auto& [table, rows] : tables) {
        try {
            table->CheckKeys(rows);
        } catch (const TableError& error) {
            problems.push_back(error.what());
        }
    }
    return tables;
}

}  // namespace gamedata
