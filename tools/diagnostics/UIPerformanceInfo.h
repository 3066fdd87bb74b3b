#pragma once
#include "platform/usage/Profiler.h"
#include "ui/panel/UIBasePanel.h"

// The frame rate, the memory and what is drawn, over the running game. Changes each second.
class UIPerformanceInfo : public UIBasePanel {
public:
    UIPerformanceInfo();
    void AwakeInit() override;
    void OnFrame() override;

private:
    std::string Describe() const;

    ui::Group readOut{this, "readOut"};
    ui::Text text{readOut, "text"};
    ui::Button copyBtn{readOut, "copyBtn", "=Copy"}, closeBtn{readOut, "closeBtn", "=Close"};

    bool OnLowMemoryCall = false;
    double timed = 1;
    platform::FrameRate rate;
};
