/*
 * Draws the guild storage page, one view whose six tabs show what NetData and UIGuildManager hold
 * at the moment. Refresh is the centre: it shows the parts that the tab in `page` needs and then
 * calls that tab's Show method through a table. Four tabs share the list `rows` by way of
 * ShowRows, the received loot has its own list of fights, and the stored items fill a grid of
 * cells. Requests go out from button presses, and a refused one leads to asking for the lists
 * again. The tab number indexes the badges, the tab buttons and the table of Show methods alike,
 * so their orders have to agree.
 */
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
#include "gamedata/rows/Rune_InfoTable.h"
#include "gamedata/table/Table.h"
#include "platform/text/Format.h"
#include "rules/guild/MyGuild.h"
#include "rules/texts/IconNames.h"
#include "rules/texts/TimeTexts.h"
#include "startup/core/GameCoreManager.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ItemLook.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UICountSetPopup.h"

using namespace GameCoreGroupLowData;
using namespace UIGuildManager;
using Dots = eReddotContentsType;
using May = GuildAuthorityType;
using platform::Format;

static const ui::LayoutFile rowLayout{"GuildStorageRow", R"(
    size   0x68 plate
    left   10,0   item@50
    left   74,-12 nameText~text.name 400x24
    left   74,13  row 6 buyerIcon@18~medal buyerText~text.caption belowText~text.caption
    right  152,0  row 6 currencyIcon@22 asideText~text.value
    right  12,0   actionBtn~button.blue 126x42
)"};
static const ui::LayoutFile fightLayout{"GuildFightRow", R"(
    size   0x68 plate
    left   14,-12 nameText~text.name 330x24
    left   14,13  dateText~text.caption 330x20
    left   360,0  itemList~none 600x54
    right  12,0   contributionBtn~button.blue 150x42
)"};

// Indexed by tab number, in the same order as kShow in Refresh. The first tab has a second badge,
// GuildStorageEquip, which the constructor and Leave add by hand because there is room for just
// one here.
static constexpr Dots kBadges[] = {
    Dots::GuildStorageItem,        Dots::GuildStorageSellInfo,           Dots::GuildStorageCalcInfo,
    Dots::GuildStorageAcquireInfo, Dots::GuildStorageAcquireHistoryInfo, Dots::GuildStorageCalcHistoryInfo};

// ---- a row

void GuildStorageRow::Show(const InvenSlotData& what, std::string_view below) {
    // Puts the whole row back to a plain state: no buyer, no price, no button. Callers therefore
    // run it first and add the rest with ShowBuyer, ShowPrice, SetWindow and SetButton; run after
    // them, it would hide what they had set.
    item.Init_View(what);
    UIMgr::ClearReddotObject(&item);
    const Item_InfoTable* row = what.GetItemTableData();
    // An item with enchant 7 and count 1 reads "+7 Name", one with enchant 0 and count 30 reads
    // "Name  x30". Without a table row the name part stays empty and the colour is that of grade
    // 0.
    nameText.SetText((what.enchant ? Format("+{0} ", what.enchant) : std::string()) +
                     std::string(row ? GetLocaleByTid(row->ItemName) : std::string_view()) +
                     (what.cnt > 1 ? Format("  x{0:N0}", what.cnt) : std::string()));
    nameText.OnColorChangerByGrade(row ? row->ItemGrade : 0);
    belowText.SetPlain(below);
    for (ui::Node* part : std::initializer_list<ui::Node*>{&buyerIcon, &buyerText, &currencyIcon, &asideText})
        part->SetActive(false);
    SetButton(nullptr, false, {});
}
void GuildStorageRow::SetButton(const char* key, bool isOn, platform::Callback<void()> action) {
    // The key is also the switch: null hides the button and leaves its old label alone. isOn only
    // decides whether it can be pressed, so a member without the authority still sees the button
    // on a drop.
    actionBtn.SetActive(key);
    if (key) actionBtn.SetKey(key);
    actionBtn.SetInteractable(isOn);
    actionBtn.OnClick(ui::Sound::Press, std::move(action));
}

