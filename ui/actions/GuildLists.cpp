#include "ui/actions/GuildLists.h"

#include <algorithm>

#include "client/model/Model.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Guild.h"
#include "platform/time/Clock.h"
#include "startup/core/GameCoreManager.h"

using namespace projectvosk_messages;
using UIGuildManager::GuildRankings;

namespace {

struct Fetched {
    GuildRankings guilds;
    double askedAt = -1000;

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

// Without an answer the next look asks again.
const GuildRankings& Look(Fetched Lists::*which, const auto& ask) {
    constexpr double kSeconds = 60;
    Fetched& list = (*lists).*which;
    const double now = platform::Clock::RealSeconds(), before = list.askedAt;
    if (now - before >= kSeconds) {
        list.askedAt = now;
        ask({GameCoreManager::instance(), [which, before](const auto& reply) {
                 if (!reply) ((*lists).*which).askedAt = before;
             }});
    }
    return list.guilds;
}

}  // namespace

const GuildRankings& UIGuildManager::GetGuildRankingData() { return Look(&Lists::ranking, MClient::OnReqGuildRanking); }
const GuildRankings& UIGuildManager::GetGuildRecommandationData() {
    return Look(&Lists::recommended, MClient::OnReqRecommendGuild);
}
