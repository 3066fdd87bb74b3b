/*
 * Runs PanelCheck at two window sizes and expects it to report nothing, with theme, main screen
 * and caption text set up as globals.
 */
#include "ui/framework/panel/PanelCheck.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/scene/TestWorld.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"
#include "ui/framework/theme/BrassTheme.h"

TEST(EveryPanel, ShowsAllThatItHasAndCloses) {
    ui::Theme::Use(&ui::BrassTheme());
    ui::Screen screen;
    ui::Screen::Main(&screen);
    // About as long as most captions are.
    ui::TextOfKey.SetFunction([](std::string_view) { return std::string("Eleven more"); });
    for (auto [width, height] : {std::pair{800, 600}, std::pair{1280, 720}}) {
        screen.SetWindow(width, height);
        // Made anew for each size, so both checks start from their own world.
        platform::TestWorld world;
        EXPECT_THAT(PanelCheck(world).All(), testing::IsEmpty()) << width << " by " << height;
    }
    ui::TextOfKey.SetFunction(nullptr);
    // The screen is a local, so the global pointer must not outlive it.
    ui::Screen::Main(nullptr);
    ui::Theme::Use(nullptr);
}
