/*
 * Lists the monsters of a land, tells about the selected one and shows what it may leave.
 * MonsterList.Show stores the land and selects its first monster, and Select refills the texts and
 * both lists. Pressing a drop opens the item's window and moves this one aside; closing it clears
 * the mark and moves this one back. The popup around the list supplies the callback for moving and
 * the button that leads to the world map.
 */
#include "views/map/MonsterInfoPopup.h"

#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "rules/texts/RichNames.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ItemLook.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "views/map/UIWorldMapPanel.h"

static PanelFactory<UIPopUPWorldMapMonsterInfo> factory;

static ui::LayoutFile layout{"MonsterList", R"(
    size      680x420
    topleft   0,0      monsterScroll 270x420
    topleft   290,0    row 8  gradeLocaleText~text.caption 110x28     monsterGradeText~text.value 260x28
    topleft   290,30   row 8  typeLocaleText~text.caption 110x28      monsterTypeText~text.value 260x28
    topleft   290,60   row 8  battleTypeLocaleText~text.caption 110x28  monsterBattleTypeText~text.value 260x28
    topleft   290,90   row 8  weaknessLocaleText~text.caption 110x28  monsterWeaknessText~text.value 260x28
    topleft   290,120  row 8  recogLocaleText~text.caption 110x28     monsterRecogText~text.value 260x28
    topleft   290,162  mainItemLocaleText~heading 390x30
    topleft   290,198  dropItemScroll 390x222
)"};

void UIPopUPWorldMapMonsterListSlot::SetMonsterSlotData(const LandMonsterInfo& monster, bool isSelected) {
    monsterNameText.Set(monster.monsterName);
    imgIcon.SetSprite(monster.isBoss ? "boss" : "monster");
    selectFrame.SetActive(isSelected);
}
void UIPopUPWorldMapMonsterDropItemListSlot::SetItemSlotData(const LandMonsterDropItemInfo& drop, bool isSelected) {
    itemIcon.Set(ui::FaceOfItem(drop.itemTid));
    itemIcon.SetCatchesPointer(false);  // a press on it is one on the row
    itemNameText.Set(UILogic::StrRichItemName(drop.itemTid));
    selectFrame.SetActive(isSelected);
}

// Works on a copy of the land, since the rows and their handlers read it long after this call. It
// must be stored before Select, which looks up the monster in it. An empty list selects -1, that
// is, nobody.
void MonsterList::Show(const NormalLandSlotInfo& to, bool toShowDrops) {
    land = to;
    showsDrops = toShowDrops;
    mainItemLocaleText.SetActive(showsDrops);
    dropItemScroll.SetActive(showsDrops);
    Select(land.listMonsterInfo.empty() ? -1 : 0);
    monsterScroll.ScrollToStart();
}

void MonsterList::Select(int monster) {
    selected = monster;
    // Cleared before the item's window is closed: its closed callback then finds another id and
    // does not run ForgetDrop in the middle of this.
    selectedDropItemTid = 0;
    UIMgr::Close<UIItemInfoPanel>();
    stand(ui::Dock::Centre);
    // With nobody selected an empty monster is shown, which wipes the texts of the one before.
    const LandMonsterInfo none, &shown = Selected() ? *Selected() : none;
    monsterGradeText.Set(shown.monsterGrade);
    monsterTypeText.Set(shown.monsterType);
    monsterBattleTypeText.Set(shown.monsterBattleType);
    // The text for no weakness needs a selected monster; without one the field stays empty.
    monsterWeaknessText.Set(Selected() && shown.monsterWeakness.empty()
                                ? GameCoreGroupLowData::GetLocaleByTid("CommonUI_0584")
                                : std::string_view(shown.monsterWeakness));
    monsterRecogText.Set(shown.monsterRecog);
    monsterScroll.SetScrollItems(
        int(land.listMonsterInfo.size()),
        [this](int index, UIPopUPWorldMapMonsterListSlot& slot) {
            slot.SetMonsterSlotData(land.listMonsterInfo[size_t(index)], index == selected);
            slot.slotButton.OnClick(ui::Sound::Tab, [this, index] { Select(index); });
        },
        false);
    ShowDrops();
    dropItemScroll.ScrollToStart();
}

void MonsterList::ShowDrops() {
    const auto* monster = Selected();
    // No rows without a monster or when drops are unwanted, so the row function below can use
    // Selected() without a check.
    dropItemScroll.SetScrollItems(
        monster && showsDrops ? int(monster->listDropItemInfo.size()) : 0,
        [this](int index, UIPopUPWorldMapMonsterDropItemListSlot& slot) {
            const LandMonsterDropItemInfo drop = Selected()->listDropItemInfo[size_t(index)];
            slot.SetItemSlotData(drop, drop.itemTid == selectedDropItemTid);
            // The drop is captured by value, so the handler doesn't depend on the list it came
            // from.
            slot.slotButton.OnClick(ui::Sound::Item, [this, drop] { SelectDrop(drop.itemTid, drop.powerSelectGroup); });
        },
        false);
}

void MonsterList::SelectDrop(uint32_t itemTid, uint32_t powerSelectGroup) {
    // A second press on the same drop only closes the window. The mark is taken away by the closed
    // callback, not here.
    if (itemTid == selectedDropItemTid) return UIMgr::Close<UIItemInfoPanel>();
    // Set before the new window opens. If item 5 gives way to item 7, the callback of 5 compares
    // with 7 and leaves the new mark alone.
    selectedDropItemTid = itemTid;
    UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = InvenSlotData(itemTid, 1),
                                               .position = PanelOpenPosition::LEFT_MAIN,
                                               .powerSelectGroup = powerSelectGroup,
                                               .closed = {window, [this, itemTid] {
                                                              if (itemTid == selectedDropItemTid) ForgetDrop();
                                                          }}});
    stand(ui::Dock::Right);  // aside, for the item's window
    // Refills the rows to move the frame, without the return to the start that Select makes.
    ShowDrops();
}
void MonsterList::ForgetDrop() {
    selectedDropItemTid = 0;
    stand(ui::Dock::Centre);
    ShowDrops();
}

// Does nothing unless a monster is selected and the world map's panel exists. Of a monster's areas
// the first is taken.
void MonsterList::ShowOnMap() const {
    const LandMonsterInfo* monster = Selected();
    if (UIWorldMapPanel* map = UIMgr::GetPanel<UIWorldMapPanel>(); monster && map)
        map->SelectMonster(monster->monsterArea.Get(0), monster->isBoss);
}

void UIPopUPWorldMapMonsterInfo::AwakeInit() {
    UIBasePanel::AwakeInit();
    DimmedType = eDimmedType::None;
    placeNameText.SetRole(Role::Title);
    // Must be set before the first SetLandInfo, because selecting a monster calls it at once.
    monsters.stand = [this](ui::Dock to) { SetDock(to); };
    exitButton.OnClick(ui::Sound::Close, [this] { Close(); });
    locationButton.OnClick(ui::Sound::Select, [this] {
        // The monster is handed to the map while the popup is still open; closing comes last.
        monsters.ShowOnMap();
        Close();
    });
}
// The list is filled first, since the button depends on whether a monster got selected. It is
// hidden for a dungeon, for an empty list and when the world map is not open.
void UIPopUPWorldMapMonsterInfo::SetLandInfo(std::string_view placeName, NormalLandSlotInfo land, bool showsDrops) {
    placeNameText.Set(placeName);
    monsters.Show(land, showsDrops);
    locationButton.SetActive(!land.isDungeon && monsters.Selected() && UIMgr::isOpenPanel<UIWorldMapPanel>());
}
