/*
 * Runs a village shop beside the bag: products on one side, a shopping list on the other, and a
 * purchase of the whole list. LateInit loads the group's products and resets the state that the
 * other methods share: list, selected and isSettingMode. Presses reach the list through Put, which
 * redraws it and its sums. In setting mode the list can't be changed by pressing products or
 * entries, and counts wait in a local copy until Save. Ask buys a copy of the entries in one
 * batch, and BatchEnded then empties the list.
 */
#include "features/shop/npc/NpcShopPanelNew.h"

#include <algorithm>

#include "client/model/items/Inventory.h"
#include "client/model/items/Items.h"
#include "client/model/shop/BuyLimits.h"
#include "client/model/shop/NpcShopSettings.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "platform/text/Format.h"
#include "rules/shop/Buying.h"
#include "startup/scenes/Ports.h"
#include "ui/actions/Purchases.h"
#include "ui/actions/Refusals.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Shop.h"
#include "ui/kit/TutorialMark.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static PanelFactory<NpcShopPanelNew> factory;

// So many more, or as many as leave the bag so full; the last clears the list.
static constexpr uint32_t kAll = 2'000'000;
// These entries serve buttons 0 to 4 in order. Button 5 is wired by itself in AwakeInit, so one
// more entry here would collide with it. The count and the fullness both go to MostThatFit; kAll
// is there so that the fullness sets the limit.
static constexpr struct {
    const char* caption;
    uint32_t count;
    double fullness;
} kMore[] = {{"+10", 10, 1}, {"+100", 100, 1}, {"+1000", 1000, 1}, {"60%", kAll, 0.5999}, {"90%", kAll, 0.8999}};

NpcShopPanelNew::NpcShopPanelNew()
    : BesideBag({.form = Form::Window, .width = 806, .height = ui::kAboveQuickSlots, .dock = ui::Dock::Left}) {}

void NpcShopPanelNew::AwakeInit() {
    BesideBag::AwakeInit();
    for (size_t at = 0; at < std::size(kMore); ++at) {
        AddButtons[int(at)].Set(kMore[at].caption);
        AddButtons[int(at)].OnClick(ui::Sound::Up, [this, at] { AddMore(at); });
    }
    AddButtons[5].SetKey("CommonUI_0083");
    AddButtons[5].OnClick(ui::Sound::Up, [this] {
        list.Clear();
        // With the choice gone too, the next press on a product chooses it again instead of adding
        // one at once.
        selected = nullptr;
        UIMgr::Close<UIItemInfoPanel>();
        Refresh();
    });
    Btn_Setting.OnClick(ui::Sound::Press, [this] {
        isSettingMode = true;
        Refresh();
    });
    Btn_Keep.OnClick(ui::Sound::Press, [this] { Keep(); });
    Btn_Reset.OnClick(ui::Sound::Press, [this] { Reset(); });
    Btn_Save.OnClick(ui::Sound::Press, [this] { Save(); });
    BtnMoney.OnClick(ui::Sound::Press, [this] { Ask(); });
    ui::MarkForTutorial(BtnMoney, {.button = "NpcShopPanel_BuyBtnClk", .tag = "npcshoppanel_btn_buy"});
    RefreshOn(NetData::GoodsChangeEvent, NetData::InventoryChangeEvent, events::ShopRefresh, events::NewDay);
    Listen(events::ShowFirstForTutorial, [this](uint64_t tid) {
        const auto first = std::ranges::find(products, uint32_t(tid), &Shop_InfoTable::TID);
        if (first == products.end()) return;
        // Brings the product to the front and keeps the others in order: A, B, C, D with C asked
        // for becomes C, A, B, D. The choice survives this because selected points to the table
        // row and isn't an index.
        std::rotate(products.begin(), first, first + 1);
        Refresh();
        ShopItemScrollRect.ScrollToStart();
    });
}

void NpcShopPanelNew::LateInit(uint32_t shopGroup, std::string titleKey) {
    constexpr std::pair<uint32_t, const char*> kTitles[] = {{101, "NpcTitle_0002"}, {201, "NpcTitle_0004"},
                                                            {501, "NpcTitle_0010"}, {601, "NpcTitle_0011"},
                                                            {701, "NpcTitle_0012"}, {801, "NpcTitle_0013"}};
    // A group in this table has its own title whatever the caller passes: 201 gives NpcTitle_0004.
    // For other groups titleKey is used.
    const auto own = std::ranges::find(kTitles, shopGroup, &std::pair<uint32_t, const char*>::first);
    txtTopBack.Set(GetLocaleByTid(own == std::end(kTitles) ? std::string_view(titleKey) : own->second));
    group = shopGroup;
    products.clear();
    for (const Shop_InfoTable* product : GetShopInfoByShopGroup(shopGroup))
        if (ShopHelper::IsOffered(*product)) products.push_back(product);
    // The panel can be filled for another group, and entries or a choice left from the one before
    // would point to products that this shop doesn't show.
    list.Clear();
    selected = nullptr;
    isSettingMode = false;
    OpenBag({.mode = eInvenOpenType::ShopBuy});
}

