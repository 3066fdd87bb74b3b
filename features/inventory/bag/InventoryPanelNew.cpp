/*
 * Shows the bag as tabs over a scrolled grid and keeps it in step with item events. AwakeInit
 * wires the buttons and events, then LateInit takes the view to open with, builds the tabs and
 * enters the first through MainMenuTabClk. A change of tab or filter alters the panel's state and
 * calls UpdateData, which asks for the items passing FilterOf and lets ShowCell fill the cells
 * from them. Single changes go through ItemChanged instead, which patches the same list. Since
 * cells are filled by index, the item list, the open slots and the scroll must agree whenever a
 * cell is drawn.
 */
#include "features/inventory/bag/InventoryPanelNew.h"

#include <algorithm>
#include <utility>

#include "client/model/items/Inventory.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/items/ItemViews.h"
#include "client/model/items/Items.h"
#include "client/model/presets/QuickSlots.h"
#include "features/inventory/pieces/ComposablePieces.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Locale.h"
#include "platform/text/Format.h"
#include "rules/items/ItemLimits.h"
#include "startup/reconnect/Events.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/QuickSlotRoom.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "views/items/BagSlots.h"

using GameCoreGroupLowData::ConfigNumber;
using GameCoreGroupLowData::GetLocaleByTid;
using platform::Format;
using projectvosk_enum::eItemCategory;
using projectvosk_enum::eItemType;

static PanelFactory<InventoryPanelNew> factory;
// Asked for while the panel doesn't exist, the list is simply empty.
static platform::Bind listed{ports::ListedInBag, [] {
                                 const auto* bag =
                                     static_cast<InventoryPanelNew*>(UIMgr::GetPanel<InventoryPanelNew>());
                                 return bag ? bag->ListedInBag() : std::vector<InvenSlotData>();
                             }};

// Beside the name of each: what is in it, of what it can hold.
static constexpr const char* kMenus[] = {"CommonUI_0531", "CommonUI_0715", "CommonUI_0704"};

static ui::LayoutFile weightLayout{"UIWeightInfoPopup", R"(
    size      400x92
    topleft   0,4     titleText~text.caption 80x24
    topleft   84,4    weightText~text.value 300x24
    topleft   0,32    notiText~text.paragraph 400x56
)"};

// Takes percent, not a ratio: 90 and above is bad, 60 up to 90 a warning, less is good. So 75
// gives CommonUI_1388 in the warning colour. Text and colour test the same bounds separately, so a
// changed bound has to be changed in both.
void UIWeightInfoPopup::SetText(double percent) {
    const char* state = percent >= 90 ? "CommonUI_1387" : percent >= 60 ? "CommonUI_1388" : "CommonUI_1389";
    weightText.Set(Format("{0}{1}", GetLocaleByTid("CommonUI_1386"), GetLocaleByTid(state)));
    weightText.SetColor(percent >= 90 ? ui::colour::kBad : percent >= 60 ? ui::colour::kWarn : ui::colour::kGood);
}

InventoryPanelNew::InventoryPanelNew()
    : UIBasePanel({.form = Form::Window, .width = 440, .height = ui::kAboveQuickSlots, .dock = ui::Dock::Right}) {
    isLateInitializingClose = true;
}

