/*
 * Builds the hash indexes of a table and puts a freshly read table in place of the old one.
 * Prepare runs the registered changes on the rows, then builds the key index and one Grouping per
 * registered index, refusing repeated keys; Install publishes the result. Both walk the slot's
 * list of indexes in the same order, so no index may register between them. An error in Prepare
 * leaves the loaded table as it was.
 */
#include "gamedata/table/TableSlot.h"

#include <algorithm>
#include <bit>
#include <utility>

namespace gamedata {

Grouping::Grouping(const RowStore& rows, const IndexRules& rules) {
    if (rules.takes || rules.before) {
        for (uint32_t i = 0; i < rows.Count(); ++i)
            if (!rules.takes || rules.takes(rows.At(i))) positions.push_back(i);
        // Stable, so rows that compare equal stay in file order.
        if (rules.before)
            std::ranges::stable_sort(positions,
                                     [&](uint32_t a, uint32_t b) { return rules.before(rows.At(a), rows.At(b)); });
        rowCount = uint32_t(positions.size());
    } else {
        rowCount = uint32_t(rows.Count());
    }
    if (!rules.hash || !rowCount) return;

    // A power of two above one and a half times the rows leaves free slots, where probing ends:
    // 1000 rows give 1500, 11 bits and 2048 slots.
    const int bits = std::max(2, int(std::bit_width(rowCount + rowCount / 2)));
    shift = 64 - bits;
    // Each slot holds a group number plus one, so that 0 means free.
    slots.resize(size_t(1) << bits);
    const size_t mask = slots.size() - 1;
    std::vector<uint32_t> groupOf(rowCount);
    std::vector<uint32_t> firsts;  // the first row of each group
    for (uint32_t i = 0; i < rowCount; ++i) {
        const std::byte* row = rows.At(Position(i));
        size_t at = rules.hash(row) >> shift;
        while (slots[at] && !rules.same(row, rows.At(firsts[slots[at] - 1]))) at = (at + 1) & mask;
        if (!slots[at]) {
            firsts.push_back(Position(i));
            slots[at] = uint32_t(firsts.size());
        }
        groupOf[i] = slots[at] - 1;
    }
    // Each row is its own group, so group i is the i-th row and no grouped list is needed.
    if (firsts.size() == rowCount) return;

    groups.resize(firsts.size());
    // A counting sort: groups 0, 1, 0 give counts 2, 1, begins 0, 2 and the order 0, 2, 1. The
    // counts are reset on the way to serve as fill marks.
    for (uint32_t group : groupOf) ++groups[group].count;
    uint32_t begin = 0;
    for (Group& group : groups) {
        group.begin = begin;
        begin += std::exchange(group.count, 0);
    }
    std::vector<uint32_t> grouped(rowCount);
    for (uint32_t i = 0; i < rowCount; ++i) {
        Group& group = groups[groupOf[i]];
        grouped[group.begin + group.count++] = Position(i);
    }
    // Position reads the old list until here, so it is replaced last.
    positions = std::move(grouped);
}

size_t Grouping::Memory() const {
    return slots.capacity() * 4 + positions.capacity() * 4 + groups.capacity() * sizeof(Group);
}

namespace {

// A row's address is taken as its key's, so the key must stand at offset 0.
template <class Key>
constexpr IndexRules kKeyRules{
    [](const void* row) { return KeyHash(*static_cast<const Key*>(row)); },
    [](const void* a, const void* b) { return *static_cast<const Key*>(a) == *static_cast<const Key*>(b); }};

void RefuseDoubles(const RowStore& rows, const Grouping& keys, size_t offset) {
    if (keys.GroupCount() == keys.RowCount()) return;
    const Column* column = rows.Layout().columns;
    while (column->offset != offset) ++column;
    for (uint32_t i = 0; i < keys.GroupCount(); ++i)
        if (keys.GroupAt(i).count > 1)
            throw TableError(rows.Layout(), keys.Position(keys.GroupAt(i).begin + 1), column,
                             "an earlier row has the same key");
}

Grouping KeyIndex(const RowStore& rows) {
    const ColumnType type = rows.Layout().columns->type;
    Grouping keys(rows, type == ColumnType::Text    ? kKeyRules<std::string_view>
                        : type == ColumnType::Int32 ? kKeyRules<int32_t>
                                                    : kKeyRules<uint32_t>);
    // Without doubles a group's begin is the row number, which Find in Table.h relies on.
    RefuseDoubles(rows, keys, 0);
    return keys;
}

}  // namespace

IndexBase::IndexBase(TableSlot& table, IndexRules rules) : table(table), rules(rules), next(table.indexes) {
    table.indexes = this;
}

TableChange::TableChange(TableSlot& table, Function change) : change(change), next(table.changes) {
    table.changes = this;
}

static void RefuseDoubles(const RowStore& rows, const Grouping& groups, const IndexRules& rules) {
    // The rule gives a column's address within a row; the first row turns it into an offset, so
    // there must be one.
    if (rules.unique && rows.Count())
        RefuseDoubles(rows, groups, size_t(static_cast<const std::byte*>(rules.unique(rows.Begin())) - rows.Begin()));
}

PreparedTable TableSlot::Prepare(RowStore rows) const {
    for (TableChange* each = changes; each; each = each->next) each->change(rows);
    Grouping keys = KeyIndex(rows);
    std::vector<Grouping> groupings;
    for (IndexBase* index = indexes; index; index = index->next) {
        groupings.emplace_back(rows, index->rules);
        RefuseDoubles(rows, groupings.back(), index->rules);
    }
    return {std::move(rows), std::move(keys), std::move(groupings)};
}

void TableSlot::CheckKeys(const RowStore& rows) const {
    KeyIndex(rows);
    for (IndexBase* index = indexes; index; index = index->next)
        if (index->rules.unique) RefuseDoubles(rows, Grouping(rows, index->rules), index->rules);
}

void TableSlot::Install(PreparedTable prepared) {
    // The table replaced here is kept until the next Install, so row pointers taken from it hold
    // that long.
    delete before;
    before = loaded;
    loaded = new PreparedTable(std::move(prepared));
    begin = loaded->rows.Begin();
    count = loaded->rows.Count();
    keys = std::move(loaded->keys);
    size_t at = 0;
    for (IndexBase* index = indexes; index; index = index->next) index->now = std::move(loaded->indexes[at++]);
}

// Even an empty table goes through Prepare, so the indexes are emptied along with the rows.
void TableSlot::Clear() { Install(Prepare(RowStore(schema))); }

TableSlot* FindTable(std::string_view name) {
    for (TableSlot* table : AllTables())
        if (table->schema.table == name) return table;
    return nullptr;
}

}  // namespace gamedata
