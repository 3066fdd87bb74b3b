#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "gamedata/table/Row.h"
#include "platform/math/Vector.h"

struct LandMonsterDropItemInfo {
    uint32_t itemTid = 0, powerSelectGroup = 0;
};

// A monster of a land, as maps, dungeons and boss views tell of it.
struct LandMonsterInfo {
    uint32_t monsterTid = 0;
    bool isBoss = false;
    std::string monsterName, monsterGrade, monsterType, monsterBattleType, monsterWeakness, monsterRecog;
    gamedata::List<uint32_t> monsterArea;  // where it lives
    std::vector<LandMonsterDropItemInfo> listDropItemInfo;
};

struct NormalLandSlotInfo {
    bool isDungeon = false;
    int32_t amount = 0;  // of monsters, unknown ones too
    std::vector<LandMonsterInfo> listMonsterInfo;
};

namespace UILogic {
NormalLandSlotInfo SetNormalLandSlotInfo(const gamedata::List<uint32_t>& appearList, bool isDungeon = false);
}
