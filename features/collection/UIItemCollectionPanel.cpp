/*
 * Lists the collections by category, with filters for completion, stat and a searched item, and
 * sums up what the complete ones give. ShowTab chooses the category, ShowList applies the filters
 * and stores the ordered ids in shown, and Refresh draws tabs, totals and rows from those ids and
 * a fresh look at the owned pieces. Model events lead to Refresh alone, so rows keep their places
 * while their content changes. RegisterAll checks and asks first, then leaves the work to
 * Collections::RegisterAll.
 */
#include "features/collection/UIItemCollectionPanel.h"

#include <algorithm>

#include "client/model/collections/Collections.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/presets/Presets.h"
#include "client/reddot/Seen.h"
#include "client/settings/StoredSets.h"
#include "features/collection/CollectionPopups.h"
#include "features/collection/RegisterAll.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/table/Table.h"
#include "platform/text/Format.h"
#include "rules/items/StatSheet.h"
#include "rules/texts/StatTexts.h"
#include "ui/actions/QuestActions.h"
#include "ui/doors/Collection.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ReddotObject.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"
#include "views/search/UISearchPanel.h"

using namespace GameCoreGroupLowData;
using platform::Format;
using projectvosk_enum::eActorStat;
namespace Bookmarks = InGameHelper::ItemCollectionBookmarkDataSet;

static PanelFactory<UIItemCollectionPanel> factory;