void NpcShopPanelNew::Refresh() {
    ShopItemScrollRect.SetScrollItems(
        int(products.size()),
        [this](int at, NpcShopPanelObject& row) {
            const Shop_InfoTable& product = *products[size_t(at)];
            // The chosen product is recognised by its address, so products and selected must point
            // to the same table rows.
            row.Init(product, &product == selected, isSettingMode);
            // Whether the row is barred is read at the press and not when the handler is set, so a
            // row filled again in the meantime answers with its newer state.
            row.btnCliCk.OnClick(ui::Sound::Press, [this, &product, &row] { OnProduct(product, row.IsBarred()); });
        },
        false);
    for (ButtonComponent* button : {&Btn_Setting, &Btn_Keep}) button->SetActive(!isSettingMode);
    for (ButtonComponent* button : {&Btn_Reset, &Btn_Save}) button->SetActive(isSettingMode);
    // The first product alone decides whether the shop can be set up; an empty shop can't.
    Btn_Setting.SetInteractable(!products.empty() && products[0]->NPCShopAutoBuyType);
    Btn_Keep.ExternalEvent_SetOnOff(NetData::GetNpcShopItemAutoSettingShopGroup(group));
    ShowList();
}

void NpcShopPanelNew::ShowList() {
    SelectItemScrollRect.SetScrollItems(
        int(ShoppingList::kMost),
        [this](int at, InvenObject& cell) {
            // There are always kMost cells, so the places after the last entry are cleared rather
            // than left out.
            if (size_t(at) >= list.Entries().size()) return cell.Clear();
            const ShoppingList::Entry& entry = list.Entries()[size_t(at)];
            // Shows items and not purchases: a product that brings 10, bought 3 times, reads 30.
            cell.Init_View(entry.itemTid, entry.itemCount * entry.count);
            cell.OnClick(ui::Sound::Press, [this, at] { OnEntry(size_t(at)); });
        },
        false);
    ShowSums();
}

void NpcShopPanelNew::ShowSums() {
    const uint64_t price = list.Price();
    // The first product's currency stands for the whole shop, so the sums hold only if all
    // products of a group are paid for with the same item. An empty shop has currency 0.
    const uint32_t money = products.empty() ? 0 : products[0]->BuyCostItem.Get(0);
    const uint64_t owned = NetData::GetStackableItemCount(money);
    const bool isPayable = owned >= price;
    const Item_InfoTable* moneyRow = GetItemInfoByTid(money);
    const auto amount = [name = moneyRow ? GetLocaleByTid(moneyRow->ItemName) : std::string_view()](uint64_t count) {
        return Format("{0:N0} {1}", count, name);
    };
    goodsText.SetActive(moneyRow);
    goodsText.Set(amount(owned));
    priceText.Set(amount(price));
    priceText.OnColorChanger(isPayable ? 0 : 1);
    // Buying needs enough money, at least one entry and no setting mode. An empty list costs
    // nothing and would pass the money test alone.
    BtnMoney.ExternalEvent_SetOnOff(isPayable && !list.Entries().empty() && !isSettingMode);

    const double percent = NetData::inventoryShopWeightRatio(list.Weight()) * 100;
    weightText.Set(Format("{0:F2}%", percent));
    weightText.OnColorChanger(GetWeightPenaltyGradeByWeightPer(percent) ? 1 : 0);

    // A product limited to one per purchase can't be stacked, so the buttons for more are off for
    // it, as they are with nothing chosen. Clearing depends only on the list.
    const bool isStack = selected && selected->PurchasesAtOneTimeLimitCount != 1;
    for (int at = 0; at < int(std::size(kMore)); ++at) AddButtons[at].SetInteractable(isStack);
    AddButtons[5].SetInteractable(!list.Entries().empty());
}

// ---- the list

void NpcShopPanelNew::Explain(const Shop_InfoTable& product) {
    const Shop_ProductListTable* goods = GetShopProductTableByID(product.ProductListID);
    if (!goods) return;
    ItemView view{.item = InvenSlotData(goods->ItemID, goods->ItemCount, 0, goods->EnchanteGrade),
                  .position = PanelOpenPosition::RIGHT_SUB};
    // The button is offered only while the list may change. Its handler asks the same again,
    // because the item panel can still be open when a purchase or setting mode has begun.
    if (!IsBusy() && !isSettingMode) {
        view.buttonText = GetLocaleByTid("CommonUI_1339");
        view.button = {this, [this, &product] {
                           if (!IsBusy() && !isSettingMode) Put(product, 1, 1);
                       }};
    }
    UIMgr::OpenPanel<UIItemInfoPanel>(std::move(view));
}

void NpcShopPanelNew::OnProduct(const Shop_InfoTable& product, bool isBarred) {
    // A barred product can't be chosen, so a tutorial waiting for it could not go on.
    if (isBarred) return ports::EndTutorial();
    const Shop_ProductListTable* goods = GetShopProductTableByID(product.ProductListID);
    if (goods) ui::PickedForTutorial(product.TID);
    if (!IsBusy() && !isSettingMode) {
        // The second press on the same product adds one and returns, so the explanation opens only
        // on the first. While busy or in setting mode a press does nothing but explain.
        if (selected == &product) return Put(product, 1, 1);
        selected = &product;
        Refresh();
    }
    Explain(product);
}

