#pragma once
#include "features/settings/options/UIOptionRow.h"
#include "ui/kit/RondoRect.h"
#include "ui/panel/UIBasePanel.h"

// All that the player can choose. It stands beside the world, where he sees what a choice does: each holds at once, and
// is written down when the window closes.
class UISettingPanel : public UIBasePanel {
public:
    UISettingPanel() : UIBasePanel({.form = Form::Window, .width = 600, .dock = ui::Dock::Right}) {}
    void AwakeInit() override;
    void Refresh() override;
    void Close(float delayTime = 0) override;

    ui::Text titleText{this, "titleText", "Option_0002"};
    ui::Button exitButton{this, "exitButton"};
    ui::Tabs tabToggleGroup{this, "tabToggleGroup"};
    RondoVerticalRect<UIOptionRow> optionList{this, "optionList"};

private:
    void ShowTab(int tab);
    int shownTab = 0;
    std::vector<OptionLine> lines;
    int32_t qualityBefore = 0, shadowsBefore = 0;  // some machines load them at their start only
};
