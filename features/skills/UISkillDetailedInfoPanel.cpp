/*
 * Shows one skill's details from its table row and, on request, where it can be got. LateInit
 * fills the parts and keeps the location, which ShowGetItemPath hands to the source panel when the
 * button is pressed. OnLate closes the panel once what opened it is gone.
 */
#include "features/skills/UISkillDetailedInfoPanel.h"

#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "rules/skills/SkillChecks.h"
#include "ui/actions/OpenContent.h"
#include "ui/actions/Refusals.h"
#include "ui/doors/Inventory.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<UISkillDetailedInfoPanel> factory;

void UISkillDetailedInfoPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    isLateInitializingClose = true;
    getPlaceBtn.OnClick(ui::Sound::Press, [this] { ShowGetItemPath(); });
}

void UISkillDetailedInfoPanel::LateInit(uint32_t skillTid) {
    // A source panel still open may belong to the skill shown before.
    UIMgr::Close<SourceInfoPanel>();
    openedFrom.Note(*this);
    const Skill_InfoTable* row = GameCoreGroupLowData::GetSkillInfoByTid(skillTid);
    if (!row) {
        UIMgr::Refuse("CommonUI_1269");
        return Close();
    }
    getLocation = row->GetLocation;
    // A location of 0 means there is no place to show, so the button is hidden.
    getPlaceBtn.SetActive(getLocation);
    skillIcon.Init_View(skillTid);
    skillNameText.SetText(GetLocaleByTid(row->SkillName));
    skillNameText.OnColorChangerByGrade(row->SkillGrade);
    skillLevelText.Set(row->SkillLevel ? "Lv." + std::to_string(row->SkillLevel) : "");
    skillType.Set(SkillLogic::GetSkillType(row->SkillType));
    combatPower.Init(SkillLogic::GetSkillCombatPowerBySkillTID(skillTid), false);
    infoScroll.Show(SkillLogic::GetSkillInfoStrData(skillTid), effectText);
}

void UISkillDetailedInfoPanel::ShowGetItemPath() {
    // A second press closes the source panel, without asking whether it may be opened.
    if (UIMgr::isOpenPanel<SourceInfoPanel>()) return UIMgr::Close<SourceInfoPanel>();
    if (UILogic::Passes(UILogic::MayOpen(0, {UILogic::Ask::FieldStage})))
        UIMgr::OpenPanel<SourceInfoPanel>(getLocation);
}

void UISkillDetailedInfoPanel::OnLate() {
    UIBasePanel::OnLate();
    if (openedFrom.IsGone()) Close();
}

void UISkillDetailedInfoPanel::Close(float delayTime) {
    // The source panel mustn't outlive this one, also when LateInit gives up for want of a row.
    UIMgr::Close<SourceInfoPanel>();
    UIBasePanel::Close(delayTime);
}
