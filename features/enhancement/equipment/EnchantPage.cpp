/*
 * Keeps what the tabs have in common: the chosen piece as a serial in target, the chosen stack as
 * an item id in material, and helpers with which a derived page draws them. The panel calls Toggle
 * after a tap and Prune before it rebuilds the bag, so Show works on a choice that still exists.
 * Zero stands for nothing chosen in target, material and goal alike. Taps on the two slots go back
 * through the window, which then calls the page again.
 */
#include "features/enhancement/equipment/EnchantPage.h"

#include <algorithm>
#include <utility>

#include "client/model/items/ItemHelper.h"
#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/model/session/NetClientData.h"
#include "features/enhancement/equipment/EquipEnchantPanelNew.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/Ports.h"

using GameCoreGroupLowData::GetLocaleByTid;

static const ui::LayoutFile pairLayout{"EnchantPair", R"(
    size     0x86
    left     0,0     row 8  equipSlot@78 plusIcon=plus@18 scrollSlot@78
    topleft  200,12  nameText~text.thing 200x28
    topleft  200,44  gradeText~text.value 200x26
)"};

void EnchantPair::Show(const std::optional<InvenSlotData>& item, const std::optional<InvenSlotData>& material) {
    const auto show = [](InvenObject& cell, const std::optional<InvenSlotData>& thing, const char* sign) {
        if (thing)
            cell.Init(*thing, eInvenViewType::MyItem, false, eSelectTextType::OnlySelectAndNotText);
        else {
            cell.Clear();
            cell.Set({.sprite = sign, .closed = true});
        }
    };
    show(equipSlot, item, "sword");
    show(scrollSlot, material, "scroll");
    const Item_InfoTable* row = item ? item->GetItemTableData() : nullptr;
    nameText.Set(row ? GetLocaleByTid(row->ItemName) : GetLocaleByTid("EquipEnchantText_0003"));
    row ? nameText.OnColorChangerByGrade(row->ItemGrade) : nameText.OnColorChanger(3);
}

EnchantPage::EnchantPage(EquipEnchantPanelNew* window, const char* name, const char* titleKey)
    : Section(window, name, titleKey), window(*window) {}

bool EnchantPage::IsChosen(const InvenSlotData& thing) const {
    // A serial of 0 marks a stack, which is told apart by its item id alone.
    return thing.gsn ? thing.gsn == target : thing.tid == material;
}

bool EnchantPage::Toggle(const InvenSlotData& thing) {
    const bool isTaken = !IsChosen(thing);
    if (thing.gsn)
        target = isTaken ? thing.gsn : 0;
    else
        material = isTaken ? thing.tid : 0;
    // With nothing chosen, taking a piece answers true because material is still 0, and the bag
    // turns to the materials. Taking a material after that answers false, since target is set.
    // Letting go answers false in both cases.
    return isTaken && (thing.gsn ? !material : !target);
}

void EnchantPage::Clear() {
    target = 0;
    material = 0;
}

void EnchantPage::Prune() {
    const NetData::EquipmentData* item = Target();
    if (!item || item->IsLock ||
        NetData::eItemPosition(item->ItemPosition) != NetData::eItemPosition::ItemPosition_Inventory)
        target = 0;
    // exchange clears the material and keeps its id in ranOut in one step; a stack that has been
    // locked goes the same way as one that is used up.
    if (material && (!NetData::GetStackableItemCount(material) || ItemHelper::GetLock(material, 0)))
        ranOut = std::exchange(material, 0);
}

uint32_t EnchantPage::ItemTypeOf(uint32_t tid) {
    const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
    return row ? uint32_t(row->ItemType) : 0;
}

void EnchantPage::ShowPair(EnchantPair& pair) {
    const auto item = NetData::GetEquipmentInfoByInvenSlotData(target);
    std::optional<InvenSlotData> with;
    if (material) with.emplace(eInvenItemType::Item, material, NetData::GetStackableItemCount(material));
    pair.Show(item, with);
    // The handlers hold copies of what is chosen now, so a changed choice reaches them through
    // another ShowPair.
    pair.equipSlot.OnClick([this, item] { item ? window.Tap(*item) : window.ShowMenu(false); });
    pair.scrollSlot.OnClick([this, with] { with ? window.Tap(*with) : window.ShowMenu(true); });
}

void EnchantPage::ShowGoals(UIEnchantSet& targets, uint32_t reached, uint32_t most) {
    targets.Init(reached, most, [this](uint32_t to) {
        if (window.IsTrying()) return;
        // A second tap on the same grade lets it go: with goal 7, tapping 7 gives 0.
        goal = to == goal ? 0 : to;
        Show();
    });
    // At grade 5 a goal of 5 is dropped and one of 6 stays. During an attempt even a reached goal
    // is kept, so the running series can still read it.
    if (goal <= reached && !window.IsTrying()) goal = 0;
    targets.SetSelect(goal);
}

void EnchantPage::ShowPrice(UISimpleCostGroup& group, const Price& price, uint32_t besides) {
    // Picks the first cost that is not besides. If besides was the sole cost, nothing is found and
    // the group is hidden.
    const auto cost = std::ranges::find_if(price, [=](const Cost& each) { return each.tid != besides; });
    group.SetActive(cost != price.end());
    if (cost != price.end()) group.Init({cost->tid, cost->count, NetData::GetStackableItemCount(cost->tid)});
}

void EnchantPage::ShowTryButton(ButtonComponent& button, bool isPossible) const {
    button.ExternalEvent_SetOnOff(isPossible);
    // A press is refused only during an attempt; isPossible goes into the on/off state and leaves
    // the button open to presses.
    button.SetInteractable(!window.IsTrying());
}

bool EnchantPage::CanPay(const Price& price) {
    const auto missing = ItemHelper::FirstMissing(price);
    if (missing) ports::ShowGetItemContentsLinkPanel(missing->tid);
    return !missing;
}

// This flag is shared by the whole client, and the panel's WaitsForTouch reads it too, so a quiet
// attempt also affects the bag menu.
QuietPower::QuietPower(bool isQuiet) { NetClientData::NotShowCombatPowerNoti = isQuiet; }
// Sets false, not the former value, so the lifetimes of two of these must not overlap.
QuietPower::~QuietPower() { NetClientData::NotShowCombatPowerNoti = false; }
