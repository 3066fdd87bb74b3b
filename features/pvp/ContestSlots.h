/*
 * Declares the slot for the player's own standing and the one for an opponent in a duel. Both
 * build on the same face of a fighter and add rank, score and buttons. The first remembers its
 * contest for later clicks, the second gets it anew with each InitData.
 */
#pragma once
#include "features/pvp/Contests.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/OneRequest.h"
#include "views/items/UICommonCombatPower.h"

// The player's own standing in a contest, with the way to its ranking and rewards.
class UIBattleFieldPlayerInfoSlot : public FighterFace {
public:
    UIBattleFieldPlayerInfoSlot(ui::Node* parent, const char* name);
    // For a parent that is itself a member, passed by reference instead of as this.
    UIBattleFieldPlayerInfoSlot(ui::Node& parent, const char* name) : UIBattleFieldPlayerInfoSlot(&parent, name) {}
    void SetData(const Contest& contest);

    ui::Text rankNameText{this, "rankNameText", "CommonUI_1922"}, rankText{this, "rankText"};
    ui::Text scoreNameText{this, "scoreNameText", "CommonUI_0277"}, ScoreText{this, "ScoreText"};
    ui::Button infoButton{this, "infoButton", "CommonUI_1859"};
    ui::Button rewardInfoButton{this, "rewardInfoButton", "CommonUI_0275"};
    ui::Button rewardOpenButton{this, "rewardOpenButton", "CommonUI_0276"};

private:
    void ShowRanking();
    void TakeReward();
    // Not owned, and null until the first SetData; the buttons do nothing until then.
    const Contest* contest = nullptr;
    OneRequest asking{[this] {
        if (contest) SetData(*contest);
    }};
};

// Somebody whom the player may challenge to a duel.
class UICommonBattlePlayerSlot : public FighterFace {
public:
    // Without tickets the opponent is shown, but the button is off.
    void InitData(const Contest& contest, const NetData::BattleCharacterInfoData& who, int32_t tickets);

    ui::Text rankText{this, "rankText"}, ScoreText{this, "ScoreText"};
    ui::Button playButton{this, "playButton", "CommonUI_0247"};

private:
    void Challenge(const Contest& contest, uint64_t cuid);
};
