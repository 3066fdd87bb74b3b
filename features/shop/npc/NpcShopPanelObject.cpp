/*
 * Fills a shop cell from a product row in one of two modes: selling, with price, limit and
 * selection mark, or setting, where these give way to the count bought each time.
 */
#include "features/shop/npc/NpcShopPanelObject.h"

#include "client/model/shop/NpcShopSettings.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"

static const ui::LayoutFile layout{"NpcShopPanelObject", kNpcProductRow};

NpcShopPanelObject::NpcShopPanelObject() {
    ui::MarkForTutorial(btnCliCk, {.button = "NpcShopPanel_ItemClk", .tag = "npcshoppanel_firstitem"});
}

void NpcShopPanelObject::Init(const Shop_InfoTable& table, bool isSelected, bool isSetting) {
    product.Show(table);
    product.SetAlpha(IsBarred() ? 0.55f : 1);
    selectObj.SetActive(isSelected && !isSetting);
    eachTime.SetActive(isSetting);
    if (!isSetting) return;
    product.ShowPrice({});
    product.limitText.SetActive(false);
    // What the player is changing goes before what is kept.
    const auto* count = NetData::GetlocalNpcShopItemAutoSetting(table.ShopGroup, table.TID);
    // A pending count of 0 still wins over the kept one, as only a missing record falls through.
    if (!count) count = NetData::GetNpcShopItemAutoSetting(table.ShopGroup, table.TID);
    // The callback holds table by reference, so the row has to outlive this control.
    eachTime.Init(count ? count->cnt : 0, BoughtEachTime::MostOf(table),
                  [&table](uint32_t to) { NetData::AddlocalNpcShopItemAutoSetting(table.ShopGroup, table.TID, to); });
}
