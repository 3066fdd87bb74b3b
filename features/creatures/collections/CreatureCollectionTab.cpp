/*
 * Shows the collections with filters by grade, completion, stat and searched id, next to a summary
 * of what the account has completed. The controls store their choice in a field or in their own
 * selection and end in Filter or Refresh, where IsWanted decides row by row what goes to the list.
 * Enter resets the fields before it sets up the grade tabs. A search goes through a separate
 * panel, which reports an id back to SearchFor; that id may be a creature's or a collection's, and
 * Refresh works out which.
 */
#include "features/creatures/collections/CreatureCollectionTab.h"

#include <algorithm>

#include "client/reddot/ReddotMgr.h"
#include "features/creatures/panel/CreaturePanel.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/Skill_AbilityOptionTable.h"
#include "gamedata/rows/Skill_AbilityTable.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "rules/items/ItemTexts.h"
#include "rules/texts/StatTexts.h"
#include "ui/doors/Inventory.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;
using platform::Format;

static constexpr char kLayout[] = R"(
    size      1230x0
    topleft   0,0    gradeTab~tabs.small 870x36
    topleft   0,46   completeType~choice 300x34
    topleft   312,46 statSortBtn~button.small 150x34
    topleft   468,46 searchBtn~button.small 136x34
    topleft   608,46 searchDeleteBtn~button.sign:close 32x34
    fill      0,92,360,44  column 0  collectionList~none
    bottomleft 305,0 pages~none 260x40
    topright  0,0    infoTitle~heading 330x34
    topright  0,0    infoBtn~button.sign:help 30x30
    topright  0,42   completed~none 330x24
    topright  0,70   collected~none 330x24
    topright  0,108  statTitle~heading 330x34
    fill      900,150,0,0  column 0  statList~none
    topright  0,150  emptyStatText~text.paragraph 330x60
)";
static const ui::LayoutFile petLayout{"UIPetNewPanel.collectionTab", kLayout},
    polymorphLayout{"UIPolymorphNewPanel.collectionTab", kLayout};

// The order must match the keys given to completeType, since IsWanted casts the selected position
// to this type: 0 is All, 1 is No, 2 is Yes.
enum class Complete { All, No, Yes };

template <class Kind>
CreatureCollectionTab<Kind>::CreatureCollectionTab(CreaturePanel<Kind>& panel, const char* name)
    : CreatureContent<Kind>(panel, name) {
    completeType.SetKeys({"CommonUI_0532", "CommonUI_0533", "CommonUI_0534"}, [this](int) { Filter(); });
    statSortBtn.OnClick(ui::Sound::Select, [this] {
        UIMgr::OpenPanel<UIStatSortPopupPanel>(platform::Bound<void(eActorStat)>{&this->panel,
                                                                                 [this](eActorStat to) {
                                                                                     // Stored before Filter() runs, because Refresh()
                                                                                     // reads stat for both the rows and the caption of
                                                                                     // the button.
                                                                                     stat = to;
                                                                                     ForgetCompletion();
                                                                                     Filter();
                                                                                 }},
                                               stat);
    });
    searchBtn.OnClick(ui::Sound::Select, [this] { Search(); });
    // 0 stands for no search.
    searchDeleteBtn.OnClick(ui::Sound::Close, [this] { SearchFor(0); });
    pages.OnTurn([this](int by) {
        // Keeps the target within the pages there are: with five pages, a step of 1 from page 4
        // gives 5 and is cut back to 4. It is worked out first, before Refresh rebuilds the list.
        const int to = std::clamp(pages.Page() + by, 0, pages.Count() - 1);
        ForgetCompletion();
        // FoldAll just empties the set of open ids, so Refresh has to follow to redraw the rows
        // closed. Then the list scrolls to the first row of the page: page 2 at 8 rows a page
        // would start at row 16.
        collectionList.FoldAll();
        Refresh();
        collectionList.ScrollTo(to * pages.perPage);
        pages.Update();
    });
    infoBtn.OnClick(ui::Sound::Press, [] { UIMgr::OpenPanel<UIPotentHelpPopup>(Tables::cardType); });
}

