#include "ui/actions/GuildLists.h"

#include <algorithm>

#include "client/model/Model.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Guild.h"
#include "platform/time/Clock.h"

using namespace projectvosk_messages;
using UIGuildManager::GuildRankings;

namespace {

struct Fetched {
    GuildRankings guilds;
    double askedAt = -1000;

    bool IsOld() {
        constexpr double kSeconds = 60;
        const double now = platform::Clock::RealSeconds();
        return now - askedAt >= kSeconds && (askedAt = now, true);
    }
    void Take(GuildRankings fresh) {
        guilds = std::move(fresh);
        std::ranges::stable_sort(guilds, {}, [](const auto& guild) { return uint32_t(guild->Ranking); });
        NetData::TriggerGlobalEvent(GlobalEventType::Guild);
    }
};
struct Lists {
    Fetched ranking, recommended;
};
ModelPart<Lists> lists;

RecvHandler::On<ResGuildGetTotalRanking> ranked{
    [](ResGuildGetTotalRanking& answer) { lists->ranking.Take(answer.GuildRankingInfos); }};
RecvHandler::On<ResGuildGetRecommendation> recommended{[](ResGuildGetRecommendation& answer) {
    lists->recommended.Take(answer.GuildRankingInfos);
    for (const auto& guild : answer.GuildRankingInfos) Tell(events::GuildRecommandUpdateByReddot, guild->GuildGsn);
}};

}  // namespace

const GuildRankings& UIGuildManager::GetGuildRankingData() {
    if (lists->ranking.IsOld()) MClient::OnReqGuildRanking();
    return lists->ranking.guilds;
}
const GuildRankings& UIGuildManager::GetGuildRecommandationData() {
    if (lists->recommended.IsOld()) MClient::OnReqRecommendGuild();
    return lists->recommended.guilds;
}
