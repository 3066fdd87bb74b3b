// Tickets that are left show a dot until they were looked at, once a day; rewards until they are taken; a new rank
// until the ranking was opened.
#include "client/model/Model.h"
#include "client/reddot/BadgeEvents.h"
#include "client/reddot/ReddotMgr.h"
#include "client/reddot/Seen.h"
#include "features/pvp/Contests.h"
#include "gamedata/lookups/Contents.h"
#include "rules/time/OpenHours.h"

using enum eEventType;

namespace {

// Ties a contest's tab to the mark that says whether its tickets were looked at today.
struct Seen {
    BattleFieldContentType tab;
    SeenToday tickets;
};
// The order matters twice: LookedAtTickets takes the tab's number as the index here, and RuleOf<n>
// below takes row n for its badge. A new row must keep the tab's number equal to its place.
Seen seen[] = {{BattleFieldContentType::Cartel, SeenToday{"DuelPitReddotDt"}},
               {BattleFieldContentType::Strongest, SeenToday{"ClassDuelPitReddotDt"}},
               {BattleFieldContentType::BattleArena, SeenToday{"BattleArenaReddotDt"}},
               {BattleFieldContentType::HallOfWarriors, SeenToday{"BattlefieldOfHeroReddotDt"}},
               {BattleFieldContentType::Honor, SeenToday{"BattlefieldOfHonorReddotDt"}}};
// The rank last looked at, by the same index as the rows above.
ModelValue<std::array<int64_t, std::size(seen)>> seenRanks;

// The index is a template argument, so that a rule can hold a plain function without arguments for
// its contest.
template <int at>
ReddotMgr::Values News() {
    ReddotMgr::Values values;
    const Contest& contest = *ContestAt(seen[at].tab);
    if (!GameCoreGroupLowData::GetContentsIsOpenByContentsType(contest.mode)) return values;
    const auto* record = NetData::GetDuelModeInfoData(contest.mode);
    const int64_t rank = record ? int64_t(record->rank) : 0;
    // Comes before the check of the opening hours, so a new rank shows outside them too. With 12
    // seen and 9 now the mode is added; rank 0 means no rank and is no news.
    if (rank && rank != (*seenRanks)[at]) values.sub.push_back(uint64_t(contest.mode));
    // Duels skip the hours; a matched contest that is closed now shows neither tickets nor
    // rewards.
    if (!contest.IsDuel() && !PvPMgr::IsContentsOpenTimeCheck(contest.mode)) return values;
    if ((!record || record->enter_ticket_count > 0) && !seen[at].tickets.IsSeen()) values.main.push_back(kHasTickets);
    if (!record || record->can_recv_reward) values.main.push_back(kHasReward);
    return values;
}

template <int at>
ReddotMgr::Rule RuleOf(eReddotContentsType place) {
    return {place,
            {TimeUpdate, LevelUp, PvpContentsInfoUpdate, PvpContentsGetReward, PvpContentsRankingUpdate,
             PvpContentsTicketUpdate, PvpContentsDelete},
            News<at>};
}
ReddotMgr::Rule rules[] = {
    RuleOf<0>(eReddotContentsType::PvpContents1vs1AI), RuleOf<1>(eReddotContentsType::PvpContents1vs1AIClass),
    RuleOf<2>(eReddotContentsType::PvpContents3vs3Relay), RuleOf<3>(eReddotContentsType::PvpContents3vs3),
    RuleOf<4>(eReddotContentsType::PvpContents5vs5)};

// The leading :: is needed, since this function hides the global one of the same name.
void Tell(const Contest& contest) { ::Tell(events::PvpContentsRankingUpdateByRedDot, uint64_t(contest.mode)); }

}  // namespace

void LookedAtTickets(const Contest& contest) {
    seen[int(contest.tab)].tickets.Look();
    Tell(contest);
}
void KeepStanding(const protocol::Shared<NetData::DuelModeInfoData>& standing) {
    const Contest* contest = FindContest(standing->mode_type);
    // Must be asked before the record is added, or it would never be the first.
    const bool isFirst = !NetData::GetDuelModeInfoData(standing->mode_type);
    NetData::AddDuelModeInfoData(standing);
    // LookedAtRanking reads the rank back from the model, so it has to follow the adding.
    if (contest && isFirst) LookedAtRanking(*contest);
}
void LookedAtRanking(const Contest& contest) {
    const auto* record = NetData::GetDuelModeInfoData(contest.mode);
    (*seenRanks)[size_t(contest.tab)] = record ? int64_t(record->rank) : 0;
    Tell(contest);
}