template <class Kind>
void CreatureCollectionTab<Kind>::Enter() {
    // The value 0 in grade and searched, and the default in stat, mean that the filter is off.
    // They are set before InitGrades because the tabs' callback leads to Refresh, which reads
    // them.
    grade = 0;
    stat = {};
    searched = 0;
    ForgetCompletion();
    InitGrades();
}

// All, then the highest first. A badge leads to what was completed.
template <class Kind>
void CreatureCollectionTab<Kind>::InitGrades() {
    constexpr auto badge = View::badges[int(CreatureContentType::Collection)];
    constexpr int kHighest = 6;
    // The map is ordered by greater, so walking it gives the highest grade first. A grade without
    // collections never gets a key and so has no tab.
    std::map<int, std::vector<uint64_t>, std::greater<>> grades;
    for (const Collection* row : gamedata::All<Collection>())
        if (row->Grade > 0 && row->Grade <= kHighest) grades[row->Grade].push_back(row->TID);
    std::vector<Record_DyanmicTabInfo> tabs{{.TabName = std::string(GetLocaleByTid("CommonUI_0085"))}};
    // Runs parallel to tabs: the first entry belongs to the tab for all grades, and the loop adds
    // one to both lists at a time. With collections of grades 6 and 4 there are three tabs and
    // three lists.
    std::vector<std::vector<uint64_t>> values{{0}};
    for (auto& [of, collections] : grades) {
        tabs.push_back({.TabName = std::string(ItemHelper::GetGradeName(of)), .Index = of});
        values.push_back(std::move(collections));
    }
    gradeTab.OnInit(std::move(tabs), [this](int to) {
        grade = to;
        Filter();
    });
    // Repeats the same badge for each tab, so that the badges and the lists of ids have equal
    // length.
    gradeTab.InitRedDotObjects(std::vector(values.size(), std::vector{badge}), values);
}

template <class Kind>
void CreatureCollectionTab<Kind>::Filter() {
    // Open rows and the scroll position belong to the earlier selection, so both are dropped
    // before the new rows are drawn. Callers set their filter first.
    collectionList.FoldAll();
    collectionList.ScrollToStart();
    Refresh();
}

template <class Kind>
void CreatureCollectionTab<Kind>::Refresh() {
    const auto all = gamedata::All<Collection>();
    // A creature's collections, or the collection of that id.
    const bool searchesMember = std::ranges::any_of(
        all, [this](const Collection* row) { return std::ranges::count(row->*Tables::members, searched); });
    // Points into the table instead of copying rows. The order doesn't matter here, as the list
    // sorts them.
    std::vector<const Collection*> rows;
    for (const Collection* row : all)
        if (IsWanted(*row, searchesMember)) rows.push_back(row);
    collectionList.Show(std::move(rows));
    pages.Update();

    // The searched id is tried as a creature first and as a collection second; if neither is
    // found, the button shows its usual caption.
    const auto* creature = gamedata::Find<typename Kind::Info>(searched);
    const auto* collection = gamedata::Find<Collection>(searched);
    searchBtn.Set(GetLocaleByTid(creature     ? std::string_view(creature->Name)
                                 : collection ? std::string_view(collection->CollectionName)
                                              : "CommonUI_0535"));
    searchDeleteBtn.SetActive(searched);
    statSortBtn.Set(stat == eActorStat() ? GetLocaleByTid("CommonUI_0486")
                                         : ItemHelper::ConvertStatTypeToStatName(uint32_t(stat)));

    // Counts over the whole table, not over the filtered rows, so the summary stays the same when
    // a filter changes.
    completed.Show(std::ranges::count_if(
                       all, [](const Collection* row) { return std::ranges::count(Tables::Collections(), row->TID); }),
                   all.size());
    // Measured against the number of species, unlike the gauge of the book tab, which measures
    // against star grade rows.
    collected.Show(size_t(NetData::GetSummonBookInfosCntByTypeNEachTid(Tables::book)),
                   gamedata::All<typename Kind::Info>().size());
    auto lines = TextsOf(CreaturePower<Kind>::GetCollectionStats());
    statEmptyText.SetActive(lines.empty());
    ShowLines(statList, std::move(lines));
}

