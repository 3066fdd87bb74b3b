#pragma once
#include "gamedata/rows/Stage_InfiniteTowerTable.h"
#include "practice/game/dungeon/PveRun.h"

namespace practice {

// A floor of a tower: won when nothing is left alive, lost when its players are dead or the time is over.
class TowerRun : public PveRun {
public:
    TowerRun(PracticeServer& server, const Stage_InfiniteTowerTable& floor);

protected:
    const Stage_InfiniteTowerTable& floor;

private:
    bool IsDecided() override;
    uint32_t Exp() const override { return floor.ClearExp; }
};

// Without a fight and without its rewards, as testers like it.
void ClearFloor(Player& player, const Stage_InfiniteTowerTable& floor);

// For a party; its rewards come back each day.
std::shared_ptr<Instance> MakeProvingRun(PracticeServer& server, const Stage_InfiniteTowerTable& floor);

}  // namespace practice
