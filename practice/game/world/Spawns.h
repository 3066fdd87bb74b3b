#pragma once
#include "practice/game/world/Stage.h"

struct MonsterTable;

namespace practice {

// One that appears now, for `Stage::Add`. It stays where it is, and fights only who strikes it.
std::unique_ptr<Actor> MakeMonster(const MonsterTable& row, platform::Vector3 at, float yaw);

}  // namespace practice
