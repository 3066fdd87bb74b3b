/*
 * Keeps a skill's cool-down running on the scheduler, whose events lower the time left and whose
 * removal ends it, and answers whether the skill may be requested.
 */
#include "rules/skills/ActivatableSkill.h"

#include <algorithm>

#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "rules/skills/SkillChecks.h"

ActivatableSkill::ActivatableSkill(uint32_t skillId, uint32_t skillLevel) {
    for (const Skill_InfoTable* row : GameCoreGroupLowData::GetSkillInfoByskillID(skillId))
        if (!skillinfo && row->SkillLevel == skillLevel) skillinfo = row;
}

// ---- counting

// What still runs ends first, with all that follows from it.
void ActivatableSkill::Count(float duration, float left, bool starts) {
    // Has to come before the new times are set, since OnRemove puts the time left to 0.
    RemoveSchedule();
    durationTime = duration;
    progressTime = left;
    if (starts) schedulerKey = QVScheduler::instance()->AddSchedule(this);
}
void ActivatableSkill::RemoveSchedule() {
    if (schedulerKey != kNone) QVScheduler::instance()->RemoveSchedule(schedulerKey);
}
void ActivatableSkill::OnScheduleEvent(ScheduleEventType, float eventTime) {
    progressTime = std::clamp(progressTime - eventTime, 0.f, durationTime);
    if (onInterval) onInterval(progressTime);
}
void ActivatableSkill::OnRemove() {
    progressTime = 0;
    // Cleared before onEnd, so that a listener that starts a new count finds no old schedule to
    // remove.
    schedulerKey = kNone;
    if (onEnd) onEnd();
}

// ---- asking for it

// As for a quick slot, and once.
bool ActivatableSkill::TryRequest() const {
    targetOid = kNobody;
    if (isRequestSkill || !skillinfo || progressTime > 0) return false;
    // A local one, because TryUseSkill may fill in a target and still refuse; targetOid is set
    // after both checks pass.
    uint64_t target = 0;
    if (SkillLogic::TryUseSkill(skillinfo->TID, target, false, false).IsRefused() ||
        SkillLogic::SavesMana(*skillinfo, target))
        return false;
    targetOid = target;
    return true;
}

bool ActivatableSkill::ActivatableSkillUseDistance(uint64_t target) const {
    return skillinfo && SkillLogic::SkillUseDistance(skillinfo->TID, target);
}
