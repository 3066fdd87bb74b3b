/*
 * Checks that Usage follows a large allocation and that LowMemory speaks once for each shortage.
 */
#include "platform/usage/Usage.h"

#include <gtest/gtest.h>

#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"

namespace platform {

TEST(Usage, CountsWhatIsHeld) {
    const auto before = Usage::Now();
    const std::string held(64 << 20, 'x');
    const auto now = Usage::Now();
    EXPECT_GT(now.resident, before.resident + (32 << 20));
    EXPECT_GE(now.reserved, now.used);
}

TEST(LowMemory, TellsOnceUntilThereWasPlenty) {
    static int64_t percent;
    TestWorld world;
    TestBind memory{ReadSystemMemory, [] { return SystemMemory{percent, 100}; }};
    Entity owner;
    int told = 0;
    LowMemory::Listen({&owner, [&] { ++told; }});
    // Available percent, then tellings so far. 4 tells; 2, 7 and 4 stay silent, as 7 is not yet
    // plenty; 20 is, so the next 4 tells again.
    for (auto [available, times] : {std::pair{50, 0}, {4, 1}, {2, 1}, {7, 1}, {4, 1}, {20, 1}, {4, 2}}) {
        percent = available;
        world.Play(6);
        EXPECT_EQ(told, times) << available;
    }
}

}  // namespace platform
