#include "gamedata/loading/TableFolder.h"

#include <algorithm>
#include <filesystem>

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

std::map<TableSlot*, RowStore> ReadTableFolder(const std::string& folder, std::vector<std::string>& problems) {
    std::map<TableSlot*, RowStore> tables;
    for (TableSlot* table : AllTables()) tables.emplace(table, RowStore(table->schema));

    std::vector<files::path> found;
    for (const auto& entry : files::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".json") found.push_back(entry.path());
    std::ranges::sort(found);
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
            ReadJson(tables.at(table), *text, &unknown);
        } catch (const TableError& error) {
            complain(error.what());
        }
        for (const std::string& column : unknown) complain("there is no column " + column);
    }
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
