#pragma once
#include "features/market/TradeServer.h"
#include "platform/ui/Button.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"

// The rows of the market's lists. Who fills them says what pressing them does.
namespace UIExchangeMarketMgr {

// Switches an item's bookmark; there is room for so many.
void BindBookmark(ui::Toggle& toggle, uint32_t itemTid);
uint32_t MostBookmarks();

}  // namespace UIExchangeMarketMgr

// An item on the first page: recommended, or with a bookmark.
struct UIExchangeMainItemSlot : ui::View {
    void InitSlot(uint32_t itemTid, projectvosk_enum::eItemType type = {});  // 0: none of this type is recommended

    ui::Button btn{this, "btn"};
    ui::Text titleText{this, "titleText"};
    InvenObject invenObj{this, "itemIcon"};
    FontColor itemNameText{this, "nameText"};
    ui::Text itemInfoText{this, "infoText"};
    ui::Toggle bookMarkToggle{this, "bookMarkToggle"};
    ui::Text emptyText{this, "emptyText", "CommonUI_1482"};
};

// What one item, or one enchant grade of it, costs at least.
struct UIExchange_PurchaseItemSlot : ui::View {
    void Init(const UIExchangeMarketMgr::ExchangeItemInfo& line, bool showsLevel);

    ui::Button btn{this, "btn"};
    InvenObject invenObj{this, "itemIcon"};
    FontColor itemNameText{this, "nameText"};
    ui::Text itemViewLvText{this, "levelText"};
    ui::Text sellListCountText{this, "countText"};
    ui::Icon priceIcon{this, "priceIcon"};
    ui::Text priceText{this, "priceText"};
    ui::Toggle bookMarkToggle{this, "bookMarkToggle"};
};

// One offer.
struct UIExchange_DetailItemSlot : ui::View {
    void Init(const UIExchangeMarketMgr::ExchangeDetailItemInfo& offer, bool showsPower);

    ui::Button btn{this, "btn"};
    InvenObject invenObj{this, "itemIcon"};
    FontColor itemNameText{this, "nameText"};
    ui::Text combatPowerValueText{this, "powerText"};
    ui::Text remainTimeText{this, "timeText"};
    ui::Text eachPriceText{this, "eachPriceText"};
    ui::Icon priceIcon{this, "priceIcon"};
    ui::Text priceText{this, "priceText"};
};
