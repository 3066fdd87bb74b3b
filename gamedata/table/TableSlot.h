#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "gamedata/table/RowStore.h"

namespace gamedata {

class TableSlot;

inline uint64_t KeyHash(uint64_t key) { return key * 0x9E3779B97F4A7C15u; }
inline uint64_t KeyHash(std::string_view key) { return KeyHash(std::hash<std::string_view>{}(key)); }

// How an index sees a row. The row's type is known only where the index was declared.
struct IndexRules {
    uint64_t (*hash)(const void* row) = nullptr;  // without one all rows are one group
    bool (*same)(const void* a, const void* b) = nullptr;
    bool (*takes)(const void* row) = nullptr;                // null takes every row
    bool (*before)(const void* a, const void* b) = nullptr;  // null keeps the file's order
    const void* (*unique)(const void* row) = nullptr;        // the last key column, where no two rows may share a key
};

// The positions of a table's rows by group: the groups in the order of their first rows, each in file order.
class Grouping {
public:
    struct Group {
        uint32_t begin = 0, count = 0;
    };

    Grouping() = default;
    Grouping(const RowStore& rows, const IndexRules& rules);

    // Of the rows with this hash, the group that `matches` one of whose rows; {} when there is none.
    template <class F>
    Group Find(uint64_t hash, F&& matches) const {
        if (slots.empty()) return {};
        const size_t mask = slots.size() - 1;
        for (size_t at = hash >> shift; slots[at]; at = (at + 1) & mask) {
            const uint32_t found = slots[at] - 1;
            // Where every group is a single row in its own place, only the slots are kept.
            const Group group = groups.empty() ? Group{found, 1} : groups[found];
            if (matches(Position(group.begin))) return group;
        }
        return {};
    }
    uint32_t Position(uint32_t at) const { return positions.empty() ? at : positions[at]; }
    const uint32_t* Positions() const { return positions.empty() ? nullptr : positions.data(); }
    uint32_t RowCount() const { return rowCount; }
    uint32_t GroupCount() const { return groups.empty() ? rowCount : uint32_t(groups.size()); }
    Group GroupAt(uint32_t at) const { return groups.empty() ? Group{at, 1} : groups[at]; }
    size_t Memory() const;

private:
    std::vector<uint32_t> slots;  // a group's number + 1, where its hash points or soon after
    std::vector<uint32_t> positions;
    std::vector<Group> groups;
    uint32_t rowCount = 0;
    int shift = 63;
};

// Declared once beside the look-ups that use it; knows the rows that are loaded now.
class IndexBase {
public:
    IndexBase(TableSlot& table, IndexRules rules);
    IndexBase(const IndexBase&) = delete;

protected:
    friend class TableSlot;
    TableSlot& table;
    IndexRules rules;
    IndexBase* next;
    Grouping now;
};

// Changes a table's rows after they were read and before the indexes are built, on a worker thread.
class TableChange {
public:
    using Function = void (*)(RowStore& rows);
    TableChange(TableSlot& table, Function change);

private:
    friend class TableSlot;
    Function change;
    TableChange* next;
};

// Rows with their indexes, made on any thread and put in place on the main one.
struct PreparedTable {
    RowStore rows;
    Grouping keys;
    std::vector<Grouping> indexes;
};

// One for each table: what is loaded of it now.
class TableSlot {
public:
    explicit constexpr TableSlot(const Schema& schema) : schema(schema) {}

    const Schema& schema;
    const std::byte* Begin() const { return begin; }
    size_t Count() const { return count; }
    const Grouping& Keys() const { return keys; }

    PreparedTable Prepare(RowStore rows) const;  // throws TableError
    void CheckKeys(const RowStore& rows) const;  // throws TableError where two rows share what must be their own
    // What the old rows' texts were handed to may read them until the next change.
    void Install(PreparedTable prepared);
    void Clear();

private:
    friend class IndexBase;
    friend class TableChange;
    const std::byte* begin = nullptr;
    size_t count = 0;
    Grouping keys;
    IndexBase* indexes = nullptr;
    TableChange* changes = nullptr;
    PreparedTable* loaded = nullptr;
    PreparedTable* before = nullptr;
};

std::span<TableSlot* const> AllTables();
TableSlot* FindTable(std::string_view name);  // "Item_Info"; null when there is none

}  // namespace gamedata