template <class Record>
static InvenSlotData ItemOf(const Record& record) {
    // Decided for each record type at compile time: a type that has no PowerId compiles all the
    // same and gives an item with power 0.
    uint32_t power = 0;
    if constexpr (requires { record.PowerId; }) power = record.PowerId;
    return InvenSlotData(record.ItemId, record.ItemCnt, record.ItemGsn, record.EnchantGrade, power);
}
static std::string DateOf(int64_t milliseconds) {
    const platform::DateTime date = ServerTime::ToDatatime(milliseconds);
    return GetLocaleFormatByTid("GuildUI_073", date.Year(), date.Month(), date.Day(), date.Hour(), date.Minute());
}
static std::string DateOf(const char* ofWhat, int64_t milliseconds) {
    return Format("{0} {1}", GetLocaleByTid(ofWhat), DateOf(milliseconds));
}
static std::string TimeLeft(int64_t end) {
    // Both times are in milliseconds. An end 90500 ms ahead is handed on as 90.5 seconds.
    const double seconds = double(end - ServerTime::NowMilliseconds()) / 1000;
    return Format("{0}: {1}", GetLocaleByTid("CommonUI_0107"), StringHelper::GetSkillDurationTimeText(seconds, false));
}
static std::string MoneyOf(uint64_t price) { return Format("{0:N0}", price); }
static std::string MonsterName(uint32_t tid) {
    const MonsterTable* monster = GetMonsterByTid(tid);
    // A tid without a table row gets a general text instead of a name.
    if (!monster) return std::string(GetLocaleByTid("GuildUI_078"));
    const char* kind = monster->MonsterGrade == eMonsterGrade::Boss     ? "CommonUI_0110"
                       : monster->MonsterGrade == eMonsterGrade::Elite  ? "CommonUI_1426"
                       : monster->MonsterGrade == eMonsterGrade::Normal ? "CommonUI_0111"
                                                                        : nullptr;
    // For a grade outside the three above, the format uses only its second argument, so the name
    // stands alone without a space in front.
    return Format(kind ? "{0} {1}" : "{1}", kind ? GetLocaleByTid(kind) : "", GetLocaleByTid(monster->Name));
}

void GuildStorageRow::ShowBuyer(uint64_t sale) {
    // Only the sale's number is needed, since the buyer is found through the sale history. There
    // are three outcomes: a buyer who is still a member appears with position and present
    // nickname, one who isn't appears under the name kept in the history with a suffix, and a sale
    // without a history record gets a general text and no icon.
    const auto* sold = NetData::GetGuildStorageSellHistoryInfo(sale);
    const auto* member = sold ? NetData::GetGuildMemberData(sold->BuyerGsn) : nullptr;
    buyerIcon.SetActive(sold);
    buyerText.SetActive(true);
    if (sold) buyerIcon.SetSprite(ResourcesLoader::GetClassIconName(sold->BuyerCharacterTid));
    buyerText.SetPlain(member ? Format("{0} {1}", GetGuildPositionLocale(member->GuildPosition), *member->Nickname)
                       : sold ? *sold->BuyerName + std::string(GetLocaleByTid("GuildUI_077"))
                              : std::string(GetLocaleByTid("GuildUI_078")));
}
void GuildStorageRow::ShowPrice(uint32_t currency, std::string_view price) {
    ui::ShowItem(currencyIcon, currency);
    asideText.SetActive(true);
    asideText.SetText(price);
    // Takes back a colour that an earlier use of the row may have left. ShowSales sets its own
    // colour afterwards, so it has to call this method first.
    asideText.OnColorChanger(0);
}

