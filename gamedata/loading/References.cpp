/*
 * Follows the references that table columns declare and lists the row values that lead nowhere.
 * BrokenReferences parses each declared reference into a Reference and tests the rows for which
 * its condition holds. ValuesIn gathers what the referenced place offers, once per place and only
 * when a value needs looking up. Values are compared as text, so columns of unlike types can be
 * matched. A table or column that can't be found throws TableError instead of adding a line.
 */
#include "gamedata/loading/References.h"

#include <algorithm>
#include <map>
#include <unordered_set>

#include "gamedata/rows/GetLocationInfoTable.h"
#include "gamedata/table/Cells.h"
#include "gamedata/table/Table.h"
#include "gamedata/table/TableSlot.h"
#include "platform/text/Text.h"

using namespace gamedata;

namespace {

using Texts = std::unordered_set<std::string>;

// Calls back with each value of a cell as text: once for a plain column, once per element for a
// list, not at all for an empty list. The call gets a string of its own, so it may move it away.
template <class F>
void ForEachValue(const std::byte* row, const Column& column, F&& call) {
    WithType(column.type, [&]<class T>() {
        const auto tell = [&](const T& value) {
            if constexpr (std::is_same_v<T, std::string_view>)
                call(std::string(value));
            else
                call(std::to_string(value));
        };
        if (!column.isList) return tell(Cell<T>(row, column));
        for (const T& value : Cell<List<T>>(row, column)) tell(value);
    });
}

const Column& ColumnOf(const Schema& schema, std::string_view name) {
    if (const Column* column = schema.FindColumn(name)) return *column;
    throw TableError(std::string(schema.table) + " has no column " + std::string(name));
}

// Groups of places that tell where something comes from, not only what it is good for.
Texts Sources() {
    constexpr uint8_t kSource = 1;
    // Kept as text because ValuesIn compares them with what ForEachValue gives.
    Texts groups;
    for (const GetLocationInfoTable* place : All<GetLocationInfoTable>())
        if (!place->Hide && place->GetUseLocationType == kSource)
            groups.insert(std::to_string(place->GetLocationInfoGroup));
    return groups;
}

// Every value that stands in a column: "Item_Info", "Item_EquipSet.SetGroup", or "Item_Info with a source".
Texts ValuesIn(std::string_view place) {
    const auto words = platform::Split(place, " with ");
    const auto parts = platform::Split(words[0], ".");
    const TableSlot* table = FindTable(parts[0]);
    if (!table) throw TableError("there is no table " + std::string(parts[0]));
    // "Item_EquipSet.SetGroup" reads SetGroup; without a dot the table's first column is meant.
    const Column& column = parts.size() > 1 ? ColumnOf(table->schema, parts[1]) : table->schema.columns[0];
    const Column* from = words.size() > 1 ? &ColumnOf(table->schema, "GetLocation") : nullptr;
    const Texts sources = from ? Sources() : Texts();
    Texts values;
    for (size_t i = 0; i < table->Count(); ++i) {
        const std::byte* row = table->Begin() + i * table->schema.rowSize;
        bool counts = !from;
        if (from) ForEachValue(row, *from, [&](const std::string& group) { counts = sources.contains(group); });
        if (counts) ForEachValue(row, column, [&](std::string value) { values.insert(std::move(value)); });
    }
    return values;
}

// "Pet_Info if RewardType=2|3"
struct Reference {
    // For "Pet_Info if RewardType=2|3", place is "Pet_Info", decides is the column RewardType and
    // choices are "2" and "3". place and choices are views into the text, which must outlive the
    // Reference.
    Reference(const Schema& schema, std::string_view text) {
        const auto parts = platform::Split(text, " if ");
        place = parts[0];
        if (parts.size() == 1) return;
        const auto condition = platform::Split(parts[1], "=");
        decides = &ColumnOf(schema, condition[0]);
        choices = platform::Split(condition.at(1), "|");
    }
    // Without a condition every row counts. If the deciding cell is a list, one matching value is
    // enough.
    bool Holds(const std::byte* row) const {
        bool holds = !decides;
        if (decides)
            ForEachValue(row, *decides, [&](const std::string& value) {
                holds = holds || std::ranges::find(choices, value) != choices.end();
            });
        return holds;
    }

    std::string_view place;
    const Column* decides = nullptr;
    std::vector<std::string_view> choices;
};

}  // namespace

std::vector<std::string> gamedata::BrokenReferences() {
    std::vector<std::string> broken;
    // The keys are views into the columns' names, so those must stay alive during the call.
    std::map<std::string_view, Texts> known;
    const auto exists = [&](std::string_view place, const std::string& value) {
        auto [found, isNew] = known.try_emplace(place);
        if (isNew) found->second = ValuesIn(place);
        return found->second.contains(value);
    };
    const auto check = [&](const TableSlot& table, const Column& column, const Reference& reference) {
        const Schema& schema = table.schema;
        for (size_t i = 0; i < table.Count(); ++i) {
            const std::byte* row = table.Begin() + i * schema.rowSize;
            if (!reference.Holds(row)) continue;
            ForEachValue(row, column, [&](const std::string& value) {
                // Empty and 0 stand for no reference. They are tested before exists, so a place is
                // scanned only once a real value asks for it.
                if (value.empty() || value == "0" || exists(reference.place, value)) return;
                std::string key;
                ForEachValue(row, schema.columns[0], [&](std::string text) { key = std::move(text); });
                broken.push_back(std::string(schema.table) + " " + key + ": " + column.name + " names " + value +
                                 ", which isn't in " + std::string(reference.place));
            });
        }
    };
    // A column may declare several references. Each is checked on its own, so a value must be
    // found under every one whose condition holds.
    for (const TableSlot* table : AllTables())
        for (const Column& column : table->schema.Columns())
            for (std::string_view text : platform::Split(column.names, ", ", true))
                check(*table, column, Reference(table->schema, text));
    return broken;
}
