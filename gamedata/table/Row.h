#pragma once
#include <cstddef>
#include <cstdint>
#include <string_view>

namespace gamedata {

class TableSlot;

[[noreturn]] void ListTooShort(size_t index, size_t count);

// The values of a list column. Like a row's texts they belong to the table.
template <class T>
class List {
public:
    using value_type = T;
    constexpr List() = default;
    constexpr List(const T* values, size_t count) : values(values), count(uint32_t(count)) {}

    const T* begin() const { return values; }
    const T* end() const { return values + count; }
    const T* data() const { return values; }
    size_t size() const { return count; }
    bool empty() const { return count == 0; }
    // Throws behind the end. Get answers 0 or what it is told.
    const T& operator[](size_t index) const {
        if (index >= count) ListTooShort(index, count);
        return values[index];
    }
    T Get(size_t index, T otherwise = T()) const { return index < count ? values[index] : otherwise; }
    bool Contains(const T& value) const {
        for (const T& each : *this)
            if (each == value) return true;
        return false;
    }

private:
    const T* values = nullptr;
    uint32_t count = 0;
};

}  // namespace gamedata
