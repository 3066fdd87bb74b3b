// TableConverter FOLDER --to FOLDER: packs the tables that stand as JSON in a folder and below it.
// TableConverter FOLDER --check: names rows that don't agree with each other, or name what isn't there.
// TableConverter --show FILE: a packed table as JSON.
//
// Names everything that is wrong, then ends with an error.
#include <filesystem>
#include <iostream>

#include "gamedata/loading/Loading.h"
#include "gamedata/loading/References.h"
#include "gamedata/loading/StatAmounts.h"
#include "gamedata/loading/TableFolder.h"
#include "gamedata/table/JsonTable.h"
#include "gamedata/table/PackedTable.h"
#include "platform/storage/File.h"

using namespace gamedata;

int main(int count, char** arguments) try {
    const std::vector<std::string> words(arguments + 1, arguments + count);
    std::vector<std::string> problems;
    if (words.size() == 3 && words[1] == "--to") {
        for (auto& [table, rows] : ReadTableFolder(words[0], problems)) {
            const std::string path = words[2] + "/" + table->schema.PackedFile();
            if (!platform::WriteFile(path, WritePacked(rows), false)) problems.push_back(path + ": can't be written");
        }
    } else if (words.size() == 2 && words[1] == "--check") {
        auto tables = ReadTableFolder(words[0], problems);
        if (problems.empty()) {
            for (auto& [table, rows] : tables) table->Install(table->Prepare(std::move(rows)));
            problems = GameCoreGroupLowData::TableCheck();
            for (std::string& broken : BrokenReferences()) problems.push_back(std::move(broken));
            for (std::string& invisible : InvisibleStats()) problems.push_back(std::move(invisible));
        }
    } else if (words.size() == 2 && words[0] == "--show") {
        TableSlot* table = TableOfFile(std::filesystem::path(words[1]).filename().string());
        auto bytes = platform::ReadFile(words[1]);
        if (!table || !bytes) throw TableError(words[1] + " is no packed table");
        std::cout << WriteJson(ReadPacked(table->schema, std::make_shared<const std::string>(std::move(*bytes))));
    } else {
        throw TableError("usage: TableConverter FOLDER --to FOLDER | FOLDER --check | --show FILE");
    }
    for (const std::string& problem : problems) std::cerr << problem << "\n";
    return !problems.empty();
} catch (const std::exception& error) {
    std::cerr << error.what() << "\n";
    return 1;
}
