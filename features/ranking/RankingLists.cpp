/*
 * Feeds the ranking screens with data and decides which dots light up. GetTotalRankingData answers
 * from the stored ranking while that is fresh enough, and otherwise starts Ask, which requests it
 * and notes the time of the answer. Three reddot rules list the unseen main tabs, the benefits tab
 * and a city reward waiting to be taken. LookAtTab records a visit that the first two rules
 * consult, while the third relies on ClaimableCity, which the ranking page also uses for its
 * reward button.
 */
#include "features/ranking/RankingLists.h"

#include <algorithm>
#include <map>

#include "client/model/Model.h"
#include "client/model/contents/GameOptions.h"
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "client/requests/Battles.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/RankingInfoTable.h"
#include "gamedata/rows/RankingRewardTable.h"
#include "platform/scene/Routine.h"
#include "rules/ranking/Rankings.h"
#include "ui/doors/Testers.h"
#include "ui/message/Indicator.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/SmallPopups.h"

using namespace GameCoreGroupLowData;
using platform::DateTime;
using projectvosk_enum::eRankingType;
using Place = eReddotContentsType;
using enum eEventType;

namespace {

// When each ranking last came from the server. Ask writes it on success only, so after a failure
// an old or absent time makes the next call ask again.
ModelValue<std::map<eRankingType, DateTime>> answeredAt;
SeenToday seenTabs{"RankingTabs_"};

double SecondsTo(DateTime moment) { return (moment - ServerTime::Now()).TotalSeconds(); }
double SecondsToNewDay() { return SecondsTo(TimeEventAlarm::instance()->GetResetDay(eResetTimeType::Day)); }

// One value for each main tab with an open ranking that wasn't looked at today. Several reward
// rows share a tab, so a tab already listed is skipped, as are rows with category 0. The rule is
// due again at the daily reset.
ReddotMgr::Rule tabs{Place::Ranking, {LevelUp, TimeUpdate}, [] {
                         ReddotMgr::Values news{.NextUpdateTime = SecondsToNewDay()};
                         for (const RankingRewardTable* row : GetRankingRewardList()) {
                             const uint32_t tab = row->MainCategoryGroup;
                             if (tab && std::ranges::find(news.main, tab) == news.main.end() &&
                                 Rankings::IsOpen(row->RankingType) && !seenTabs.IsSeen(tab))
                                 news.main.push_back(tab);
                         }
                         return news;
                     }};

ReddotMgr::Rule benefits{
    Place::RankingBenefit, {LevelUp, TimeUpdate}, [] {
        // The benefits have no reward rows, so the single value 0 stands for the whole place, and
        // LookAtTab clears the place rather than one value.
        ReddotMgr::Values news{.NextUpdateTime = SecondsToNewDay()};
        if (Rankings::IsOpen(eRankingType::RankingType_None) && !seenTabs.IsSeen(UIRankingManager::kBenefits))
            news.main.push_back(0);
        return news;
    }};

platform::Bind lightAgain{ports::ClearReddotPlayerPrefs, [] {
                              // Forget comes before the events, so that rules run by them find the
                              // tabs unseen.
                              seenTabs.Forget();
                              for (const Place place : {Place::Ranking, Place::RankingBenefit})
                                  ReddotMgr::SendEvent(place, {CachingData});
                          }};

const RankingInfoTable* LastCity() { return GetRankingInfoByRankingType(NetData::GetPrevWeeklyCityExpInfo().city_id); }

ReddotMgr::Rule rewards{Place::CityRankingGetReward, {LevelUp, TimeUpdate, CitizenRankingGetReward}, [] {
                            ReddotMgr::Values news;
                            const RankingInfoTable* city = LastCity();
                            if (!city) return news;
                            // The season's end is when ClaimableCity can change its answer by time
                            // alone, so that is the moment to look again.
                            news.NextUpdateTime = SecondsTo(Rankings::NextReset(*city, ServerTime::Now()));
                            const auto claimable = UIRankingManager::ClaimableCity();
                            if (const auto* row = GetRankingRewardListByRankingType(claimable).First())
                                news.main.push_back(row->MainCategoryGroup);
                            return news;
                        }};

// The parameters are taken by value because the routine outlives the call that started it.
// Whatever happens, taken is called once: with the stored ranking, or with null when no good reply
// came within ten seconds.
platform::Routine Ask(eRankingType type, UIRankingManager::Taken taken) {
    constexpr double kSeconds = 10;
    bool isTold = false;
    {
        // The sign lives as long as this block, so it is gone before taken runs and redraws the
        // page.
        const UIMgr::Waiting sign;
        const auto reply = co_await MClient::OnReqGetRanking(type).Within(kSeconds);
        isTold = reply && *reply;
    }
    if (isTold) (*answeredAt)[type] = ServerTime::Now();
    taken(isTold ? NetData::GetRankingData(type) : nullptr);
}

}  // namespace

// May call taken before it returns, so callers must have their own state ready first.
void UIRankingManager::GetTotalRankingData(eRankingType type, Taken taken) {
    constexpr double kFresh = 600;
    if (!Rankings::IsOpen(eRankingType::RankingType_None)) return void(taken(nullptr));
    const auto last = answeredAt->find(type);
    const RankingInfoTable* row = GetRankingInfoByRankingType(type);
    // Both tests must hold to reuse the stored ranking. An answer 300 seconds old passes the
    // first, one of exactly 600 doesn't. If it came at 10:00, the season ended at 10:05 and it is
    // now 10:06, the second fails and the server is asked. A ranking without an info row goes by
    // age alone.
    if (last != answeredAt->end() && (ServerTime::Now() - last->second).TotalSeconds() < kFresh &&
        (!row || Rankings::NextReset(*row, last->second) > ServerTime::Now()))
        return void(taken(NetData::GetRankingData(type)));
    platform::Routines::Start(Ask(type, std::move(taken)));
}

void UIRankingManager::ShowHelpPanel() {
    if (auto help = UIMgr::OpenPanel<UIHelpPanel>())
        help->SetContentsText(GetLocaleByTid("Ranking_Help_001"), GetLocaleByTid("Ranking_Help_002"));
}

void UIRankingManager::LookAtTab(uint32_t mainCategory) {
    // Marking the tab as seen keeps the rules from listing it again, and removing the value puts
    // out the dot that is already lit.
    seenTabs.Look(mainCategory);
    if (mainCategory == kBenefits)
        ReddotMgr::AllRemoveReddotContentsValue(Place::RankingBenefit);
    else
        ReddotMgr::RemoveReddotContentsValue(Place::Ranking, mainCategory);
}

UIRankingManager::eRankingType UIRankingManager::ClaimableCity() {
    const auto& season = NetData::GetPrevWeeklyCityExpInfo();
    const RankingInfoTable* city = LastCity();
    // Counts from the moment the last reward was received: once the first reset after it has
    // passed, another is due. Right after a claim that reset still lies ahead, so the answer is
    // RankingType_None.
    const bool isDue = season.city_id != eRankingType::RankingType_None && city &&
                       Rankings::IsOpen(eRankingType::RankingType_None) &&
                       Rankings::NextReset(*city, ServerTime::ToDatatime(season.reward_receive_dt)) < ServerTime::Now();
    return isDue ? eRankingType(season.city_id) : eRankingType::RankingType_None;
}
