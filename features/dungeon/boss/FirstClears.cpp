/*
 * Finds the dungeon and steps of a boss content and tells which of their missions have a reward
 * waiting. Two badge rules and the port for the demon reward are built on the same lookups, and
 * after login the server is asked about each step. Progress is read from UIQuestHelper at each
 * call; nothing is kept here.
 */
#include "features/dungeon/boss/FirstClears.h"

#include <algorithm>

#include "client/model/Login.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Contents.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/Quest.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Stage_DungeonSubTable.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "hud/menu/UIHudIcons.h"
#include "rules/quest/QuestRecords.h"

using namespace GameCoreGroupLowData;
using enum eEventType;

const Stage_DungeonTable* FirstClears::DungeonOf(eContentsType contents) {
    const auto rows = GetStageDungeonInfoListByContentsType(contents);
    // Just the first row counts, and a content without rows gives null, which StepsOf turns into
    // an empty list.
    return rows.empty() ? nullptr : *rows.begin();
}
std::vector<const Stage_DungeonSubTable*> FirstClears::StepsOf(eContentsType contents) {
    const Stage_DungeonTable* dungeon = DungeonOf(contents);
    if (!dungeon || dungeon->DungeonSubGroup.empty()) return {};
    // Steps come from the first group alone; further groups are not read.
    const auto steps = GetStageDungeonSubInfoListByGroup(dungeon->DungeonSubGroup[0]);
    return {steps.begin(), steps.end()};
}

static const Record_NetQuestData* RecordOf(uint32_t questTid) {
    const Quest_InfoTable* quest = GetQuestInfo(questTid);
    // Looked up by type and group, so the record may stand at another quest of the same group than
    // the one asked for.
    return quest ? UIQuestHelper::GetMyNetRecordDataInfo(quest->QuestType, quest->Group) : nullptr;
}
bool FirstClears::IsClaimable(uint32_t questTid) {
    const Record_NetQuestData* record = RecordOf(questTid);
    return record && record->isRewardPossible();
}

namespace {

// Steps with a reward to take.
template <eContentsType contents>
ReddotMgr::Values Rewarded() {
    ReddotMgr::Values values;
    if (!GetContentsIsOpenByContentsType(contents)) return values;
    for (const Stage_DungeonSubTable* step : FirstClears::StepsOf(contents)) {
        const Record_NetQuestData* first = RecordOf(step->SeverFirstClearMission);
        // The server-first record must be known before a step counts at all; a step with several
        // rewards waiting is still listed once.
        if (first && first->CurrentQuestInfo &&
            (first->isRewardPossible() || std::ranges::any_of(step->ClearMisson, FirstClears::IsClaimable)))
            values.main.push_back(step->TID);
    }
    return values;
}
ReddotMgr::Rule demons{
    eReddotContentsType::Verazidedoru, {Pandemonium, LevelUp}, Rewarded<eContentsType::Verazidedoru>};
ReddotMgr::Rule goblins{eReddotContentsType::GoblinScout, {GoblinScout, LevelUp}, Rewarded<eContentsType::GoblinScout>};

uint32_t GetDevilDomRewardDungeonSubTid() {
    // Zero means none found yet and is also the answer when no step has a reward: claimable steps
    // 30, 12 and 25 give 12.
    uint32_t lowest = 0;
    for (const Stage_DungeonSubTable* step : FirstClears::StepsOf(eContentsType::Verazidedoru))
        if (FirstClears::IsClaimable(step->SeverFirstClearMission) && (!lowest || step->TID < lowest))
            lowest = step->TID;
    return lowest;
}
platform::Bind bindings[] = {{ports::GetDemonReward, GetDevilDomRewardDungeonSubTid}};

// The server then tells how far their missions are.
LoginHook ask{LoginHook::After, [](auto&) {
                  for (const eContentsType contents : {eContentsType::Verazidedoru, eContentsType::GoblinScout})
                      for (const auto* step : FirstClears::StepsOf(contents)) MClient::OnReqVerazidedoru(step->TID);
              }};

}  // namespace
