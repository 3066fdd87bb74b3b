#pragma once
#include <array>

#include "hud/battle/BattleFighterSlot.h"
#include "hud/panel/HudPart.h"

// Both sides of a battle, the first at the left. In a relay one of each fights at a time, and whoever loses goes to the
// end of his side; in other battles all fight at once.
class UIHudBattleTeams : public HudPart {
public:
    using HudPart::HudPart;
    void Wire() override;
    void Refresh(HUDType) override;

    ui::Many<BattleFighterSlot, 5> teamA{this, "teamA"}, teamB{this, "teamB"};

private:
    using Team = RecordList<NetData::BattleCharacterInfoData>;
    const Team& TeamOf(int side) const;
    ui::Many<BattleFighterSlot, 5>& SlotsOf(int side) { return side ? teamB : teamA; }
    int SideOf(uint64_t cuid) const;  // -1 for who isn't in the battle
    BattleFighterSlot* SlotOf(uint64_t cuid);

    void TakeOrder();
    void ShowTeams();
    void PlaceOnField(uint64_t cuid);  // shows or hides its unit, by its turn
    void NextRound(const std::vector<uint64_t>& fighters);
    Routine DrawWeapons();
    void ShowHealth(const UnitBase* unit);  // nothing for who isn't in the battle
    void OnTap(BattleFighterSlot& slot);
    void OnHit(uint64_t attacker, uint64_t whom);
    void ShowMarks();
    void ShowEmoticon(uint64_t cuid, uint32_t tid);

    std::array<std::vector<int>, 2> order;            // places in the server's lists, by whose turn it is
    std::vector<std::pair<uint64_t, uint64_t>> aims;  // of the player's own side: who attacks whom
};
