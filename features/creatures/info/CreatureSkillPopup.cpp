/*
 * Shows one skill of a creature and lets the player step through the star grades to see it grow.
 * LateInit turns the skill into its place in the list of the starting grade; Refresh then reads
 * whatever skill has that place at the current grade. The buttons only move curStarGrade between
 * the two limits and refresh.
 */
#include "features/creatures/info/CreatureSkillPopup.h"

#include <algorithm>

#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "platform/text/Format.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

static PanelFactory<UIPetSkillInoPopup> petFactory;
static PanelFactory<UIPolymorphSkillinfoPopup> polymorphFactory;

static const ui::LayoutFile starGradeLayout{"StarGradeLine", R"(
    size    0x24
    left    0,0   stars~stars 100x18
    left    112,0 starGradeText~text.value 120x22
)"};

template <class Kind>
void CreatureSkillPopup<Kind>::AwakeInit() {
    UIBasePanel::AwakeInit();
    CloseOnDimClick();
    resetBtn.OnClick(ui::Sound::Press, [this] {
        curStarGrade = minStarGrade;
        Refresh();
    });
    nextBtn.OnClick(ui::Sound::Press, [this] {
        curStarGrade = std::min(curStarGrade + 1, maxStarGrade);
        Refresh();
    });
}

// Gives an empty list when the species has no row at that grade.
template <class Kind>
std::vector<uint32_t> CreatureSkillPopup<Kind>::SkillsAt(uint32_t starGrade) const {
    const auto* row = creatures::TablesOf<Kind>::Lookup::StarGradeOf(tid, starGrade);
    return row ? GetQualitySkills(*row) : std::vector<uint32_t>();
}

template <class Kind>
void CreatureSkillPopup<Kind>::LateInit(uint32_t skillTid, uint32_t of, uint32_t starGrade) {
    using Lookup = typename creatures::TablesOf<Kind>::Lookup;
    tid = of;
    minStarGrade = curStarGrade = starGrade;
    // Never below the starting grade, so the range holds at least that one.
    maxStarGrade = std::max(starGrade, Lookup::MaxStarGrade(Lookup::StarGradesOf(tid)));
    const auto skills = SkillsAt(starGrade);
    // The tid may differ from grade to grade, so the place is kept instead. With skills 11 and 12,
    // opening 12 gives place 1, the second skill at later grades too. A skill not found gives the
    // size of the list, which Refresh takes as none.
    place = size_t(std::ranges::find(skills, skillTid) - skills.begin());
}

template <class Kind>
void CreatureSkillPopup<Kind>::Refresh() {
    const auto skills = SkillsAt(curStarGrade);
    const auto* skill = place < skills.size() ? GameCoreGroupLowData::GetSkillInfoByTid(skills[place]) : nullptr;
    starGradeLine.stars.Set(curStarGrade);
    starGradeLine.starGradeText.Set(GameCoreGroupLowData::GetLocaleFormatByTid("CommonUI_0580", curStarGrade));
    resetBtn.SetInteractable(curStarGrade > minStarGrade);
    nextBtn.SetInteractable(curStarGrade < maxStarGrade);
    // Stars and buttons are set before this, so a grade without the skill can still be left again.
    if (!skill) return;
    skillSlot.Init_View(skill->TID);
    skillNameText.Set(GameCoreGroupLowData::GetLocaleByTid(skill->SkillName));
    skillLevelText.Set(skill->SkillLevel ? platform::Format("Lv.{0}", skill->SkillLevel) : "");
    skillType.Set(SkillLogic::GetSkillType(skill->SkillType));
    combatPower.Init(skill->CombatPowerPoint, true);
    infoScroll.Show(SkillLogic::GetSkillInfoStrData(skill->TID), effectText);
}

template class CreatureSkillPopup<creatures::Pets>;
template class CreatureSkillPopup<creatures::Polymorphs>;
