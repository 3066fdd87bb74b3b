/*
 * Walks rows that stand side by side or are picked by a list of row numbers, behind one interface.
 * A range is a start iterator and a count; whether the iterator has positions decides which of its
 * two pointers moves. It owns neither array, so both must outlive it.
 */
#pragma once
#include <cstddef>
#include <cstdint>
#include <iterator>
#include <utility>

// Some rows of a table, in order: for (const Shop_InfoTable* row : GetShopInfoByShopType(type)). They are the table's
// own rows; nothing is copied.
template <class Row>
class Rows {
public:
    using value_type = const Row*;

    Rows() = default;
    // Without positions the rows stand side by side.
    Rows(const Row* table, const uint32_t* positions, size_t count) : at(table, positions), count(uint32_t(count)) {}

    // Dereferencing yields a pointer by value, not a reference, so the old category says only
    // input while the C++20 concept grants random access.
    class iterator {
    public:
        using iterator_category = std::input_iterator_tag;
        using iterator_concept = std::random_access_iterator_tag;
        using value_type = const Row*;
        using difference_type = std::ptrdiff_t;
        using pointer = const Row* const*;
        using reference = const Row*;

        iterator() = default;
        iterator(const Row* table, const uint32_t* positions) : table(table), positions(positions) {}
        // With positions {4, 7} the second row is table + 7; table itself stays the base.
        const Row* operator*() const { return positions ? table + *positions : table; }
        const Row* operator[](std::ptrdiff_t by) const { return *(*this + by); }
        iterator& operator+=(std::ptrdiff_t by) {
            positions ? void(positions += by) : void(table += by);
            return *this;
        }
        iterator& operator-=(std::ptrdiff_t by) { return *this += -by; }
        iterator& operator++() { return *this += 1; }
        iterator& operator--() { return *this -= 1; }
        iterator operator++(int) { return std::exchange(*this, *this + 1); }
        iterator operator--(int) { return std::exchange(*this, *this - 1); }
        friend iterator operator+(iterator from, std::ptrdiff_t by) { return from += by; }
        friend iterator operator+(std::ptrdiff_t by, iterator from) { return from += by; }
        friend iterator operator-(iterator from, std::ptrdiff_t by) { return from -= by; }
        // Both must come from the same range: a alone decides which pointers are subtracted.
        friend std::ptrdiff_t operator-(const iterator& a, const iterator& b) {
            return a.positions ? a.positions - b.positions : a.table - b.table;
        }
        // Within one range either table or positions is equal on both sides, so the other one
        // decides.
        bool operator==(const iterator& other) const = default;
        auto operator<=>(const iterator& other) const = default;

    private:
        const Row* table = nullptr;
        const uint32_t* positions = nullptr;
    };

    iterator begin() const { return at; }
    iterator end() const { return at + count; }
    size_t size() const { return count; }
    bool empty() const { return count == 0; }
    // Not checked: index must be below size().
    const Row* operator[](size_t index) const { return at[std::ptrdiff_t(index)]; }
    // The first row, or null.
    const Row* First() const { return count ? *at : nullptr; }

private:
    iterator at;
    uint32_t count = 0;
};
