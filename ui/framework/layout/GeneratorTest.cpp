/*
 * Lays out each sample panel on a 1280x720 screen, fails for every widget that FindLost reports
 * and saves a picture. The fixture sets theme, main screen and text lookup before the panel is
 * made, and its destructor undoes all three.
 */
#include <gtest/gtest.h>

#include "platform/ui/Theme.h"
#include "ui/framework/layout/SamplePanels.h"
#include "ui/framework/layout/ScreenPicture.h"
#include "ui/framework/theme/BrassTheme.h"

namespace ui {
namespace {

class SamplePanels : public testing::TestWithParam<samples::Sample> {
protected:
    SamplePanels() {
        Theme::Use(&BrassTheme());
        Screen::Main(&screen);
        screen.SetWindow(1280, 720);
        // Keys stand for themselves, so the samples' plain labels appear as written. The former
        // function is kept for the destructor.
        keys = TextOfKey.SetFunction([](std::string_view key) { return std::string(key); });
    }
    ~SamplePanels() override {
        Screen::Main(nullptr);
        TextOfKey.SetFunction(keys);
        Theme::Use(nullptr);
    }

    Screen screen;
    std::string (*keys)(std::string_view);
};

TEST_P(SamplePanels, GiveEveryWidgetAPlace) {
    auto panel = GetParam().make();
    panel->SetName(GetParam().name);
    panel->SetParent(&screen);
    Arrange(*panel, GetParam().frame);
    screen.SettleNow();
    for (const Node* lost : FindLost(*panel)) ADD_FAILURE() << lost->Name() << " stands nowhere";
    test::SavePicture(screen, GetParam().name);
}

INSTANTIATE_TEST_SUITE_P(All, SamplePanels, testing::ValuesIn(samples::kAll),
                         [](const auto& info) { return info.param.name; });

}  // namespace
}  // namespace ui
