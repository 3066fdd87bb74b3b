/*
 * Checks bit lookups inside the word and beyond both ends: 5 is binary 101, so bit 2 is set and
 * bit 1 isn't.
 */
#include "libs/common/BitConcept.h"

#include <gtest/gtest.h>

TEST(BitConcept, KnowsOnlyTheBitsOfAWord) {
    struct {
        uint32_t flags;
        int32_t position;
        bool set;
    } cases[] = {{5, 2, true}, {5, 1, false}, {5, 32, false}, {~0u, 31, true}, {~0u, 33, false}, {~0u, -1, false}};
    for (auto [flags, position, set] : cases)
        EXPECT_EQ(BitConcept::GetArrayChekFlagMass(flags, position), set) << flags << " at " << position;
}
