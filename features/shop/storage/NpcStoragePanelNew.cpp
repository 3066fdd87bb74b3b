/*
 * Moves things between the bag and the storage, one direction at a time, with mode saying which.
 * Taps on either side end in Add, which turns the direction if needed, remembers the focused thing
 * and hands further taps to Choose; Choose checks the limits and fills picked. After a pick is
 * added or taken back, Changed announces the selection and runs Refresh, which drops stale picks
 * before it draws. Move gives a copy of the picks to Send, which asks the server and calls Moved
 * on success.
 */
#include "features/shop/storage/NpcStoragePanelNew.h"

#include <algorithm>

#include "client/model/character/Characters.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Trade.h"
#include "features/shop/storage/KindSettings.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Level.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Market.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/StorageTable.h"
#include "platform/text/Format.h"
#include "rules/items/ItemLimits.h"
#include "rules/items/ItemTexts.h"
#include "rules/items/StorageItems.h"
#include "ui/actions/Refusals.h"
#include "ui/doors/Inventory.h"
#include "ui/doors/Shop.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "views/items/Departed.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static PanelFactory<NpcStoragePanelNew> factory;

// Both the settings panel and Keep build their kinds here, so the TIDs saved by the one are the
// TIDs looked up by the other. A row that has kSkillBook among its categories gets the grade's
// name in front of its own, since books of several grades may share a name.
static std::vector<GatheredKind> StorageKinds() {
    constexpr uint32_t kSkillBook = 1201;
    std::vector<GatheredKind> kinds;
    for (const StorageTable* row : GetStorageList()) {
        const bool isBook = std::ranges::find(row->CategoryKind, kSkillBook) != row->CategoryKind.end();
        const std::string name(GetLocaleByTid(row->KeepName));
        kinds.push_back({row->TID, row->AutoKeepType, row->CategoryKind, row->ItemGrade, row->ItemTID,
                         isBook ? std::string(ItemHelper::GetGradeName(row->ItemGrade)) + " " + name : name,
                         std::string(row->Icon)});
    }
    return kinds;
}

class UINpcItemSettingPanel : public KindSettings {
    std::vector<GatheredKind> Rows() const override { return StorageKinds(); }
    std::vector<uint32_t> Saved() const override { return NetData::StorageDataSet::GetAutoRegistData(); }
    void Save(const std::vector<uint32_t>& tids) override { NetData::StorageDataSet::AddAutoKeepTid(tids); }
    void OnPanelDisable() override {
        // Whether Btn_Keep is lit depends on the saved kinds, so a storage panel that exists has
        // to be drawn again after this one closes.
        if (auto* panel = static_cast<NpcStoragePanelNew*>(UIMgr::GetPanel<NpcStoragePanelNew>()))
            panel->RefreshLater();
        KindSettings::OnPanelDisable();
    }
};
static PanelFactory<UINpcItemSettingPanel> settingFactory;

static int SlotsOpen() { return int(NetData::GetUserSlotInfo().StorageSlotCount); }
// Never less than what is open already: with 50 slots from the start and 30 to buy it is 80, but a
// character who has 90 gets 90. The list then has a cell for each open slot, and SlotsMost() -
// SlotsOpen() can't go below zero.
static int SlotsMost() {
    return std::max(SlotsOpen(), int(ConfigNumber(config::StorageSlots) + ConfigNumber(config::StorageSlotsToBuy)));
}

NpcStoragePanelNew::NpcStoragePanelNew()
    : BesideBag({.form = Form::Window, .width = 806, .height = ui::kAboveQuickSlots, .dock = ui::Dock::Left}) {}