// A press on it explains the thing, which isn't new from then on.
static void SetWindow(InvenObject& cell, const InvenSlotData& item, OpenInfoPanelType opener, Dots badge,
                      uint64_t serial) {
    // The item, badge and serial are copied into the handler, as the references passed in needn't
    // outlive this call.
    cell.OnClick(ui::Sound::Item, [=] {
        UIMgr::OpenPanel<UIItemInfoPanel>(
            ItemView{.item = item, .opener = opener, .position = PanelOpenPosition::CENTER_SUB});
        if (badge != Dots::GuildStorageAcquireInfo) LookedAt(badge, serial);  // that one goes once it is taken
    });
    // The badge belongs to this pair of type and serial, the same pair that the press above
    // reports to LookedAt.
    UIMgr::CreateReddotObject(&cell, {badge}, {serial});
}

void GuildFightRow::Show(const RecordList<NetData::GuildStorageAcquireHistoryData>& loot) {
    // The list must not be empty. Its records come from one fight, grouped by ShowReceived, so the
    // first one speaks for all: monster, date, the number for the contributions and the serial of
    // the badge.
    const NetData::GuildStorageAcquireHistoryData& first = *loot[0];
    const uint64_t serial = first.GuildStorageAcquireGsn, fight = first.MonsterContributionGsn;
    nameText.Set(MonsterName(first.DropMonsterId));
    dateText.Set(DateOf(first.AcquireRegDT));
    items.SetCell({50, 50});
    // The list is captured by value, so filling a cell doesn't depend on the caller's list still
    // being there.
    items.Fill(int(loot.size()), [loot, serial](int at, InvenObject& cell) {
        cell.Init_View(ItemOf(*loot[size_t(at)]));
        SetWindow(cell, ItemOf(*loot[size_t(at)]), OpenInfoPanelType::TOOLTIP, Dots::GuildStorageAcquireHistoryInfo,
                  serial);
    });
    contributionBtn.OnClick(ui::Sound::Press, [serial, fight] {
        LookedAt(Dots::GuildStorageAcquireHistoryInfo, serial);
        GuildSales::ShowContributions(fight);
    });
}

// ---- the page

static size_t CountWaiting() {
    // Adds up the three lists whose entries run out at a set time. Refresh and FollowTime must
    // count the same way, or their comparison would mean nothing.
    return GetValidGuildStorageSellInfoList().size() + GetValidGuildStorageAddfareInfoList().size() +
           GetValidGuildStorageAcquireInfoList().size();
}

GuildStoragePage::GuildStoragePage(Node* parent, const char* name) : View(parent, name) {
    // The names are empty because ShowTabs writes them on each Refresh, some with a count in them.
    // Six entries are still needed here to make six tabs.
    views.SetNames({"", "", "", "", "", ""}, [this](int to) { Select(to); });
    for (int at = 0; at < views.Count(); ++at)
        UIMgr::CreateReddotObject(&views[at], at ? std::vector<Dots>{kBadges[at]}
                                                 : std::vector<Dots>{Dots::GuildStorageItem, Dots::GuildStorageEquip});
    // The positions are the numbers that IsOf tests: 0 lets everything through, 1 keeps gear, 2
    // keeps ordinary items.
    category.SetKeys({"CommonUI_0085", "CommonUI_0086", "CommonUI_0087"}, [this](int) { Refresh(); });
    category.SelectSilent(0);
    cells.SetColumns(14);
    // One button serves two tabs, and the flag tells them apart: true for sales to settle, false
    // for drops. Refresh hides it on the other tabs.
    allBtn.OnClick(ui::Sound::Press, [this] { batch(page == ToSettle); });
}

void GuildStoragePage::Select(int to) {
    if (to == page) return;
    // Has to come before `page` changes, because Leave reads it to know which tab's badges are
    // done with.
    Leave();
    page = to;
    UIMgr::Close<UIItemInfoPanel>();
    Refresh();
    // Several tabs share `rows`, so the place scrolled to in one would mean nothing in the next.
    rows.ScrollToStart();
    fights.ScrollToStart();
}

void GuildStoragePage::Leave() {
    // Leaving a tab counts as having looked at all of it. Drops are the exception: their badge
    // stays after a mere look, just as in SetWindow.
    if (page != Drops) LookedAt(kBadges[page]);
    if (page == Shelves) LookedAt(Dots::GuildStorageEquip);
}

