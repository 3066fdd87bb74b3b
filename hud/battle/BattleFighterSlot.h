#pragma once
#include "client/model/pvp/Battles.h"
#include "platform/ui/Button.h"
#include "platform/ui/Slider.h"
#include "ui/kit/FighterFace.h"

class UnitBase;

// One who takes part in a battle, beside the fight: health, and what is known of his side, turn and targets.
class BattleFighterSlot : public FighterFace {
public:
    BattleFighterSlot(ui::Node* parent, const char* name);

    struct Place {
        bool isOwnSide = false, isLeader = false;
        int turn = -1;  // of a relay; -1: all fight at the same time
        bool waits = false;
    };
    void Show(const NetData::BattleCharacterInfoData& who, const Place& place);
    void ShowHealth(uint32_t hp, uint32_t maxHp, uint32_t mp, uint32_t maxMp);
    void ShowReady(bool isShown, bool isReady);
    void ShowAim(std::string_view whom) { attackTargetInfoName.SetPlain(whom); }  // of the fighter himself
    void ShowHits(int attackers);
    void ShowEmoticon(std::string_view sprite);  // none hides it

    uint64_t Cuid() const { return cuid; }
    bool IsAlive() const { return hp > 0; }
    bool IsOwnSide() const { return isOwnSide; }

    ui::Button targetBuffBtn{this, "targetBtn"};
    ui::Effect side{this, "side"};
    ui::Icon Icon_Leader{this, "crown"}, targetObj{this, "target"}, leaderTargetObj{this, "leaderTarget"},
        WatchImage{this, "eye"}, readyIcon{this, "ready"};
    ui::Icon emoticon{this, "emoticon"};
    ui::Text rankText{this, "rankText"}, OrderText{this, "OrderText"}, roundsText{this, "roundsText"};
    ui::Gauge hpBar{this, "hpBar"}, mpBar{this, "mpBar"};
    ui::Text hpText{this, "hpText"}, attackTargetInfoName{this, "attackTargetInfoName"}, hitText{this, "hitText"};

private:
    uint64_t cuid = 0;
    uint32_t hp = 0;
    bool isOwnSide = false;
};
