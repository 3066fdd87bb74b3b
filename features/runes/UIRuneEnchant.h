/*
 * Declares the enchanting window, split into a target side with stats, price and buttons and a bag
 * side with filters and the list of runes. The bag methods maintain runes, the choosing methods
 * change target and explained, and the Show methods redraw from that state. The two overrides
 * MayTry and Attempt plug rune enchanting into EnhancePanel.
 */
#pragma once
#include <optional>

#include "client/model/items/InvenSlotData.h"
#include "features/runes/Runes.h"
#include "rules/items/BagItems.h"
#include "ui/doors/Runes.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/UIDynamicTab.h"
#include "views/enhance/EnhancePanel.h"
#include "views/enhance/UIMaterialItemSlot.h"
#include "views/items/UICommonCombatPower.h"
#include "views/items/UIRuneSetFilter.h"
#include "views/items/UIRuneStatSlot.h"

// Enchants a rune, one attempt at a time or until a chosen grade. A press on a rune explains it, the next one takes it.
class UIRuneEnchant : public EnhancePanel {
public:
    UIRuneEnchant();
    void AwakeInit() override;
    void LateInit(uint64_t gsn);
    void Refresh() override;

    ui::Text title{this, "title", "CommonUI_0231"};
    ui::Button closeBtn{this, "closeBtn"};

    // The sections are parents of the parts that follow them, so each must be declared before its
    // parts to be built first.
    ui::Section targetSide{this, "targetSide", "CommonUI_0715"};
    InvenObject targetSlot{targetSide, "targetSlot"};
    FontColor targetNameText{targetSide, "targetNameText"};
    ui::Text gradeText{targetSide, "gradeText"};
    UICommonCombatPower combatPower{targetSide, "combatPower"};
    ui::Text mainHeaderText{targetSide, "mainHeaderText", "RuneEnchant_0004"};
    ui::Button mainInfoBtn{targetSide, "mainInfoBtn"};
    ui::List<UIRuneStatSlot> mainStatList{targetSide, "mainStatList"};
    ui::Text mainNoticeText{targetSide, "mainNoticeText"};
    ui::Text subHeaderText{targetSide, "subHeaderText", "RuneEnchant_0005"};
    ui::Button subInfoBtn{targetSide, "subInfoBtn"};
    // This list and subEmptyText exclude each other; ShowStats shows one of them, depending on
    // whether the rune has sub-options.
    ui::List<UIRuneStatSlot> subStatList{targetSide, "subStatList"};
    ui::Text subEmptyText{targetSide, "subEmptyText", "RuneEnchant_0003"};
    ui::Text subNoticeText{targetSide, "subNoticeText"};
    ui::Text costText{targetSide, "costText", "RuneEnchant_0006"};
    UISimpleCostGroup costGroup{targetSide, "costGroup"};
    UIMaterialItemSlot materialSlot{targetSide, "materialSlot"};
    ui::Button autoEnchantBtn{targetSide, "autoEnchantBtn", "CommonUI_0078"},
        autoStopBtn{targetSide, "autoStopBtn", "CommonUI_0079"}, enchantBtn{targetSide, "enchantBtn", "CommonUI_0077"};

    ui::Section bagSide{this, "bagSide", "CommonUI_1567"};
    UIDynamicTab runeSubMenu{bagSide, "runeSubMenu"};
    UIRuneSetFilter runeSetFilter{bagSide, "runeSetFilter"};
    ui::Button helpBtn{bagSide, "helpBtn"}, sortBtn{bagSide, "sortBtn"};
    RondoRect<InvenObject> invenScrollRect{bagSide, "invenScrollRect"};

private:
    // Built anew on each call from the chosen tab and set, so UpdateList and RuneChanged judge
    // runes by the same, current choice.
    BagFilter Filter() const { return {eInvenMenuType::Rune, 0, runeSlot, runeSetFilter.FilterTid()}; }
    void UpdateList();
    void ShowCells();
    void ShowCell(int index, InvenObject& cell);
    void RuneChanged(uint64_t gsn);
    void Sort();

    void Tap(const InvenSlotData& rune);
    void TapTarget();
    void Explain(uint64_t gsn);
    void Take(uint64_t gsn);  // 0: none

    void ShowTarget();
    void ShowStats(const NetData::RuneInfoData& rune);
    void ShowPrice(const NetData::RuneInfoData& rune);
    void ShowButtons();
    // True needs a price that isn't empty and enough of everything in it.
    bool CanEnchant(bool isPopup) const;  // otherwise it may lead to where the missing item comes from
    void OnAutoEnchant();
    void ShowOptions(bool isMain);
    bool MayTry() override;
    platform::Task<bool> Attempt() override;

    // Copies of the bag's runes in the order shown, where the index is also the cell index. They
    // don't follow the stored data by themselves; RuneChanged and UpdateList bring them up to
    // date.
    std::vector<InvenSlotData> runes;
    // Both are 0 when nothing is chosen, and both may name the same rune. ShowTarget resets target
    // if its data can't be found.
    uint64_t target = 0, explained = 0;  // serials
    uint32_t goal = 0;                   // the grade at which it stops by itself
    // Equals the tab index: 0 for the first tab, 1 to 6 for a single place.
    uint8_t runeSlot = 0;
};
