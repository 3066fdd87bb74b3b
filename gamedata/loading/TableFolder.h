#pragma once
#include <map>

#include "gamedata/table/TableSlot.h"

namespace gamedata {

// The tables that stand as JSON in a folder and below it. A file is named after its table, "Item_Info.json"; several in
// different folders may hold rows of one table. Tables without a file have no rows. A text or a
// server's error that no ..._TW.json translates has the first language's words there, too. What is wrong is added to
// `problems`, each with its file.
std::map<TableSlot*, RowStore> ReadTableFolder(const std::string& folder, std::vector<std::string>& problems);

// "Item_Info.json", or the names that its files have for the client; null when there is none.
TableSlot* TableOfFile(std::string_view fileName);

}  // namespace gamedata