void NpcStoragePanelNew::AwakeInit() {
    BesideBag::AwakeInit();
    constexpr std::pair<const char*, uint64_t> kMore[] = {{"+10", 10}, {"+100", 100}};
    for (int at = 0; at < 2; ++at) AddCntButtons[at].Set(kMore[at].first);
    AddCntButtons[2].SetKey("CommonUI_0149");
    AddCntButtons[3].SetKey("CommonUI_0083");
    // The first three buttons share one handler: at 0 and 1 take 10 and 100 from kMore, at 2 takes
    // Picked::kAll, which Picked::Add cuts down to what is owned. They act on the focused thing in
    // the present mode, so this is never a first tap and the count is picked straight away.
    for (int at = 0; at < 3; ++at)
        AddCntButtons[at].OnClick(ui::Sound::Up, [this, count = at < 2 ? kMore[at].second : Picked::kAll] {
            if (focused) Add(mode, *focused, count);
        });
    AddCntButtons[3].OnClick(ui::Sound::Down, [this] {
        picked.Clear();
        focused.reset();
        UIMgr::Close<UIItemInfoPanel>();
        Changed();
    });
    StorageBtnSort.OnClick(ui::Sound::Press, [this] {
        NetData::StorageSortDataSet::TotalNewSort();
        Refresh();
    });
    Btn_Setting.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UINpcItemSettingPanel>(); });
    Btn_Keep.OnClick(ui::Sound::Press, [this] { Keep(); });
    addBtn.OnClick(ui::Sound::Press, [this] { Move(); });
    getBtn.OnClick(ui::Sound::Press, [this] { Move(); });
    RefreshOn(NetData::InventoryChangeEvent);
}

// Starts in the storing direction with nothing picked or focused, before the bag opens and can
// send its first tap to Tapped.
void NpcStoragePanelNew::LateInit() {
    mode = Storage_Add;
    picked.Clear();
    focused.reset();
    focusedPicked.reset();
    OpenBag({.mode = eInvenOpenType::Storage,
             .chosen = {this, [this](const InvenSlotData& item, bool isAtOnce) { Tapped(item, isAtOnce); }}});
}

void NpcStoragePanelNew::OnPanelDisable() {
    UIMgr::Close<UINpcItemSettingPanel>();
    BesideBag::OnPanelDisable();
}

// ---- choosing

Refusal NpcStoragePanelNew::WhyNot(const InvenSlotData& item) const {
    const bool isStack = item.item_type == eInvenItemType::Item && !item.gsn;
    const size_t count = picked.Items().size();
    if (mode == Storage_Get) {
        const bool isRune = item.item_type == eInvenItemType::Rune;
        // Runes and other things have separate room in the bag, so only picks of the same sort
        // count against it. With room for 3 runes and 3 runes picked, a fourth is refused however
        // much room the rest has.
        const auto taken = std::ranges::count_if(picked.Items(), [=](const InvenSlotData& one) {
            return (one.item_type == eInvenItemType::Rune) == isRune;
        });
        const int64_t room =
            isRune ? int64_t(NetData::GetRemainRuneItemSlotCnt()) : NetData::GetRemainNormalInvenCount();
        // A stack that the bag has already takes no new place, so it passes even when no room is
        // left; the weight limit still holds for it.
        const bool hasPlace = isStack && NetData::GetStackableItemCount(item.tid);
        if ((taken >= room && !hasPlace) || NetData::inventoryShopWeightRatio(picked.Weight() + item.weight) > 1)
            return Refusal::With(said::BagFullForStorage);
    } else {
        constexpr int kAnyPreset = -1;
        // A single piece that belongs to a preset must stay in the bag, whichever preset it is.
        if (item.gsn && NetData::HasMatchedPresetByTidNGsn(kAnyPreset, item.tid, item.gsn))
            return Refusal::With("CommonUI_1585");
        const bool hasPlace = isStack && std::ranges::any_of(StorageKeepItems, [&](const InvenSlotData& kept) {
                                  return kept.SameCheck(item);
                              });
        // Picks count as if they were stored already: with 50 slots open, 48 things kept and 2
        // picked, another is refused unless it is a stack that the storage holds.
        if (int(count + StorageKeepItems.size()) >= SlotsOpen() && !hasPlace)
            return Refusal::With("StorageSystemMsg_0001");
    }
    return picked.IsFull() ? Refusal::With(said::ListFull) : Refusal();
}