// What nobody bought, collected or took in by its date lies in the storage then.
void GuildStoragePage::FollowTime() {
    // Only a fall in the count matters: with 12 entries at the last Refresh and 11 now, one has
    // left the lists and they are asked for again. A rise is merely noted. Storing the new count
    // below keeps the next call from asking again for the same fall.
    if (CountWaiting() < waiting) GuildSales::AskForLists();
    waiting = CountWaiting();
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
    // Noted at each redraw, so that FollowTime compares with what is on the screen.
    waiting = CountWaiting();
    ShowTabs();
    for (ui::Node* part : std::initializer_list<ui::Node*>{&category, &slotText, &slotValue, &cells})
        part->SetActive(page == Shelves);
    rows.SetActive(page != Shelves && page != Received);
    fights.SetActive(page == Received);
    totalText.SetActive(page == ToSettle);
    totalValue.SetActive(page == ToSettle);
    allBtn.SetActive(page == ToSettle || page == Drops);
    // Hidden first for all tabs; ShowRows and ShowReceived show it again if their list turns out
    // empty. The grid of stored items never does.
    emptyText.SetActive(false);
    using Show = void (GuildStoragePage::*)();
    // The order is that of the tab numbers, so page 2 calls ShowToSettle. A new tab needs an entry
    // here, one in kBadges and one more name in the constructor.
    constexpr Show kShow[] = {&GuildStoragePage::ShowShelves,  &GuildStoragePage::ShowSales,
                              &GuildStoragePage::ShowToSettle, &GuildStoragePage::ShowDrops,
                              &GuildStoragePage::ShowReceived, &GuildStoragePage::ShowSettled};
    (this->*kShow[page])();
}

template <class Record, class Fill>
void GuildStoragePage::ShowRows(RecordList<Record> records, Fill fill) {
    emptyText.SetActive(records.empty());
    // Read before the call below, which moves the records away: the order in which arguments are
    // evaluated isn't fixed, so a size taken there could already be that of an emptied list.
    const int count = int(records.size());
    rows.SetScrollItems(
        count, [records = std::move(records), fill](int at, GuildStorageRow& row) { fill(*records[size_t(at)], row); },
        false);
}

// ---- what lies there

static bool IsOf(const InvenSlotData& item, int category) {
    using enum projectvosk_enum::eItemCategory;
    const auto own = projectvosk_enum::eItemCategory(item.GetItemCategory());
    constexpr int kAll = 0, kGear = 1;
    if (category == kAll) return true;
    if (category == kGear)
        return own == ItemCategory_Equip || own == ItemCategory_Crest || own == ItemCategory_Accessory;
    // Runes are in neither group and so appear only when everything is shown.
    return own == ItemCategory_NormalStack || own == ItemCategory_NormalUnique;
}

// Money first, then what is worn, runes and the rest, each with the rarest in front.
static std::vector<InvenSlotData> Sorted(int category) {
    auto items = GetValidGuildStorageItemAtGuildStorageInventoryPos();
    std::erase_if(items, [=](const InvenSlotData& item) { return !IsOf(item, category); });
    std::ranges::stable_sort(items, {}, [](const InvenSlotData& item) {
        using enum projectvosk_enum::eItemCategory;
        using enum projectvosk_enum::eItemKind;
        const Item_InfoTable* row = item.GetItemTableData();
        // Shares the last order number with the unranked kinds, but has 0 where those carry their
        // grade as a negative number, and so comes after the graded ones among them.
        if (!row) return std::tuple(INT32_MAX, 0, 0, 0, 0, item.tid);
        const auto* rune = gamedata::Find<Rune_InfoTable>(item.tid);
        const auto category = row->ItemCategory;
        const int order = row->ItemKind == ItemKind_CP           ? 0
                          : row->ItemKind == ItemKind_Money      ? 1
                          : category == ItemCategory_Equip       ? 2
                          : category == ItemCategory_Rune        ? 3
                          : category == ItemCategory_NormalStack ? 4
                                                                 : INT32_MAX;
        // Smaller tuples come first, so grade and enchant are negated to put the higher ones in
        // front: of two otherwise equal items, +7 gives -7 and stands before +3 with -3. The tid
        // settles what is left, and full ties keep their incoming order.
        return std::tuple(order, -int(row->ItemGrade), int(row->ItemType), rune ? int(rune->RuneSlotType) : INT32_MAX,
                          -int(item.enchant), item.tid);
    });
    return items;
}

