// Citizens collect points for their city. Whoever stood well when the week ends has a reward.
#include <algorithm>

#include "gamedata/lookups/Contents.h"
#include "gamedata/lookups/Ranking.h"
#include "gamedata/rows/CitizenShipListTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/RankingRewardTable.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/Stats.h"
#include "practice/game/ranking/Ranked.h"
#include "practice/game/social/Mails.h"
#include "practice/game/world/Combat.h"
#include "protocol/message_contents.h"
#include "rules/ranking/Rankings.h"

using namespace projectvosk_messages;
using namespace GameCoreGroupLowData;
using enum projectvosk_enum::eRankingType;

namespace practice {

namespace {

On<ReqCityRegistration> become{[](Player& player, auto& request, auto& answer) {
    const eRankingType city = request.city_id;
    const auto cities = GetCitizenShipList();
    Require(std::ranges::any_of(cities, [=](const auto* row) { return eRankingType(row->RankingType) == city; }) &&
                player.character->Info().CityId != uint32_t(city),
            eServerErrorCode::CityRanking_NotMatch_CityId);
    Require(LevelOf(*player.character) >= GetContentsOpenLvByContentsType(Rankings::ContentOf(city)),
            eServerErrorCode::CityRanking_CityId_Disable);
    // A season that is already over has to be put away before its record is replaced below. Points
    // of a week still running are given up with the change of city.
    SettleCity(player);
    auto season = protocol::New<razevazurov_urediv::WeeklyCityExpInfo>();
    season->year_week = int32_t(PeriodOf(city));
    season->server_id = player.character->server;
    season->city_id = city;
    player.State().WeeklyCityExpInfo = season;
    player.character->Info().CityId = uint32_t(city);
    answer.city_id = city;
    player.Remember();
}};

// Settling comes first, so that a kill after the week's end counts for the new season. A monster
// of level 12 brings 12 points.
Kill points{[](Player& player, const MonsterTable& monster) {
    if (!player.character->Info().CityId) return;
    SettleCity(player);
    // CityId and the season's record are set together on registration, so a citizen has one here.
    auto& season = *player.State().WeeklyCityExpInfo;
    season.city_exp = season.city_exp + int64_t(monster.Level);
    player.Remember();
}};

LoginAnswer tellSeason{[](Player& player, ResCharacterLogin& answer) {
    SettleCity(player);
    answer.WeeklyCityExpInfo = player.character->state.WeeklyCityExpInfo;
    answer.PreWeeklyCityExpInfo = player.character->state.PreWeeklyCityExpInfo;
}};

// What a season has brought: items with their counts.
std::vector<std::pair<uint32_t, uint32_t>> RewardsOf(const razevazurov_urediv::WeeklyCityExpInfo& season) {
    std::vector<std::pair<uint32_t, uint32_t>> rewards;
    // Without a row for this city and rank the list stays empty. Items and counts are paired up to
    // the end of the shorter list.
    if (const auto* row = Rankings::RewardOf(season.city_id, uint32_t(int32_t(season.reward_rank))))
        for (size_t i = 0; i < std::min(row->RewardItem.size(), row->RewardItemCnt.size()); ++i)
            rewards.emplace_back(row->RewardItem[i], row->RewardItemCnt[i]);
    return rewards;
}

// A client that has been here since an earlier season learns from the answer how the last one ended.
On<ReqRankingReward> reward{[](Player& player, auto& request, auto& answer) {
    SettleCity(player);
    const auto& last = player.State().PreWeeklyCityExpInfo;
    Require(bool(last), eServerErrorCode::RankingTypeFail);
    answer.pre_weekly_city_exp_info = last;
    // The last season is already in the answer. A client asking for another city than the one it
    // ended in gets that news and no reward.
    if (last->city_id != request.ranking_type) return;
    Require(!last->reward_receive_dt, eServerErrorCode::RankingTypeFail);
    for (const auto& [item, count] : RewardsOf(*last))
        answer.reward_item_info.push_back(GiveStack(player, item, count));
    // This mark refuses a second request and also keeps SettleCity from mailing the same reward.
    last->reward_receive_dt = Accounts::Now();
    player.Remember();
}};

}  // namespace

// Does nothing while the stored week is the current one. If week 2920 is stored and it is now
// 2921, the record is copied as the last season and starts again as 2921 with no points. After
// several weeks away it goes straight to the current one.
void SettleCity(Player& player) {
    constexpr uint32_t kMail = 5;
    auto& state = player.character->state;
    const auto& season = state.WeeklyCityExpInfo;
    if (!season || season->year_week == int32_t(PeriodOf(season->city_id))) return;
    // The season before is about to be overwritten, so this is the last moment to send what wasn't
    // collected.
    if (const auto& last = state.PreWeeklyCityExpInfo; last && !last->reward_receive_dt)
        for (const auto& [item, count] : RewardsOf(*last))
            SendMail(player, {.mail = kMail, .item = item, .count = count});
    auto ended = protocol::New<razevazurov_urediv::WeeklyCityExpInfo>();
    *ended = *season;
    // Must be in place before the rank is sought: for a week that is over, RankingOf takes the
    // player's points from here.
    state.PreWeeklyCityExpInfo = ended;
    // Without points there is no rank, and with no city the ended season matches no city's request
    // for a reward.
    if (season->city_exp)
        ended->reward_rank =
            int32_t(RankIn(RankingOf(player, season->city_id, season->year_week), player.character->Cuid()));
    else
        ended->city_id = RankingType_None;
    // Only now may the week move on, since the ranking above was asked for by the old one.
    season->year_week = int32_t(PeriodOf(season->city_id));
    season->city_exp = 0;
    player.Remember();
}

}  // namespace practice