// One text for each group, under the name of the panel and the group. The rows name the children,
// so a renamed child must be renamed here too. A list and its text for the empty case share one
// spot, because Refresh and ShowTotals show just one of the two.
static const ui::LayoutFile layouts[] = {{"UIItemCollectionPanel.contents", R"(
    fill      0,0     row 24  collections totals 330x0
)"},
                                         {"UIItemCollectionPanel.collections", R"(
    fill      0,0     column 10  filters listed footer
)"},
                                         {"UIItemCollectionPanel.listed", R"(
    fill      0,0     column 0  collectionScroll
    centre    0,0     collectionListEmpty~text.muted.centre 500x30
)"},
                                         {"UIItemCollectionPanel.filters", R"(
    size      0x36
    left      0,0     completeSort~choice 300x34
    left      312,0   statBtn~button.small 220x34
    left      540,0   searchBtn~button.small 200x34
    left      744,0   searchDeleteBtn~button.sign:close 32x34
)"},
                                         {"UIItemCollectionPanel.footer", R"(
    size      0x46
    centre    0,0     pages~none 260x40
    right     0,0     allRegistBtn~button.gold 180x44
)"},
                                         {"UIItemCollectionPanel.totals", R"(
    topleft   0,0     infoTitle~heading 290x34
    topright  0,0     helpBtn~button.sign:help 30x30
    topleft   0,42    completed~none 330x24
    topleft   0,70    collected~none 330x24
    topleft   0,104   combatPower~none 330x34
    topleft   0,150   collectionInfoScroll~none 330x380
    topleft   0,150   collectionInfoEmpty~text.paragraph 330x60
)"}};

// The order must be that of the keys given to completeSort, since ShowList casts the selected
// index to this type.
enum class Completion { All, No, Yes };

void UIItemCollectionPanel::AwakeInit() {
    BatchPanel::AwakeInit();
    helpBtn.OnClick(ui::Sound::Press, [] {
        if (auto help = UIMgr::OpenPanel<UIHelpPanel>())
            help->SetContentsText(GetLocaleByTid("CommonUI_1436"), GetLocaleByTid("CommonUI_1437"));
    });
    completeSort.SetKeys({"CommonUI_0085", "CommonUI_0533", "CommonUI_0534"}, [this](int) { ShowList(); });
    // The popup gets the present stat and hands the new one back through the bound function. The
    // list is then built anew, as Passes reads stat.
    statBtn.OnClick(ui::Sound::Select, [this] {
        UIMgr::OpenPanel<UIStatSortPopupPanel>(platform::Bound<void(eActorStat)>{this,
                                                                                 [this](eActorStat to) {
                                                                                     stat = to;
                                                                                     ShowList();
                                                                                 }},
                                               stat);
    });
    searchBtn.OnClick(ui::Sound::Select, [this] { Search(); });
    searchDeleteBtn.OnClick(ui::Sound::Erase, [this] { SearchItemAndSaveLog(0); });
    allRegistBtn.OnClick(ui::Sound::Select, [this] {
        // Collections that are over are included here; they count as None in the check of
        // RegisterAll and are skipped during the run.
        std::vector<uint32_t> all;
        for (const auto& category : GetDicItemCollectionSlotData())
            for (const auto& collection : category) all.push_back(collection->tid);
        RegisterAll(std::move(all));
    });
    ui::MarkForTutorial(categoryTab, {.tag = "collectionpanel_categories"});
    ui::MarkForTutorial(collectionScroll, {.tag = "collectionpanel_collectionlist"});
    ui::MarkForTutorial(totals, {.tag = "collectionpanel_collectioninfo"});
    // Only Refresh follows these events, not ShowList. A collection completed while the filter
    // hides complete ones therefore stays visible until the list is built again.
    RefreshOn(events::EquipmentUpdate, events::PresetEvent, events::ItemCollectionUpdate);
}

void UIItemCollectionPanel::LateInit(uint32_t item) {
    UIQuestHelper::ActivateCurrentQuestPossible(
        projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_UIOpenCollection);
    // Both filters are cleared before ShowTab, which already lists by them. An item passed in then
    // starts a search, and that may move to another tab.
    searched = 0;
    stat = {};
    ShowTab(0);
    if (item) SearchItemAndSaveLog(item);
}

void UIItemCollectionPanel::OnPanelDisable() {
    // The windows that belong to this list don't stay behind without it.
    UIMgr::Close<SourceInfoPanel>();
    UIMgr::Close<UIItemCollectionRegisterPopup>();
    UIMgr::Close<UIItemCollectionItemInfo>();
    BatchPanel::OnPanelDisable();
}

// ---- what is listed

// The last tab has the bookmarks.
std::vector<UIItemCollectionPanel::Collection> UIItemCollectionPanel::OfTab(int of) const {
    // A list of its own, so the removal below leaves the shared category untouched. With five
    // categories, 0 to 4 are theirs and 5 means the bookmarks. A bookmark whose collection no
    // longer exists is passed over.
    std::vector<Collection> all;
    const auto& categories = GetDicItemCollectionSlotData();
    if (of < int(categories.size()))
        all = categories[size_t(of)];
    else
        for (const uint32_t tid : Bookmarks::GetDataList())
            if (auto collection = GetItemCollectionSlotDataByTid(tid)) all.push_back(std::move(collection));
    std::erase_if(all, [](const Collection& collection) { return collection->IsOver(); });
    return all;
}

// Both filters must let the collection through. A searched item of 0 and the default stat each
// mean no filter, and for a stat one matching option is enough.
bool UIItemCollectionPanel::Passes(const ItemCollectionSlotData& collection) const {
    if (searched && !std::ranges::count(collection.listItemTID, searched)) return false;
    return stat == eActorStat() || std::ranges::any_of(collection.collectionOptionList, [this](const auto* option) {
               return option->StatType == uint32_t(stat);
           });
}

void UIItemCollectionPanel::ShowTab(int to) {
    UIMgr::Close<UIItemCollectionItemInfo>();
    tab = to;
    // Set silently, so that its handler doesn't build the list a second time.
    completeSort.SelectSilent(0);
    ShowList();
}

void UIItemCollectionPanel::ShowList() {
    // StateOf needs to know what is owned now, and this runs before Refresh renews it.
    pieces.emplace();
    const auto completion = Completion(completeSort.Selected());
    std::vector<std::pair<eCollectionState, uint32_t>> rows;
    for (const Collection& collection : OfTab(tab))
        if (Passes(*collection) &&
            (completion == Completion::All || collection->IsComplete() == (completion == Completion::Yes)))
            rows.emplace_back(pieces->StateOf(*collection), collection->tid);
    // Compares only the state, by its enum value, and keeps the former order among equals. States
    // 2, 1, 2 for the collections 10, 11, 12 give 11, 10, 12.
    std::ranges::stable_sort(rows, {}, &decltype(rows)::value_type::first);
    // Ids are kept instead of pointers and looked up at drawing time, because the collection
    // objects can be replaced.
    shown.clear();
    for (const auto& [state, tid] : rows) shown.push_back(tid);
    collectionScroll.ScrollToStart();
    Refresh();
}

void UIItemCollectionPanel::SelectedBookmark(uint32_t collection) {
    if (Bookmarks::CheckBookmarked(collection)) {
        Bookmarks::RemoveTid(collection);
        // On the bookmark tab the row has to go at once, as Refresh doesn't filter again. In a
        // category it stays and only its mark changes.
        if (tab == int(GetDicItemCollectionSlotData().size())) std::erase(shown, collection);
    } else {
        Bookmarks::AddTid(collection);
    }
    Refresh();
}

// ---- searching

void UIItemCollectionPanel::Search() {
    using Data = UISearchPanel::SearchData;
    UISearchPanel::Question question{.emptyText = std::string(GetLocaleByTid("CommonUI_1438"))};
    constexpr uint32_t kGear = 1;
    // Only items of this sort type can be searched for. The recent ones are looked up by id, and
    // those without a row in the table are left out.
    for (const auto* row : gamedata::All<Item_InfoTable>())
        if (row->InventorySortType == kGear) question.all.push_back({row->TID, std::string(row->ItemName)});
    for (const uint32_t tid : *NetData::itemRecentSearchTidList)
        if (const Item_InfoTable* row = GetItemInfoByTid(tid))
            question.recent.push_back({tid, std::string(row->ItemName)});
    question.found = {this, [this](const Data& found) { SearchItemAndSaveLog(found.ItemTid); }};
    if (auto search = UIMgr::OpenPanel<UISearchPanel>()) search->InitPanel(std::move(question));
}

// It leads to the category of the first collection that isn't complete; when all are, to that of the last.
void UIItemCollectionPanel::SearchItemAndSaveLog(uint32_t item) {
    // 0 and unknown items end the search. The tab then stays as it is, and the list is built
    // without the item filter.
    searched = GetItemInfoByTid(item) ? item : 0;
    if (!searched) return ShowList();
    auto& recent = *NetData::itemRecentSearchTidList;
    const bool isKnown = std::erase(recent, item);
    recent.insert(isKnown ? recent.begin() : recent.end(), item);
    // Replaced only as long as the one found so far is complete: with A and B complete and C and D
    // not, it ends at C. Passes applies the chosen stat too, so collections without it don't
    // count.
    const ItemCollectionSlotData* found = nullptr;
    for (const auto& category : GetDicItemCollectionSlotData())
        for (const Collection& collection : category)
            if (Passes(*collection) && !collection->IsOver() && (!found || found->IsComplete()))
                found = collection.get();
    // Without a match the present tab stays and its list is filtered by the item all the same.
    // ShowTab also sets the completion filter back, which could otherwise hide the collection
    // found.
    ShowTab(found ? found->tapIdx : tab);
}

// ---- what is shown

void UIItemCollectionPanel::Refresh() {
    // Must come first: the tabs and the rows below both read it.
    pieces.emplace();
    ShowTabs();
    ShowTotals();
    // Null when nothing is searched for, which brings back the general label and hides the button
    // for clearing.
    const Item_InfoTable* item = GetItemInfoByTid(searched);
    searchBtn.Set(GetLocaleByTid(item ? std::string_view(item->ItemName) : "CommonUI_0535"));
    searchDeleteBtn.SetActive(item);
    statBtn.Set(stat == eActorStat()
                    ? Format("{0}: {1}", GetLocaleByTid("CommonUI_0486"), GetLocaleByTid("CommonUI_0085"))
                    : std::string(ItemHelper::ConvertStatTypeToStatName(uint32_t(stat))));
    collectionListEmpty.SetActive(shown.empty());
    collectionScroll.SetActive(!shown.empty());
    // Captures only this and reads the members, so a row can also be filled after this method has
    // returned.
    collectionScroll.Fill(int(shown.size()), [this](int at, UIItemCollectionSlot& slot) {
        slot.SetSlot(GetItemCollectionSlotDataByTid(shown[size_t(at)]), *pieces);
    });
    pages.Update();
}

void UIItemCollectionPanel::ShowTabs() {
    const int bookmarks = int(GetDicItemCollectionSlotData().size());
    std::vector<std::string> names;
    std::vector<bool> hasFitting;
    // Runs to bookmarks inclusive, since that index is the last tab.
    for (int at = 0; at <= bookmarks; ++at) {
        const auto of = OfTab(at);
        // A category takes its name from its first collection, so it must have at least one.
        const std::string_view name =
            at == bookmarks ? "CommonUI_1477"
                            : GetItemCollectionCategoryNameByTid(GetDicItemCollectionSlotData()[size_t(at)][0]->tid);
        // Counts what OfTab leaves, regardless of the filters: 14 collections of which 2 are over
        // show as 12.
        names.push_back(Format("{0} ({1})", GetLocaleByTid(name), of.size()));
        hasFitting.push_back(std::ranges::any_of(
            of, [this](const Collection& each) { return pieces->StateOf(*each) == eCollectionState::CanRegist; }));
    }
    categoryTab.SetNames(names, [this](int to) { ShowTab(to); });
    categoryTab.SelectSilent(tab);
    // Comes after SetNames, as the badges are attached to the tabs it sets up. The others are
    // cleared because a tab may still carry the badge of an earlier refresh.
    for (int at = 0; at <= bookmarks; ++at)
        if (hasFitting[size_t(at)])
            UIMgr::CreateReddotObject(&categoryTab[at], {eReddotContentsType::ItemCollection});
        else
            UIMgr::ClearReddotObject(&categoryTab[at]);
}

// Places are counted for every collection that isn't over, but power and stats only for complete
// ones. One with 4 of 4 places and one with 1 of 4 give 1 of 2 complete and 5 of 8 collected, with
// the bonus of the first alone.
void UIItemCollectionPanel::ShowTotals() {
    size_t complete = 0, all = 0, filled = 0, places = 0;
    uint64_t power = 0;
    std::vector<EquipStatPair> stats;
    for (const auto& category : GetDicItemCollectionSlotData())
        for (const Collection& collection : category) {
            if (collection->IsOver()) continue;
            ++all;
            filled += size_t(collection->registerAmount);
            places += size_t(collection->totalAmount);
            if (!collection->IsComplete()) continue;
            ++complete;
            power += uint64_t(collection->collectionCombatPower);
            for (const auto* option : collection->collectionOptionList)
                ItemHelper::AddStat(stats, {option->StatType, option->FixValue.Get(0)});
        }
    completed.Show(complete, all);
    collected.Show(filled, places);
    collectionInfoEmpty.SetActive(stats.empty());
    collectionInfoScroll.SetActive(!stats.empty());
    if (stats.empty())
        combatPower.Clear();
    else
        combatPower.Init(power, true, true);
    // Taken beforehand, because the order in which arguments are evaluated isn't fixed and the
    // move in the next call could empty the vector first. The lambda then owns the stats, so lines
    // can be filled later.
    const int lines = int(stats.size());
    collectionInfoScroll.Fill(lines, [stats = std::move(stats)](int at, UINameValuePairSlot& line) {
        const EquipStatPair& total = stats[size_t(at)];
        line.SetData(ItemHelper::ConvertStatTypeToStatName(total.statType),
                     ItemHelper::GetStatPointTypeLocale(total.statType, total.statValue));
    });
}

// ---- registering all

void UIItemCollectionPanel::RegisterAll(std::vector<uint32_t> of) {
    // Static, so all openings of the panel share it and the lambda below can use it without
    // capturing it.
    static SeenToday asked{"checkboxPopupShowAllRegistLastDt"};
    if (RefuseWhileBusy()) return;
    // Looked up afresh instead of using pieces, which dates from the last refresh.
    const CollectionPieces now;
    const auto stateOf = [&](uint32_t tid) {
        const auto collection = GetItemCollectionSlotDataByTid(tid);
        // Missing and expired collections count as None, so they can't start a run.
        return collection && !collection->IsOver() ? now.StateOf(*collection) : eCollectionState::None;
    };
    if (!std::ranges::count(of, eCollectionState::CanRegist, stateOf)) {
        // The message for a complete collection is given only if exactly one was asked for. A
        // longer list gets the general one, even if all in it are complete.
        const bool isComplete = of.size() == 1 && stateOf(of[0]) == eCollectionState::Complete;
        return UIMgr::Refuse(isComplete ? "CommonUI_1429" : said::NothingToAdd);
    }
    // Once the player has ticked the box, the run starts without the question for as long as
    // IsSeen holds.
    if (asked.IsSeen()) return RunToTheEnd(Collections::RegisterAll(std::move(of)));
    UIPopUp::SetCheckBoxPopup(GetLocaleByTid("CommonUI_1431"), GetLocaleByTid("CommonUI_1432"),
                              {this, [this, of = std::move(of)](bool isNotToAskAgain) {
                                   // Remembered only on confirmation, when the box was ticked.
                                   if (isNotToAskAgain) asked.Look();
                                   // The list was moved into the closure because this method ends
                                   // before the player answers. A lambda that isn't mutable holds
                                   // it as const, so the run gets a copy.
                                   RunToTheEnd(Collections::RegisterAll(of));
                               }});
}