void GuildStoragePage::ShowShelves() {
    auto items = Sorted(category.Selected());
    slotValue.Set(
        GetLocaleFormatByTid("CommonUI_0016", Format("{0:N0}", items.size()), Format("{0:N0}", OpenSlotCnt())));
    // The grid has a cell for every slot the storage can ever have. With 30 items, 50 open slots
    // and a maximum of 100, cells 0 to 29 hold items, 30 to 49 are empty and 50 to 99 are closed.
    // Items are packed to the front after filtering and sorting, so a cell's number says nothing
    // about where the item is stored.
    cells.SetScrollItems(
        int(GuildStorageMaxSlotCnt()),
        [this, items = std::move(items)](int at, InvenObject& cell) {
            if (size_t(at) >= items.size()) {
                cell.Clear();
                const bool isClosed = uint32_t(at) >= OpenSlotCnt();
                cell.Set({.closed = isClosed});
                // Any press here closes the item window, whose closed callback also clears the
                // selection. On a closed cell it leads on to buying slots.
                cell.OnClick(ui::Sound::Select, [this, isClosed] {
                    UIMgr::Close<UIItemInfoPanel>();
                    if (isClosed) BuySlots();
                });
                return;
            }
            const InvenSlotData& item = items[size_t(at)];
            cell.Init_View(item);
            // An item with its own gsn is tracked by that number. Others have gsn 0 and are
            // tracked by tid, under a different badge type, so the two kinds of number can't be
            // mixed up.
            const Dots badge = item.gsn ? Dots::GuildStorageEquip : Dots::GuildStorageItem;
            const uint64_t serial = item.gsn ? item.gsn : item.tid;
            cell.SetSelect(selected && selected->SameCheck(item), eSelectTextType::OnlySelectAndNotText);
            cell.OnClick(ui::Sound::Item, [this, item, badge, serial] {
                // The selection is a copy of the item and not a cell number, so it can be found
                // again with SameCheck after the order has changed. The frame is set only while a
                // cell is being filled, hence the RefreshCells both here and when the window
                // closes.
                selected = item;
                UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = item,
                                                           .opener = OpenInfoPanelType::GuildStorage,
                                                           .position = PanelOpenPosition::RIGHT_SUB,
                                                           .closed = {Life(), [this] {
                                                                          selected.reset();
                                                                          cells.RefreshCells();
                                                                      }}});
                LookedAt(badge, serial);
                cells.RefreshCells();
            });
            UIMgr::CreateReddotObject(&cell, {badge}, {serial});
        },
        false);
}

void GuildStoragePage::BuySlots() {
    // Does nothing without the authority or once all slots are open. The second test also keeps
    // the unsigned subtraction below at 1 or more: 90 open of 100 lets the popup go up to 10.
    if (!GetAuthority(May::GuildStorageAddSlot) || OpenSlotCnt() >= GuildStorageMaxSlotCnt()) return;
    // The cost is compared with what the guild storage holds, not with the member's own things. It
    // is passed as a function, so the amount is read when the popup asks for it.
    if (auto popup = UIMgr::OpenPanel<UICountSetPopup>())
        popup->Init(GetLocaleByTid("GuildUI_057"),
                    {.maxCnt = GuildStorageMaxSlotCnt() - OpenSlotCnt(),
                     .costItemTid = GuildStorageSlotUnlockCostItemTid(),
                     .EACost = GuildStorageSlotUnlockEACost(),
                     .haveCntFuc =
                         [] { return NetData::GetGuildStorageStackableItemCnt(GuildStorageSlotUnlockCostItemTid()); }},
                    {Life(), [](uint64_t count) {
                         // The answer is tied to the GameCoreManager instance instead of this
                         // page, so a refusal still brings the lists up to date after the page is
                         // gone.
                         MClient::OnReqGuildStorageAddSlot(uint32_t(count),
                                                           {GameCoreManager::instance(), GuildSales::OrAskAnew});
                     }});
}

