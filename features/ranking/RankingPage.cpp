/*
 * Runs one main tab of the rankings, with its sub tabs, filters, list, own line and reward button.
 * Init gathers the sub tabs, ChooseRanking sets the current ranking, and Load fetches it and calls
 * ShowList before and after the answer. ShowList reads the stored ranking anew on each call and
 * filters it by rank, friends or guild. isLoaded tells whether the current ranking may be shown,
 * so it must be cleared before a request starts.
 */
#include "features/ranking/RankingPage.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/social/Friends.h"
#include "client/requests/Battles.h"
#include "features/ranking/RankingLists.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/RankingRewardTable.h"
#include "rules/guild/MyGuild.h"
#include "rules/ranking/Rankings.h"
#include "ui/kit/ItemLook.h"
#include "ui/kit/ReddotObject.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIRewardPopup.h"

using namespace GameCoreGroupLowData;
using projectvosk_enum::eRankingType;
using enum projectvosk_enum::eRankingType;

namespace {

// The node names here are those the fields are built with in the header. Mind that infoButton goes
// by helpBtn.
const ui::LayoutFile layouts[] = {{"RankingPage", R"(
    fill      0,0     column 8  subCategoryTab~tabs.small 0x34 controls heads listed~none myRanking
)"},
                                  {"RankingPage.controls", R"(
    size      0x38
    left      0,0     row 24  sortTab~choice 330x34 prevRankingToggle~check
    right     0,0     row 10  getRewardBtn~button.gold 170x36 helpBtn=help@34
)"},
                                  {"RankingPage.listed", R"(
    fill      0,0     column 0  rankingScroll
    centre    0,0     emptyText~text.muted.centre 500x30
    centre    0,60    emptyAgain
)"}};

// The order must match the keys given to sortTab, because ShowList casts the selected position
// straight to this type.
enum class eRankingSortType { All, Friend, Guild };

const char* ScoreName(eRankingType type) {
    if (Rankings::IsOfCity(type) || type == RankingType_Exp || type == RankingType_Character_Overall ||
        type == RankingType_Fame_Overall)
        return "Ranking_Category_6005";
    return type == RankingType_Character_Recommended ? "Ranking_Category_6007" : "Ranking_Category_6006";
}

// Everybody from the best to the last of the ranks that the tab's rewards name.
Rankings::Ranks ShownRanks(eRankingType type, uint32_t subCategory) {
    // Starts inverted, so that the first row sets both ends and no matching row leaves first above
    // last. Rows for 1 to 10 and 11 to 100 give 1 to 100. Only the outer ends count, so a gap
    // between two rows would be shown as well.
    Rankings::Ranks shown{UINT32_MAX, 0};
    for (const RankingRewardTable* row : GetRankingRewardListByRankingType(type)) {
        if (row->SubCategoryGroup != subCategory || row->Ranking.empty()) continue;
        const Rankings::Ranks ranks = Rankings::RanksOf(*row);
        shown = {std::min(shown.first, ranks.first), std::max(shown.last, ranks.last)};
    }
    return shown;
}

bool IsWanted(eRankingSortType sort, uint64_t cuid) {
    return sort == eRankingSortType::Friend  ? NetData::IsFriendByCuid(cuid)
           : sort == eRankingSortType::Guild ? UIGuildManager::IsMyGuildMember(cuid)
                                             : true;
}

}  // namespace

RankingPage::RankingPage(Node* parent, const char* name) : View(parent, name) {
    // The filters go through Load rather than ShowList. While the stored ranking is fresh that
    // costs no request, and once it is old the list is renewed.
    sortTab.SetKeys({"CommonUI_0085", "CommonUI_0164", "CommonUI_0001"}, [this](int) { Load(); });
    prevRankingToggle.OnChange(ui::Sound::Press, [this](bool) { Load(); });
    infoButton.OnClick(ui::Sound::Press, [] { UIRankingManager::ShowHelpPanel(); });
    getRewardBtn.OnClick(ui::Sound::Press, [this] { Claim(); });
    emptyAgain.againBtn.OnClick(ui::Sound::Press, [this] { Load(); });
}

void RankingPage::Init(uint32_t mainCategory) {
    // Set silently, since the handlers would call Load for the ranking of the tab being left.
    sortTab.SelectSilent(0);
    prevRankingToggle.SetOnSilent(false);
    // No kept choice may survive here, or ChooseRanking would take an equal sub category of the
    // new main tab for a repeat and load nothing.
    curSubCategory = 0;
    std::vector<const RankingRewardTable*> rows;
    // Many reward rows share a sub category. The first one in use stands for it and gives the tab
    // its name and ranking type.
    for (const RankingRewardTable* row : GetRankingRewardListByMainCategory(int32_t(mainCategory)))
        if (row->UseType && std::ranges::none_of(rows, [=](const auto* other) {
                return other->SubCategoryGroup == row->SubCategoryGroup;
            }))
            rows.push_back(row);
    if (rows.empty()) return;
    std::ranges::stable_sort(rows, {}, &RankingRewardTable::SubCategoryGroup);
    std::vector<std::string> names;
    for (const RankingRewardTable* row : rows) names.emplace_back(GetLocaleByTid(row->SubCategoryName));
    subCategoryTab.SetActive(rows.size() > 1);
    // The handler gets a position, which it uses as an index into rows, so names and rows must
    // stay in the same order. The size is read above, before rows is moved away.
    subCategoryTab.OnInit(UIDynamicTab::CreateDynamicTapInfoList(names),
                          [this, rows = std::move(rows)](int tab) { ChooseRanking(*rows[size_t(tab)]); });
}

void RankingPage::ChooseRanking(const RankingRewardTable& row) {
    if (curSubCategory == row.SubCategoryGroup) return;
    curRankType = eRankingType(row.RankingType);
    curSubCategory = row.SubCategoryGroup;
    // Uses the main category as its value because the reward rule in RankingLists.cpp lists
    // exactly that.
    UIMgr::CreateReddotObject(&getRewardBtn, {eReddotContentsType::CityRankingGetReward}, {row.MainCategoryGroup});
    Load();
}

void RankingPage::Load() {
    // Must precede the request: a fresh ranking is answered at once, inside the call below, and
    // that answer sets it to true.
    isLoaded = false;
    emptyAgain.SetActive(false);
    ShowList();
    UIRankingManager::GetTotalRankingData(curRankType, {Life(), [this, type = curRankType](const auto* ranking) {
                                                            // Drops answers that came too late. If the player
                                                            // goes from ranking A to B while A is on its way,
                                                            // A's answer finds another type and is ignored. When
                                                            // two requests for the same ranking overlap, the
                                                            // first good answer wins.
                                                            if (type != curRankType || isLoaded) return;
                                                            isLoaded = ranking;
                                                            // Null means the ranking didn't come, so the way to
                                                            // ask again is offered instead of the empty text.
                                                            emptyAgain.SetActive(!ranking);
                                                            ShowList();
                                                        }});
}

void RankingPage::ShowList() {
    // The toggle keeps its state while hidden, so it counts only for a city.
    const bool isOfCity = Rankings::IsOfCity(curRankType), isLastSeason = isOfCity && prevRankingToggle.IsOn();
    prevRankingToggle.SetActive(isOfCity);
    // This column has two uses. A city shows power there, though not for last season, and other
    // rankings show the benefit of a rank, but only if rank 1 has one.
    heads.power.SetActive(isOfCity ? !isLastSeason : !Rankings::BenefitOf(curRankType, 1).empty());
    heads.power.SetKey(isOfCity ? "Ranking_Category_6006" : "Pvp_RankReward_0000");
    heads.score.SetKey(ScoreName(curRankType));
    ShowReward();

    const auto* ranking = isLoaded ? NetData::GetRankingData(curRankType) : nullptr;
    RecordList<NetData::RankingData> all, lines;
    if (ranking) all = isLastSeason ? ranking->pre_season_ranking_info_list : ranking->ranking_info_list;
    const Rankings::Ranks shown = ShownRanks(curRankType, curSubCategory);
    const auto sort = eRankingSortType(sortTab.Selected());
    const NetData::RankingData* mine = nullptr;
    for (const auto& line : all) {
        // Looked up before the filters, so the player's own line appears below even when the list
        // leaves it out. The pointer leads into a record held by all, which lives to the end of
        // this method.
        if (line->cuid == NetData::GetCharInfoCuid()) mine = line.Get();
        if (shown.Has(line->Ranking) && IsWanted(sort, line->cuid)) lines.push_back(line);
    }
    if (mine)
        myRanking.SetData(curRankType, *mine, isLastSeason);
    else
        myRanking.InitMyRankingInfo(curRankType, isLastSeason);
    // Waits for isLoaded, so that a ranking still on its way or failed isn't called empty.
    emptyText.SetActive(isLoaded && lines.empty());
    emptyText.SetKey(sort == eRankingSortType::All ? "CommonUI_2015" : "Ranking_City_0002");
    // Taken before the call, because lines is moved into the handler there and the order in which
    // arguments are evaluated isn't fixed.
    const int count = int(lines.size());
    rankingScroll.SetScrollItems(
        count, [lines = std::move(lines), type = curRankType, isLastSeason](int at, UIRankingPanelSlot& slot) {
            slot.SetData(type, *lines[size_t(at)], isLastSeason);
        });
}

void RankingPage::ShowReward() {
    getRewardBtn.SetActive(Rankings::IsOfCity(curRankType));
    // The panel repeats this every second and asking calls it too, so the button follows both the
    // season and the request without a reload.
    getRewardBtn.SetInteractable(!asking && UIRankingManager::ClaimableCity() == curRankType);
}

void RankingPage::Claim() {
    asking.Run([this] { return MClient::OnReqRankingReward(curRankType); },
               [](const auto& reply) {
                   if (!reply || !reply->pre_weekly_city_exp_info) return;
                   const auto& season = *reply->pre_weekly_city_exp_info;
                   // City and rank come from the reply, not from the page, which may show another
                   // ranking by now. Without a reward row for them no popup opens.
                   const auto* row = Rankings::RewardOf(season.city_id, uint32_t(int32_t(season.reward_rank)));
                   if (!row) return;
                   std::vector<ui::ItemFace> rewards;
                   // Items and counts are parallel lists. The shorter one sets the limit, so three
                   // items with two counts give two rewards.
                   for (size_t i = 0; i < std::min(row->RewardItem.size(), row->RewardItemCnt.size()); ++i)
                       rewards.push_back(ui::FaceOfItem(row->RewardItem[i], row->RewardItemCnt[i]));
                   UIMgr::OpenPanel<UIRewardPopup>()->InitRankRewardPopup(season.city_id, season.reward_rank,
                                                                          std::move(rewards));
               });
}
