/*
 * Shows a record that the list's owner keeps and writes the slot index and any changed count back
 * into it, so the record has to outlive the cell's use of it.
 */
#include "features/shop/npc/UINpcShopItemSlot.h"

#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "rules/shop/Buying.h"
#include "ui/layout/LayoutFile.h"

static const ui::LayoutFile layout{"UINpcShopItemSlot", kNpcProductRow};

UINpcShopItemSlot::UINpcShopItemSlot() {
    btn.OnClick(ui::Sound::Press, [this] {
        if (data && data->deleAction) data->deleAction(*this);
    });
}

void UINpcShopItemSlot::ScrollCellContent(int index, NpcShopItemData* to) {
    const Shop_InfoTable* table = to ? GameCoreGroupLowData::GetShopInfoTableByID(to->shopitemTid) : nullptr;
    // A missing record or unknown product leaves data null, which hides the cell and makes a press
    // do nothing.
    data = table ? to : nullptr;
    SetActive(data);
    if (!data) return;
    data->slotIndex = index;
    product.Show(*table);
    product.ShowPrice(data->isSetting ? Cost() : Cost{data->buyCostItem, data->buyCostItemCnt});
    product.limitText.SetActive(!data->isSetting && !product.lockText.IsSwitchedOn());
    selectObj.SetActive(data->isSelect);
    btn.SetInteractable(!data->isSetting && ShopHelper::UnitsLeft(*table));
    eachTime.SetActive(data->isSetting);
    // The callback captures this record and not the cell's data, so giving the cell another record
    // doesn't redirect it.
    eachTime.Init(data->autoCount, BoughtEachTime::MostOf(*table), [to](uint32_t count) { to->autoCount = count; });
}