// ---- sales

void GuildStoragePage::ShowSales() {
    ShowRows(GetValidGuildStorageSellInfoList(), [](const NetData::GuildStorageSellData& sale, GuildStorageRow& row) {
        row.Show(ItemOf(sale), TimeLeft(EndOf(sale)));
        // The lower bound of 1 keeps a count of 0 from dividing by zero. A price of 1000 for 3
        // pieces gives 333.3333 each, with at most four decimals; a single piece shows just its
        // price.
        const double each = double(sale.PurchasePrice) / double(std::max<uint64_t>(1, sale.ItemCnt));
        row.ShowPrice(sale.PurchaseItemId, sale.ItemCnt > 1
                                               ? GetLocaleFormatByTid("GuildUI_PriceEach", MoneyOf(sale.PurchasePrice),
                                                                      Format("{0:#,0.####}", each))
                                               : MoneyOf(sale.PurchasePrice));
        // Tells by colour whether the member's own stock of the currency covers the price. It must
        // follow ShowPrice, which sets the colour back to 0.
        row.asideText.OnColorChanger(NetData::GetStackableItemCount(sale.PurchaseItemId) >= sale.PurchasePrice);
        const uint64_t gsn = sale.GuildStorageSellGsn;
        SetWindow(row.item, ItemOf(sale), OpenInfoPanelType::GuildStorageAcquire, Dots::GuildStorageSellInfo, gsn);
        // Only the sale's number goes into the handler, since the record is passed by reference
        // for the filling alone. Offer serves both buying and withdrawing, so the button is on for
        // everybody.
        row.SetButton("CommonUI_0101", true, [gsn] {
            LookedAt(Dots::GuildStorageSellInfo, gsn);
            GuildSales::Offer(gsn);
        });
    });
}

void GuildStoragePage::ShowToSettle() {
    const auto sales = GetValidGuildStorageAddfareInfoList();
    uint64_t total = 0;
    // The commission is taken off sale by sale, as in the rows below, so that the total matches
    // their sum. If CommissionOf gives 50 for a price of 1000 and 25 for 500, the total is 1425.
    for (const auto& sale : sales) total += sale->PurchasePrice - CommissionOf(sale->PurchasePrice);
    totalValue.Set(MoneyOf(total));
    allBtn.SetKey("GuildUI_SettleAll");
    allBtn.SetInteractable(!sales.empty() && GetAuthority(May::GuildStorageSellAddfare));
    UIMgr::CreateReddotObject(&allBtn, {})->Init({Dots::GuildStorageCalcInfo}, {}, eCheckValueType::SubValue);
    ShowRows(sales, [](const NetData::GuildStorageSellData& sale, GuildStorageRow& row) {
        // The date of the sale and the time left come from the history record. If there is none,
        // the line below the name stays empty, while the price is still taken from the sale
        // itself.
        const auto* sold = NetData::GetGuildStorageSellHistoryInfo(sale.GuildStorageSellGsn);
        row.Show(ItemOf(sale),
                 sold ? Format("{0}   {1}", DateOf("CommonUI_0120", sold->ListRegDT), TimeLeft(EndOf(*sold))) : "");
        row.ShowBuyer(sale.GuildStorageSellGsn);
        row.ShowPrice(
            sale.PurchaseItemId,
            GetLocaleFormatByTid("GuildUI_SoldFor", MoneyOf(sale.PurchasePrice - CommissionOf(sale.PurchasePrice)),
                                 MoneyOf(sale.PurchasePrice)));
        SetWindow(row.item, ItemOf(sale), OpenInfoPanelType::GuildStorageCalculate, Dots::GuildStorageCalcInfo,
                  sale.GuildStorageSellGsn);
    });
}

