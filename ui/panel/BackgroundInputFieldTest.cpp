/*
 * Taps the same spot twice on a covered screen, first without and then with a summon playing, and
 * checks which port took each tap.
 */
#include "ui/panel/BackgroundInputField.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/base/TestBind.h"
#include "platform/ui/Screen.h"
#include "ui/panel/Ports.h"

TEST(BackgroundInputField, HandsTapsToTheWorldOrToTheSummonThatPlays) {
    // Static because the bound functions capture nothing; it is cleared since a repeated run would
    // find the old entries.
    static std::vector<std::string> taps;
    static bool isPlaying;
    taps.clear();
    const platform::TestBind playing{ports::IsGachaPlaying, [] { return isPlaying; }};
    const platform::TestBind gacha{ports::ClickGacha, [] { taps.push_back("summon"); }};
    const platform::TestBind world{ports::ClickWorld, [] { taps.push_back("world"); }};

    ui::Screen screen;
    BackgroundInputField::Cover(screen);
    for (bool to : {false, true}) {
        isPlaying = to;
        screen.PointerDown(0, {50, 50});
        screen.PointerUp(0, {50, 50});
    }
    EXPECT_THAT(taps, testing::ElementsAre("world", "summon"));
}
