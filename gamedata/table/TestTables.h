#pragma once
#include <string_view>

#include "gamedata/table/JsonTable.h"
#include "gamedata/table/TableSlot.h"

namespace gamedata {

// Tables for one test, from a few rows as JSON; a column that is left out is 0 or empty. Afterwards they are empty
// again.
//
//     TestTables tables;
//     tables.Set("Config", R"([{"TID": 1001, "ConfigValue_1": "100"}])");
class TestTables {
public:
    TestTables() = default;
    TestTables(const TestTables&) = delete;
    ~TestTables() {
        for (TableSlot* table : AllTables())
            if (table->Count()) table->Clear();
    }
    TestTables& Set(std::string_view table, std::string_view rows) {
        TableSlot* slot = FindTable(table);
        if (!slot) throw TableError("no table " + std::string(table));
        std::vector<std::string> unknown;
        slot->Install(slot->Prepare(ReadJson(slot->schema, rows, &unknown)));
        if (!unknown.empty()) throw TableError(std::string(table) + " has no column " + unknown[0]);
        return *this;
    }
};

// For comparing what a look-up answers: Tids(GetShopInfoByShopType(1)).
inline auto Tids(const auto& rows) {
    std::vector<uint32_t> tids;
    for (auto row : rows) tids.push_back(row->TID);
    return tids;
}

}  // namespace gamedata
