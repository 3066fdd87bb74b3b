/*
 * Draws random numbers from a generator that each thread has for itself, so no lock is needed.
 */
#include "platform/math/Random.h"

#include <bit>
#include <random>

namespace platform {

namespace {

// xoshiro256**, its state filled by splitmix64.
struct Row {
    uint64_t state[4];

    Row() {
        std::random_device device;
        Fill(uint64_t(device()) << 32 | device());
    }
    // Spreads one seed over four different words. They must not all be zero, or Next would give
    // zeros forever.
    void Fill(uint64_t seed) {
        for (uint64_t& word : state) {
            uint64_t mixed = seed += 0x9E3779B97F4A7C15u;
            mixed = (mixed ^ (mixed >> 30)) * 0xBF58476D1CE4E5B9u;
            mixed = (mixed ^ (mixed >> 27)) * 0x94D049BB133111EBu;
            word = mixed ^ (mixed >> 31);
        }
    }
    uint64_t Next() {
        uint64_t result = std::rotl(state[1] * 5, 7) * 9, shifted = state[1] << 17;
        state[2] ^= state[0];
        state[3] ^= state[1];
        state[1] ^= state[2];
        state[0] ^= state[3];
        state[2] ^= shifted;
        state[3] = std::rotl(state[3], 45);
        return result;
    }
};
thread_local Row row;

}  // namespace

uint64_t Random::Bits() { return row.Next(); }

int Random::Range(int from, int end) {
    if (end <= from) return from;
    // Widened first, since the distance between two ints can exceed an int.
    uint64_t width = uint64_t(int64_t(end) - from);
    // Scales the upper 32 bits instead of taking a remainder: 2^31 with a width of 6 gives 3.
    return int(from + int64_t(((Bits() >> 32) * width) >> 32));
}

}  // namespace platform
