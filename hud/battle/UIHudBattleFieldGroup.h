#pragma once
#include "client/model/pvp/Matching.h"
#include "gamedata/Types.h"
#include "hud/panel/HudPart.h"
#include "ui/kit/Icon.h"

// A contest that is open now, or the match that the player waits for. Pressing it leads to the contest's page.
struct UIHudBattleFieldAlarmObj : ui::View {
    UIHudBattleFieldAlarmObj() : UIHudBattleFieldAlarmObj(nullptr, "UIHudBattleFieldAlarmObj") {}
    UIHudBattleFieldAlarmObj(Node* parent, const char* name);
    void Init(eContentsType type);

    ui::Button alarmBtn{this, "alarmBtn"};
    ui::Icon alarmIcon{this, "alarmIcon"};
    ui::Text alarmText{this, "alarmText"}, alarmCntText{this, "alarmCntText"};

private:
    eContentsType type{};
};

// The contests between players, seen from the field: those that are open, the wait for a match, and the call into it.
class UIHudBattleFieldGroup : public HudPart {
public:
    UIHudBattleFieldGroup(HudPanel* panel, const char* name) : HudPart(panel, name) {}

    RondoHorizontalRect<UIHudBattleFieldAlarmObj> openAlarmRondo{this, "openAlarmRondo"};
    UIHudBattleFieldAlarmObj matchingStateAlramObj{this, "matchingStateAlramObj"};
    ui::Group centerObj{this, "centerObj"};
    ui::Text centerTitleText{centerObj, "centerTitleText", "ContestUI_014"},
        centerNoticeText{centerObj, "centerNoticeText", "ContestUI_015"}, centerCntText{centerObj, "centerCntText"};
    ui::Button centerEnterBtn{centerObj, "centerEnterBtn", "CommonUI_1458"};

    void Wire() override;
    void Refresh(HUDType type) override;
    void Stop() override;

private:
    void ShowMatching();
    void ShowReadyTime();
};
