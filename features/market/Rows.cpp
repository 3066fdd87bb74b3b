/*
 * Draws the rows of the market's buying page and keeps the player's bookmarks. A card shows a
 * recommended or bookmarked item, one kind of line an item or grade, the other a single offer;
 * each takes plain data and looks up names and texts in the game tables. Card and item line share
 * the bookmark toggle, whose change goes into NetData::bookMarkTidList, is announced and then sent
 * to the server. What a press on a row does is set by the panel, through btn.
 */
#include "features/market/Rows.h"

#include <algorithm>

#include "client/model/market/Market.h"
#include "client/requests/Trade.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "platform/text/Json.h"
#include "rules/items/CombatPower.h"
#include "rules/items/StatSheet.h"
#include "rules/texts/StatTexts.h"
#include "rules/texts/TimeTexts.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Market.h"
#include "ui/kit/ItemLook.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "views/market/PricedItemSlot.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using projectvosk_enum::eItemType;

static const ui::LayoutFile card{"UIExchangeMainItemSlot", R"(
    size      230x190  card
    fill      0,0      btn~dim.clear
    topleft   18,10    titleText~text.caption 150x20
    top       0,30     itemIcon@60
    top       0,92     nameText~text.card 210x40
    top       0,132    infoText~text.muted.centre 210x50
    topright  8,8      bookMarkToggle~button.sign:bookmark @30
    centre    0,0      emptyText~text.muted.centre 200x30
)"};

static const ui::LayoutFile line{"UIExchange_PurchaseItemSlot", R"(
    size      0x60     plate
    fill      0,0      btn~dim.clear
    left      8,0      itemIcon@46
    left      68,0     nameText~text.name 360x26
    left      440,0    levelText~text.muted 200x24
    left      660,0    countText~text.value 160x24
    right     70,0     row 6  priceIcon@20 priceText~text.value 110x24
    right     14,0     bookMarkToggle~button.sign:bookmark @32
)"};
static const ui::LayoutFile offer{"UIExchange_DetailItemSlot", R"(
    size      0x60     plate
    fill      0,0      btn~dim.clear
    left      8,0      itemIcon@46
    left      68,0     nameText~text.name 360x26
    left      440,0    powerText~text.value 140x24
    left      600,0    timeText~text.muted 200x24
    left      820,0    eachPriceText~text.muted 140x24
    right     14,0     row 6  priceIcon@20 priceText~text.value 110x24
)"};

// ---- bookmarks

uint32_t UIExchangeMarketMgr::MostBookmarks() { return ConfigNumber(config::MarketBookmarks); }

static void KeepBookmarks() {
    // Listeners are told without waiting for the server. The request carries the whole list, not
    // the change: {5, 7} goes out as "[5,7]".
    NetData::TriggerGlobalEvent(GlobalEventType::ExchangeMarketBookMark);
    MClient::OnReqTradeBookMarkUpdate(nlohmann::json(*NetData::bookMarkTidList).dump());
}

void UIExchangeMarketMgr::BindBookmark(ui::Toggle& toggle, uint32_t itemTid) {
    const auto& marked = *NetData::bookMarkTidList;
    // Set silently, or drawing a row would count as a change and send the list again.
    toggle.SetOnSilent(std::ranges::find(marked, itemTid) != marked.end());
    // The toggle may be captured by reference because the handler belongs to it; the item id is a
    // copy.
    toggle.OnChange(ui::Sound::Up, [&toggle, itemTid](bool on) {
        auto& marked = *NetData::bookMarkTidList;
        // Only adding is limited, so a full list can still be shortened. The toggle is put back
        // silently, which keeps this handler from running a second time.
        if (on && marked.size() >= MostBookmarks()) {
            toggle.SetOnSilent(false);
            return UIMgr::Refuse("CommonUI_1481");
        }
        // Erased even when switched on, so that no item stands in the list twice. The newest goes
        // to the front: {5, 7} with 9 added becomes {9, 5, 7}.
        std::erase(marked, itemTid);
        if (on) marked.insert(marked.begin(), itemTid);
        KeepBookmarks();
    });
}

// ---- the rows

static std::string StatLine(uint32_t itemTid) {
    // Things without equipment options give an empty line.
    const auto stats = ItemHelper::GetEquipmentEquipOptionByTableItem(itemTid, 0);
    if (!stats) return {};
    std::string line;
    // Puts the separator before each part but the first, so skipped parts leave no stray " / ".
    const auto add = [&](const std::string& part) { line += (line.empty() ? "" : " / ") + part; };
    if (stats->weaponAttackKind)
        add(Format("{0} {1:N0} ~ {2:N0}", GetLocaleByTid(stats->weaponOptionLocale), stats->weaponAttackMin,
                   stats->weaponAttackMax));
    // Pairs with stat type 0 are passed over. A stat's name is looked up by its number as text, so
    // type 12 has the key "12".
    for (const auto& stat : stats->statPairList)
        if (uint32_t(stat.statType))
            add(Format("{0} {1}", GetLocaleByTid(std::to_string(uint32_t(stat.statType))),
                       ItemHelper::GetStatPointTypeLocale(stat.statType, stat.statValue)));
    return line;
}

