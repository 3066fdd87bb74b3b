#pragma once
#include "features/pvp/Contests.h"
#include "ui/kit/InvenObject.h"
#include "ui/panel/UIBasePanel.h"

// One of the player's side: what each has done.
struct UIBattleArenaPlayerSlot : FighterFace {
    void InitData(const Contest& contest, int order, const NetData::BattleCharacterInfoData& who);

    ui::Text OrderText{this, "OrderText"}, resultText{this, "resultText"};
};

// The end of a battle: won or lost, what it brought, and how one stands now. Closing it leads back into the field.
class UIContestResultPanel : public UIBasePanel {
public:
    UIContestResultPanel() : UIBasePanel({.form = Form::Dialog, .width = 640}) {}
    void AwakeInit() override;
    void Refresh() override;
    void Close(float delayTime = 0) override;

    ui::Text titleText{this, "titleText"};
    ui::Group standing{this, "standing"};
    ui::Text outcomeText{standing, "outcomeText"};
    ui::Text rankText{standing, "rankText"}, rankUpDownText{standing, "rankUpDownText"};
    ui::Text scoreText{standing, "scoreText"}, scoreUpDownText{standing, "scoreUpDownText"};
    ui::Icon cpImage{standing, "cpImage"};
    ui::Text cpText{standing, "cpText"};
    ui::Text expTitle{standing, "expTitle", "CommonUI_1320"}, expText{standing, "expText"};
    ui::Group heads{this, "heads"};
    ui::Text powerHead{heads, "powerHead", "CommonUI_0485"}, resultHead{heads, "resultHead"};
    ui::List<UIBattleArenaPlayerSlot> team{this, "team"};
    ui::Button closeBtn{this, "okBtn", "CommonUI_0027"};

private:
    void ShowReward();
    bool isLeaving = false;
};
