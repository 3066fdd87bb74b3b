// Buying on the players' market.
#include "features/market/UIExchangePanel.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Inventory.h"
#include "client/model/market/Market.h"
#include "client/requests/Trade.h"
#include "features/market/Lines.h"
#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Market.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/ItemLimits.h"
#include "rules/items/ItemUse.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Market.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Indicator.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "views/search/UISearchPanel.h"

using namespace GameCoreGroupLowData;
using namespace UIExchangeMarketMgr;
using platform::Format;

static const ui::LayoutFile purchase{"UIExchangePanel::Purchase", R"(
    fill    0,0  column 8  purchaseItemTypeTab~tabs 0x42 purchaseItemSubTypeTab~tabs.small 0x34 tools~none 0x40 mainPurchaseTap~none itemHeads~none 0x24 itemList offerHeads~none 0x24 detailList pages~none
    centre  0,0  emptyText~text.muted.centre 500x40
)"};
static const ui::LayoutFile tools{"UIExchangePanel::Purchase::Tools", R"(
    left   0,0  row 8  firstListBtn~button.small 160x38 beforeListBtn~button.small 160x38
    right  0,0  row 8  searchBtn~button.small 240x38 searchDeleteBtn~button.sign:close @38 refreshBtn~button.small 160x38
)"};
// The offsets 68, 440 and 660 are those of the row UIExchange_PurchaseItemSlot, so that each head
// stands above its column. Change both together.
static const ui::LayoutFile itemHeads{"UIExchangePanel::Purchase::ItemHeads", R"(
    left  68,0   nameText~text.head 360x22
    left  440,0  levelText~text.head 200x22
    left  660,0  countText~text.head 220x22
    right 28,0   priceText~text.head 190x22
)"};
// Shares its left offsets 68, 440, 600 and 820 with the row UIExchange_DetailItemSlot.
static const ui::LayoutFile offerHeads{"UIExchangePanel::Purchase::OfferHeads", R"(
    left  68,0   nameText~text.head 360x22
    left  440,0  powerText~text.head 150x22
    left  600,0  timeText~text.head 200x22
    left  820,0  eachPriceText~text.head 160x22
    right 22,0   priceText~text.head 140x22
)"};
static const ui::LayoutFile mainPage{"UIExchangePanel::Purchase::MainPage", R"(
    topleft  0,0    mainItemTitleText~heading 400x30
    topleft  0,36   mainItemSlotList 1160x196
    topleft  0,246  row 8  bookMarkTitleText~heading 200x30 bookMarkCountText~text.muted 120x30
    topleft  0,282  bookMarkList 1160x196
    top      0,360  emptyBookMarkText~text.muted.centre 500x40
)"};
static constexpr uint32_t kAll = 1;  // the first category, without sub categories

// Wires the tools once. What leads to another list passes through Go, which remembers the way
// back; turning a page changes the place directly and leaves no step on the trail.
void UIExchangePanel::InitPurchase() {
    purchaseTap.tools.beforeListBtn.OnClick(ui::Sound::Press, [this] { GoBack(); });
    // Only the categories are carried over. Item, grade, page and search mark fall back to their
    // defaults, which is why one function serves both for the first list and for ending a search.
    const auto showAll = [this] {
        Go({.list = Place::List::Items, .category = place.category, .subCategory = place.subCategory});
    };
    purchaseTap.tools.firstListBtn.OnClick(ui::Sound::Press, showAll);
    purchaseTap.tools.searchDeleteBtn.OnClick(ui::Sound::Erase, showAll);
    purchaseTap.tools.refreshBtn.OnClick(ui::Sound::Press, [this] { AskAnew(); });
    purchaseTap.tools.searchBtn.OnClick(ui::Sound::Select, [this] { Search(); });
    purchaseTap.pages.OnTurn([this](int by) {
        // A step back works by unsigned wrap-around: 2 plus uint32_t(-1) is 1. It must not be
        // taken from page 0.
        place.page += uint32_t(by);
        Load();
    });
}

// ---- where the player is

