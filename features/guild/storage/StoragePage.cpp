#include "features/guild/storage/StoragePage.h"

#include <algorithm>

#include "client/model/guild/Guild.h"
#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotTypes.h"
#include "client/requests/GuildStorage.h"
#include "client/time/ServerTime.h"
#include "features/guild/GuildBadges.h"
#include "features/guild/storage/GuildSales.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "platform/text/Format.h"
#include "rules/guild/MyGuild.h"
#include "rules/texts/TimeTexts.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"

using namespace GameCoreGroupLowData;
using namespace UIGuildManager;
using Dots = eReddotContentsType;
using May = GuildAuthorityType;
using platform::Format;

static const ui::LayoutFile rowLayout{"GuildStorageRow", R"(
    size   1160x68 plate
    left   10,0   item@50
    left   74,-12 nameText~text.name 400x24
    left   74,13  belowText~text.caption 560x20
    right  286,0  asideText~text.value 240x24
    right  12,0   row 8 withdrawBtn~button.blue 126x42 actionBtn~button.blue 126x42
)"};

static constexpr Dots kBadges[] = {
    Dots::GuildStorageItem,        Dots::GuildStorageSellInfo,           Dots::GuildStorageCalcInfo,
    Dots::GuildStorageAcquireInfo, Dots::GuildStorageAcquireHistoryInfo, Dots::GuildStorageCalcHistoryInfo};

// ---- a row

void GuildStorageRow::Show(const InvenSlotData& what, std::string_view below, std::string_view aside) {
    item.Init_View(what);
    item.OnClickViewTooltipSetting();
    const Item_InfoTable* row = what.GetItemTableData();
    nameText.SetText((what.enchant ? Format("+{0} ", what.enchant) : std::string()) +
                     std::string(row ? GetLocaleByTid(row->ItemName) : std::string_view()) +
                     (what.cnt > 1 ? Format("  x{0:N0}", what.cnt) : std::string()));
    nameText.OnColorChangerByGrade(row ? row->ItemGrade : 0);
    belowText.SetPlain(below);
    asideText.Set(aside);
    withdrawBtn.SetActive(false);
    SetButton(nullptr, false, {});
}
void GuildStorageRow::SetButton(const char* key, bool isOn, platform::Callback<void()> action) {
    actionBtn.SetActive(key);
    if (key) actionBtn.SetKey(key);
    actionBtn.SetInteractable(isOn);
    actionBtn.OnClick(ui::Sound::Press, std::move(action));
}

template <class Record>
static InvenSlotData ItemOf(const Record& record) {
    uint32_t power = 0;
    if constexpr (requires { record.PowerId; }) power = record.PowerId;
    return InvenSlotData(record.ItemId, record.ItemCnt, record.ItemGsn, record.EnchantGrade, power);
}
static std::string DateOf(int64_t milliseconds) {
    const platform::DateTime date = ServerTime::ToDatatime(milliseconds);
    return GetLocaleFormatByTid("GuildUI_073", date.Year(), date.Month(), date.Day(), date.Hour(), date.Minute());
}
static std::string TimeLeft(int64_t end) {
    const double seconds = double(end - ServerTime::NowMilliseconds()) / 1000;
    return Format("{0}: {1}", GetLocaleByTid("CommonUI_0107"), StringHelper::GetSkillDurationTimeText(seconds, false));
}
static std::string MoneyOf(uint64_t price) { return Format("{0:N0}", price); }
static std::string BuyerOf(uint64_t sale) {
    const auto* sold = NetData::GetGuildStorageSellHistoryInfo(sale);
    if (!sold) return {};
    const auto* member = NetData::GetGuildMemberData(sold->BuyerGsn);
    return member ? *member->Nickname : *sold->BuyerName + std::string(GetLocaleByTid("GuildUI_077"));
}
static std::string_view MonsterName(uint32_t tid) {
    const MonsterTable* monster = GetMonsterByTid(tid);
    return monster ? GetLocaleByTid(monster->Name) : GetLocaleByTid("GuildUI_078");
}

// ---- the page

GuildStoragePage::GuildStoragePage(Node* parent, const char* name) : View(parent, name) {
    views.SetNames({"", "", "", "", "", ""}, [this](int to) { Select(to); });
    for (int at = 0; at < views.Count(); ++at)
        UIMgr::CreateReddotObject(&views[at], at ? std::vector<Dots>{kBadges[at]}
                                                 : std::vector<Dots>{Dots::GuildStorageItem, Dots::GuildStorageEquip});
    category.SetKeys({"CommonUI_0085", "CommonUI_0086", "CommonUI_0087"}, [this](int) { Refresh(); });
    category.SelectSilent(0);
    cells.SetColumns(14);
    allBtn.OnClick(ui::Sound::Press, [this] { batch(page == ToSettle); });
}

void GuildStoragePage::Select(int to) {
    if (to == page) return;
    Leave();
    page = to;
    UIMgr::Close<UIItemInfoPanel>();
    Refresh();
    rows.ScrollToStart();
}

