/*
 * Reads each packed table of a content folder and installs it in the slot that belongs to its file
 * name. The first one without a slot or content ends it with an exception, and those installed
 * before it stay.
 */
#include "practice/content/LoadTables.h"

#include <stdexcept>

#include "gamedata/loading/TableFolder.h"
#include "gamedata/table/PackedTable.h"
#include "practice/content/TableFiles.h"

static std::string folder;

const std::string& ContentFolder() { return folder; }

void LoadTables(const std::string& content) {
    const TableFiles files(content + "/data/");
    if (files.Names().empty()) throw std::runtime_error("There is no world in " + content);
    // Set before the tables are read, so after a failure ContentFolder names the folder that
    // failed.
    folder = content;
    for (const std::string& file : files.Names()) {
        gamedata::TableSlot* table = gamedata::TableOfFile(file);
        auto bytes = files.Read(file);
        if (!table || !bytes) throw std::runtime_error(content + "/data/" + file + " can't be read");
        table->Install(table->Prepare(
            gamedata::ReadPacked(table->schema, std::make_shared<const std::string>(std::move(*bytes)))));
    }
}
