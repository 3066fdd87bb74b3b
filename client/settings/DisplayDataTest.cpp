/*
 * Checks that an unconfirmed display change is undone on screen and in the settings, and that a
 * confirmed one stays. The popup is replaced by one that counts its calls and presses ok only when
 * `answer` is set, while TestWorld plays the waiting time.
 */
#include "client/settings/DisplayData.h"

#include <gtest/gtest.h>

#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "startup/core/Popup.h"

namespace {

TEST(DisplayData, AChangeThatNobodyConfirmsIsTakenBack) {
    static int asked;
    static bool answer;
    answer = false;
    const platform::TestBind popup{ports::SetPopup, [](PopupRequest request) {
                                       ++asked;
                                       if (answer) request.ok();
                                   }};
    platform::TemporaryFolders folders;
    platform::TestWorld world;
    platform::Entity tab;
    DisplayData display;
    int takenBack = 0;
    const auto choose = [&](eDisplayType type) {
        asked = 0;
        display.SetDisplayType(type, {&tab, [&] { ++takenBack; }});
        // The choice must still stand after 4.5 seconds; one second later the refusal has to have
        // taken effect.
        world.Play(4.5);
        EXPECT_EQ(display.DisplayType, type);
        world.Play(1);
    };
    const eDisplayType before = display.DisplayType;
    choose(before);
    EXPECT_EQ(asked, 0) << "nothing changed";

    choose(eDisplayType::eDisplayType_1920x1080);
    EXPECT_EQ(takenBack, 1);
    EXPECT_EQ(display.DisplayType, before);

    answer = true;
    choose(eDisplayType::eDisplayType_1600x900);
    EXPECT_EQ(takenBack, 1);
    EXPECT_EQ(display.DisplayType, eDisplayType::eDisplayType_1600x900);

    // One start asks for a size of its own, and the whole screen is tried there: the next begins as was chosen.
    answer = false;
    DisplayData once;
    // Takes the stored choice without touching a window. The size set next stands for this start
    // only, so it must not reach the settings when the full screen is refused.
    once.Load(false);
    once.DisplayType = eDisplayType::Own;
    once.ownSize = {1024, 768};
    once.SetFullMode(true);
    world.Play(6);
    DisplayData next;
    next.Load();
    EXPECT_EQ(next.DisplayType, eDisplayType::eDisplayType_1600x900);
    EXPECT_FALSE(next.FullMode);
}

}  // namespace
