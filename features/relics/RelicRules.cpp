/*
 * Works out what the player's relics allow, reading NetData and the game tables afresh on each
 * call, so that nothing here has to be kept up to date. The level of prayer serves as the count of
 * relics and as the key of the row with the price and the lock limits. Three red-dot rules run
 * beside these functions: one asks whether a prayer is possible now, the other two remember what
 * came and hasn't been looked at.
 */
#include "features/relics/RelicRules.h"

#include <algorithm>

#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/HallOfGod.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/HallOfGod_InfoTable.h"
#include "gamedata/rows/HallOfGod_RelicTable.h"
#include "gamedata/rows/Skill_InfoTable.h"

using namespace GameCoreGroupLowData;
using enum eEventType;

namespace {

bool IsOpen() { return GetContentsIsOpenByContentsType(eContentsType::HallOfGod); }

// The values are built anew at each event, so the dot goes out by itself once a prayer is no
// longer possible. The single 0 only says "yes"; there is no relic to name.
ReddotMgr::Rule prayer{eReddotContentsType::HallOfGodPray,
                       {LevelUp, ItemAdd, ItemUpdate, ItemDelete, HallOfGodRelicAdd, HallOfGodRelicRemove},
                       [] {
                           ReddotMgr::Values values;
                           if (Relics::CanPray() && IsOpen()) values.main.push_back(0);
                           return values;
                       }};

// LevelUp is turned away first, because its value is no relic. The erase comes before the push so
// that a relic heard of twice is listed once, and on a removal the erase alone is the work.
void HearOf(const ReddotMgr::Change& change, ReddotMgr::Values& unseen, uint64_t value) {
    if (change.event != HallOfGodRelicAdd && change.event != HallOfGodRelicRemove) return;
    std::erase(unseen.main, value);
    if (change.event == HallOfGodRelicAdd && IsOpen()) unseen.main.push_back(value);
}
ReddotMgr::Rule newRelics{eReddotContentsType::HallOfGodRelicInfo,
                          {LevelUp, HallOfGodRelicAdd, HallOfGodRelicRemove},
                          [](auto& change, auto& unseen) { HearOf(change, unseen, change.value); }};
// Marks are kept by group: two new relics of one group share a mark, and the removal of either
// clears it.
ReddotMgr::Rule newInBook{eReddotContentsType::HallOfGodRelicBook,
                          {LevelUp, HallOfGodRelicAdd, HallOfGodRelicRemove},
                          [](auto& change, auto& unseen) {
                              if (const auto* relic = GetHallOfGodRelicInfoByTid(uint32_t(change.value)))
                                  HearOf(change, unseen, relic->RelicBookGroup);
                          }};

}  // namespace

namespace Relics {

int Places() { return ConfigNumber(config::RelicPlaces) + ConfigNumber(config::SkillRelicPlaces); }
const HallOfGod_InfoTable* Level() { return GetHallOfGodInfoByPrayLv(uint32_t(NetData::GetHallOfGodPrayLv())); }
// Without a row for the level there is no price, so the answer is no.
bool CanPray() {
    const HallOfGod_InfoTable* level = Level();
    return level && NetData::GetHallOfGodPrayLv() < Places() &&
           NetData::GetStackableItemCount(ConfigNumber(config::PrayerItem)) >= level->NeedPrayExp;
}
bool CanReset() { return NetData::GetHallOfGodPrayLv() >= GetConfigValue1_Tid(config::RelicsNeededForReset); }
// Compares locks with the level of prayer: 5 relics with 5 locks leave nothing to reset.
bool HasUnlocked() { return int(LockCount()) < NetData::GetHallOfGodPrayLv(); }
uint32_t LockCount() {
    return uint32_t(
        std::ranges::count_if(NetData::GetPrayRelicInfos(), [](const auto& relic) { return bool(relic->is_lock); }));
}
// Gives 0 both for a level without locks and for a missing row; a caller who must tell them apart
// asks Level() too.
uint32_t MostLocks() {
    const HallOfGod_InfoTable* level = Level();
    return level ? uint32_t(level->MaxRelicCashLockCnt) + level->MaxRelicLockCnt : 0;
}
const Skill_InfoTable* SkillOf(const HallOfGod_RelicTable& relic) {
    constexpr uint32_t kSkillRelic = 2;
    return relic.RelicType == kSkillRelic ? GetSkillInfoByTid(relic.RelicSkill) : nullptr;
}
// Doesn't go through SkillOf, since relics of stats carry a skill as well and their power counts.
uint64_t PowerOf(uint32_t relic) {
    const HallOfGod_RelicTable* row = GetHallOfGodRelicInfoByTid(relic);
    const Skill_InfoTable* skill = row ? GetSkillInfoByTid(row->RelicSkill) : nullptr;
    return skill ? skill->CombatPowerPoint : 0;
}
// Relics of the same time keep the order in which NetData gave them.
RecordList<NetData::PrayRelicData> InOrder() {
    auto relics = NetData::GetPrayRelicInfos();
    std::ranges::stable_sort(relics, {}, [](const auto& relic) { return int64_t(relic->active_dt); });
    return relics;
}

}  // namespace Relics
