/*
 * Checks the entrance conditions of stages and lands and returns the first refusal that applies,
 * or an empty one if none does. Both checks compare combat power before level, and which of them
 * count is read from the bits of the entrance type.
 */
#include "rules/dungeons/StageGate.h"

#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Stage.h"
#include "gamedata/rows/ConfigTable.h"
#include "gamedata/rows/Stage_InfoTable.h"

namespace {

// These are bits, so an entrance type of 3 asks for both.
enum Entrance : uint32_t { AsksForPower = 1, AsksForLevel = 2 };

constexpr Refusal PowerBelow(int64_t power) { return Refusal::With("CommonSMG_0095", power); }
constexpr Refusal LevelBelow(uint32_t level) { return Refusal::With("CommonSMG_0089", level); }
constexpr Refusal LevelAbove(uint32_t level) { return Refusal::With("CommonSMG_0096", level); }

}  // namespace

uint32_t QuestBefore(uint32_t stageTid) {
    constexpr uint32_t kLast = 8009;
    uint32_t quest = 0;
    // Each row in this range pairs a quest with the stage it opens. The loop doesn't stop at a
    // match, so the last matching row wins.
    for (uint32_t tid = config::QuestBeforeSunkenHalls; tid <= kLast; ++tid) {
        const ConfigTable* row = GameCoreGroupLowData::GetConfigByTid(tid);
        if (row && row->ConfigValue_1.size() >= 2 && uint32_t(row->ConfigValue_1[1]) == stageTid)
            quest = uint32_t(row->ConfigValue_1[0]);
    }
    return quest;
}

Refusal RefusalOfStage(uint32_t stageTid) {
    const uint32_t quest = QuestBefore(stageTid);
    // The quest comes before the stage's own row, so its text is given even where that row is
    // missing.
    if (quest && ports::BarsItsStage(quest)) return Refusal::With("CommonUI_1099");
    const Stage_InfoTable* stage = GameCoreGroupLowData::GetStageInfoByTid(stageTid);
    if (!stage) return Refusal::Silent();
    if (stage->EntranceType & AsksForPower && NetData::GetTotalComBatPower() < stage->EntranceFightingPower)
        return PowerBelow(stage->EntranceFightingPower);
    // The level counts only with exactly two values, both inclusive: for 10 and 20, levels 9 and
    // 21 are refused.
    if (!(stage->EntranceType & AsksForLevel) || stage->EntranceLevel.size() != 2) return {};
    const uint32_t level = NetData::GetCharInfoMaxAchieveLevel(), lowest = stage->EntranceLevel[0],
                   highest = stage->EntranceLevel[1];
    if (level < lowest) return LevelBelow(lowest);
    if (level > highest) return LevelAbove(highest);
    return {};
}

Refusal RefusalOfLand(uint32_t entranceType, int64_t combatPower, const gamedata::List<uint32_t>& levels) {
    constexpr uint32_t kNoLimit = 9999;
    if (entranceType & AsksForPower && NetData::GetTotalComBatPower() < combatPower) return PowerBelow(combatPower);
    if (!(entranceType & AsksForLevel) || levels.empty()) return {};
    const uint32_t level = NetData::GetCharInfoMaxAchieveLevel();
    // With 10 and 20 only a level above 20 is refused here; with 10 alone, or 10 and 9999, only
    // one below 10.
    if (levels.size() == 2 && levels[1] != kNoLimit) {
        if (level > levels[1]) return LevelAbove(levels[1]);
    } else if (level < levels[0]) {
        return LevelBelow(levels[0]);
    }
    return {};
}
