/*
 * Collects things from the bag and sells them in one request. Taps in the bag set last, the count
 * buttons add amounts of it to picked, and Keep fills picked from the saved kinds. Changed tells
 * the bag of the picks and then redraws through Refresh, which drops those no longer in the bag
 * and works out sums and weight. Ask wants a yes, Sell sends the list, and Sold empties the panel
 * afterwards. The settings panel defined here offers the same rows that Keep gathers by.
 */
#include "features/shop/storage/NpcSellPanelNew.h"

#include <algorithm>

#include "client/model/items/Inventory.h"
#include "client/model/items/Items.h"
#include "client/requests/Trade.h"
#include "client/settings/StoredSets.h"
#include "features/shop/storage/KindSettings.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Market.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/AutoSaleSettingTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "platform/text/Format.h"
#include "rules/items/ItemLimits.h"
#include "rules/texts/CountTexts.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Shop.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "views/items/Departed.h"

using GameCoreGroupLowData::GetLocaleByTid;
using InGameHelper::AutoSaleSettingDataSet::AddAutoKeepTid;
using InGameHelper::AutoSaleSettingDataSet::ClearData;
using InGameHelper::AutoSaleSettingDataSet::GetAutoRegistData;
using platform::Format;

static PanelFactory<NpcSellPanelNew> factory;

static std::vector<GatheredKind> SaleKinds() {
    std::vector<const AutoSaleSettingTable*> rows;
    // A single-item row without an item is left out, as it names nothing to gather.
    for (const AutoSaleSettingTable* row : GameCoreGroupLowData::GetSettingList())
        if (row->UIHide &&  // so marked are those that show
            (row->AutoSaleType != GatheredKind::Single || row->AutoSaleItemTID))
            rows.push_back(row);
    // Stable, so rows with equal sort numbers keep the table's order.
    std::ranges::stable_sort(rows, {}, &AutoSaleSettingTable::AtutoSaleSortNum);
    std::vector<GatheredKind> kinds;
    // The braces fill GatheredKind by position, so its fields have to stay in this order.
    for (const AutoSaleSettingTable* row : rows)
        kinds.push_back({row->TID, row->AutoSaleType, row->AutoSaleKind, row->AutoSaleGrade, row->AutoSaleItemTID,
                         std::string(GetLocaleByTid(row->AutoSaleTitle)), std::string(row->AutoSaleIcon)});
    return kinds;
}

class UINpcSellSettingPanel : public KindSettings {
    std::vector<GatheredKind> Rows() const override { return SaleKinds(); }
    std::vector<uint32_t> Saved() const override { return GetAutoRegistData(); }
    void Save(const std::vector<uint32_t>& tids) override { AddAutoKeepTid(tids); }
    void Cleared() override { ClearData(); }  // until the next login, unless it is saved
    void OnPanelDisable() override {
        // The keep button depends on the saved kinds, so the sell panel, if there is one, is
        // redrawn once these may have changed.
        if (auto* panel = static_cast<NpcSellPanelNew*>(UIMgr::GetPanel<NpcSellPanelNew>())) panel->RefreshLater();
        KindSettings::OnPanelDisable();
    }
};
static PanelFactory<UINpcSellSettingPanel> settingFactory;

NpcSellPanelNew::NpcSellPanelNew()
    : BesideBag({.form = Form::Window, .width = 430, .height = ui::kAboveQuickSlots, .dock = ui::Dock::Left}) {}

void NpcSellPanelNew::AwakeInit() {
    BesideBag::AwakeInit();
    constexpr std::pair<const char*, uint64_t> kMore[] = {{"+10", 10}, {"+100", 100}};
    for (int at = 0; at < 2; ++at) {
        AddCntButtons[at].Set(kMore[at].first);
        AddCntButtons[at].OnClick(ui::Sound::Up, [this, count = kMore[at].second] { Add(count); });
    }
    AddCntButtons[2].SetKey("CommonUI_0149");
    AddCntButtons[2].OnClick(ui::Sound::Up, [this] { Add(Picked::kAll); });
    AddCntButtons[3].SetKey("CommonUI_0083");
    AddCntButtons[3].OnClick(ui::Sound::Down, [this] {
        picked.Clear();
        last.reset();
        UIMgr::Close<UIItemInfoPanel>();
        Changed();
    });
    Btn_Setting.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UINpcSellSettingPanel>(); });
    Btn_Keep.OnClick(ui::Sound::Press, [this] { Keep(); });
    Btn_Sell.OnClick(ui::Sound::Press, [this] { Ask(); });
    RefreshOn(NetData::InventoryChangeEvent);
}

