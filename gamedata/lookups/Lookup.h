#pragma once
#include <cstdint>
#include <string_view>
#include <type_traits>

#include "gamedata/table/Rows.h"

// The look-ups of the game's tables: namespace GameCoreGroupLowData, continued in one header a topic.
//
// A look-up of one row answers it or null, a look-up of several a range of the table's own rows (empty when there are
// none). Rows stay until their table is loaded anew, which happens only to texts when the player changes the language.

namespace gamedata {

// An argument that tables store as a plain number and code often has as an enumeration.
struct Number {
    template <class T>
    requires(std::is_integral_v<T> || std::is_enum_v<T>) constexpr Number(T value) : value(uint32_t(value)) {}
    constexpr operator uint32_t() const { return value; }
    uint32_t value;
};

}  // namespace gamedata
