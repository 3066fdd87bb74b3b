/*
 * Finds amounts of stats that are not 0 but round to 0 when shown. InvisibleStats walks each
 * table's columns in order, remembers the last stat column and pairs its values with those of the
 * amount columns right behind it, and ShowsNothing judges each pair by the stat's StatInfo row.
 */
#include "gamedata/loading/StatAmounts.h"

#include <algorithm>
#include <cmath>

#include "gamedata/rows/StatInfoTable.h"
#include "gamedata/table/Cells.h"
#include "gamedata/table/Table.h"
#include "gamedata/table/TableSlot.h"
#include "platform/text/Format.h"

using namespace gamedata;

// A column that doesn't hold numbers gives an empty list, so it forms no pairs.
static std::vector<double> Numbers(const std::byte* row, const Column& column) {
    std::vector<double> numbers;
    WithType(column.type, [&]<class T>() {
        if constexpr (std::is_arithmetic_v<T>) {
            if (!column.isList) return numbers.push_back(double(Cell<T>(row, column)));
            for (const T& value : Cell<List<T>>(row, column)) numbers.push_back(double(value));
        }
    });
    return numbers;
}

static bool ShowsNothing(double stat, double amount) {
    const auto rows = All<StatInfoTable>();
    // Found by StatType, which needn't equal the row's TID.
    const auto info = std::ranges::find(rows, uint32_t(stat), [](const StatInfoTable* row) { return row->StatType; });
    if (!amount || info == rows.end()) return false;
    // A DivideValue of 0 counts as 1, which avoids dividing by zero.
    const double shown = amount / std::max<uint32_t>(1, (*info)->DivideValue);
    // With DivideValue 100 and one decimal, 4 becomes 0.04, or 0.4 of the last digit, and
    // vanishes; 5 gives 0.5 and still shows.
    return std::abs(shown) * std::pow(10, (*info)->Decimalpoint) < 0.5;
}

static bool IsAmount(const Column& column) {
    const std::string_view name = column.name;
    return name.ends_with("Value") && name.find("Coefficient") == name.npos;
}

std::vector<std::string> gamedata::InvisibleStats() {
    std::vector<std::string> invisible;
    for (const TableSlot* table : AllTables()) {
        const auto columns = table->schema.Columns();
        const Column* stat = nullptr;
        for (const Column& column : columns) {
            // Any column that is neither a stat nor an amount ends the stat's reach, so the order
            // of columns in the schema matters.
            if (std::string_view(column.names).starts_with("StatInfo.StatType"))
                stat = &column;
            else if (!IsAmount(column))
                stat = nullptr;
            else if (stat)
                for (size_t i = 0; i < table->Count(); ++i) {
                    const std::byte* row = table->Begin() + i * table->schema.rowSize;
                    const auto stats = Numbers(row, *stat), amounts = Numbers(row, column);
                    // Lists are paired by position; what the longer one has beyond the shorter is
                    // passed over.
                    for (size_t at = 0; at < std::min(stats.size(), amounts.size()); ++at)
                        if (ShowsNothing(stats[at], amounts[at]))
                            invisible.push_back(platform::Format("{0} {1}: {2} shows {3} as 0", table->schema.table,
                                                                 Numbers(row, columns[0]).at(0), column.name,
                                                                 amounts[at]));
                }
        }
    }
    return invisible;
}
