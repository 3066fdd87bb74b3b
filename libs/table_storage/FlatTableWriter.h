#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "platform/base/OrderedMap.h"

// Writes what HalcyFlatObject reads, for the practice world and for tests: a table's fields in the order of their
// slots.
//
//     FlatTableWriter().Add(7).Add("Config").Skip().Add(FlatTableWriter().Add(true)).File()
class FlatTableWriter {
public:
    template <class T>
    requires std::is_arithmetic_v<T> FlatTableWriter& Add(T value) {
        AddSlot();
        fields.append(reinterpret_cast<const char*>(&value), sizeof value);
        return *this;
    }
    FlatTableWriter& Add(std::string_view text);
    FlatTableWriter& Add(const FlatTableWriter& table);
    FlatTableWriter& Skip();  // the table lacks this field

    std::string File() const;  // throws std::length_error: a table holds 32 KB beside its texts and tables

    static FlatTableWriter Dictionary(const platform::OrderedMap<std::string, std::string>& map);

private:
    void AddSlot();
    void AddBehind(std::string bytes, size_t entry);
    size_t SlotsSize() const { return 4 + 2 * slots.size(); }
    std::string Bytes() const;  // the slots, the fields, then what they point to

    std::vector<int16_t> slots;
    std::string fields;
    struct Behind {
        size_t field;  // which points to it
        std::string bytes;
        size_t entry;
    };
    std::vector<Behind> behind;
};
