/*
 * Shows the skills of a class and of its two later classes on three tabs. LateInit finds the
 * family and the first tab, a click on a tab changes only the index, and Refresh draws the tabs
 * and the list from both. The same index picks the class and the skills that belong to its tab, so
 * the order within the family matters.
 */
#include "login/characters/UISkillInfoPanel.h"

#include <algorithm>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"

using namespace GameCoreGroupLowData;

static PanelFactory<UISkillInfoPanel> factory;

static ui::LayoutFile classesLayout{"UISkillInfoPanel.classes", R"(
    size     764x64
    topleft  0,0  row 10  classTabs
)"};
static ui::LayoutFile tabLayout{"UIClassTab", R"(
    size     248x60
    fill     0,0    btn~plate
    fill     0,0    selectFrame~selected
    left     12,0   classIcon@40~medal
    topleft  62,8   className~text.name 180x24
    topleft  62,32  classText~text.muted 180x20
)"};

// Any class of a group leads to the same family, as the search goes through its ClassGroup. With
// type 0, an unknown type or an incomplete group it returns before anything is written, so the
// three entries are either all set or all null.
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
    // The TID decides which later class comes first, whatever the order of the lookup. A third row
    // of grade 2 would be left out.
    std::ranges::sort(later, {}, &CharacterTable::TID);
    classes[0] = base;
    classes[1] = later[0];
    classes[2] = later[1];
}

std::vector<const Skill_InfoTable*> SkillsOf(const CharacterTable& row, int tab) {
    std::vector<const Skill_InfoTable*> skills;
    // Tabs count from 0 here but from 1 in the table, so tab 2 takes the rows with SkillListTab 3.
    // If several rows with one SkillID fit, the first stays.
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

void UIClassTab::Show(const CharacterTable* row, bool isLater, bool isSelected) {
    SetActive(row);
    if (!row) return;
    classIcon.SetSprite(row->ClassIcon2);
    className.Set(GetLocaleByTid(row->ClassName));
    classText.SetKey(isLater ? "PCCreationUI_0023" : "PCCreationUI_0022");
    selectFrame.SetActive(isSelected);
}

void UISkillInfoPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    skillInfoTitleText.SetRole(Role::Title);
    for (int tab = 0; tab < classTabs.size(); ++tab)
        classTabs[tab].btn.OnClick(ui::Sound::Tab, [this, tab] {
            currentTab = tab;
            RefreshLater();
        });
}

// A given tab wins and must be 0 to 2, since Refresh uses it as an index. Without one, the tab of
// the class itself is chosen, or 0 if the family is empty.
void UISkillInfoPanel::LateInit(std::optional<int> tab, uint32_t classType) {
    family = ClassFamily(classType);
    currentTab = tab.value_or(0);
    for (int i = 0; i < 3 && !tab; ++i)
        if (family.classes[i] && family.classes[i]->ClassType == classType) currentTab = i;
}

void UISkillInfoPanel::Refresh() {
    for (int tab = 0; tab < classTabs.size(); ++tab)
        classTabs[tab].Show(family.classes[tab], tab > 0, tab == currentTab);
    const CharacterTable* row = family.classes[currentTab];
    const auto skills = row ? SkillsOf(*row, currentTab) : std::vector<const Skill_InfoTable*>();
    // The callback keeps its own copy of the list, because rows may be filled while scrolling,
    // long after this method has returned.
    rondo.SetScrollItems(int(skills.size()),
                         [skills](int index, UICharSkillInfoSlot& slot) { slot.SetData(*skills[size_t(index)]); });
}
