#pragma once
#include <deque>

#include "platform/ui/Motion.h"
#include "ui/kit/FontColor.h"
#include "ui/message/HudNotices.h"
#include "ui/panel/UIBasePanel.h"

// Which of the character's values rose and fell: a strip for each slides by, one after another.
class UIStatInfoPanel : public UIBasePanel {
public:
    struct UIStatInfoPanelSlot : ui::View {
        using View::View;
        void SetData(std::string_view statName, std::string_view statValue, bool isIncrease);
        ImageColor increaseImg{this, "increaseImg"};
        ui::Text statNameText{this, "statNameText"};
        FontColor statValueText{this, "statValueText"};
    };

    UIStatInfoPanel() : UIBasePanel({.form = Form::Hud}) {}
    void AwakeInit() override;
    void LateInit(StatGains gains);
    void OnPanelDisable() override;

    void ShowStatInfoAnimation(StatGains gains);  // in place of those that still wait
    void SetBlock(bool to);                       // nothing shows meanwhile
    void StopStatAnimCor();

    UIStatInfoPanelSlot statInfoSlot{this, "statInfoSlot"};

private:
    void Play();
    Routine PlayAll();

    std::deque<StatGains::value_type> statsMapQueue;
    platform::RoutineHandle statAnimCor;
    ui::Tween slide;
    bool isBlock = false;
};
