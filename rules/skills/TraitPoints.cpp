/*
 * Adds up the trait points of the levels the player has reached and the extra ones, then takes off
 * what the current preset has spent.
 */
#include "rules/skills/TraitPoints.h"

#include "client/model/character/CharInfo.h"
#include "client/model/character/SkillTraits.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/rows/LevelTable.h"

int64_t SkillLogic::GetFreeTraitPoints() {
    int64_t points = NetData::GetTotalExtraSkillTraitPoint();
    for (const LevelTable* row : GameCoreGroupLowData::GetLevelList())
        if (row->Level <= NetData::GetPlayerLevel()) points += row->GetTraitPoint;
    return points - NetData::GetTotalSkillTraitPoint(NetData::GetSkillTraitPresetIdx());
}
