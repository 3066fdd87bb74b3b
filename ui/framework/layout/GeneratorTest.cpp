#include <gtest/gtest.h>

#include <cstdlib>

#include "platform/render/GraphicsContext.h"
#include "platform/render/Renderer.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"
#include "ui/framework/layout/SamplePanels.h"
#include "ui/framework/theme/BrassTheme.h"

namespace ui {
namespace {

class SamplePanels : public testing::TestWithParam<samples::Sample> {
protected:
    SamplePanels() {
        Theme::Use(&BrassTheme());
        Screen::Main(&screen);
        screen.SetWindow(1280, 720);
    }
    ~SamplePanels() override {
        Screen::Main(nullptr);
        Theme::Use(nullptr);
    }

    // To look at: VOSK_PICTURES=folder ui_framework_tests
    void SavePicture() {
        const char* folder = std::getenv("VOSK_PICTURES");
        if (!folder) return;
        auto renderer = platform::Renderer::Create(platform::GraphicsContext::Offscreen(), 1280, 720);
        platform::Frame frame;
        platform::Pass& pass = frame.passes.emplace_back();
        pass.clearsColor = true;
        pass.clear = platform::Color::Hex(0x3A4A34);
        pass.list = &screen.Draw();
        renderer->Draw(frame);
        renderer->Read().SavePng(std::string(folder) + "/" + GetParam().name + ".png");
    }

    Screen screen;
};

TEST_P(SamplePanels, GiveEveryWidgetAPlace) {
    auto panel = GetParam().make();
    panel->SetName(GetParam().name);
    panel->SetParent(&screen);
    Arrange(*panel, GetParam().frame);
    screen.SettleNow();
    for (const Node* lost : FindLost(*panel)) ADD_FAILURE() << lost->Name() << " stands nowhere";
    SavePicture();
}

INSTANTIATE_TEST_SUITE_P(All, SamplePanels, testing::ValuesIn(samples::kAll),
                         [](const auto& info) { return info.param.name; });

}  // namespace
}  // namespace ui
