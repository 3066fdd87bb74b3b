/*
 * Lays out the market panel and the state behind its buying pages. Each tab has a view of its own,
 * and the panel shows one at a time. Within the buying tab a Place says which list is looked at
 * and how it is narrowed down, and the trail holds the places that led there. The lists' contents
 * are kept beside the place, in the same types in which the trade server's functions answer.
 */
#pragma once
#include "features/market/Rows.h"
#include "features/market/selling/UIExchange_ChargePanel.h"
#include "features/market/selling/UIExchange_History.h"
#include "features/market/selling/UIExchange_SellPanel.h"
#include "ui/kit/ButtonComponent.h"
#include "ui/kit/CostGroup.h"
#include "ui/kit/UIDynamicTab.h"
#include "views/items/BatchPanel.h"
#include "views/items/PageTurner.h"

// The players' market: buying, selling, collecting what was sold, and what was before.
//
// Buying begins with what is recommended and what has a bookmark. From there it goes on from lists of items, for gear
// by its enchant grades, to the single offers (Purchase.cpp).
class UIExchangePanel : public BatchPanel {
public:
    UIExchangePanel() : BatchPanel({.form = Form::Full}) {}
    void AwakeInit() override;
    void LateInit(uint32_t itemTid);  // 0: the first page
    void Refresh() override;
    void OnPanelEnable() override;
    void OnPanelDisable() override;

    ui::Text panelTitleText{this, "title", "ContentsMenu_141"};
    UITopGoods topGoods{this, "topGoods"};
    ui::Button closeBtn{this, "closeBtn"};

    UIDynamicTab exchangePanelStateTab{this, "exchangePanelStateTab"};

    struct Purchase : ui::View {
        using View::View;
        UIDynamicTab purchaseItemTypeTab{this, "purchaseItemTypeTab"};
        UIDynamicTab purchaseItemSubTypeTab{this, "purchaseItemSubTypeTab"};
        // These buttons belong to the tab and not to one of its pages, so they are shared by the
        // lists and the offers.
        struct Tools : ui::View {
            using View::View;
            ButtonComponent firstListBtn{this, "firstListBtn", "CommonUI_1479"};
            ButtonComponent beforeListBtn{this, "beforeListBtn", "CommonUI_1480"};
            ButtonComponent searchBtn{this, "searchBtn", "CommonUI_0535"};  // or what was searched for
            ui::Button searchDeleteBtn{this, "searchDeleteBtn"};
            ButtonComponent refreshBtn{this, "refreshBtn", "CommonUI_0844"};
        } tools{this, "tools"};
        struct MainPage : ui::View {
            using View::View;
            ui::Text mainItemTitleText{this, "mainItemTitleText", "CommonUI_1475"};
            RondoHorizontalRect<UIExchangeMainItemSlot> mainItemSlotList{this, "mainItemSlotList"};
            ui::Text bookMarkTitleText{this, "bookMarkTitleText", "CommonUI_1477"};
            ui::Text bookMarkCountText{this, "bookMarkCountText"};
            RondoHorizontalRect<UIExchangeMainItemSlot> bookMarkList{this, "bookMarkList"};
            ui::Text emptyBookMarkLocaleText{this, "emptyBookMarkText", "CommonUI_1742"};
        } mainPurchaseTap{this, "mainPurchaseTap"};
        // The heads bear the same element names as the parts of UIExchange_PurchaseItemSlot below
        // them: nameText, levelText, countText and priceText. A column added to one needs its
        // counterpart in the other.
        struct ItemHeads : ui::View {
            using View::View;
            ui::Text productNameLocaleText{this, "nameText", "CommonUI_1487"};
            ui::Text itemLvLocaleText{this, "levelText", "CommonUI_1808"};
            ui::Text salesListLocaleText{this, "countText", "CommonUI_1489"};
            ui::Text minCostPerUnitLocaleText{this, "priceText", "CommonUI_1488"};
        } itemHeads{this, "itemHeads"};
        RondoVerticalRect<UIExchange_PurchaseItemSlot> itemList{this, "itemList"};
        // Pairs with UIExchange_DetailItemSlot in the same way, and has the price of one piece
        // beside that of the whole offer.
        struct OfferHeads : ui::View {
            using View::View;
            ui::Text productNameLocaleText{this, "nameText", "CommonUI_1487"};
            ui::Text combatPowerLocaleText{this, "powerText", "CommonUI_0485"};
            ui::Text remainTimeLocaleText{this, "timeText", "CommonUI_0107"};
            ui::Text salesCostPerUnitLocaleText{this, "eachPriceText", "CommonUI_0097"};
            ui::Text salesCostLocaleText{this, "priceText", "CommonUI_0095"};
        } offerHeads{this, "offerHeads"};
        RondoVerticalRect<UIExchange_DetailItemSlot> detailList{this, "detailList"};
        ui::Text emptyText{this, "emptyText", "CommonUI_1478"};
        PageTurner pages{this, "pages"};
    } purchaseTap{this, "purchaseTap"};
    // The three other tabs are given the panel itself, not just a parent view. They are built
    // after the members above and destroyed before them.
    UIExchange_SellPanel sellTap{*this, "sellTap"};
    UIExchange_ChargePanel chargeTap{*this, "chargeTap"};
    UIExchange_History exchangeHistoryTap{*this, "exchangeHistoryTap"};

private:
    // A place is a plain value, so it can be copied onto the trail and compared. A default one is
    // the first page, which is what Show({}) asks for.
    struct Place {
        enum class List : uint8_t { Start, Items, Grades, Offers } list = List::Start;
        uint32_t category = 0, subCategory = 1;
        // Pages count from 0. GetDetailItemDatas turns one into an offset of page * 20, so 45
        // offers fill pages 0 to 2.
        uint32_t item = 0, enchantGrade = 0, page = 0;
        uint64_t offers = 0;  // of the item
        bool isSearched = false;
        // Compares every field, so two pages of the same offers are different places, and so are a
        // searched item and the same one reached through the categories.
        bool operator==(const Place&) const = default;
    };
    using ItemInfo = UIExchangeMarketMgr::ExchangeItemInfo;

