#include "ui/framework/panel/PanelCheck.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "platform/scene/TestWorld.h"
#include "platform/ui/Theme.h"
#include "ui/framework/layout/ScreenPicture.h"
#include "ui/framework/theme/BrassTheme.h"

TEST(EveryPanel, ShowsAllThatItHasAndCloses) {
    ui::Theme::Use(&ui::BrassTheme());
    ui::Screen screen;
    ui::Screen::Main(&screen);
    screen.SetWindow(1280, 720);
    // About as long as most captions are.
    ui::TextOfKey.SetFunction([](std::string_view) { return std::string("Eleven more"); });
    {
        platform::TestWorld world;
        PanelCheck check(world);
        check.onShown = [&](const std::string& name) { ui::test::SavePicture(screen, name); };
        EXPECT_THAT(check.All(), testing::IsEmpty());
    }
    ui::TextOfKey.SetFunction(nullptr);
    ui::Screen::Main(nullptr);
    ui::Theme::Use(nullptr);
}
