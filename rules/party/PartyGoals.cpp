/*
 * Works out which rows of the party table the player can choose. Objectives are reduced to one row
 * each, difficulties are filtered by level and day, and GetPartyGoal joins the two by turning a
 * chosen objective into a concrete row. Results point into the game's tables and keep their order,
 * which decides what counts as first.
 */
#include "rules/party/PartyGoals.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/ContentsMenuOpenTable.h"
#include "gamedata/rows/PartyTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "rules/party/MyParty.h"

using namespace GameCoreGroupLowData;

namespace {

// Open means that both the stage and its dungeon are found, the player's level lies within the
// stage's bounds, both included, and the dungeon can be used today. The size is tested before the
// two bounds are read.
bool IsOpen(const PartyTable& row) {
    const Stage_InfoTable* stage = GetStageInfoByTid(row.PartyDifficultyLevelListOpen);
    const Stage_DungeonTable* dungeon = UIPartyManager::GetStageDungeonInfoByPartyTid(row.TID);
    if (!stage || stage->EntranceLevel.size() < 2 || !dungeon) return false;
    const uint32_t level = uint32_t(NetData::GetCharInfoCurrentLevel());
    return level >= stage->EntranceLevel[0] && level <= stage->EntranceLevel[1] &&
           CheckStageDungeonInfoTodayUse(dungeon->TID);
}

}  // namespace

std::vector<const PartyTable*> UIPartyManager::GetPartyObjectives() {
    std::vector<const PartyTable*> rows;
    for (const PartyTable* row : GetPartyInfoList()) {
        const auto isSame = [row](const PartyTable* other) { return other->PartyObjective == row->PartyObjective; };
        // A locked row is passed over without being noted, so a later unlocked one can still stand
        // for the same objective.
        if (row->PartyListLock || std::ranges::any_of(rows, isSame)) continue;
        // Objective 0 belongs to no content and needs no opening; others need an entry for their
        // content as well as its being open.
        if (!row->PartyObjective || (GetContentsOpenInfoByContentsType(row->PartyObjective) &&
                                     GetContentsIsOpenByContentsType(row->PartyObjective)))
            rows.push_back(row);
    }
    return rows;
}

std::vector<const PartyTable*> UIPartyManager::GetPartyDifficulties(uint32_t partyObjective) {
    std::vector<const PartyTable*> rows;
    for (const PartyTable* row : GetPartyInfoList())
        if (row->PartyObjective == partyObjective && !row->PartyListLock && IsOpen(*row)) rows.push_back(row);
    return rows;
}

const PartyTable* UIPartyManager::GetPartyGoal(const PartyTable& objective) {
    // Without a difficulty level the row is its own goal, and IsOpen isn't asked.
    if (!objective.DifficultyLevel) return &objective;
    const auto rows = GetPartyDifficulties(objective.PartyObjective);
    return rows.empty() ? nullptr : rows.front();
}

int UIPartyManager::GetPartyOpenLevel(const PartyTable* goal) {
    const Stage_InfoTable* stage = goal ? GetStageInfoByTid(goal->PartyDifficultyLevelListOpen) : nullptr;
    // Both bounds have to be there, as in IsOpen, before the lower one counts. Otherwise the level
    // at which parties open is used, and never less than 1.
    if (stage && stage->EntranceLevel.size() > 1) return int(stage->EntranceLevel[0]);
    const auto* opens = GetContentsOpenInfoByContentsType(eContentsType::Party);
    return opens ? std::max(1, int(opens->OpenCoditionValue)) : 1;
}