void InventoryPanelNew::AwakeInit() {
    UIBasePanel::AwakeInit();
    weightInfo.SetActive(false);
    normalSubMenu.SetSpread(false);
    weightBtn.OnClick(ui::Sound::Press, [this] {
        weightInfo.SetActive(!weightInfo.IsSwitchedOn());
        ShowCounts();
    });
    decompositionBtn.OnClick(ui::Sound::Press, [this] { OnDecomposition(); });
    deleteBtn.OnClick(ui::Sound::Press, [this] {
        if (view.menu == eInvenMenuType::Rune)
            UIMgr::OpenPanel<RuneDeletePanel>();
        else
            UIMgr::OpenPanel<ItemDeletePanelNew>();
    });
    rangeBtn.OnClick(ui::Sound::Press, [this] {
        // The new order is made for the open tab alone. An item put first by SetItemFirstSort has
        // to be forgotten too, or UpdateData would move it to the front of the new order again.
        NetData::InventorySortDataSet::NewSort(view.menu);
        view.firstTid = 0;
        UpdateData();
    });
    lumpComposeBtn.OnClick(ui::Sound::Press, [] {
        // Gathered at the moment of the press, so the popup gets the pieces that can be composed
        // now, and an empty list is refused before it opens.
        std::vector<InvenSlotData> pieces = ComposablePieces();
        if (pieces.empty()) return UIMgr::Refuse("CommonUI_1404");
        UIMgr::OpenPanel<UIPeaceComposePopup>(std::move(pieces));
    });
    UIMgr::CreateReddotObject(&lumpComposeBtn, {eReddotContentsType::InventoryPieceCompose});
    ui::MarkForTutorial(decompositionBtn, {.tag = "inventorypanel_btndecomposition"});

    // The event brings gsn before tid, ItemChanged takes them the other way round. The next two
    // pass 0 for the number they don't know: without a gsn a stack is meant, with one the tid
    // isn't needed to find the item in the list.
    Listen(events::EquipmentUpdate, [this](uint64_t gsn, uint32_t tid) { ItemChanged(tid, gsn); });
    Listen(events::ItemUpdate, [this](uint32_t tid) { ItemChanged(tid, 0); });
    Listen(events::UniqueItemUpdate, [this](uint64_t gsn) { ItemChanged(0, gsn); });
    // Here just the numbers are renewed; the cells are left to the item events above.
    Listen(NetData::InventoryChangeEvent, [this] { ShowCounts(); });
    Listen(events::ItemDisassemble, [this] { UpdateData(); });
    Listen(events::ItemDelete, [this] { UpdateData(); });
    Listen(events::ReConnectionSuccess, [this] { UpdateData(); });
    Listen(events::QuickSlotRegistUpdate, [this] {
        DropChoice();
        scroll.Refresh();
    });
    Listen(events::ShowFirstForTutorial, [this](uint64_t tid) { SetItemFirstSort(uint32_t(tid)); });
    Listen(events::ReleaseBagSelect, [this] { ReleaseSelect(); });
    // Each event replaces the whole selection, so the sender has to pass everything taken so far
    // and not just the latest item.
    Listen(events::BagSelection, [this](const std::vector<InvenSlotData>& chosen) {
        selection = chosen;
        selected.reset();  // from now on what was taken is marked
        scroll.Refresh();
    });
}