void UIExchangePanel::ShowCategories() {
    // The start page's name goes in ahead of the categories, so a tab's index is also its category
    // number: tab 0 is the start page, tab 1 is kAll.
    std::vector<std::string> names{std::string(GetLocaleByTid("CommonUI_0185"))};
    for (const std::string_view key : GetExchangeMarketMainCategoryNameList()) names.emplace_back(GetLocaleByTid(key));
    purchaseTap.purchaseItemTypeTab.OnInitNonFirstSelect(
        UIDynamicTab::CreateDynamicTapInfoList(names),
        [this](int tab) { Go({.list = tab ? Place::List::Items : Place::List::Start, .category = uint32_t(tab)}); },
        true);
    ui::MarkForTutorial(purchaseTap.purchaseItemTypeTab[0], {.button = "Exchange_Btn_Main"});
    if (names.size() > kAll)
        ui::MarkForTutorial(purchaseTap.purchaseItemTypeTab[kAll],
                            {.button = "Exchange_Btn_Sub", .tag = "Exchange_Btn_Sub"});
}

void UIExchangePanel::ShowSubCategories() {
    std::vector<std::string> names;
    // For the start page and kAll the names stay empty, which hides the tabs below.
    if (place.category > kAll)
        for (const std::string_view key : GetExchangeMarketSubCategoryNameListByMainCategory(place.category))
            names.emplace_back(GetLocaleByTid(key));
    auto& tabs = purchaseTap.purchaseItemSubTypeTab;
    // A single sub category leaves nothing to choose, so the tabs show only from two on.
    tabs.SetActive(names.size() > 1);
    // The tabs are built anew for each place, because their handler holds on to the category they
    // were made for. Tabs count from 0 and sub categories from 1, so tab 2 opens sub category 3.
    tabs.OnInitNonFirstSelect(
        UIDynamicTab::CreateDynamicTapInfoList(names),
        [this, category = place.category](int tab) {
            Go({.list = Place::List::Items, .category = category, .subCategory = uint32_t(tab) + 1});
        },
        true);
    // Sub category 0 stands for the whole category and becomes -1 here, which is no tab's index.
    tabs.SelectSilent(int(place.subCategory) - 1);
}

// Puts the place being left on the trail, then shows the new one. Going to where one already is
// loads again but adds no step, so the back button does not seem to do nothing.
void UIExchangePanel::Go(Place to) {
    if (to != place) trail.push_back(place);
    Show(to);
}
// Shared by Go and GoBack, and therefore leaves the trail alone. The place has to be set first,
// since the sub category tabs and Load both read it. The tab is selected silently because its
// handler would call Go again.
void UIExchangePanel::Show(Place at) {
    UIMgr::Close<UIItemInfoPanel>();
    UIMgr::Close<UISearchPanel>();
    place = at;
    purchaseTap.purchaseItemTypeTab.SelectSilent(int(place.category));
    ShowSubCategories();
    Load();
}

void UIExchangePanel::GoBack() {
    if (trail.empty()) return;
    // A copy, because pop_back destroys the entry.
    const Place before = trail.back();
    trail.pop_back();
    Show(before);
}

// All that is offered of one thing.
void UIExchangePanel::ShowItem(uint32_t itemTid, bool isSearched) {
    // Uses the item list of the first category; Fill then narrows it down to this one item.
    Go({.list = Place::List::Items, .category = kAll, .item = itemTid, .isSearched = isSearched});
}

void UIExchangePanel::Open(const ItemInfo& line) {
    const Item_InfoTable* item = GetItemInfoByTid(line.item_id);
    if (!item) return;
    // Starts from the current place to keep its categories, which later decide whether the power
    // column is shown.
    Place next = place;
    next.item = line.item_id;
    next.enchantGrade = line.enchant_grade;
    // Kept for the page count, as the server sends offers one page at a time. Buy lowers it after
    // a purchase.
    next.offers = line.count;
    const bool isGear = item->ItemCategory == projectvosk_enum::eItemCategory::ItemCategory_Equip;
    // Gear has one more step than other things: from the item list to its grades, then to the
    // offers. Anything else, and a line in the grades list, leads straight to the offers.
    next.list = place.list == Place::List::Items && isGear ? Place::List::Grades : Place::List::Offers;
    Go(next);
}

// ---- what the trade server tells of it

// An answer that comes too late is for nobody: the next question ends the last.
void UIExchangePanel::Load(bool isNews) {
    StopRoutine("market");
    // A new place clears the old rows at once, so they don't stand under the wrong heads.
    // Otherwise they stay on screen until the answer replaces them. With isKnown false the page
    // does not claim meanwhile that nothing is offered.
    if (isNews) {
        isKnown = false;
        lines.clear();
        offers.clear();
        Refresh();
    }
    Run(Ask(), "market");
}

