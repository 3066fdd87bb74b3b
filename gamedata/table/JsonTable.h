#pragma once
#include "gamedata/table/RowStore.h"

namespace gamedata {

// A table as people write it: a JSON list with an object for each row. A column that is left out is 0 or absent; a list
// stands in one text, cut at ";":
//
//     [{"TID": 1001, "ConfigKey": "InvenSlot", "ConfigValue_1": "100;120"}]
//
// Throws TableError. Names that are no column are collected, or logged when nobody asks for them.
RowStore ReadJson(const Schema& schema, std::string_view text, std::vector<std::string>* unknownColumns = nullptr);
// Adds to the rows that are there.
void ReadJson(RowStore& rows, std::string_view text, std::vector<std::string>* unknownColumns = nullptr);
std::string WriteJson(const RowStore& rows);

}  // namespace gamedata