void NpcSellPanelNew::LateInit() {
    picked.Clear();
    last.reset();
    lastPicked.reset();
    OpenBag({.mode = eInvenOpenType::Shop,
             .chosen = {this, [this](const InvenSlotData& item, bool isAtOnce) { Tapped(item, isAtOnce); }}});
}

void NpcSellPanelNew::OnPanelDisable() {
    UIMgr::Close<UINpcSellSettingPanel>();
    BesideBag::OnPanelDisable();
}

// ---- choosing

void NpcSellPanelNew::Tapped(const InvenSlotData& item, bool isAtOnce) {
    if (IsBusy()) return;
    // Compared before last is overwritten. A first tap on a thing only selects it; a second on the
    // same, or one with isAtOnce, adds one.
    const bool isAgain = last && last->SameCheck(item);
    last = item;
    isAgain || isAtOnce ? Add(1) : Refresh();
}

void NpcSellPanelNew::TappedPicked(const InvenSlotData& item) {
    if (IsBusy()) return;
    // The first tap on a pick shows its info with a button to take it back; a second takes it back
    // directly.
    if (lastPicked && lastPicked->SameCheck(item)) return TakeBack(item);
    lastPicked = item;
    ItemView view = ItemView::Owned(item, OpenInfoPanelType::SHOP, PanelOpenPosition::CENTER_MAIN);
    view.buttonText = GetLocaleByTid("CommonUI_1179");
    view.button = {this, [this, item] { TakeBack(item); }};
    UIMgr::OpenPanel<UIItemInfoPanel>(std::move(view));
    Refresh();
}

void NpcSellPanelNew::TakeBack(const InvenSlotData& item) {
    if (IsBusy()) return;
    // Forgotten so that the next plain tap on it in the bag selects it afresh instead of adding
    // one.
    if (last && last->SameCheck(item)) last.reset();
    picked.Remove(item);
    UIMgr::Close<UIItemInfoPanel>();
    Changed();
}

void NpcSellPanelNew::Add(uint64_t count) {
    if (!last || IsBusy()) return;
    // last is a copy made when it was tapped, so the thing is looked up anew; it may be gone from
    // the bag by now.
    const auto owned = InBag(*last, ItemHelper::IsForSale);
    if (!owned || !owned->isUsable()) return;
    if (!picked.Add(*owned, count)) UIMgr::Refuse("CommonUI_1570");
    Changed();
}

void NpcSellPanelNew::Keep() {
    if (IsBusy()) return;
    const auto found = Gather(SaleKinds(), GetAutoRegistData(), ports::ListedInBag());
    // After this refusal the loop has nothing to do, and the panel is merely redrawn.
    if (found.empty()) UIMgr::Refuse(said::NothingToAdd);
    for (const InvenSlotData& item : found)
        if (item.isUsable()) picked.Add(item, Picked::kAll);
    Changed();
}

void NpcSellPanelNew::Changed() {
    // The methods that add picks or take them back end with Changed, so that the bag hears of it;
    // Refresh alone serves when only the selection has moved.
    EventListner::TriggerEvent(events::BagSelection, picked.Items());
    Refresh();
}

