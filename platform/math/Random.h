#pragma once
#include <cstdint>

namespace platform {

// Chance for looks and for play that doesn't matter; never for secrets. Each thread draws from a row of its own.
class Random {
public:
    static uint64_t Bits();
    static int Range(int from, int end);  // end is left out; from when there is nothing between
    static float Range(float from, float to) { return from + (to - from) * Value(); }
    static float Value() { return float(Bits() >> 40) / float(1 << 24); }  // 0 up to, not including, 1
};

}  // namespace platform
