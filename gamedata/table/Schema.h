#pragma once
#include <cstdint>
#include <span>
#include <string>

namespace gamedata {

enum class ColumnType : uint8_t { Uint8, Int16, Uint16, Int32, Uint32, Uint64, Float32, Bool, Text };

struct Column {
    const char* name;
    ColumnType type;  // of a list: its elements'
    bool isList;
    uint16_t offset;
    const char* names;  // what its values name in other tables, as schema/tables.tsv says it; mostly ""
};

// Unused tables have no rows here; an Empty one is known, but its rows are never read.
enum class TableUse : uint8_t { Loaded, Unused, Empty };

struct Schema {
    const char* table;
    const char* row;
    const Column* columns;  // the first is the key
    uint16_t columnCount;
    uint16_t rowSize;
    TableUse use;

    std::span<const Column> Columns() const { return {columns, columnCount}; }
    const Column* FindColumn(std::string_view name) const {
        for (const Column& column : Columns())
            if (column.name == name) return &column;
        return nullptr;
    }
    std::string PackedFile() const { return std::string(table) + "_" + row + "_Binary.json"; }
    std::string JsonFile() const { return std::string(table) + "_" + row + ".json"; }
};

}  // namespace gamedata