void NpcSellPanelNew::Refresh() {
    // Comes first, since the cells, sums and weight below are read from picked.
    picked.KeepOnlyInBag(ItemHelper::IsForSale);
    if (lastPicked && !picked.Find(*lastPicked)) lastPicked.reset();
    ScrollRect.SetScrollItems(
        30,
        [this](int at, InvenObject& cell) {
            if (size_t(at) >= picked.Items().size()) return cell.Clear();
            // A copy, because the click handler outlives this call and picked may have changed by
            // then.
            const InvenSlotData item = picked.Items()[size_t(at)];
            cell.Init(item, eInvenViewType::MyItem, lastPicked && lastPicked->SameCheck(item),
                      eSelectTextType::OnlySelect);
            cell.OnClick(ui::Sound::Press, [this, item] { TappedPicked(item); });
        },
        false);
    // Three at 50 and one at 200 make 350. The price depends on the enchant too, and one in
    // neither of these two currencies is not added.
    uint64_t gold = 0, diamonds = 0;
    for (const InvenSlotData& item : picked.Items()) {
        const auto price = ItemHelper::ReturnSellpriceItemNCount(
            item.tid, projectvosk_enum::eItemCategory(item.GetItemCategory()), item.enchant);
        if (price.itemTid == GoodsInfo::CpTid()) gold += price.count * item.cnt;
        if (price.itemTid == GoodsInfo::DiaTid()) diamonds += price.count * item.cnt;
    }
    const auto amount = [](uint32_t tid, uint64_t count) {
        const Item_InfoTable* row = GameCoreGroupLowData::GetItemInfoByTid(tid);
        constexpr uint64_t kTooLong = 100'000'000;
        // 99,999,999 is written out in full; from 100,000,000 on GetCountToString does the
        // wording.
        return Format("{0} {1}", count < kTooLong ? Format("{0:N0}", count) : StringHelper::GetCountToString(count),
                      row ? GetLocaleByTid(row->ItemName) : std::string_view());
    };
    SellText_Num.Set(amount(GoodsInfo::CpTid(), gold) +
                     (diamonds ? "   " + amount(GoodsInfo::DiaTid(), diamonds) : std::string()));
    // The weight is negated to show the load as it will be after the sale; a ratio of 0.625 reads
    // 62.50%.
    const double percent = NetData::inventoryShopWeightRatio(-picked.Weight()) * 100;
    Text_WeightNum.Set(Format("{0:F2}%", percent));
    Text_WeightNum.OnColorChanger(GameCoreGroupLowData::GetWeightPenaltyGradeByWeightPer(percent) ? 1 : 0);
    // The three adding buttons work only for an item without a gsn; the clearing one depends on
    // the picks instead.
    const bool isStack = last && last->item_type == eInvenItemType::Item && !last->gsn;
    for (int at = 0; at < 3; ++at) AddCntButtons[at].SetInteractable(isStack);
    AddCntButtons[3].SetInteractable(!picked.IsEmpty());
    Btn_Keep.ExternalEvent_SetOnOff(InGameHelper::AutoSaleSettingDataSet::IsAutoRegistList());
    Btn_Sell.ExternalEvent_SetOnOff(!picked.IsEmpty());
}

// ---- selling

void NpcSellPanelNew::Ask() {
    if (IsBusy()) return;
    if (picked.IsEmpty()) return UIMgr::Refuse("CommonUI_1568");
    constexpr uint32_t kRare = 3;
    // Grade 4 and up gets the question for valuables; grade 3 still gets the ordinary one.
    const bool isValuable = std::ranges::any_of(picked.Items(), [](auto& item) { return item.GetItemGrade() > kRare; });
    UIPopUp::SetPopup(GetLocaleByTid(isValuable ? "CommonUI_1569" : "CommonUI_0156"), PopUpBtnStyle::YESNO,
                      {this, [this] { RunToTheEnd(Sell(this, picked.Items())); }});
}

// Both are taken by value: the routine goes on after a wait, when the caller's list may have
// changed and the panel may be gone.
Routine NpcSellPanelNew::Sell(platform::Ref<NpcSellPanelNew> panel, std::vector<InvenSlotData> things) {
    std::vector<protocol::Shared<razevazurov_urediv::SellItemInfo>> items;
    for (const InvenSlotData& item : things) {
        auto& line = protocol::Add(items);
        line.item_tid = item.tid;
        line.item_gsn = item.gsn;
        line.item_count = item.cnt;
    }
    // Takes over things, so the lines of the request must be built before it.
    const Departed areSold(std::move(things));
    const auto reply = co_await MClient::OnReqSellItem(std::move(items)).Soon();
    // This can hold without a reply, which is why the next line tests the reply by itself.
    if (!areSold(reply)) co_return;
    if (!reply) UIMgr::Say("CommonUI_0986");  // an answer says so by itself
    if (panel) panel->Sold();
}

void NpcSellPanelNew::Sold() {
    // Emptied before the events below, so that what they set off finds no sold things among the
    // picks.
    picked.Clear();
    last.reset();
    UIMgr::Close<UIItemInfoPanel>();
    EventListner::TriggerEvent(events::ItemDelete);
    Changed();
}