// Starts from a clean state on each call: neither a choice nor a sub tab of an earlier opening
// survives. The filters are set up before the main tab, because entering that already reads them
// through FilterOf.
void InventoryPanelNew::LateInit(BagView to) {
    view = std::move(to);
    selected.reset();
    selection.clear();
    sortType = runeSlot = 0;
    // Captures the panel pointer alone and is itself copied into the callbacks below, which
    // outlive this call. The list is renewed first and then scrolled, so the start shown is that
    // of the new list.
    const auto showFromStart = [this] {
        UpdateData();
        scroll.ScrollToStart();
    };
    runeSetFilter.Init([showFromStart](uint32_t) { showFromStart(); });
    // The Index of a tab isn't its place in the row: the third tab carries 4 and the fourth 2.
    normalSubMenu.OnInit(
        {{.TabName = std::string(GetLocaleByTid("CommonUI_0085"))},
         {.TabName = std::string(GetLocaleByTid("CommonUI_0086")), .Index = 1},
         {.TabName = std::string(GetLocaleByTid("ContentsMenu_128")), .Index = 4, .contentsType = eContentsType::Crest},
         {.TabName = std::string(GetLocaleByTid("ShopSCName_006")), .Index = 2},
         {.TabName = std::string(GetLocaleByTid("CommonUI_0088")), .Index = 3}},
        [this, showFromStart](int type) {
            // Stores the new type and compares the old one in a single step. With 1 in force, a
            // press giving 4 stores 4, finds 1 and goes on; a second press giving 4 finds 4 and
            // stops. The store has to precede the update, since FilterOf reads it there.
            if (std::exchange(sortType, uint8_t(type)) == type) return;
            DropChoice();
            showFromStart();
        });
    // Seven entries: the general one at place 0, then 1 to 6, so place and slot number agree.
    // runeSlot 0 therefore belongs to the general one.
    std::vector<std::string> runeSlots{std::string(GetLocaleByTid("CommonUI_0085"))};
    for (int slot = 1; slot <= 6; ++slot) runeSlots.push_back(std::to_string(slot));
    runeSubMenu.OnInit(UIDynamicTab::CreateDynamicTapInfoList(runeSlots), [this, showFromStart](int slot) {
        if (std::exchange(runeSlot, uint8_t(slot)) != slot) showFromStart();
    });
    std::vector<Record_DyanmicTabInfo> menus;
    // Indexed by the value of the menu, like kMenus and the counts in ShowCounts. A menu added or
    // moved in the enum needs all three arrays changed alike.
    constexpr eContentsType kContents[] = {eContentsType::None, eContentsType::RuneEquip, eContentsType(250)};
    for (const eInvenMenuType menu : Menus())
        menus.push_back({.TabName = std::string(GetLocaleByTid(kMenus[int(menu)])),
                         .Index = int(menu),
                         .contentsType = kContents[int(menu)]});
    mainTab.OnInitNonFirstSelect(std::move(menus), [this](int menu) { MainMenuTabClk(eInvenMenuType(menu)); });
    // Beside a shop or storage Menus may leave out runes and does leave out pieces, hence the test
    // before either tab is marked.
    if (ui::Button* runes = mainTab.GetDynamicItemByIndex(int(eInvenMenuType::Rune)))
        ui::MarkForTutorial(*runes, {.button = "InvenPanel_Btn_TapRune", .tag = "inventorypanel_taprune"});
    if (ui::Button* pieces = mainTab.GetDynamicItemByIndex(int(eInvenMenuType::Piece))) {
        ui::MarkForTutorial(*pieces, {.button = "InvenPanel_Btn_TapPiece", .tag = "inventorypanel_tappiece"});
        UIMgr::CreateReddotObject(pieces, {eReddotContentsType::InventoryPieceCompose});
    }
    // MainMenuTabClk ignores the tab that is already open, so the wanted one is taken out of the
    // view and replaced by a value no tab has. If enabling the tab image has already led to the
    // click, view.menu equals first again and the call below is skipped; otherwise it does the
    // work. Either way the tab is entered once.
    const eInvenMenuType first = std::exchange(view.menu, eInvenMenuType(-1));
    mainTab.OnTabImageEnable(int(first));
    if (view.menu != first) MainMenuTabClk(first);
}

// The new menu is stored before anything else, because the filter, the slot count and the captions
// are all worked out from view.menu. A press on the open tab changes nothing, not even the scroll
// position.
void InventoryPanelNew::MainMenuTabClk(eInvenMenuType menu) {
    if (std::exchange(view.menu, menu) == menu) return;
    DropChoice();
    weightInfo.SetActive(false);
    runeSetFilter.ShowList(false);
    const bool isRune = menu == eInvenMenuType::Rune, isPiece = menu == eInvenMenuType::Piece;
    normalSubMenu.SetActive(menu == eInvenMenuType::Normal);
    runeSubMenu.SetActive(isRune);
    runeSetFilter.SetActive(isRune);
    lumpComposeBtn.SetActive(isPiece && IsOwnMode());
    // Weighing, dismantling and deleting belong to the player's own view; beside a shop or storage
    // these buttons are hidden.
    for (ui::Button* button : {&weightBtn, &decompositionBtn, &deleteBtn}) button->SetActive(IsOwnMode());
    UIMgr::CreateReddotObject(&decompositionBtn, {isRune ? eReddotContentsType::RuneDecompositionSetting
                                                         : eReddotContentsType::DecompositionSetting});
    UpdateData();
    scroll.ScrollToStart();
    // Listeners get pages counted from 1, so a menu value of 1 is sent as 2.
    constexpr uint32_t kFirstPage = 1;
    EventListner::TriggerEvent(events::ChangeInventoryTab, uint32_t(menu) + kFirstPage);
}

// Pieces are neither sold nor stored, and runes only where the configuration says so.
std::vector<eInvenMenuType> InventoryPanelNew::Menus() const {
    using enum eInvenMenuType;
    // Also reached when buying in a shop, as that mode isn't one to choose from the bag.
    if (!IsToChooseFrom()) return {Normal, Rune, Piece};
    const bool hasRunes =
        ConfigNumber(view.mode == eInvenOpenType::Shop ? config::RunesForSale : config::RunesInStorage) == 1;
    return hasRunes ? std::vector{Normal, Rune} : std::vector{Normal};
}

