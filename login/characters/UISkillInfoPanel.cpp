#include "login/characters/UISkillInfoPanel.h"

#include <algorithm>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "ui/framework/panel/PanelFactory.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UISkillInfoPanel> factory;

ClassFamily::ClassFamily(uint32_t classType) {
    const CharacterTable* own = classType ? GetCharacterByClassType(classType) : nullptr;
    if (!own) return;
    const CharacterTable* base = nullptr;
    std::vector<const CharacterTable*> later;
    for (const CharacterTable* row : GetCharacterByClassGroup(own->ClassGroup)) {
        if (row->ClassGrade == 1 && !base) base = row;
        if (row->ClassGrade == 2) later.push_back(row);
    }
    if (!base || later.size() < 2) return;
    std::ranges::sort(later, {}, &CharacterTable::TID);
    classes[0] = base;
    classes[1] = later[0];
    classes[2] = later[1];
}

std::vector<const Skill_InfoTable*> SkillsOf(const CharacterTable& row, int tab) {
    std::vector<const Skill_InfoTable*> skills;
    for (const Skill_InfoTable* skill : GetSkillInfoByClassType(row.ClassType, tab != 0))
        if (skill->SkillListTab == tab + 1 && skill->SkillListView == 1 && skill->SkillLevel == 1 &&
            std::ranges::find(skills, skill->SkillID, &Skill_InfoTable::SkillID) == skills.end())
            skills.push_back(skill);
    return skills;
}

void UICharSkillInfoSlot::SetData(const Skill_InfoTable& skill) {
    skillInfoIcon.SetSprite(skill.SkillIcon);
    skillNameText.Set(GetLocaleByTid(skill.SkillName));
    skillDescriptionText.Set(GetLocaleByTid(skill.SkillDes));
}

void UISkillInfoPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    DimmedType = eDimmedType::Normal;
    skillInfoTitleText.SetRole(Role::Title);
    closeBtn.OnClick(40002, [this] { Close(); });
}

void UISkillInfoPanel::LateInit(std::optional<int> tab, uint32_t classType) {
    family = ClassFamily(classType);
    std::vector<std::string> names;
    int own = 0;
    for (int i = 0; i < 3; ++i) {
        const CharacterTable* row = family.classes[i];
        names.emplace_back(GetLocaleByTid(row ? row->ClassName : i ? "PCCreationUI_0023" : "PCCreationUI_0022"));
        if (row && row->ClassType == classType) own = i;
    }
    classTabs.SetNames(names, [this](int) { RefreshLater(); });
    classTabs.SelectSilent(tab.value_or(own));
}

void UISkillInfoPanel::Refresh() {
    const int tab = classTabs.Selected();
    const CharacterTable* row = tab >= 0 && tab < 3 ? family.classes[tab] : nullptr;
    const auto skills = row ? SkillsOf(*row, tab) : std::vector<const Skill_InfoTable*>();
    rondo.SetScrollItems(int(skills.size()),
                         [skills](int index, UICharSkillInfoSlot& slot) { slot.SetData(*skills[size_t(index)]); });
}