Routine UIExchangePanel::Ask() {
    // Lives in the coroutine's own frame and so lasts across the wait for the server.
    const UIMgr::Waiting whileItRuns;
    // On failure isKnown keeps its value: a place never loaded does not claim to be empty, and a
    // list asked for anew stays as it was.
    if (co_await Fill(place))
        isKnown = true;
    else
        UIMgr::Refuse("CommonUI_1704");
    Refresh();
}

// False without an answer: then nobody knows what is offered.
platform::Task<bool> UIExchangePanel::Fill(Place at) {
    // Takes the place by value, so the request stays whole across the wait. Each case writes only
    // the list that belongs to it, and the lists of offers are written only once an answer is
    // there.
    switch (at.list) {
        case Place::List::Start: {
            auto items = co_await GetMainItemData(NetData::GetMyClassType());
            // Without an answer three zero ids are used, so that three cards still appear. This
            // counts as success, since the bookmarks on the same page need no answer.
            recommended = items ? std::move(*items) : std::vector<uint32_t>(3);
            co_return true;
        }
        case Place::List::Items:
            // The question names no category; OfCategory sorts out what does not belong.
            if (auto offered = co_await GetCategoryItemDatas()) {
                lines = MarketLines::OfCategory(std::move(*offered), at.category, at.subCategory);
                // Done after the empty lines were added, so a tradable item that nobody offers
                // still keeps its own line.
                if (at.item) std::erase_if(lines, [&](const ItemInfo& line) { return line.item_id != at.item; });
                co_return true;
            }
            co_return false;
        case Place::List::Grades:
            if (auto offered = co_await GetEnchantItemDatas(at.item)) {
                lines = MarketLines::OfGrades(std::move(*offered), at.item);
                co_return true;
            }
            co_return false;
        case Place::List::Offers:
            if (auto page = co_await GetDetailItemDatas(at.item, at.enchantGrade, at.page)) {
                constexpr uint32_t kNotYet = 0;  // of trade_type
                offers = std::move(*page);
                // Happens after the page has arrived, so it may show fewer rows than the server
                // sent.
                std::erase_if(offers, [](const auto& offer) { return offer.trade_type == kNotYet; });
                // Lowest power first, and the cheapest piece first among equals: (100, 5), (100,
                // 3), (80, 9) becomes (80, 9), (100, 3), (100, 5). Only the page at hand is
                // sorted, not all the offers.
                std::ranges::stable_sort(
                    offers, {}, [](const auto& offer) { return std::pair(offer.Power(), offer.Offer().EachPrice()); });
                co_return true;
            }
            co_return false;
    }
    co_return true;
}

void UIExchangePanel::AskAnew() {
    // Each item's grades have a cool time of their own, and 0 asks for that of the item list.
    // Single offers are not held back here.
    if (place.list != Place::List::Offers && IsRenewCooltime(place.list == Place::List::Grades ? place.item : 0))
        return UIMgr::Refuse("CommonUI_1706");
    UIMgr::Say("CommonUI_1703");
    Load(false);
}

