#pragma once
#include "ui/panel/UIBasePanel.h"

struct LogSlot : ui::View {
    LogSlot() { logText.SetWrap(true); }
    ui::Text logText{this, "logText"};
};

// The program's log, on the screen. What was logged before it opened is there too.
class LogPrefabScript : public UIBasePanel {
public:
    LogPrefabScript();
    void AwakeInit() override;
    void OnFrame() override;
    static void SetLogString(std::string_view text, ui::Color color = ui::colour::kText);  // on any thread

private:
    ui::Text title{this, "title", "=Log"};
    ui::Button closeBtn{this, "closeBtn"};
    RondoRect<LogSlot> mainScroll{this, "mainScroll"};
    uint64_t shown = 0;
};
