/*
 * Draws one item, handed over through LateInit, in a window that redraws itself when equipment
 * changes. The lock button appears just when the item is locked, and the line of kind name and
 * fixed text is hidden when the item has no table row.
 */
#include "features/inventory/info/UIItemInfoSubPanel.h"

#include "client/model/items/ItemEvents.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "ui/panel/PanelFactory.h"

using GameCoreGroupLowData::GetLocaleByTid;

static PanelFactory<UIItemInfoSubPanel> factory;

void UIItemInfoSubPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    RefreshOn(events::EquipmentUpdate);
}

void UIItemInfoSubPanel::LateInit(ItemView view) {
    shown = std::move(view);
    TakePlace();
}

void UIItemInfoSubPanel::Refresh() {
    ShowItem();
    lockBtn.SetActive(lockBtn.State().selected);  // only tells it
    const Item_InfoTable* row = shown.item.GetItemTableData();
    combatPowerComparsionText.SetActive(row);
    if (row)
        combatPowerComparsionText.Set(
            platform::Format("{0} {1}", GetLocaleByTid(row->ItemKindName), GetLocaleByTid("CommonUI_0645")));
}