static bool Raises(uint32_t skillTid, uint32_t stat) {
    using namespace GameCoreGroupLowData;
    // Follows the ids from skill to abilities to options and stops at the first option with the
    // wanted stat. An id without a row, at whichever step, counts as no match, so unused entries
    // do no harm.
    const Skill_InfoTable* skill = GetSkillInfoByTid(skillTid);
    return skill && std::ranges::any_of(skill->CallAbility, [stat](uint32_t abilityTid) {
               const Skill_AbilityTable* ability = GetSkillAbilityByTid(abilityTid);
               return ability && std::ranges::any_of(ability->AbilityValue, [stat](uint32_t optionTid) {
                          const auto* option = GetSkillAbilityOptionByTid(optionTid);
                          return option && option->StatType == stat;
                      });
           });
}

template <class Kind>
bool CreatureCollectionTab<Kind>::IsWanted(const Collection& row, bool searchesMember) const {
    const bool isComplete = std::ranges::count(Tables::Collections(), row.TID);
    const auto type = Complete(completeType.Selected());
    // A row has to pass all the filters. Here All rejects nothing, Yes rejects incomplete rows and
    // No rejects complete ones.
    if ((type == Complete::Yes && !isComplete) || (type == Complete::No && isComplete)) return false;
    if (grade && row.Grade != grade) return false;
    // If the id is a member of some collection, the rows that contain it pass; otherwise just the
    // collection with that id does. Say 120 is a member of two collections: both pass this test,
    // and a grade filter may still have removed one.
    if (searched && !(searchesMember ? std::ranges::count(row.*Tables::members, searched) : row.TID == searched))
        return false;
    // Last, because Raises walks several tables and so runs just for rows that got through the
    // cheaper tests.
    return stat == eActorStat() || Raises(row.CollectionRewardOption, uint32_t(stat));
}

// ---- searching

template <class Kind>
void CreatureCollectionTab<Kind>::Search() {
    using Data = UISearchPanel::SearchData;
    // Creatures and collections go into one list, with nothing to mark which is which. The answer
    // is a bare id, which is why Refresh has to look it up in both tables.
    UISearchPanel::Question question{.emptyText = std::string(GetLocaleByTid("CommonUI_1563"))};
    for (const auto* row : gamedata::All<typename Kind::Info>())
        question.all.push_back({row->TID, std::string(row->Name)});
    for (const Collection* row : gamedata::All<Collection>())
        question.all.push_back({row->TID, std::string(row->CollectionName)});
    // Recent searches are kept as ids and turned into entries here, in their stored order. An id
    // that no longer matches an entry is left out.
    for (const uint32_t tid : **View::searched) {
        const auto found = std::ranges::find(question.all, tid, &Data::ItemTid);
        if (found != question.all.end()) question.recent.push_back(*found);
    }
    question.found = {&this->panel, [this](const Data& found) { SearchFor(found.ItemTid); }};
    // The panel may fail to open, in which case the question is dropped and the current search
    // stays. The move comes last, once the question is complete.
    if (auto search = UIMgr::OpenPanel<UISearchPanel>()) search->InitPanel(std::move(question));
}

template <class Kind>
void CreatureCollectionTab<Kind>::SearchFor(uint32_t tid) {
    // Serves both to start a search and, with 0, to end one. An ended search leaves the recent ids
    // alone.
    searched = tid;
    if (tid) {
        auto& recent = **View::searched;
        // Taking the id out before it is put back keeps it from being listed twice.
        const bool isKnown = std::erase(recent, tid);
        recent.insert(isKnown ? recent.begin() : recent.end(), tid);
    }
    ForgetCompletion();
    Filter();
}

template <class Kind>
void CreatureCollectionTab<Kind>::Leave() {
    // Clears this tab's badges as a whole and closes a member's window that may still be open from
    // the list.
    ReddotMgr::AllRemoveReddotContentsValue(View::badges[int(CreatureContentType::Collection)]);
    UIMgr::Close<typename View::InfoPopup>();
}

// Builds both kinds here, where the template's method bodies can be seen.
template class CreatureCollectionTab<creatures::Pets>;
template class CreatureCollectionTab<creatures::Polymorphs>;
