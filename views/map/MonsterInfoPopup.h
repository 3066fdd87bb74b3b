#pragma once
#include "rules/dungeons/Lands.h"
#include "ui/panel/UIBasePanel.h"

// A monster in a list. Dungeon and boss views have it, too.
struct UIPopUPWorldMapMonsterListSlot : ui::View {
    ui::Icon imgIcon{this, "imgIcon"};
    ui::Text monsterNameText{this, "monsterNameText"};
    ui::Group selectFrame{this, "selectFrame"};
    ui::Button slotButton{this, "slotButton"};

    void SetMonsterSlotData(const LandMonsterInfo& monster, bool isSelected);
};

// Something that a monster or a chest may leave.
struct UIPopUPWorldMapMonsterDropItemListSlot : ui::View {
    ui::Item itemIcon{this, "itemIcon"};
    ui::Text itemNameText{this, "itemNameText"};
    ui::Group selectFrame{this, "selectFrame"};
    ui::Button slotButton{this, "slotButton"};

    void SetItemSlotData(const LandMonsterDropItemInfo& drop, bool isSelected);
};

// Monsters, what they are like, and what they leave: in this popup, and for each floor of a dungeon.
class MonsterList : public ui::View {
public:
    MonsterList(UIBasePanel* window, const char* name) : View(window, name), window(window) {}
    platform::Callback<void(ui::Dock)> stand;  // where its window stands: aside, while it shows an item
    void Show(const NormalLandSlotInfo& land, bool showsDrops);
    void ShowOnMap() const;  // on the world map, where the selected one lives
    const LandMonsterInfo* Selected() const { return selected < 0 ? nullptr : &land.listMonsterInfo[size_t(selected)]; }

    RondoVerticalRect<UIPopUPWorldMapMonsterListSlot> monsterScroll{this, "monsterScroll"};
    ui::Text gradeLocaleText{this, "gradeLocaleText", "CommonUI_1661"}, monsterGradeText{this, "monsterGradeText"};
    ui::Text typeLocaleText{this, "typeLocaleText", "CommonUI_1662"}, monsterTypeText{this, "monsterTypeText"};
    ui::Text battleTypeLocaleText{this, "battleTypeLocaleText", "Option_0003"},
        monsterBattleTypeText{this, "monsterBattleTypeText"};
    ui::Text weaknessLocaleText{this, "weaknessLocaleText", "CommonUI_0501"},
        monsterWeaknessText{this, "monsterWeaknessText"};
    ui::Text recogLocaleText{this, "recogLocaleText", "CommonUI_1663"}, monsterRecogText{this, "monsterRecogText"};
    ui::Text mainItemLocaleText{this, "mainItemLocaleText", "CommonUI_1841"};
    RondoVerticalRect<UIPopUPWorldMapMonsterDropItemListSlot> dropItemScroll{this, "dropItemScroll"};

private:
    void Select(int monster);
    void ShowDrops();
    void SelectDrop(uint32_t itemTid, uint32_t powerSelectGroup);
    void ForgetDrop();

    UIBasePanel* const window;
    NormalLandSlotInfo land;
    int selected = -1;
    uint32_t selectedDropItemTid = 0;
    bool showsDrops = true;
};

class UIPopUPWorldMapMonsterInfo : public UIBasePanel {
public:
    UIPopUPWorldMapMonsterInfo() : UIBasePanel({.form = Form::Dialog, .width = 720}) {}
    void AwakeInit() override;
    void SetLandInfo(std::string_view placeName, NormalLandSlotInfo land, bool showsDrops);

    ui::Text placeNameText{this, "placeNameText"};
    ui::Button exitButton{this, "exitButton"};
    MonsterList monsters{this, "monsters"};
    ui::Button locationButton{this, "locationButton", "CommonUI_1842"};

private:
};