// Goes through the offered tabs, not just the open one. FilterOf still hands on the sub tab, rune
// slot and rune set in force, so this isn't necessarily the whole bag.
std::vector<InvenSlotData> InventoryPanelNew::ListedInBag() const {
    std::vector<InvenSlotData> all;
    for (const eInvenMenuType menu : Menus())
        if (menu != eInvenMenuType::Piece)
            for (InvenSlotData& item : ItemHelper::GetBagItems(FilterOf(menu))) all.push_back(std::move(item));
    return all;
}

bool InventoryPanelNew::IsTaken(const InvenSlotData& item) const {
    return std::ranges::any_of(selection, [&](const auto& one) { return one.SameCheck(item); });
}

// The menu is a parameter, so that tabs other than the open one can be asked for; the rest comes
// from the panel's state. Selling and storing add a test of their own and leave out what is worn,
// while the player's own view and buying include it.
BagFilter InventoryPanelNew::FilterOf(eInvenMenuType menu) const {
    return {.menu = menu,
            .sortType = sortType,
            .runeSlot = runeSlot,
            .runeSetFilter = runeSetFilter.FilterTid(),
            .possible = view.mode == eInvenOpenType::Shop      ? ItemHelper::IsForSale
                        : view.mode == eInvenOpenType::Storage ? ItemHelper::ReturnStoragePossible
                                                               : nullptr,
            .withWorn = IsOwnMode() || view.mode == eInvenOpenType::ShopBuy};
}

void InventoryPanelNew::Refresh() { UpdateData(); }

void InventoryPanelNew::UpdateData() {
    items = ItemHelper::GetBagItems(FilterOf(view.menu));
    // Of several runes one that isn't worn yet.
    const auto isFirst = [this](const InvenSlotData& item) {
        return item.tid == view.firstTid && !(item.item_type == eInvenItemType::Rune && IsInPreset(item));
    };
    // Moves the found item to the front and keeps the order of the others: A B C D with C wanted
    // becomes C A B D. Without a match nothing may be rotated, since first + 1 would lie beyond
    // the end.
    if (const auto first = std::ranges::find_if(items, isFirst); first != items.end())
        std::rotate(items.begin(), first, first + 1);
    // Set before the cells are filled, as ShowCell locks by it, and before ShowCounts, which would
    // otherwise see a difference and refresh the scroll a second time.
    openSlots = BagSlots::Of(view.menu).open;
    // The largest of the three, so locked slots are shown and items beyond the limit aren't cut
    // off: most 100, open 40 and 103 items make 103 cells.
    const int cells = std::max({BagSlots::Of(view.menu).most, openSlots, int(items.size())});
    scroll.SetScrollItems(
        cells, [this](int index, BagCell& cell) { ShowCell(index, cell); }, false);
    ShowCounts();
}

void InventoryPanelNew::ShowCounts() {
    const int open = BagSlots::Of(view.menu).open;
    if (std::exchange(openSlots, open) != open) scroll.Refresh();  // bought from another window
    const int counts[] = {NetData::GetNormalInvenSlotDataCount(), NetData::GetRuneInvenSlotDataCount(),
                          int(std::ranges::count_if(NetData::GetItemDatas(), [](const auto& item) {
                              // A piece counts once per kind, however many are held; kinds with a
                              // count of 0 are passed over.
                              return item->Cnt && ItemHelper::GetPieceNeed(item->Tid);
                          }))};
    // Captions are set by place in the row, counts and names are read by menu value. The places
    // fit because LateInit built the row from the same Menus().
    int tab = 0;
    for (const eInvenMenuType menu : Menus())
        mainTab.SetTabText(tab++, Format("{0} {1}/{2}", GetLocaleByTid(kMenus[int(menu)]), counts[int(menu)],
                                         BagSlots::Of(menu).open));
    weightInfo.SetText(NetData::InventoryWeightRatio() * 100);
}

