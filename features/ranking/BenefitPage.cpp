/*
 * Lists what each range of ranks brings, with one tab for each main category. Init gathers the
 * tabs from the reward rows, and selecting a tab calls Show, which filters the rows of that
 * category and passes them to the scroll list. The slots work on pointers and references to table
 * rows, so those rows must outlive the list's callbacks.
 */
#include "features/ranking/BenefitPage.h"

#include <algorithm>

#include "features/ranking/RankingLists.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/RankingRewardTable.h"
#include "platform/text/Format.h"
#include "rules/ranking/Rankings.h"
#include "ui/doors/Inventory.h"
#include "ui/kit/ItemLook.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"

using namespace GameCoreGroupLowData;
using platform::Format;

static const ui::LayoutFile layouts[] = {{"BenefitPage", R"(
    fill      0,0     column 8  top heads benefitScroll
)"},
                                         {"BenefitPage.top", R"(
    size      0x38
    left      0,0     categoryTab~tabs.small 900x34
    right     0,0     helpBtn=help@34
)"},
                                         {"BenefitHeads", R"(
    size      0x24
    left      20,0    rank~text.head 200x22
    left      240,0   benefit~text.head 300x22
)"},
                                         {"UIRankingBenefitSlot", R"(
    size      0x64    plate
    left      20,0    rankText~text.name 200x26
    left      240,0   benefitText~text.line 460x26
    right     12,0    rewardItemScroll~none 300x54
)"}};

static std::string RankRange(const RankingRewardTable& row) {
    const auto place = [](uint32_t rank) { return GetLocaleFormatByTid("CommonUI_0118", Format("{0:N0}", rank)); };
    const uint32_t first = row.Ranking.Get(0), last = row.Ranking.size() > 1 ? row.Ranking[1] : first;
    // There are three forms. A single value, or two equal ones, gives one place; 4 and 10 give
    // "4~" followed by the place text for 10; 101 and 0 give the place text for 101 followed by
    // "~", an open end.
    return first == last ? place(first) : last ? Format("{0:N0}~", first) + place(last) : place(first) + "~";
}

void UIRankingBenefitSlot::Init(const RankingRewardTable& row) {
    rankText.Set(RankRange(row));
    benefitText.Set(GetLocaleByTid(row.RankingOptionLocale));
    const bool isOfCity = Rankings::IsOfCity(row.RankingType);
    rewardItemScroll.SetActive(isOfCity);
    // The shorter array sets the count, so an index is valid in both: three items with two amounts
    // make two cells. Rankings not of a city get 0, which empties the list.
    const size_t count = isOfCity ? std::min(row.RewardItem.size(), row.RewardItemCnt.size()) : 0;
    rewardItemScroll.SetScrollItems(int(count), [&row](int at, ui::Item& cell) {
        const InvenSlotData item(row.RewardItem[size_t(at)], row.RewardItemCnt[size_t(at)]);
        cell.Set(ui::FaceOfItem(item));
        // The click keeps its own copy of the item and does not depend on the cell.
        cell.OnClick(ui::Sound::Item, [item] { UIMgr::OpenPanel<UIItemInfoPanel>(ItemView{.item = item}); });
    });
}

BenefitPage::BenefitPage(Node* parent, const char* name) : View(parent, name) {
    infoButton.OnClick(ui::Sound::Press, [] { UIRankingManager::ShowHelpPanel(); });
}

void BenefitPage::Init() {
    std::vector<Record_DyanmicTabInfo> tabs;
    for (const RankingRewardTable* row : GetRankingRewardList()) {
        const std::string_view name = GetLocaleByTid(row->MainCategoryName);
        // Rows with group 0 make no tab. Names are compared, not groups, so the first row with a
        // name decides the tab's number and content type.
        if (row->MainCategoryGroup && std::ranges::find(tabs, name, &Record_DyanmicTabInfo::TabName) == tabs.end())
            tabs.push_back({std::string(name), int(row->MainCategoryGroup), Rankings::ContentOf(row->RankingType)});
    }
    // Sorts by category number; being stable, it keeps tabs with equal numbers in table order.
    std::ranges::stable_sort(tabs, {}, &Record_DyanmicTabInfo::Index);
    if (!tabs.empty()) categoryTab.OnInit(std::move(tabs), [this](int category) { Show(uint32_t(category)); });
}

// Of characters and their fame only the overall ranking has benefits.
void BenefitPage::Show(uint32_t mainCategory) {
    constexpr uint32_t kCharacter = 1, kFame = 2;
    using enum projectvosk_enum::eRankingType;
    // 0 means no filter: category 3 keeps all its rows, while 1 and 2 keep a single ranking type
    // each.
    const uint32_t only = mainCategory == kCharacter ? uint32_t(RankingType_Character_Overall)
                          : mainCategory == kFame    ? uint32_t(RankingType_Fame_Overall)
                                                     : 0;
    std::vector<const RankingRewardTable*> rows;
    for (const RankingRewardTable* row : GetRankingRewardListByMainCategory(int32_t(mainCategory)))
        if (!only || row->RankingType == only) rows.push_back(row);
    // Has to be read before the call below. The rows are moved into the callback there, and the
    // order in which arguments are evaluated is not fixed.
    const int count = int(rows.size());
    benefitScroll.SetScrollItems(
        count, [rows = std::move(rows)](int at, UIRankingBenefitSlot& slot) { slot.Init(*rows[size_t(at)]); });
}