void NpcShopPanelNew::Put(const Shop_InfoTable& product, uint32_t count, double fullness) {
    const Refusal refusal = list.Add(product, count, fullness);
    if (!UILogic::Passes(refusal)) ports::EndTutorial();  // it would wait for what can't be bought
    ShowList();
}

void NpcShopPanelNew::OnEntry(size_t at) {
    // The index was bound when the cell was drawn, so it is checked against the list as it is now.
    if (IsBusy() || isSettingMode || at >= list.Entries().size()) return;
    list.Remove(at);
    ShowList();
}

void NpcShopPanelNew::AddMore(size_t button) {
    if (IsBusy() || !selected) return;
    const auto& more = kMore[button];
    // The same fullness goes to the calculation and to the adding, so both work with one limit.
    // For +100 that is a count of 100 and a fullness of 1; for 60% it is kAll and 0.5999.
    Put(*selected, list.MostThatFit(*selected, more.count, more.fullness), more.fullness);
}

// ---- what is bought each time

void NpcShopPanelNew::Keep() {
    if (IsBusy()) return;
    if (ports::IsTutorialActive()) return UIMgr::Refuse("CommonUI_1571");
    for (const auto& wish : NetData::GetNpcShopItemAutoSetting(group)) {
        const auto product = std::ranges::find(products, wish.tid, &Shop_InfoTable::TID);
        // A stored wish for a product that isn't offered now is reported and passed over, and the
        // remaining wishes are still put on the list.
        if (product == products.end()) {
            UIMgr::Refuse("CommonSMG_0072");
            continue;
        }
        Put(**product, list.MostThatFit(**product, wish.cnt, 1), 0.9999);
    }
}

void NpcShopPanelNew::Reset() {
    // Zeros are written to the local copy instead of emptying it, because Save carries over only
    // what it finds there. The stored counts stay as they are until then.
    for (const Shop_InfoTable* product : products) NetData::AddlocalNpcShopItemAutoSetting(group, product->TID, 0);
    ShopItemScrollRect.Refresh();
}

void NpcShopPanelNew::Save() {
    if (ports::IsTutorialActive()) return UIMgr::Refuse("CommonUI_1573");
    // The local counts are copied and saved before they are cleared; clearing first would leave
    // nothing to copy. During a tutorial none of this happens and setting mode stays on.
    for (const auto& wish : NetData::GetlocalNpcShopItemAutoSetting(group))
        NetData::AddNpcShopItemAutoSetting(group, wish.tid, wish.cnt);
    NetData::SaveNpcShopItemAutoSetting();
    NetData::localNpcShopItemAutoSettingClear();
    isSettingMode = false;
    Refresh();
}

// ---- buying

void NpcShopPanelNew::Ask() {
    if (IsBusy() || isSettingMode) return;
    UIMgr::Close<UIItemInfoPanel>();
    if (list.Entries().empty()) return UIMgr::Say("CommonUI_1574");
    const auto buy = [this] {
        // Runs when the question is answered, and by then the money may have changed, so it is
        // compared with the price once more.
        if (NetData::GetStackableItemCount(products[0]->BuyCostItem.Get(0)) < list.Price())
            return UIMgr::Say(said::NotEnoughForThatMany);
        // The entries are a parameter and not a capture: a coroutine keeps its parameters by value
        // in its frame, while captures would go with the temporary lambda at the first suspension.
        // The purchase therefore has its own copy of the list.
        RunToTheEnd([](std::vector<ShoppingList::Entry> entries) -> Routine {
            size_t done = 0;
            // Entries are bought one after another, each awaited before the next. One that fails
            // isn't counted, and the loop still tries the rest.
            for (const ShoppingList::Entry& entry : entries)
                done += bool(
                    co_await UILogic::Buy(entry.product->TID, entry.count, entry.product->BuyCostItem.Get(0), false));
            // Three of three gives a message ending in (3/3); two of three gives only the refusal,
            // without numbers.
            if (done == entries.size())
                UIMgr::ShowToastMessage(
                    eToastType::Type_Normal,
                    Format("{0}.({1}/{2})", GetLocaleByTid("CommonSMG_0069"), done, entries.size()));
            else
                UIMgr::Refuse("CommonSMG_0070");
        }(list.Entries()));
    };
    UIPopUp::SetPopup(GetLocaleByTid(said::GoOnWithPurchase), PopUpBtnStyle::YESNO, {this, buy});
}

void NpcShopPanelNew::BatchEnded() {
    // Entries that failed are dropped along with the bought ones, so what is still wanted has to
    // be put on the list again.
    list.Clear();
    Refresh();
    BesideBag::BatchEnded();
}

void NpcShopPanelNew::Close(float delayTime) {
    // Leaving setting mode by closing discards counts that were not saved. While a purchase is
    // running they are kept.
    if (!IsBusy()) NetData::localNpcShopItemAutoSettingClear();
    BesideBag::Close(delayTime);
}
