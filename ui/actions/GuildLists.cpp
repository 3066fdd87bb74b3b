/*
 * Keeps two guild lists and hands them out at once, even while fresher ones are on their way. A
 * getter goes through Look, which decides whether to ask, and Bring, which waits; the answer
 * itself comes in through a handler that stores it. The Guild event is raised both on the answer
 * and at the end of the wait, so a view hears of a failure too.
 */
#include "ui/actions/GuildLists.h"

#include <algorithm>

#include "client/model/Model.h"
#include "client/receive/RecvHandler.h"
#include "client/reddot/BadgeEvents.h"
#include "client/requests/Guild.h"
#include "platform/time/Clock.h"
#include "ui/message/Indicator.h"

using namespace projectvosk_messages;
using UIGuildManager::GuildList;
using UIGuildManager::GuildRankings;

namespace {

struct Fetched {
    GuildRankings guilds;
    // Far enough below zero that the first look asks even if the clock stands at 0: 0 - (-1000)
    // exceeds the 60 seconds.
    double askedAt = -1000;
    bool isKnown = false, isOut = false;

    void Take(GuildRankings fresh) {
        isKnown = true;
        guilds = std::move(fresh);
        // Guilds of equal rank stay in the order the answer had.
        std::ranges::stable_sort(guilds, {}, [](const auto& guild) { return uint32_t(guild->Ranking); });
        NetData::TriggerGlobalEvent(GlobalEventType::Guild);
    }
};
struct Lists {
    Fetched ranking, recommended;
    Fetched& Of(GuildList list) { return list == GuildList::Ranking ? ranking : recommended; }
};
ModelPart<Lists> lists;

RecvHandler::On<ResGuildGetTotalRanking> ranked{
    [](ResGuildGetTotalRanking& answer) { lists->ranking.Take(answer.GuildRankingInfos); }};
RecvHandler::On<ResGuildGetRecommendation> recommended{[](ResGuildGetRecommendation& answer) {
    lists->recommended.Take(answer.GuildRankingInfos);
    for (const auto& guild : answer.GuildRankingInfos) Tell(events::GuildRecommandUpdateByReddot, guild->GuildGsn);
}};

template <class Answer>
platform::Routine Bring(GuildList which, Sent<Answer> sent) {
    constexpr double kSeconds = 10;
    // Noted before the wait: the answer sets isKnown meanwhile, and the sign would then never be
    // taken down.
    const bool showsSign = !lists->Of(which).isKnown;
    if (showsSign) UIMgr::EnableIndicatorByServer(true, "GuildLists");
    co_await sent.Within(kSeconds);
    if (showsSign) UIMgr::EnableIndicatorByServer(false, "GuildLists");
    // Cleared without an answer too, or one lost reply would block every later request.
    lists->Of(which).isOut = false;
    NetData::TriggerGlobalEvent(GlobalEventType::Guild);
}

const GuildRankings& Look(GuildList which, const auto& ask) {
    constexpr double kSeconds = 60;
    Fetched& list = lists->Of(which);
    const double now = platform::Clock::RealSeconds();
    // Counted from the asking, not the answer: asked at 100, asked again at 160 at the earliest.
    if (!list.isOut && now - list.askedAt >= kSeconds) {
        list.askedAt = now;
        list.isOut = true;
        platform::Routines::Start(Bring(which, ask()));
    }
    return list.guilds;
}

}  // namespace

const GuildRankings& UIGuildManager::GetGuildRankingData() {
    return Look(GuildList::Ranking, MClient::OnReqGuildRanking);
}
const GuildRankings& UIGuildManager::GetGuildRecommandationData() {
    return Look(GuildList::Recommended, MClient::OnReqRecommendGuild);
}

bool UIGuildManager::IsWaitingFor(GuildList list) { return lists->Of(list).isOut && !lists->Of(list).isKnown; }
bool UIGuildManager::IsMissing(GuildList list) { return !lists->Of(list).isOut && !lists->Of(list).isKnown; }
void UIGuildManager::AskAgainFor(GuildList list) {
    // Lifts the minute's wait; a request still out holds back a new one all the same.
    lists->Of(list).askedAt = Fetched().askedAt;
    list == GuildList::Ranking ? GetGuildRankingData() : GetGuildRecommandationData();
}