// Looks the thing up anew on the side it would leave, so that the count is today's and not that of
// the tapped copy. Empty when it is no longer there.
std::optional<InvenSlotData> NpcStoragePanelNew::Owned(const InvenSlotData& item) const {
    if (mode == Storage_Add) return InBag(item, ItemHelper::ReturnStoragePossible);
    const auto kept = std::ranges::find_if(StorageKeepItems, [&](const auto& one) { return one.SameCheck(item); });
    return kept == StorageKeepItems.end() ? std::nullopt : std::optional(*kept);
}

void NpcStoragePanelNew::Tapped(const InvenSlotData& item, bool isAtOnce) {
    // A single piece can't be picked twice, so a tap on a picked one takes it back. A stack gets
    // one more with each tap instead.
    const bool isChosen = mode == Storage_Add && item.gsn && picked.Find(item);
    isChosen ? TakeBack(item) : Add(Storage_Add, item, 1, isAtOnce);
}

void NpcStoragePanelNew::TakeBack(const InvenSlotData& item) {
    if (IsBusy()) return;
    picked.Remove(item);
    focused.reset();
    UIMgr::Close<UIItemInfoPanel>();
    Changed();
}

// Picks and focus belong to the side they were made on, so a real turn drops them all. When the
// direction stays the same, nothing is lost.
void NpcStoragePanelNew::TurnTo(eNowStorageType way) {
    if (std::exchange(mode, way) == way) return;
    picked.Clear();
    focused.reset();
    focusedPicked.reset();
}

void NpcStoragePanelNew::Add(eNowStorageType type, const InvenSlotData& item, uint64_t count, bool isAtOnce) {
    if (IsBusy()) return;
    // The argument may refer to *focused or to a thing in picked, and TurnTo can clear both, so
    // the copy has to come first.
    const InvenSlotData wanted = item;
    TurnTo(type);
    // Compared before focused is overwritten. A first tap only moves the focus; a second on the
    // same thing reaches Choose with count 1. After a turn focused is empty, so the next tap
    // counts as a first one again.
    const bool isFirstTap = !focused || !focused->SameCheck(wanted);
    focused = wanted;
    if (isAtOnce || !isFirstTap) Choose(wanted, count);
    Changed();
}

void NpcStoragePanelNew::Choose(const InvenSlotData& item, uint64_t count) {
    const auto owned = Owned(item);
    if (!owned) return;
    // For a thing that is picked already WhyNot is passed over, but taking out more of it can
    // still overload the bag, so the weight is checked here too.
    const bool isTooHeavy = mode == Storage_Get && NetData::inventoryShopWeightRatio(picked.Weight() + item.weight) > 1;
    const Refusal refusal = !picked.Find(item) ? WhyNot(item)
                            : isTooHeavy       ? Refusal::With(said::BagFullForStorage)
                                               : Refusal();
    if (UILogic::Passes(refusal)) picked.Add(*owned, count);
}

void NpcStoragePanelNew::Keep() {
    if (IsBusy()) return;
    // Turning first matters, because Choose looks things up and checks limits by mode.
    TurnTo(Storage_Add);
    const auto found = Gather(StorageKinds(), NetData::StorageDataSet::GetAutoRegistData(), ports::ListedInBag());
    if (found.empty()) UIMgr::Refuse(said::NothingToAdd);
    // Goes to Choose and not to Add, so that no thing needs a second tap and the focus stays where
    // it was. Each thing is checked against the picks before it, and a refused one doesn't stop
    // the rest.
    for (const InvenSlotData& item : found) Choose(item, Picked::kAll);
    // Needed even when nothing was found, since TurnTo may have emptied the list.
    Changed();
}

void NpcStoragePanelNew::Changed() {
    // Picks from the storage are not in the bag, so while taking out the bag is told of an empty
    // selection and any older marks there have to go.
    EventListner::TriggerEvent(events::BagSelection,
                               mode == Storage_Add ? picked.Items() : std::vector<InvenSlotData>());
    Refresh();
}

// ---- showing

