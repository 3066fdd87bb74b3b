/*
 * Works out which step a guild skill stands on, when its effect ends, and whether this member can
 * raise or start it now. The answers are computed afresh on each call from the guild's data, the
 * table rows and the storage counts. The two badge rules at the end run CanEnchant and CanActive
 * over the default rows, so badges and buttons share their conditions. A condition added to either
 * check may need its event added to the matching rule.
 */
#include "features/guild/skills/GuildSkills.h"

#include <algorithm>

#include "client/model/guild/Guild.h"
#include "client/model/guild/GuildStorage.h"
#include "client/reddot/ReddotMgr.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Guild.h"
#include "gamedata/rows/Guild_SkillInfoTable.h"
#include "gamedata/rows/Guild_SkillTable.h"
#include "rules/guild/GuildDays.h"
#include "rules/guild/MyGuild.h"

using namespace GameCoreGroupLowData;
using Dots = eReddotContentsType;
using enum eEventType;

// A skill without a record counts as step 0, so Next then looks for step 1.
static uint32_t StepOf(uint32_t group) {
    const auto* skill = NetData::GetGuildSkillInfoBySkillGroup(group);
    return skill ? uint32_t(skill->SkillLevel) : 0;
}
// An empty cost list counts as payable.
static bool CanPay(const gamedata::List<uint32_t>& items, const gamedata::List<uint32_t>& counts) {
    for (size_t i = 0; i < items.size(); ++i)
        if (NetData::GetGuildStorageStackableItemCnt(items[i]) < counts.Get(i)) return false;
    return true;
}

const Guild_SkillTable* GuildSkills::Now(uint32_t group) { return GetGuildSkillByGroupAndStep(group, StepOf(group)); }
const Guild_SkillTable* GuildSkills::Next(uint32_t group) {
    return GetGuildSkillByGroupAndStep(group, StepOf(group) + 1);
}
bool GuildSkills::IsOpen(uint32_t group) {
    const Guild_SkillInfoTable* row = GetGuildSkillInfoByGuildSkillGroup(group);
    return row && UIGuildManager::IsGuildSpecified() && UIGuildManager::MyGuildPoint() >= row->OpenSkillGuildPoint;
}
// An expiry already past gives 0, just like a skill without a record.
int64_t GuildSkills::EndOf(uint32_t group) {
    const auto* skill = NetData::GetGuildSkillInfoBySkillGroup(group);
    return skill && skill->ExpireDT > ServerTime::NowMilliseconds() ? int64_t(skill->ExpireDT) : 0;
}
// The price stands in the row of the present step: going from step 3 to 4 costs what step 3 lists.
bool GuildSkills::CanEnchant(uint32_t group) {
    const Guild_SkillTable* now = Now(group);
    return now && Next(group) && IsOpen(group) && UIGuildManager::GetAuthority(GuildAuthorityType::GuildSkillEnchant) &&
           CanPay(now->EnchantCostID, now->EnchantCostCnt);
}
// A skill that still works can't be started again before its end.
bool GuildSkills::CanActive(uint32_t group) {
    const Guild_SkillTable* now = Now(group);
    return now && !EndOf(group) && IsOpen(group) &&
           UIGuildManager::GetAuthority(GuildAuthorityType::GuildSkillActive) &&
           CanPay(now->ActiveCostID, now->ActiveCostCnt);
}

template <bool (*can)(uint32_t)>
static ReddotMgr::Values Those() {
    ReddotMgr::Values values;
    for (const Guild_SkillTable* first : GetGuildSkillDefaultDataAll())
        if (can(first->Group)) values.main.push_back(first->Group);
    return values;
}
static ReddotMgr::Rule enchant{Dots::GuildSkillEnchant,
                               {GuildJoin, LeaveGuild, GuildSkillEnchant, GuildStorageItemAdd, GuildStorageItemUpdate,
                                GuildStorageItemRemove, GuildMemberAppoint},
                               Those<GuildSkills::CanEnchant>};

// Until the first of those that work ends; 0 while none does.
static double SecondsUntilOneEnds() {
    // Here 0 means that no end was found yet; passed to min, it would win over every real end.
    int64_t first = 0;
    for (const Guild_SkillTable* row : GetGuildSkillDefaultDataAll())
        if (const int64_t end = GuildSkills::EndOf(row->Group)) first = first ? std::min(first, end) : end;
    return first ? double(first - ServerTime::NowMilliseconds()) / 1000 : 0;
}
static ReddotMgr::Rule activate{
    Dots::GuildSkillActivate,
    {TimeUpdate, GuildJoin, LeaveGuild, GuildSkillActive, GuildSkillEnchant, GuildStorageItemAdd,
     GuildStorageItemUpdate, GuildStorageItemRemove, GuildMemberAppoint},
    [] {
        ReddotMgr::Values values = Those<GuildSkills::CanActive>();
        values.NextUpdateTime = SecondsUntilOneEnds();
        return values;
    }};
