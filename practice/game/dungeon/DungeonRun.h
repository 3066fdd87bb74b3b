#pragma once
#include "practice/game/dungeon/PveRun.h"

struct Stage_DungeonSubTable;
struct Stage_DungeonTable;

namespace practice {

// A party's way through a step of a dungeon: won when its boss is dead, lost when the time is over,
// or all are dead where nobody rises.
class DungeonRun : public PveRun {
public:
    DungeonRun(PracticeServer& server, const Stage_DungeonTable& dungeon, const Stage_DungeonSubTable& step);

private:
    bool IsDecided() override;
    void Reward(Owner to, projectvosk_messages::NotiPveResult& notice) override;
    uint32_t Exp() const override;

    const Stage_DungeonTable& dungeon;
    const Stage_DungeonSubTable& step;
};

// What is left of a dungeon's rewards for a player today; all of them on a new day.
razevazurov_urediv::DungeonLimitRewardInfo& RewardsLeft(Owner of, const Stage_DungeonTable& dungeon, uint32_t step);
// One of each of a drop group's result groups that fall.
std::vector<Gain> DrawDrops(uint32_t dropGroup);
void GiveDrops(Owner to, uint32_t dropGroup, razevazurov_urediv::ResultGetItem& got);

}  // namespace practice