// Draws from place, lines, offers and recommended without asking the server, so it can run before
// an answer is there as well as after it.
void UIExchangePanel::RefreshPurchase() {
    const bool isStart = place.list == Place::List::Start, isOffers = place.list == Place::List::Offers;
    auto& view = purchaseTap;
    view.tools.firstListBtn.SetActive(place.item);
    view.tools.beforeListBtn.SetActive(!trail.empty());
    view.tools.refreshBtn.SetActive(!isStart);
    view.tools.searchDeleteBtn.SetActive(place.isSearched);
    const Item_InfoTable* sought = place.isSearched ? GetItemInfoByTid(place.item) : nullptr;
    view.tools.searchBtn.SetNameText(GetLocaleByTid(sought ? sought->ItemName : "CommonUI_0535"));
    view.mainPurchaseTap.SetActive(isStart);
    view.itemHeads.SetActive(!isStart && !isOffers && !lines.empty());
    view.itemList.SetActive(!isStart && !isOffers);
    view.offerHeads.SetActive(isOffers && !offers.empty());
    view.detailList.SetActive(isOffers);
    // Waits for isKnown, because an empty list before the answer says nothing about the market.
    view.emptyText.SetActive(!isStart && isKnown && (isOffers ? offers.empty() : lines.empty()));
    // Rounds up: if kPage were 20, 45 offers would give (45 + 19) / 20 = 3 pages. It reckons with
    // place.offers because the list itself holds a single page. Other lists pass 0.
    view.pages.Show(place.page, isOffers ? (place.offers + kPage - 1) / kPage : 0);
    if (isStart) {
        const auto bind = [this](auto& list, std::vector<uint32_t> items) {
            // Counted beforehand: the lambda's capture moves the items away, and the order in
            // which arguments are evaluated is not fixed.
            const int count = int(items.size());
            list.SetScrollItems(
                count,
                [this, items = std::move(items)](int at, UIExchangeMainItemSlot& slot) {
                    using projectvosk_enum::eItemType;
                    // Gives the title of a card whose item is not found. It covers the three
                    // recommended places; InitSlot goes by the item's own type when there is one.
                    constexpr eItemType kRecommended[] = {eItemType::ItemType_Weapon, eItemType::ItemType_Armor,
                                                          eItemType::ItemType_Item};
                    slot.InitSlot(items[size_t(at)], at < 3 ? kRecommended[at] : eItemType());
                    slot.btn.OnClick(ui::Sound::Press, [this, item = items[size_t(at)]] { ShowItem(item); });
                },
                false);
        };
        const auto& marked = *NetData::bookMarkTidList;
        bind(view.mainPurchaseTap.mainItemSlotList, recommended);
        // The list is copied for the cards, so a bookmark taken away on one of them does not shift
        // the items under the others.
        bind(view.mainPurchaseTap.bookMarkList, marked);
        view.mainPurchaseTap.emptyBookMarkLocaleText.SetActive(marked.empty());
        view.mainPurchaseTap.bookMarkCountText.Set(Format("({0}/{1})", marked.size(), MostBookmarks()));
        return;
    }
    // Only the item list has a level column, and only in categories where the level matters.
    const bool showsLevel =
        place.list == Place::List::Items && IsLevelCheckByMainNSubCategory(place.category, place.subCategory);
    view.itemHeads.itemLvLocaleText.SetActive(showsLevel);
    view.itemList.SetScrollItems(
        int(lines.size()),
        [this, showsLevel](int at, UIExchange_PurchaseItemSlot& slot) {
            slot.Init(lines[size_t(at)], showsLevel);
            // The line is captured by value, since Load may clear or replace the list before the
            // press.
            slot.btn.OnClick(ui::Sound::Press, [this, line = lines[size_t(at)]] { Open(line); });
        },
        false);
    const bool showsPower = IsPowerCheckByMainNSubCategory(place.category, place.subCategory);
    view.offerHeads.combatPowerLocaleText.SetActive(showsPower);
    view.detailList.SetScrollItems(
        int(offers.size()),
        [this, showsPower](int at, UIExchange_DetailItemSlot& slot) {
            slot.Init(offers[size_t(at)], showsPower);
            slot.btn.OnClick(ui::Sound::Press, [this, offer = offers[size_t(at)]] { Choose(offer); });
        },
        false);
}

// ---- searching

static ModelValue<std::vector<uint32_t>> searched;  // what is searched again comes first

void UIExchangePanel::Find(uint32_t itemTid) {
    // Erase returns how many were removed, so it also tells whether the item was searched before.
    // From {5, 7}, finding 7 gives {7, 5}; finding 9 then gives {7, 5, 9}.
    const bool isAgain = std::erase(*searched, itemTid);
    searched->insert(isAgain ? searched->begin() : searched->end(), itemTid);
    ShowItem(itemTid, true);
}

void UIExchangePanel::Search() {
    const auto entry = [](const Item_InfoTable& item) {
        return UISearchPanel::SearchData{item.TID, std::string(item.ItemName)};
    };
    // Gathers everything for the search panel up front: earlier finds and all that can be traded.
    // The choice comes back through Find, which opens the item as a searched one.
    UISearchPanel::Question question{.emptyText = std::string(GetLocaleByTid("CommonUI_1563"))};
    for (const uint32_t tid : *searched)
        if (const Item_InfoTable* item = GetItemInfoByTid(tid)) question.recent.push_back(entry(*item));
    for (const auto kind : GetExchangeMarketAllItemKindList())
        for (const Item_InfoTable* item : GetItemInfoByItemKind(kind))
            if (item->InventoryType != projectvosk_enum::eInvenType::ItemInvenType_None &&
                ItemHelper::ReturnTradePossible(item->TID, item->ItemCategory, 0, false))
                question.all.push_back(entry(*item));
    question.found = {this, [this](const UISearchPanel::SearchData& found) { Find(found.ItemTid); }};
    if (auto search = UIMgr::OpenPanel<UISearchPanel>()) search->InitPanel(std::move(question));
}

