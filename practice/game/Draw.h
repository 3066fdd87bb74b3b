#pragma once
#include "gamedata/lookups/Lookup.h"
#include "platform/math/Random.h"

namespace practice {

// One of the rows, by their rates: Draw<&Gacha_ResultTable::DropRate>(rows). Null when none can come.
template <auto rate, class Row>
const Row* Draw(Rows<Row> rows) {
    uint64_t sum = 0;
    for (const Row* row : rows) sum += row->*rate;
    uint64_t at = sum ? platform::Random::Bits() % sum : 0;
    for (const Row* row : rows) {
        if (at < row->*rate) return row;
        at -= row->*rate;
    }
    return nullptr;
}

}  // namespace practice
