#include "ui/actions/GuildLists.h"

#include <algorithm>

#include "client/model/Model.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Guild.h"
#include "platform/time/Clock.h"
#include "startup/core/GameCoreManager.h"
#include "ui/message/Indicator.h"

using namespace projectvosk_messages;
using UIGuildManager::GuildRankings;

namespace {

struct Fetched {
    GuildRankings guilds;
    double askedAt = -1000;
    bool isKnown = false, isOut = false;

    void Take(GuildRankings fresh) {
        isKnown = true;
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
        list.isOut = true;
        const bool showsSign = !list.isKnown;
        if (showsSign) UIMgr::EnableIndicatorByServer(true, "GuildLists");
        ask({GameCoreManager::instance(), [which, before, showsSign](const auto& reply) {
                 if (showsSign) UIMgr::EnableIndicatorByServer(false, "GuildLists");
                 Fetched& list = (*lists).*which;
                 list.isOut = false;
                 if (!reply) list.askedAt = before;
             }});
    }
    return list.guilds;
}

}  // namespace

bool UIGuildManager::IsWaitingForGuilds() {
    const auto isWaiting = [](const Fetched& list) { return list.isOut && !list.isKnown; };
    return isWaiting(lists->ranking) || isWaiting(lists->recommended);
}
const GuildRankings& UIGuildManager::GetGuildRankingData() { return Look(&Lists::ranking, MClient::OnReqGuildRanking); }
const GuildRankings& UIGuildManager::GetGuildRecommandationData() {
    return Look(&Lists::recommended, MClient::OnReqRecommendGuild);
}
