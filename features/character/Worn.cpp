#include "features/character/Worn.h"

#include "client/model/items/ItemHelper.h"
#include "client/model/presets/Presets.h"
#include "gamedata/lookups/Locale.h"
#include "startup/core/GameCoreManager.h"
#include "ui/actions/UseItem.h"
#include "ui/doors/Inventory.h"
#include "ui/panel/UIMgr.h"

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
