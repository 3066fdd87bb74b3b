#pragma once
#include <ranges>

#include "platform/math/Random.h"

namespace practice {

// One of the rows, by their rates: Draw<&Gacha_ResultTable::DropRate>(rows). Null when none can come.
template <auto rate, class Range>
std::ranges::range_value_t<Range> Draw(const Range& rows) {
    uint64_t sum = 0;
    for (const auto* row : rows) sum += row->*rate;
    uint64_t at = sum ? platform::Random::Bits() % sum : 0;
    for (const auto* row : rows) {
        if (at < row->*rate) return row;
        at -= row->*rate;
    }
    return nullptr;
}

}  // namespace practice
