// TableConverter FOLDER --to FOLDER: packs the tables that stand as JSON in a folder and below it.
//
// A file is named after its table, "Item_Info.json"; several may hold rows of one table. Tables without a file are
// written empty. Ends with an error, after having named everything that is wrong.
//
// TableConverter --check FOLDER: also names rows that don't agree with each other, without writing anything.
// TableConverter --show FILE: a packed file as JSON.
#include <algorithm>
#include <filesystem>
#include <iostream>
#include <map>

#include "gamedata/loading/Loading.h"
#include "gamedata/table/JsonTable.h"
#include "gamedata/table/PackedTable.h"
#include "gamedata/table/TableSlot.h"
#include "platform/storage/File.h"

using namespace gamedata;
namespace fs = std::filesystem;

static bool failed = false;

static void Complain(const std::string& what) {
    std::cerr << what << "\n";
    failed = true;
}

static TableSlot* TableOf(const std::string& fileName) {
    for (TableSlot* table : AllTables())
        if (fileName == std::string(table->schema.table) + ".json" || fileName == table->schema.JsonFile() ||
            fileName == table->schema.PackedFile())
            return table;
    return nullptr;
}

static std::map<TableSlot*, RowStore> Read(const fs::path& folder) {
    std::map<TableSlot*, RowStore> tables;
    for (TableSlot* table : AllTables())
        if (table->schema.use != TableUse::Unused) tables.emplace(table, RowStore(table->schema));

    std::vector<fs::path> files;
    for (const auto& entry : fs::recursive_directory_iterator(folder))
        if (entry.path().extension() == ".json") files.push_back(entry.path());
    std::ranges::sort(files);
    for (const fs::path& file : files) {
        auto rows = tables.find(TableOf(file.filename()));
        auto text = platform::ReadFile(file);
        if (rows == tables.end() || !text) {
            Complain(file.string() + (text ? ": there is no such table" : ": can't be read"));
            continue;
        }
        std::vector<std::string> unknown;
        try {
            ReadJson(rows->second, *text, &unknown);
        } catch (const TableError& error) {
            Complain(file.string() + ": " + error.what());
        }
        for (const std::string& column : unknown) Complain(file.string() + ": there is no column " + column);
    }
    return tables;
}

static void Show(const std::string& path) {
    TableSlot* table = TableOf(fs::path(path).filename());
    auto bytes = platform::ReadFile(path);
    if (!table || !bytes) return Complain(path + ": no packed table");
    std::cout << WriteJson(ReadPacked(table->schema, std::make_shared<const std::string>(std::move(*bytes))));
}

int main(int count, char** arguments) try {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    if (words.size() == 2 && words[0] == "--show") {
        Show(words[1]);
    } else if (words.size() == 2 && words[0] == "--check") {
        for (auto& [table, rows] : Read(words[1])) {
            try {
                table->Install(table->Prepare(std::move(rows)));
            } catch (const TableError& error) {
                Complain(error.what());
            }
        }
        for (const std::string& finding : GameCoreGroupLowData::TableCheck()) Complain(finding);
    } else if (words.size() == 3 && words[1] == "--to") {
        for (auto& [table, rows] : Read(words[0])) {
            const std::string packed = WritePacked(rows);
            try {
                table->Prepare(std::move(rows));
            } catch (const TableError& error) {
                Complain(error.what());
            }
            const std::string path = words[2] + "/" + table->schema.PackedFile();
            if (!platform::WriteFile(path, packed, false)) Complain(path + ": can't be written");
        }
    } else {
        std::cerr << "usage: TableConverter FOLDER --to FOLDER | --check FOLDER | --show FILE\n";
        return 2;
    }
    return failed;
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
