#pragma once
#include "ui/framework/panel/UIBasePanel.h"

// The frame rate, the memory and what is drawn, over the running game. Changes each second.
class UIPerformanceInfo : public UIBasePanel {
public:
    UIPerformanceInfo();
    void AwakeInit() override;
    void OnFrame() override;

private:
    void MeasureRate();
    std::string ReadOut() const;

    ui::Text text{this, "text"};
    ui::Button copyBtn{this, "copyBtn", "=Copy"}, closeBtn{this, "closeBtn", "=Close"};

    bool OnLowMemoryCall = false;
    double timed = 1, stackTime = 0;
    int FrameCnt = 0;
    std::string FPSStr = "FPS 정보 : 체크중..";
};
