#pragma once
#include <algorithm>
#include <type_traits>

#include "gamedata/table/Rows.h"
#include "gamedata/table/TableSlot.h"

namespace gamedata {

// How the look-ups of the hub read a table:
//
//     Find<Item_InfoTable>(tid)                          the row with that key, or null
//     All<Item_InfoTable>()                              every row, in file order
//     First<&Pet_InfoTable::StarGradeGroup>(group)       the first row with that value, or null
//     Group<&Guild_SkillTable::Group>(group)             every row with that value; several columns work too
//
// To name columns here is all it takes to have their index: it is built whenever the table is loaded.
//
// An Index of one's own can leave rows out and order them. Without columns it is one list:
//
//     static const Index<Event_InfoTable> byTab{[](auto& row) { return !row.Hide; },
//                                               [](auto& a, auto& b) { return a.TabOrder < b.TabOrder; }};
//
// With `Unique` a table that has two rows for one key is refused when it is loaded.

template <class Row>
struct Table {
    static const Row* Begin() { return reinterpret_cast<const Row*>(Row::slot.Begin()); }

    // Numbers of all widths and enumerations are compared by value.
    template <class T>
    static auto Bits(const T& value) {
        if constexpr (std::is_convertible_v<const T&, std::string_view>)
            return std::string_view(value);
        else
            return uint64_t(value);
    }
    // A column, or something worked out from the row.
    template <auto column>
    static decltype(auto) Value(const Row& row) {
        if constexpr (std::is_member_object_pointer_v<decltype(column)>)
            return (row.*column);
        else
            return column(row);
    }
    template <class... Key>
    static uint64_t Hash(const Key&... keys) {
        uint64_t hash = 0;
        ((hash = KeyHash((hash << 19 | hash >> 45) ^ KeyHash(Bits(keys)))), ...);
        return hash;
    }
};

struct Unique {};

template <class Row, auto... columns>
class Index : public IndexBase {
    struct Any {
        bool operator()(const Row&) const { return true; }
    };
    struct AsInFile {
        bool operator()(const Row&, const Row&) const { return false; }
    };

public:
    Index() : Index(Any()) {}
    explicit Index(Unique) : IndexBase(Row::slot, UniqueRules()) {}
    // Both work without captures; `takes` picks the rows.
    template <class Takes, class Before = AsInFile>
    explicit Index(Takes, Before = {}) : IndexBase(Row::slot, Rules<Takes, Before>()) {}

    template <class... Key>
    requires(sizeof...(Key) == sizeof...(columns)) Rows<Row>
    operator()(const Key&... keys) const {
        const Row* rows = Table<Row>::Begin();
        if constexpr (sizeof...(columns) == 0) {
            return {rows, now.Positions(), now.RowCount()};
        } else {
            return At(now.Find(Table<Row>::Hash(keys...), [&](uint32_t position) {
                return (
                    (Table<Row>::Bits(Table<Row>::template Value<columns>(rows[position])) == Table<Row>::Bits(keys)) &&
                    ...);
            }));
        }
    }
    template <class... Key>
    const Row* First(const Key&... keys) const {
        return (*this)(keys...).First();
    }

    // The groups in the order of their first rows.
    uint32_t GroupCount() const { return now.GroupCount(); }
    Rows<Row> GroupAt(uint32_t at) const { return At(now.GroupAt(at)); }

private:
    static IndexRules UniqueRules() {
        IndexRules rules = Rules<Any, AsInFile>();
        rules.unique = [](const void* at) {
            const void* column = nullptr;
            ((column = &(static_cast<const Row*>(at)->*columns)), ...);
            return column;
        };
        return rules;
    }

    Rows<Row> At(Grouping::Group group) const {
        const Row* rows = Table<Row>::Begin();
        if (const uint32_t* positions = now.Positions()) return {rows, positions + group.begin, group.count};
        return {rows + group.begin, nullptr, group.count};
    }

    template <class Takes, class Before>
    static IndexRules Rules() {
        static constexpr auto row = [](const void* at) -> const Row& { return *static_cast<const Row*>(at); };
        IndexRules rules;
        if constexpr (sizeof...(columns) > 0) {
            rules.hash = [](const void* at) {
                return Table<Row>::Hash(Table<Row>::template Value<columns>(row(at))...);
            };
            rules.same = [](const void* a, const void* b) {
                return ((Table<Row>::template Value<columns>(row(a)) == Table<Row>::template Value<columns>(row(b))) &&
                        ...);
            };
        }
        if constexpr (!std::is_same_v<Takes, Any>) rules.takes = [](const void* at) { return Takes()(row(at)); };
        if constexpr (!std::is_same_v<Before, AsInFile>)
            rules.before = [](const void* a, const void* b) { return Before()(row(a), row(b)); };
        return rules;
    }
};

template <class Row>
Rows<Row> All() {
    return {Table<Row>::Begin(), nullptr, Row::slot.Count()};
}

template <class Row, class Key>
const Row* Find(const Key& key) {
    const Row* rows = Table<Row>::Begin();
    const auto found = Row::slot.Keys().Find(KeyHash(Table<Row>::Bits(key)), [&](uint32_t position) {
        return Table<Row>::Bits(rows[position].*Row::key) == Table<Row>::Bits(key);
    });
    return found.count ? rows + found.begin : nullptr;
}

namespace detail {
template <class Member>
struct Owner;
template <class Row, class T>
struct Owner<T Row::*> {
    using Type = Row;
};
template <auto column>
using RowOf = typename Owner<decltype(column)>::Type;

template <auto first, auto... more>
inline const Index<RowOf<first>, first, more...> index;
}  // namespace detail

template <auto first, auto... more, class... Key>
auto Group(const Key&... keys) {
    return detail::index<first, more...>(keys...);
}
template <auto first, auto... more, class... Key>
auto First(const Key&... keys) {
    return detail::index<first, more...>(keys...).First();
}

// The different values of a column in the whole table, in the order of their first rows.
template <auto column>
auto Values() {
    std::vector<std::decay_t<decltype(static_cast<const detail::RowOf<column>*>(nullptr)->*column)>> values;
    const auto& index = detail::index<column>;
    for (uint32_t i = 0; i < index.GroupCount(); ++i) values.push_back(index.GroupAt(i).First()->*column);
    return values;
}

// Those in some rows, in the order in which they first stand in the rows.
template <auto column>
auto Distinct(Rows<detail::RowOf<column>> rows) {
    std::vector<std::decay_t<decltype(rows[0]->*column)>> values;
    for (auto row : rows)
        if (std::find(values.begin(), values.end(), row->*column) == values.end()) values.push_back(row->*column);
    return values;
}

// The rows that pass, for conditions that no index serves.
template <class Row, class Passes>
std::vector<const Row*> Select(Rows<Row> rows, Passes&& passes) {
    std::vector<const Row*> selected;
    for (const Row* row : rows)
        if (passes(*row)) selected.push_back(row);
    return selected;
}

}  // namespace gamedata
