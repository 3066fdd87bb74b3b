#pragma once
#include "platform/display/DrawWish.h"
#include "platform/scene/Component.h"
#include "platform/usage/Profiler.h"

namespace ui {
class Text;
}

// What a crowd costs, written anew each second. Frames follow one another without a pause as long as it is there.
class TestUnitPerformanceInfo final : public platform::Component {
public:
    // The first for frame rate, memory and what is drawn, the second for how the crowd is made.
    TestUnitPerformanceInfo(ui::Text& text, ui::Text& text2) : text(text), text2(text2) { pace.isUnpaced = true; }
    TestUnitPerformanceInfo(const TestUnitPerformanceInfo&) = delete;

private:
    void OnFrame() override;
    void OnDisable() override { isRecording = false; }
    std::string Measured() const;

    ui::Text &text, &text2;
    platform::DrawWish pace;
    platform::FrameRate rate;
    double timed = 1;
    bool isRecording = true;
};
