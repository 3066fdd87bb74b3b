#pragma once
#include "features/creatures/KindViews.h"
#include "ui/kit/Stars.h"
#include "ui/kit/UISkillIcon.h"
#include "ui/panel/UIBasePanel.h"
#include "views/items/UICommonCombatPower.h"
#include "views/skills/SkillTextRows.h"

struct StarGradeLine : ui::View {
    using View::View;
    ui::Stars stars{this, "stars"};
    ui::Text starGradeText{this, "starGradeText"};
};

// A skill that a creature lends as a soul, and what becomes of it with more stars.
template <class Kind>
class CreatureSkillPopup : public UIBasePanel {
public:
    CreatureSkillPopup() : UIBasePanel({.form = Form::Dialog, .width = 480}) {}
    void AwakeInit() override;
    void LateInit(uint32_t skillTid, uint32_t tid, uint32_t starGrade);
    void Refresh() override;

    ui::Text txtTitle{this, "title", "CommonUI_0494"};
    ui::Button closeBtn{this, "closeBtn"};
    StarGradeLine starGradeLine{this, "starGradeLine"};
    UISkillIcon skillSlot{this, "skillSlot"};
    ui::Text skillNameText{this, "nameText"}, skillLevelText{this, "levelText"}, skillType{this, "typeText"};
    UICommonCombatPower combatPower{this, "combatPower"};
    SkillTextRows infoScroll{this, "infoScroll"};
    ui::Text effectText{this, "skillDesc"};
    ui::Button resetBtn{this, "resetBtn", "CommonUI_0007"}, nextBtn{this, "nextBtn", "CommonUI_2013"};

private:
    std::vector<uint32_t> SkillsAt(uint32_t starGrade) const;
    uint32_t tid = 0, minStarGrade = 0, maxStarGrade = 0, curStarGrade = 0;
    size_t place = 0;  // among the skills of a star grade
};

class UIPetSkillInoPopup : public CreatureSkillPopup<creatures::Pets> {};
class UIPolymorphSkillinfoPopup : public CreatureSkillPopup<creatures::Polymorphs> {};
// The skill, and the species and star grade that lend it.
template <>
struct OpenArgs<UIPetSkillInoPopup> : Takes<uint32_t, uint32_t, uint32_t> {};
template <>
struct OpenArgs<UIPolymorphSkillinfoPopup> : Takes<uint32_t, uint32_t, uint32_t> {};
