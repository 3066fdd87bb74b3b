/*
 * Gives the line a place 100 wide and checks that short words rest at 0, long ones slide left, and
 * short ones after them come back to 0.
 */
#include "ui/kit/SlidingText.h"

#include <gtest/gtest.h>

#include "platform/scene/TestWorld.h"
#include "platform/ui/Screen.h"

TEST(SlidingText, MovesOnlyWhatIsTooLongForItsPlace) {
    platform::TestWorld world;
    ui::Screen screen;
    screen.SetWindow(400, 300);
    SlidingText line(&screen, "line");
    line.Place({0, 0, 100, 16});
    const auto start = [&] { return line.Find("text")->InParent().x; };
    const auto show = [&](const char* words) {
        line.Set(words);
        screen.SettleNow();
        world.Play(1);
    };
    show("Rats");
    EXPECT_FALSE(line.IsSliding());
    EXPECT_FLOAT_EQ(start(), 0);

    show("Rats that live behind the barley, and in it");
    EXPECT_TRUE(line.IsSliding());
    // One second at 30 a second brings it to about -30.
    EXPECT_LT(start(), -20);
    show("Rats");
    EXPECT_FALSE(line.IsSliding());
    EXPECT_FLOAT_EQ(start(), 0);
}
