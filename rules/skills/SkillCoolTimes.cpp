// When the server lets a skill rest, and with it all that share its global cool time.
#include "client/model/character/CharInfo.h"
#include "client/model/character/Skills.h"
#include "client/receive/RecvHandler.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/GlobalCoolTimeTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "protocol/message_character.h"
#include "rules/skills/SkillChecks.h"
#include "startup/core/GameCoreManager.h"

using namespace GameCoreGroupLowData;

namespace {

// Looks for the group among the learned skills, and among those lent by souls only if none was
// found there. It doesn't stop at the first match, because the timer of each matching skill has to
// be stamped with the server's time; the last match is returned, or null.
const Skill_InfoTable* SkillOfGroup(uint32_t group) {
    const Skill_InfoTable* found = nullptr;
    const auto match = [&](const Skill_InfoTable* row) {
        if (!row || row->CoolTimeGroup != group) return;
        found = row;
        GameCoreManager::instance()->AddSkillTimerCoolTime(row->SkillID, ServerTime::Now());
    };
    for (const auto& skill : NetData::GetSkillInfos())
        match(GetSkillInfoBySkillIdNSkillLevelNClassType(skill->SkillTid, skill->SkillLevel, NetData::GetMyClassType()));
    if (!found)
        for (const uint32_t tid : SkillLogic::GetEquipSoulSkillList()) match(GetSkillInfoByTid(tid));
    return found;
}

// Lets the other groups with the same GlobalCoolTimeID rest too, but never shortens a rest: with a
// global time of 500 ms, a group that still has 9 s keeps them.
void SpreadGlobalCoolTime(const Skill_InfoTable& used) {
    const GlobalCoolTimeTable* global = GetGlobalCoolTimeByTid(used.GlobalCoolTimeID);
    if (!global) return;
    GameCoreManager& coolTimes = *GameCoreManager::instance();
    const platform::DateTime end = ServerTime::Now().AddMilliseconds(global->CoolTime);
    const auto rest = [&](const Skill_InfoTable* row) {
        // The used skill's own group is left out, since the notice has just set its time.
        if (row && row->GlobalCoolTimeID == used.GlobalCoolTimeID && row->CoolTimeGroup != used.CoolTimeGroup &&
            coolTimes.GetCoolTimeData(row->CoolTimeGroup).EndDT < end)
            coolTimes.AddCoolTimeByAddMilliSeconds(row->CoolTimeGroup, float(global->CoolTime));
    };
    // Takes all rows of the id and level, not just the one for this class, because variants may
    // have different cool time groups.
    for (const auto& skill : NetData::GetSkillInfos())
        for (const auto* row : GetSkillInfoBySkillIdNSkillLevel(skill->SkillTid, skill->SkillLevel)) rest(row);
    for (const uint32_t tid : SkillLogic::GetEquipSoulSkillList()) rest(GetSkillInfoByTid(tid));
}

// A duration goes before an expiry time if both are given. Zero or a time already past means that
// the rest is over: it is still written, to replace what was running, but spreads to no other
// group.
RecvHandler::On<projectvosk_messages::NotiCoolTime> coolTime{[](projectvosk_messages::NotiCoolTime& notice) {
    if (!notice.CoolTimeId) return;
    GameCoreManager& coolTimes = *GameCoreManager::instance();
    bool isOver = false;
    if (notice.DurationMs.Specified()) {
        isOver = !notice.DurationMs;
        coolTimes.AddCoolTimeByAddMilliSeconds(notice.CoolTimeId, float(uint32_t(notice.DurationMs)));
    } else if (notice.ExpireDT.Specified()) {
        const platform::DateTime now = ServerTime::Now(), end = ServerTime::ToDatatime(notice.ExpireDT);
        isOver = now >= end;
        coolTimes.AddCoolTime(notice.CoolTimeId, now, end);
    }
    // Called even when the rest is over, because it also stamps the skill timers.
    const Skill_InfoTable* skill = SkillOfGroup(notice.CoolTimeId);
    if (skill && !isOver && skill->GlobalCoolTimeID) SpreadGlobalCoolTime(*skill);
}};

}  // namespace
