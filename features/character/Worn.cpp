/*
 * Opens the item window for gear in two cases: for a thing already worn, and for an empty equip
 * slot. Each function builds an ItemView from an inventory record, gives it a button that equips
 * or takes off, and hands it to UIItemInfoPanel. Both trigger ReleaseBagSelect before they open
 * the window.
 */
#include "features/character/Worn.h"

#include "client/model/items/AccessorySlots.h"
#include "client/model/items/Gear.h"
#include "client/model/items/ItemHelper.h"
#include "client/model/items/ItemViews.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Locale.h"
#include "rules/items/CombatPower.h"
#include "rules/items/ItemUse.h"
#include "startup/core/GameCoreManager.h"
#include "ui/actions/UseItem.h"
#include "ui/doors/Inventory.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"

using projectvosk_enum::eEquipSlotType;
using projectvosk_enum::eItemCategory;

// The callback in closed is moved into the view, so it travels with the window. The button to take
// the item off appears only if the preset in use holds this exact item, matched by tid and gsn
// together.
void ShowWorn(const InvenSlotData& item, platform::Bound<void()> closed) {
    EventListner::TriggerEvent(events::ReleaseBagSelect);
    ItemView view = ItemView::Owned(item, OpenInfoPanelType::INVENTORY);
    view.closed = std::move(closed);
    if (NetData::HasMatchedPresetByTidNGsn(NetData::GetPresetIndex(), item.tid, item.gsn)) {
        view.buttonText = GameCoreGroupLowData::GetLocaleByTid("CommonUI_1179");
        view.button = {GameCoreManager::instance(),
                       [item] { UILogic::OnUnEquipment(item.gsn, ItemHelper::GetEquipSlotType(item.tid)); }};
    }
    UIMgr::OpenPanel<UIItemInfoPanel>(std::move(view));
}

void ShowWhatFits(eEquipSlotType slot) {
    // Both stay outside the lambda, so that the two calls below compete for one result. While best
    // is empty, most has no meaning yet.
    std::optional<InvenSlotData> best;
    platform::Exact most;
    const auto consider = [&](const auto& records, eItemCategory category) {
        for (const auto& record : records) {
            // A record counts only if it belongs in this slot, lies in the inventory and is not
            // refused for use.
            if (ItemHelper::GetEquipSlotType(record->Tid) != slot ||
                record->ItemPosition != projectvosk_enum::eItemPosition::ItemPosition_Inventory ||
                ItemHelper::ReturnItemUseable(record->Tid).IsRefused())
                continue;
            const platform::Exact power = ItemHelper::GetItemCombatPower(category, record->Gsn);
            // On a tie the earlier record stays: with powers 120, 150 and 150 the second one wins.
            if (best && power <= most) continue;
            best = NetData::GetGearInfoByInvenSlotData(record->Gsn);
            most = power;
        }
    };
    consider(NetData::GetEquipmentInfos(), eItemCategory::ItemCategory_Equip);
    consider(NetData::GetAccessoryInfos(), eItemCategory::ItemCategory_Accessory);
    if (!best) return UIMgr::Say("Character_NothingFits");
    EventListner::TriggerEvent(events::ReleaseBagSelect);
    ItemView view = ItemView::Owned(*best, OpenInfoPanelType::INVENTORY);
    view.buttonText = GameCoreGroupLowData::GetLocaleByTid("CommonUI_1180");
    // The gsn is copied because best is gone by the time the button is pressed.
    view.button = {GameCoreManager::instance(), [gsn = best->gsn, slot] { UILogic::OnEquipment(gsn, slot, 0); }};
    UIMgr::OpenPanel<UIItemInfoPanel>(std::move(view));
}