Cost NpcStoragePanelNew::Fee() const {
    Cost fee{GoodsInfo::CpTid(), 0};
    for (const InvenSlotData& item : picked.Items())
        if (const Item_InfoTable* row = item.GetItemTableData()) {
            if (row->StorageCommissionItemID) fee.tid = row->StorageCommissionItemID;
            fee.count += row->StorageCommissionItemCount;
        }
    return fee;
}

void NpcStoragePanelNew::Refresh() {
    const bool isStoring = mode == Storage_Add;
    // The kept things are read first, as the picks are then cut down to them. focusedPicked comes
    // last, because its thing may just have been dropped.
    StorageKeepItems = ItemHelper::GetStorageItems();
    isStoring ? picked.KeepOnlyInBag(ItemHelper::ReturnStoragePossible) : picked.KeepOnly(StorageKeepItems);
    if (focusedPicked && !picked.Find(*focusedPicked)) focusedPicked.reset();
    // One cell for each slot that could ever be had. With 12 things kept, 50 slots open and 80 at
    // most, cells 0 to 11 show things, 12 to 49 are empty and 50 to 79 are locked and offer to buy
    // more.
    StorageScrollRect.SetScrollItems(
        SlotsMost(),
        [this, isStoring](int at, InvenObject& cell) {
            if (size_t(at) >= StorageKeepItems.size()) {
                cell.Clear();
                cell.SetLock(at >= SlotsOpen());
                if (at >= SlotsOpen()) cell.OnClick(ui::Sound::Press, [this] { BuySlots(); });
                return;
            }
            const InvenSlotData& item = StorageKeepItems[size_t(at)];
            const InvenSlotData* chosen = isStoring ? nullptr : picked.Find(item);
            const bool isFocused = !isStoring && focused && focused->SameCheck(item);
            cell.Init(item, eInvenViewType::TableItem, isFocused || chosen, eSelectTextType::OnlySelectAndNotText);
            if (chosen && !item.gsn) cell.AddMinusCnt(chosen->cnt);
            // The thing is captured by value: Add leads to Refresh, which replaces
            // StorageKeepItems while this handler still runs.
            cell.OnClick(ui::Sound::Item, [this, item] {
                Add(Storage_Get, item, 1);
                // Read after Add, so that the button of the info panel fits what the tap has just
                // done: it takes back a picked single piece, and otherwise picks one at once
                // without a further tap.
                const bool isChosen = item.gsn && picked.Find(item);
                ItemView view = ItemView::Owned(item, OpenInfoPanelType::Storage, PanelOpenPosition::RIGHT_SUB);
                view.buttonText = GetLocaleByTid(isChosen ? "CommonUI_1179" : "CommonUI_1339");
                view.button = {this,
                               [this, item, isChosen] { isChosen ? TakeBack(item) : Add(Storage_Get, item, 1, true); }};
                UIMgr::OpenPanel<UIItemInfoPanel>(std::move(view));
            });
        },
        false);
    SelectItemScrollRect.SetScrollItems(
        20,
        [this](int at, InvenObject& cell) {
            if (size_t(at) >= picked.Items().size()) return cell.Clear();
            const InvenSlotData item = picked.Items()[size_t(at)];
            const bool isFocused = focusedPicked && focusedPicked->SameCheck(item);
            cell.Init(item, eInvenViewType::TableItem, isFocused, eSelectTextType::OnlySelect);
            // The first press marks the pick, and the redraw gives the cell a new handler with
            // isFocused set; the second press then takes it back. Refresh is enough for the first,
            // as the selection itself stays the same.
            cell.OnClick(ui::Sound::Press, [this, item, isFocused] {
                if (isFocused) return TakeBack(item);
                focusedPicked = item;
                Refresh();
            });
        },
        false);
    pickedSide.heading.SetKey(isStoring ? "CommonUI_1583" : "CommonUI_1581");
    select_text_tip.SetKey(isStoring ? "CommonUI_1584" : "CommonUI_1582");
    const bool isStack = focused && focused->item_type == eInvenItemType::Item && !focused->gsn;
    // Amounts make sense for stacks alone; a single piece with a gsn leaves these three off.
    for (int at = 0; at < 3; ++at) AddCntButtons[at].SetInteractable(isStack);
    AddCntButtons[3].SetInteractable(!picked.IsEmpty());
    // Shows the weight of the bag as it would be afterwards: storing takes the picked weight off,
    // taking out puts it on. A ratio of 0.5 reads 50.00%.
    const double percent = NetData::inventoryShopWeightRatio(isStoring ? -picked.Weight() : picked.Weight()) * 100;
    SelectItemTextWeightNum.Set(Format("{0:F2}%", percent));
    SelectItemTextWeightNum.OnColorChanger(GetWeightPenaltyGradeByWeightPer(percent) ? 1 : 0);

    const Cost fee = Fee();
    const uint64_t owned = NetData::GetStackableItemCount(fee.tid);
    storageGetCostGroup.SetActive(!isStoring);
    storageGetCostGroup.Init({.costItemTid = fee.tid, .cost = fee.count, .haveCnt = owned});
    Btn_Keep.ExternalEvent_SetOnOff(!NetData::StorageDataSet::GetAutoRegistData().empty());
    addBtn.SetActive(isStoring);
    getBtn.SetActive(!isStoring);
    addBtn.ExternalEvent_SetOnOff(!picked.IsEmpty());
    // Taking out costs the fee, so this button also needs enough of its currency; storing asks for
    // none here.
    getBtn.ExternalEvent_SetOnOff(!picked.IsEmpty() && owned >= fee.count);
}