void GuildStoragePage::ShowSettled() {
    auto records = NetData::GetGuildStorageAddfareInfos();
    // The latest settlement comes first; equal times keep the order in which they came.
    std::ranges::stable_sort(records, std::greater(), [](const auto& record) { return int64_t(record->ListRegDT); });
    ShowRows(std::move(records), [](const NetData::GuildStorageAddfareData& record, GuildStorageRow& row) {
        row.Show(ItemOf(record), DateOf("GuildUI_CollectedOn", record.ListRegDT));
        row.ShowBuyer(record.GuildStorageSellGsn);
        // What was collected is read from the record, not worked out again with CommissionOf as
        // for sales still to settle.
        row.ShowPrice(record.PurchaseItemId, GetLocaleFormatByTid("GuildUI_SoldFor", MoneyOf(record.AddfarePrice),
                                                                  MoneyOf(record.PurchasePrice)));
        SetWindow(row.item, ItemOf(record), OpenInfoPanelType::GuildStorageCalculate, Dots::GuildStorageCalcHistoryInfo,
                  record.GuildStorageSellGsn);
    });
}

// ---- what raids brought

void GuildStoragePage::ShowDrops() {
    auto drops = GetValidGuildStorageAcquireInfoList();
    std::ranges::stable_sort(drops, std::greater(), [](const auto& drop) { return int64_t(drop->AcquireRegDT); });
    // Read once, so the button for all and the button in each row follow the same answer.
    const bool mayTake = GetAuthority(May::GuildStorageReceive);
    allBtn.SetKey("CommonUI_0109");
    allBtn.SetInteractable(!drops.empty() && mayTake);
    UIMgr::CreateReddotObject(&allBtn, {Dots::GuildStorageAcquireInfo});
    ShowRows(std::move(drops), [this, mayTake](const NetData::GuildStorageAcquireData& drop, GuildStorageRow& row) {
        row.Show(ItemOf(drop), Format("{0}   {1}   {2}", MonsterName(drop.DropMonsterId), DateOf(drop.AcquireRegDT),
                                      TimeLeft(EndOf(drop))));
        const uint64_t gsn = drop.GuildStorageAcquireGsn;
        SetWindow(row.item, ItemOf(drop), OpenInfoPanelType::GuildStorageAcquire, Dots::GuildStorageAcquireInfo, gsn);
        row.SetButton("CommonUI_0108", mayTake, [this, gsn] {
            asking.Run([gsn] { return MClient::OnReqGuildStorageAcquireReceive(gsn); },
                       [](const auto& reply) {
                           // A refusal may mean that somebody else was faster, so all the lists
                           // are fetched again. A success asks for the history, from which the tab
                           // of received loot is drawn.
                           GuildSales::OrAskAnew(reply);
                           if (reply) MClient::OnReqGuildStorageAcquireHistoryList();
                       });
        });
    });
}

// A line a fight, with all that it left.
void GuildStoragePage::ShowReceived() {
    // Groups the records by the number of their fight, in the order in which each fight first
    // turns up. Numbers 7, 7, 9, 7 become two lines, the first with three things and the second
    // with one. A group is created together with its first record, so loot[0] exists here and in
    // GuildFightRow::Show.
    std::vector<RecordList<NetData::GuildStorageAcquireHistoryData>> all;
    for (const auto& record : GetValidGuildStorageAcquireHistoryInfoList()) {
        const auto known = std::ranges::find_if(
            all, [&](const auto& loot) { return loot[0]->MonsterContributionGsn == record->MonsterContributionGsn; });
        if (known == all.end())
            all.push_back({record});
        else
            known->push_back(record);
    }
    emptyText.SetActive(all.empty());
    // Taken before the list is moved into the callback, for the same reason as in ShowRows.
    const int count = int(all.size());
    fights.SetScrollItems(
        count, [all = std::move(all)](int at, GuildFightRow& row) { row.Show(all[size_t(at)]); }, false);
}
