/*
 * Decides when a tower's floor is over. Living monsters are looked for first, so a last monster
 * that falls together with the players still makes a victory.
 */
#include "practice/game/dungeon/TowerRun.h"

#include <algorithm>

namespace practice {

TowerRun::TowerRun(PracticeServer& server, const Stage_InfiniteTowerTable& floor)
    : PveRun(server, floor.Stage), floor(floor) {
    // ClearTime is in milliseconds: 90000 gives 90 seconds.
    playSeconds = floor.ClearTime / 1000.;
}

bool TowerRun::IsDecided() {
    isWon = std::ranges::none_of(
        stage->All(), [](const auto& each) { return each.second->Is(eActorType::Monster) && !each.second->IsDead(); });
    return isWon || AreAllDead();
}

}  // namespace practice