// Offers no more than is left to buy, such as 30 with 50 open of 80, and does nothing when all are
// open.
void NpcStoragePanelNew::BuySlots() {
    if (IsBusy() || SlotsMost() <= SlotsOpen()) return;
    UIPopUp::SetCountAndCostPopup(GetLocaleByTid("CommonUI_1391"), uint64_t(SlotsMost() - SlotsOpen()), 1,
                                  ConfigNumber(config::StorageSlotCostItem),
                                  uint64_t(ConfigNumber(config::StorageSlotCost)),
                                  {this, [](uint64_t count) { MClient::OnReqStorageSlotOpen(int32_t(count)); }});
}

// ---- moving

void NpcStoragePanelNew::Move() {
    // Both buttons come here, and mode tells which way the things go.
    if (IsBusy()) return;
    UIMgr::Close<UIItemInfoPanel>();
    if (picked.IsEmpty()) return UIMgr::Refuse(mode == Storage_Add ? "CommonUI_1577" : "CommonUI_1579");
    RunToTheEnd(Send(this, mode, picked.Items()));
}

// Static and given copies, since the panel may be gone or its picks changed before the answer
// comes.
Routine NpcStoragePanelNew::Send(platform::Ref<NpcStoragePanelNew> panel, eNowStorageType way,
                                 std::vector<InvenSlotData> things) {
    std::vector<protocol::Shared<razevazurov_urediv::StorageItemInfo>> items;
    for (const InvenSlotData& item : things) {
        auto& line = protocol::Add(items);
        line.item_tid = item.tid;
        line.item_gsn = item.gsn;
        line.item_count = item.cnt;
    }
    const bool isStoring = way == Storage_Add;
    // Takes over the things, so the request lines have to be filled before this.
    const Departed areMoved(std::move(things), isStoring ? Departed::From::Bag : Departed::From::Storage);
    const bool isDone = isStoring ? areMoved(co_await MClient::OnReqInvenToStorage(std::move(items)).Soon())
                                  : areMoved(co_await MClient::OnReqStorageToInven(std::move(items)).Soon());
    // After a failure the picks stay as they were.
    if (!isDone) co_return;
    UIMgr::Say(isStoring ? "CommonUI_1578" : said::ItemsInBag);
    // The Ref is empty when the panel is gone by now; the move itself is done all the same.
    if (panel) panel->Moved();
}

void NpcStoragePanelNew::Moved() {
    // Emptied before the events go out, so that nothing that listens still finds the moved things
    // picked.
    picked.Clear();
    focused.reset();
    EventListner::TriggerEvent(events::ItemDelete);  // the bag lists anew what it has
    Changed();
}
