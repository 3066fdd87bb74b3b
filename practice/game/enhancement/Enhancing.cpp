/*
 * Rolls chances and weighted picks for the enhancement handlers, and refuses a price the character
 * can't pay.
 */
#include "practice/game/enhancement/Enhancing.h"

#include "platform/math/Random.h"

namespace practice {

bool Happens(uint32_t rate) { return platform::Random::Range(0, int(kAlways)) < int(rate); }

uint32_t DrawIndex(std::span<const uint32_t> rates) {
    uint64_t sum = 0;
    for (const uint32_t rate : rates) sum += rate;
    // With rates 20, 30 and 50 a draw of 35 passes the first, leaves 15 and lands on index 1.
    uint64_t at = sum ? platform::Random::Bits() % sum : 0;
    for (uint32_t index = 0; index < rates.size(); ++index) {
        if (at < rates[index]) return index;
        at -= rates[index];
    }
    return 0;
}

void RequirePrice(const Character& character, const Price& price) {
    for (const Cost& cost : price)
        Require(CountOf(character, cost.tid) >= cost.count, eServerErrorCode::NotEnoughStackItem);
}

}  // namespace practice
