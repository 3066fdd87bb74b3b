/*
 * Fills one row of the skill list and uses its skill when the icon is pressed. SetData keeps the
 * table id for Use, or 0 for a skill that isn't open, so that a press there does nothing. Obstacle
 * finds the text for an unsuitable class or weapon, which also dims the row.
 */
#include "features/skills/UISkillListSlot.h"

#include "client/model/character/CharInfo.h"
#include "client/model/character/SkillUse.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "rules/skills/SkillChecks.h"
#include "rules/skills/SkillTexts.h"
#include "ui/actions/Refusals.h"

using GameCoreGroupLowData::GetLocaleByTid;

// Why a skill that one owns can't be used as one stands; null when it can.
static const char* Obstacle(const Skill_InfoTable& skill) {
    // What is left are class bits that the skill's mask lacks: class 4 passes a mask of 12, but a
    // mask of 8 leaves 4 and so an obstacle.
    if (NetData::GetMyClassType() & ~skill.UseConditionClass) return "SkillUIDesc_001";
    // ItemKind_None in the list means that the weapon doesn't matter.
    const bool anyWeapon = skill.NeedEquipItemKind.Contains(projectvosk_enum::eItemKind::ItemKind_None);
    return anyWeapon || SkillLogic::SuitsWeapon(skill) ? nullptr : "CommonUI_1263";
}

UISkillListSlot::UISkillListSlot() {
    skillIcon.OnClick([this] { Use(); });
}

void UISkillListSlot::SetData(const SkillList::SkillSlotData& skill, bool isSelected) {
    const Skill_InfoTable& row = *skill.row;
    skillTid = skill.skillOpen ? row.TID : 0;
    if (skill.skillOpen || skill.skillAllOpen)
        skillIcon.Init(row.TID, skill.skillAllOpen);
    else
        skillIcon.Init_View(row.TID);
    skillNameText.SetText(GetLocaleByTid(row.SkillName));
    skillNameText.OnColorChangerByGrade(row.SkillGrade);
    enchantCountText.Set("Lv." + std::to_string(skill.level));
    skillType.Set(GameCoreGroupLowData::GetLocaleBySkillType(row.SkillType));

    // With skillAllOpen neither class nor weapon is held against the skill.
    const char* obstacle = skill.skillAllOpen ? nullptr : Obstacle(row);
    lockText.SetActive(obstacle);
    if (obstacle) lockText.SetKey(obstacle);
    SetAlpha(skill.skillAllOpen || (skill.skillOpen && !obstacle) ? 1 : 0.6f);

    const SkillTimerData& timer = skill.timer;
    skillTimeBtn.SetActive(row.QuickSlotAutoUse && skill.skillOpen);
    // One minute and five seconds read 1:05.
    if (timer.makeTimeSetting)
        skillTimeBtn.Set(platform::Format("{0}:{1:D2}", timer.timerMinute, timer.timerSecond));
    else
        skillTimeBtn.SetKey("CommonUI_1754");
    selectFrame.SetActive(isSelected);
}

void UISkillListSlot::Use() const {
    uint64_t target = 0;
    if (!skillTid || !UILogic::Passes(SkillLogic::TryUseSkill(skillTid, target, false, true))) return;
    if (SkillLogic::IsBuffToggleSkill(skillTid))
        NetData::StopSkillByTid(skillTid);
    else
        NetData::UseSkillByTid(skillTid, target);
}
