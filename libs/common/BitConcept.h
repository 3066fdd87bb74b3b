#pragma once
#include <cstdint>

namespace BitConcept {

// Whether the bit at that position is set, 0 being the lowest; there is none beyond 31.
constexpr bool GetArrayChekFlagMass(uint32_t flags, int32_t position) {
    return position >= 0 && position < 32 && flags >> position & 1;
}

}  // namespace BitConcept
