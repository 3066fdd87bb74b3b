#include "rules/skills/ActivatableSkill.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/Types.h"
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
    schedulerKey = kNone;
    if (onEnd) onEnd();
}

// ---- asking for it

bool ActivatableSkill::TryRequest() const {
    constexpr uint32_t kOnItself = 1;
    targetOid = ~0ull;
    if (isRequestSkill || !skillinfo || progressTime > 0 || skillinfo->SkillType == uint32_t(eSkillType::Passive) ||
        (NetData::GetMyClassType() & ~skillinfo->UseConditionClass))
        return false;
    const ports::MainPlayer player = ports::GetMainPlayer();
    const auto& control = SettingDataSet::GetSettingPanelData().controlData;
    const bool isFighting = !control.isInPVP && ports::GetUnit(player.attackTarget).isUsable;
    const float mana = player.maxMp ? std::min(1.f, float(player.mp) / float(player.maxMp)) : 0;
    if (!isFighting && control.isMPControlOn && mana < control.mpAutoRecoveryValue) return false;
    if (player.hp < skillinfo->CostHP || player.mp < skillinfo->CostMP) return false;
    const bool isOnItself = skillinfo->NeedTargetType == kOnItself;
    if ((control.isMustBuff && !isOnItself) || !SkillLogic::SuitsWeapon(*skillinfo)) return false;
    const uint64_t target = isOnItself ? player.actorId : player.target;
    if (!target || target == ~0ull) return false;
    if (!isOnItself && ports::GetUnit(target).type == eUnitType::None) return ports::DropTargets(), false;
    targetOid = target;
    return true;
}

bool ActivatableSkill::ActivatableSkillUseDistance(uint64_t target) const {
    return skillinfo && SkillLogic::SkillUseDistance(skillinfo->TID, target);
}