void InventoryPanelNew::ShowCell(int index, BagCell& cell) {
    // Behind the items come free cells, then locked ones. With 30 items and 50 open slots, cells
    // 30 to 49 are empty and those from 50 on are locked; a press there offers to buy, except in
    // the mode for buying from a shop.
    if (index >= int(items.size())) {
        cell.Clear();
        cell.SetLock(index >= openSlots);
        if (index >= openSlots && (IsOwnMode() || IsToChooseFrom()))
            cell.OnClick(ui::Sound::Press, [this] { BagSlots::Buy(view.menu, {this, [this] { UpdateData(); }}); });
        return;
    }
    const InvenSlotData& item = items[size_t(index)];
    const auto chosen = std::ranges::find_if(selection, [&](const auto& one) { return one.SameCheck(item); });
    // Marked either by the player's own press or by the window beside the bag.
    const bool isChosen = (selected && selected->SameCheck(item)) || chosen != selection.end();
    const bool isCrest = eItemCategory(item.GetItemCategory()) == eItemCategory::ItemCategory_Crest;
    const bool isArtefact = eItemType(item.GetItemType()) == eItemType::ItemType_Artifact;
    const eSelectTextType text = !IsOwnMode() || isCrest ? eSelectTextType::OnlySelect
                                 : isArtefact            ? eSelectTextType::OnlySelectAndNotText
                                                         : eSelectTextType::Default;
    cell.Init(item, eInvenViewType::MyItem, isChosen, text);
    // Of a stack a part may be taken, so the amount taken is handed to the cell. An item with a
    // gsn is a single one and needs no number.
    if (chosen != selection.end() && !item.gsn) cell.AddMinusCnt(chosen->cnt);
    // The item is captured by value: ItemChanged may erase from or grow the list, and a reference
    // into it would then dangle.
    cell.OnClick([this, item] { OnClickSlot(item); });
    if (IsOwnMode() && view.menu == eInvenMenuType::Piece)
        UIMgr::CreateReddotObject(&cell, {eReddotContentsType::InventoryPieceCompose}, {item.tid});
}

// One thing came, changed or went: only its cell is filled again. What goes leaves its place to those behind it.
void InventoryPanelNew::ItemChanged(uint32_t tid, uint64_t gsn) {
    // A tid alone must not match an item with a gsn, or the change of a stack could overwrite a
    // single item of the same tid.
    const auto known = std::ranges::find_if(
        items, [=](const InvenSlotData& item) { return gsn ? item.gsn == gsn : item.tid == tid && !item.gsn; });
    const auto now = ItemHelper::GetBagItem(FilterOf(view.menu), tid, gsn);
    if (known != items.end() && now) {
        *known = *now;  // the cell follows by itself
    } else if (known != items.end()) {
        // Has to come before the erase, after which known no longer points to the item.
        if (selected && selected->SameCheck(*known)) DropChoice();
        items.erase(known);
        // All cells behind the gap now show another item, so one cell isn't enough.
        scroll.Refresh();
    } else if (now) {
        items.push_back(*now);
        // With 100 cells, the 101st item needs a new cell and the list is built anew. With 30
        // items before, just cell 30 is filled.
        if (int(items.size()) > scroll.Count()) return UpdateData();
        scroll.Refresh(int(items.size()) - 1);
    }
}

// The tid stays in the view, so later updates keep the item in front until the sort button clears
// it or LateInit brings another view.
void InventoryPanelNew::SetItemFirstSort(uint32_t tid) {
    view.firstTid = tid;
    UpdateData();
    scroll.ScrollToStart();
}

// Clears the panel's own choice and the quick slots' with it; what the shop or storage has taken
// stays marked.
void InventoryPanelNew::ReleaseSelect() {
    selected.reset();
    UIQuickSlotMgr::SetCurrentSelectItem({});
    scroll.Refresh();
}

void InventoryPanelNew::Close(float delayTime) {
    EventListner::TriggerEvent(events::InventoryPanelClose);
    UIBasePanel::Close(delayTime);
}

void InventoryPanelNew::OnPanelEnable() {
    UIBasePanel::OnPanelEnable();
    UIQuickSlotMgr::SetShowingPanel(UIQuickSlotMgr::eShowingPanel::Inventory);
}
void InventoryPanelNew::OnPanelDisable() {
    // Another panel may have put itself in this place meanwhile, and its entry must not be wiped.
    if (*UIQuickSlotMgr::ShowingPanel == UIQuickSlotMgr::eShowingPanel::Inventory)
        UIQuickSlotMgr::SetShowingPanel(UIQuickSlotMgr::eShowingPanel::None);
    UIBasePanel::OnPanelDisable();
}