void GuildStoragePage::Leave() {
    LookedAt(kBadges[page]);
    if (page == Shelves) LookedAt(Dots::GuildStorageEquip);
}

void GuildStoragePage::ShowTabs() {
    views[Shelves].SetKey("CommonUI_0084");
    views[Sales].Set(GetLocaleFormatByTid("GuildUI_066", GetValidGuildStorageSellInfoList().size()));
    views[ToSettle].Set(GetLocaleFormatByTid("GuildUI_070", GetValidGuildStorageAddfareInfoList().size()));
    views[Drops].Set(GetLocaleFormatByTid("GuildUI_074", GetValidGuildStorageAcquireInfoList().size()));
    views[Received].SetKey("CommonUI_0112");
    views[Settled].SetKey("CommonUI_0119");
    views.SelectSilent(page);
}

void GuildStoragePage::Refresh() {
    ShowTabs();
    for (ui::Node* part : std::initializer_list<ui::Node*>{&category, &slotInfo, &slotText, &cells})
        part->SetActive(page == Shelves);
    rows.SetActive(page != Shelves);
    totalInfo.SetActive(page == ToSettle);
    totalText.SetActive(page == ToSettle);
    allBtn.SetActive(page == ToSettle || page == Drops);
    emptyText.SetActive(false);
    using Show = void (GuildStoragePage::*)();
    constexpr Show kShow[] = {&GuildStoragePage::ShowShelves,  &GuildStoragePage::ShowSales,
                              &GuildStoragePage::ShowToSettle, &GuildStoragePage::ShowDrops,
                              &GuildStoragePage::ShowReceived, &GuildStoragePage::ShowSettled};
    (this->*kShow[page])();
}

template <class Record, class Fill>
void GuildStoragePage::ShowRows(RecordList<Record> records, Fill fill) {
    emptyText.SetActive(records.empty());
    const int count = int(records.size());
    rows.SetScrollItems(
        count, [records = std::move(records), fill](int at, GuildStorageRow& row) { fill(*records[size_t(at)], row); },
        false);
}

// ---- what lies there

static std::vector<InvenSlotData> Sorted(int category) {
    auto items = GetValidGuildStorageItemAtGuildStorageInventoryPos();
    std::erase_if(items, [=](const InvenSlotData& item) {
        const bool isGear = item.gsn != 0;
        return category && isGear != (category == 1);
    });
    std::ranges::stable_sort(items, {}, [](const InvenSlotData& item) {
        constexpr uint32_t kMoney = 1001, kPoints = 1003;
        const Item_InfoTable* row = item.GetItemTableData();
        if (!row) return std::tuple(INT32_MAX, 0, 0, 0, item.tid);
        const int kind = row->ItemKind == kPoints ? 0 : row->ItemKind == kMoney ? 1 : item.gsn ? 2 : 4;
        return std::tuple(kind, -int(row->ItemGrade), int(row->ItemType), -int(item.enchant), item.tid);
    });
    return items;
}

void GuildStoragePage::ShowShelves() {
    auto items = Sorted(category.Selected());
    slotText.Set(
        GetLocaleFormatByTid("CommonUI_0016", Format("{0:N0}", items.size()), Format("{0:N0}", OpenSlotCnt())));
    cells.SetScrollItems(
        int(GuildStorageMaxSlotCnt()),
        [this, items = std::move(items)](int at, InvenObject& cell) {
            if (size_t(at) >= items.size()) {
                cell.Clear();
                const bool isClosed = uint32_t(at) >= OpenSlotCnt();
                cell.Set({.closed = isClosed});
                if (isClosed) cell.OnClick(ui::Sound::Select, [this] { BuySlots(); });
                return;
            }
            const InvenSlotData& item = items[size_t(at)];
            cell.Init_View(item);
            cell.OnClick(ui::Sound::Item, [item] {
                UIMgr::OpenPanel<UIItemInfoPanel>(ItemView::Owned(item, OpenInfoPanelType::GuildStorage));
                LookedAt(item.gsn ? Dots::GuildStorageEquip : Dots::GuildStorageItem);
            });
            UIMgr::CreateReddotObject(&cell, {item.gsn ? Dots::GuildStorageEquip : Dots::GuildStorageItem},
                                      {item.gsn ? item.gsn : item.tid});
        },
        false);
}

void GuildStoragePage::BuySlots() {
    if (!GetAuthority(May::GuildStorageAddSlot) || OpenSlotCnt() >= GuildStorageMaxSlotCnt()) return;
    const uint64_t price = GuildStorageSlotUnlockEACost();
    const uint64_t owned = NetData::GetGuildStorageStackableItemCnt(GuildStorageSlotUnlockCostItemTid());
    const uint64_t most = std::min<uint64_t>(GuildStorageMaxSlotCnt() - OpenSlotCnt(), price ? owned / price : ~0u);
    if (!most) return UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleByTid("GuildUI_StorageShort"));
    UIPopUp::SetCountPopup(Format("{0}\n{1:N0}", GetLocaleByTid("GuildUI_057"), price), most, 1,
                           {Life(), [](uint64_t count) { MClient::OnReqGuildStorageAddSlot(uint32_t(count)); }});
}