    // The order is that of the tab buttons: AwakeInit fills names and badges by these numbers, and
    // the pressed index is cast back.
    enum class Tab : uint8_t { Purchase, Sell, Charge, History };
    void ShowTab(Tab to);
    void LeaveTab();
    // Put off with RefreshLater, where the events of the tabs call Refresh at once.
    void BatchEnded() override { RefreshLater(); }
    Routine FollowTime();
    Tab tab = Tab::Purchase;

    // ---- buying
    void InitPurchase();
    void RefreshPurchase();
    void ShowCategories();
    void ShowSubCategories();
    void Go(Place to);
    void Show(Place at);
    void GoBack();
    void ShowItem(uint32_t itemTid, bool isSearched = false);
    void Find(uint32_t itemTid);
    void Open(const ItemInfo& line);
    void Load(bool isNews = true);
    Routine Ask();
    platform::Task<bool> Fill(Place at);
    void AskAnew();
    void Search();
    void Choose(const UIExchangeMarketMgr::ExchangeDetailItemInfo& offer);
    // Static, with the panel handed in as a Ref: a purchase waits for the server, and its body has
    // no this to lean on if the panel goes away meanwhile.
    static platform::Task<bool> Buy(platform::Ref<UIExchangePanel> panel, uint64_t offer);

    Place place;
    bool isKnown = false;      // what is offered there
    // Emptied when the panel opens and when the buying tab is chosen anew, so it never leads back
    // into an earlier visit.
    std::vector<Place> trail;  // that led here
    std::vector<uint32_t> recommended;
    std::vector<ItemInfo> lines;
    std::vector<UIExchangeMarketMgr::ExchangeDetailItemInfo> offers;
};