static const char* TitleOf(eItemType type) {
    switch (type) {
        case eItemType::ItemType_Weapon:
            return "ExchangeMarketMainCategory_0002";
        case eItemType::ItemType_Armor:
            return "ExchangeMarketMainCategory_0003";
        case eItemType::ItemType_Accessory:
            return "MakeItemMainCategory_300";
        case eItemType::ItemType_Item:
            return "ExchangeMarketMainCategory_0004";
        default:
            return "";
    }
}

void UIExchangeMainItemSlot::InitSlot(uint32_t itemTid, eItemType type) {
    const Item_InfoTable* item = GetItemInfoByTid(itemTid);
    // The item's own type decides; the one passed in is needed only when there is no item.
    titleText.Set(GetLocaleByTid(TitleOf(item ? item->ItemType : type)));
    // A card without an item keeps its title and shows emptyText in place of everything else. Both
    // sides are set each time, so a card can be filled again with something different.
    for (ui::Node* part :
         std::initializer_list<ui::Node*>{&btn, &invenObj, &itemNameText, &itemInfoText, &bookMarkToggle})
        part->SetActive(item);
    emptyText.SetActive(!item);
    if (!item) return;
    invenObj.Init_View(itemTid, 0);
    invenObj.SetCatchesPointer(false);  // a press on it is one on the card
    ui::ShowItemName(itemNameText, InvenSlotData(itemTid, 0));
    itemInfoText.Set(StatLine(itemTid));
    UIExchangeMarketMgr::BindBookmark(bookMarkToggle, itemTid);
}

// For whom it is: "Lv. 10 - 20".
static std::string LevelText(const Item_InfoTable& item) {
    // Zero means no bound, and a missing second entry counts as zero.
    const uint32_t least = item.ViewLevel.Get(0), most = item.ViewLevel.size() > 1 ? item.ViewLevel[1] : 0;
    const std::string_view level = GetLocaleByTid("CommonUI_0014");
    // The order matters: two zeros are also equal and would otherwise read as level 0. After that
    // {20, 20} gives one level, {10} only a lower bound, {0, 20} only an upper one, and {10, 20}
    // the full range.
    if (!least && !most) return std::string(GetLocaleByTid("CommonUI_0121"));
    if (least == most) return Format("{0}{1:N0}", level, most);
    if (!most) return Format("{0}{1:N0} {2}", level, least, GetLocaleByTid("CommonUI_1380"));
    if (!least) return Format("{0}{1:N0} {2}", level, most, GetLocaleByTid("CommonUI_1809"));
    return Format("{0}{1:N0} - {2:N0}", level, least, most);
}

void UIExchange_PurchaseItemSlot::Init(const UIExchangeMarketMgr::ExchangeItemInfo& line, bool showsLevel) {
    const Item_InfoTable* item = GetItemInfoByTid(line.item_id);
    const InvenSlotData thing(line.item_id, 0, 0, line.enchant_grade);
    invenObj.Init_View(thing);
    // The icon has its own handler, so the item can be looked at even when nobody sells it.
    invenObj.OnClick(ui::Sound::Press, [line] {
        UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = InvenSlotData(line.item_id, 1, 0, line.enchant_grade),
                                                   .opener = OpenInfoPanelType::ExchangeMarket});
    });
    ui::ShowItemName(itemNameText, thing);
    itemViewLvText.SetActive(showsLevel);
    if (item) itemViewLvText.Set(LevelText(*item));
    sellListCountText.Set(Format("{0:N0}", line.count));
    // With nothing on offer there is no lowest price, so the currency is left out and a dash
    // stands for the number.
    ui::ShowItem(priceIcon, line.count ? ConfigNumber(config::MarketCurrency) : 0);
    priceText.Set(line.count ? Format("{0:#,0.####}", line.min_price) : "-");
    UIExchangeMarketMgr::BindBookmark(bookMarkToggle, line.item_id);
    // Turns off only the press that leads to the offers; the bookmark toggle is left as it is.
    btn.SetInteractable(line.count);
    SetAlpha(line.count ? 1 : 0.55f);
}

void UIExchange_DetailItemSlot::Init(const UIExchangeMarketMgr::ExchangeDetailItemInfo& offer, bool showsPower) {
    const PricedItem shown = offer.Offer();
    ShowPricedItem(shown, invenObj, itemNameText);
    combatPowerValueText.SetActive(showsPower);
    const int64_t power = offer.Power();
    // Zero or less is shown as a dash, not as a number.
    combatPowerValueText.Set(power > 0 ? Format("{0:N0}", power) : "-");
    const auto from = platform::DateTime::Parse(offer.trade_possible_dt);
    // An offer ends a configured number of seconds after its start: from 10:00 with 86400 seconds
    // it runs to 10:00 the next day, and at 16:00 18 hours remain. If the start can't be read, the
    // current time is used and the full span is shown. Both ends use the server's time, not the
    // device's clock.
    const auto end = from.value_or(ServerTime::Now()) +
                     platform::TimeSpan::FromSeconds(GetConfigValue1_Tid(config::MarketOfferSeconds));
    remainTimeText.Set(
        StringHelper::GetRemainTimeLocaleDay(end - ServerTime::Now(), GetLocaleByTid("CommonUI_0058"), false));
    // Up to four decimals, as a stack's price seldom divides evenly: 100 for 30 pieces shows
    // 3.3333. The total below has none.
    eachPriceText.Set(Format("{0:#,0.####}", shown.EachPrice()));
    ui::ShowItem(priceIcon, shown.currency);
    priceText.Set(Format("{0:N0}", shown.price));
}
