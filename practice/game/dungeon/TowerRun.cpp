#include "practice/game/dungeon/TowerRun.h"

namespace practice {

TowerRun::TowerRun(PracticeServer& server, const Stage_InfiniteTowerTable& floor)
    : PveRun(server, floor.Stage), floor(floor) {
    playSeconds = floor.ClearTime / 1000.;
}

bool TowerRun::IsDecided() {
    bool hasMonsters = false, hasPlayers = false, isAnybodyThere = false;
    for (const auto& [id, actor] : stage->All()) {
        hasMonsters |= actor->Is(eActorType::Monster) && !actor->IsDead();
        hasPlayers |= actor->Is(eActorType::Player) && !actor->IsDead();
        isAnybodyThere |= actor->Is(eActorType::Player);
    }
    isWon = !hasMonsters;
    return isWon || (isAnybodyThere && !hasPlayers);  // who lost the line comes back
}

}  // namespace practice
