#pragma once
#include "gamedata/table/RowStore.h"

namespace gamedata {

// A table as it travels: one MessagePack map from each row's key to the row, an array of its columns by position.
RowStore ReadPacked(const Schema& schema, RowStore::Bytes file);  // throws TableError
std::string WritePacked(const RowStore& rows);

}  // namespace gamedata