// ---- buying

void UIExchangePanel::Choose(const ExchangeDetailItemInfo& offer) {
    const PricedItem shown = offer.Offer();
    // The checks run before the popup opens, and the first that fails gives the message: the
    // player's own offer, then weight, then room in the bag.
    if (offer.sell_info_account_gsn == NetData::GetCharInfoAuid()) return UIMgr::Refuse("CommonUI_1702");
    if (NetData::IsOverWeight(shown.item.GetTotalWeight())) return UIMgr::Refuse(said::TooHeavyToTake);
    if (!ItemHelper::HasRemainInventory(shown.item.tid, shown.item.cnt)) return UIMgr::Refuse(said::BagFullForGuild);
    // The popup gets a Ref to the panel instead of a bare pointer, since a purchase may outlast
    // it.
    UIMgr::OpenPanel<UIExchange_ItemBuyPopUp>(
        PurchaseOffer{.offer = shown,
                      .buy = [panel = platform::Ref(this), gsn = offer.trade_market_gsn] { return Buy(panel, gsn); }});
}

// Relies on the history that the handler of ResTradeBuy fills.
static bool WasBought(uint64_t offer) {
    return std::ranges::any_of(NetData::GetTradeMarketBuyHistoryInfos(),
                               [=](const auto& purchase) { return purchase->trade_market_gsn == offer; });
}

// True only if an answer came and the offer is not on that page. Without an answer it is false, so
// the offer does not count as gone on a mere guess.
static platform::Task<bool> IsGone(uint64_t offer, uint32_t item, uint32_t enchantGrade, uint32_t page) {
    const auto offered = co_await GetDetailItemDatas(item, enchantGrade, page);
    co_return offered && std::ranges::none_of(*offered, [=](const auto& one) { return one.trade_market_gsn == offer; });
}

// Goes on without the panel. Answers whether there is nothing left to buy: it is the player's, or somebody else was
// faster.
platform::Task<bool> UIExchangePanel::Buy(platform::Ref<UIExchangePanel> panel, uint64_t offer) {
    // Compared again after the wait, so that a lost connection is not reported to another
    // character.
    const uint64_t buyer = NetData::GetCharInfoCuid();
    // Copied before the wait, during which the player may go elsewhere or close the panel.
    const Place from = panel ? panel->place : Place();
    const auto reply = co_await MClient::OnReqTradeBuy(offer).Soon();
    // A reply with an error is an answer too, and its handler has already shown the message. Lost
    // means neither a result nor an error.
    const bool wasLost = !reply && !reply.error;  // then the new connection has told what was bought
    // The answer's handler does this otherwise, but here it had no answer to run on.
    if (wasLost) SetRenewCoolTimeZeroAll();
    const bool isBought = reply || (wasLost && WasBought(offer));
    if (isBought) UIMgr::Say("CommonUI_1705");
    if (wasLost && !isBought && buyer == NetData::GetCharInfoCuid()) UIMgr::Refuse(said::ConnectionLost);
    // The server is asked about the offer only when the purchase is not known to have succeeded.
    const bool isOver = isBought || co_await IsGone(offer, from.item, from.enchantGrade, from.page);
    // Checked after the last wait, because the panel may have closed during either of them.
    if (!panel) co_return isOver;
    Place& place = panel->place;
    // Counts down only if the player still looks at the same page. The test for zero keeps the
    // unsigned number from wrapping.
    if (isBought && place == from && place.offers) {
        --place.offers;
        // Pages count from 0. If kPage were 20, buying the only offer on page 2 would lower 41 to
        // 40, and 2 * 20 >= 40 leads back to page 1.
        if (place.page && place.page * kPage >= place.offers) --place.page;  // it was the last one there
    }
    panel->Load(false);
    co_return isOver;
}