// ---- sales

void GuildStoragePage::ShowSales() {
    ShowRows(GetValidGuildStorageSellInfoList(), [](const NetData::GuildStorageSellData& sale, GuildStorageRow& row) {
        row.Show(ItemOf(sale), TimeLeft(EndOf(sale)),
                 Format("{0:N0}  ({1:#,0.##})", uint64_t(sale.PurchasePrice),
                        double(sale.PurchasePrice) / double(std::max<uint64_t>(1, sale.ItemCnt))));
        const uint64_t gsn = sale.GuildStorageSellGsn;
        UIMgr::CreateReddotObject(&row.item, {Dots::GuildStorageSellInfo}, {gsn});
        if (GetAuthority(May::GuildStorageBuy))
            row.SetButton("CommonUI_0101", true, [gsn] { GuildSales::AskToBuy(gsn); });
        row.withdrawBtn.SetActive(GetAuthority(May::GuildStorageSell));
        row.withdrawBtn.OnClick(ui::Sound::Close, [gsn] { GuildSales::AskToWithdraw(gsn); });
    });
}

void GuildStoragePage::ShowToSettle() {
    const auto sales = GetValidGuildStorageAddfareInfoList();
    uint64_t total = 0;
    for (const auto& sale : sales) total += sale->PurchasePrice - CommissionOf(sale->PurchasePrice);
    totalText.Set(MoneyOf(total));
    allBtn.SetKey("GuildUI_SettleAll");
    allBtn.SetInteractable(!sales.empty() && GetAuthority(May::GuildStorageSellAddfare));
    ShowRows(sales, [](const NetData::GuildStorageSellData& sale, GuildStorageRow& row) {
        const auto* sold = NetData::GetGuildStorageSellHistoryInfo(sale.GuildStorageSellGsn);
        row.Show(ItemOf(sale),
                 Format("{0}   {1}", BuyerOf(sale.GuildStorageSellGsn), sold ? TimeLeft(EndOf(*sold)) : std::string()),
                 MoneyOf(sale.PurchasePrice - CommissionOf(sale.PurchasePrice)));
        UIMgr::CreateReddotObject(&row.item, {Dots::GuildStorageCalcInfo}, {uint64_t(sale.GuildStorageSellGsn)});
    });
}

void GuildStoragePage::ShowSettled() {
    auto records = NetData::GetGuildStorageAddfareInfos();
    std::ranges::stable_sort(records, std::greater(), [](const auto& record) { return int64_t(record->ListRegDT); });
    ShowRows(std::move(records), [](const NetData::GuildStorageAddfareData& record, GuildStorageRow& row) {
        row.Show(ItemOf(record), Format("{0}   {1}", BuyerOf(record.GuildStorageSellGsn), DateOf(record.ListRegDT)),
                 MoneyOf(record.AddfarePrice));
    });
}

// ---- what raids brought

void GuildStoragePage::ShowDrops() {
    auto drops = GetValidGuildStorageAcquireInfoList();
    std::ranges::stable_sort(drops, std::greater(), [](const auto& drop) { return int64_t(drop->AcquireRegDT); });
    const bool mayTake = GetAuthority(May::GuildStorageReceive);
    allBtn.SetKey("CommonUI_0109");
    allBtn.SetInteractable(!drops.empty() && mayTake);
    ShowRows(std::move(drops), [mayTake](const NetData::GuildStorageAcquireData& drop, GuildStorageRow& row) {
        row.Show(ItemOf(drop), Format("{0}   {1}", MonsterName(drop.DropMonsterId), TimeLeft(EndOf(drop))), "");
        const uint64_t gsn = drop.GuildStorageAcquireGsn;
        UIMgr::CreateReddotObject(&row.item, {Dots::GuildStorageAcquireInfo}, {gsn});
        row.SetButton("CommonUI_0108", mayTake, [gsn] { MClient::OnReqGuildStorageAcquireReceive(gsn, {}, true); });
    });
}

void GuildStoragePage::ShowReceived() {
    auto records = GetValidGuildStorageAcquireHistoryInfoList();
    std::ranges::stable_sort(records, std::greater(), [](const auto& record) { return int64_t(record->ListRegDT); });
    ShowRows(std::move(records), [](const NetData::GuildStorageAcquireHistoryData& record, GuildStorageRow& row) {
        row.Show(ItemOf(record), Format("{0}   {1}", MonsterName(record.DropMonsterId), DateOf(record.AcquireRegDT)),
                 "");
        row.SetButton("CommonUI_0113", true,
                      [gsn = uint64_t(record.MonsterContributionGsn)] { GuildSales::ShowContributions(gsn); });
    });
}
