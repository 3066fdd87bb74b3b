// The way into a battle of teams: players wait, neighbours join them, and all say that they are ready.
#include <algorithm>

#include "gamedata/lookups/Battle.h"
#include "gamedata/rows/Battle_InfoTable.h"
#include "platform/math/Random.h"
#include "platform/time/Clock.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Hooks.h"
#include "practice/game/contests/Fights.h"
#include "practice/game/world/Instance.h"
#include "protocol/message_contents.h"

using namespace projectvosk_messages;
using platform::Clock;

namespace practice {

namespace {

// While the id is 0 it gathers takers. Once full it gets an id and waits for all to be ready; then
// it begins, or falls back to gathering.
struct Match {
    uint32_t battle = 0;
    int64_t id = 0;                // 0 while it isn't complete
    std::vector<uint64_t> takers;  // players, then neighbours
    std::vector<uint64_t> ready;
    double ends = 0;  // for those who haven't answered

    bool Has(uint64_t cuid) const { return std::ranges::find(takers, cuid) != takers.end(); }
};
struct Matches {
    std::vector<Match> all;
    // Raised before use, so the first id is 1 and 0 stays free for a match that isn't complete.
    int64_t lastId = 0;
};

size_t Most(const Match& match) { return GameCoreGroupLowData::GetBattleMaxCntByTid(match.battle); }

template <class Notice>
void Tell(PracticeServer& server, const Match& match, const Notice& notice) {
    for (const uint64_t cuid : match.takers)
        if (Player* player = server.game.FindPlayer(cuid)) player->Send(notice);
}
void TellCount(PracticeServer& server, const Match& match) {
    NotiMatchPlayerCount notice;
    notice.match_player_count = int32_t(match.takers.size());
    Tell(server, match, notice);
}
void TellReady(PracticeServer& server, const Match& match) {
    NotiMatchReadyCount notice;
    notice.ready_count = int32_t(match.ready.size());
    Tell(server, match, notice);
}

bool IsNeighbour(uint64_t cuid) { return FindNeighbour(cuid); }

// The others wait again, without the neighbours, who had come for this battle.
void TakeOut(PracticeServer& server, Match& match, const std::vector<uint64_t>& who) {
    std::erase_if(match.takers, [&](uint64_t cuid) { return std::ranges::find(who, cuid) != who.end(); });
    // The old id tells whether the match was complete. Only then do the neighbours go and the
    // answers lapse; a match still gathering keeps its neighbours and loses just those named.
    if (std::exchange(match.id, 0)) {
        std::erase_if(match.takers, IsNeighbour);
        match.ready.clear();
        Tell(server, match, NotiMatchReadyCancle());
    }
    TellCount(server, match);
}
// Joining leaves first, so a player is in one match at most and the search can stop there.
void Leave(Player& player) {
    const uint64_t cuid = player.character->Cuid();
    for (Match& match : player.server.parts.Get<Matches>().all)
        if (match.Has(cuid)) return TakeOut(player.server, match, {cuid});
}

On<ReqMatchReg> join{[](Player& player, auto& request, auto&) {
    const Battle_InfoTable& battle = BattleOf(request.battle_tid);
    // The ticket is only checked here. It is taken when the battle begins, so leaving the queue
    // costs nothing.
    Require(StandingOf(player, battle).tickets > 0 && !InstanceOf(player), eServerErrorCode::GameServerError);
    Leave(player);
    auto& matches = player.server.parts.Get<Matches>().all;
    auto match = std::ranges::find_if(matches, [&](const Match& each) {
        return each.battle == battle.TID && !each.id && each.takers.size() < Most(each);
    });
    if (match == matches.end()) match = matches.insert(matches.end(), {.battle = battle.TID});
    // Players go in at the front and neighbours at the back. Begin relies on this order to spread
    // the players over both sides.
    match->takers.insert(match->takers.begin(), player.character->Cuid());
    TellCount(player.server, *match);
}};
On<ReqMatchUnReg> leave{[](Player& player, auto&, auto&) { Leave(player); }};

Match& MadeFor(Player& player, int64_t id) {
    for (Match& match : player.server.parts.Get<Matches>().all)
        if (id && match.id == id && match.Has(player.character->Cuid())) return match;
    throw Refused{eServerErrorCode::Match_JoinFail};
}
On<ReqMatchReady> ready{[](Player& player, auto& request, auto&) {
    Match& match = MadeFor(player, request.battle_oid);
    const uint64_t cuid = player.character->Cuid();
    // Nobody is listed twice, since GoOn compares the number of answers with the number of takers.
    if (std::ranges::find(match.ready, cuid) == match.ready.end()) match.ready.push_back(cuid);
    TellReady(player.server, match);
}};
On<ReqMatchReadyCancle> decline{[](Player& player, auto& request, auto&) {
    // Called for its check alone: it throws if the player isn't in that match.
    MadeFor(player, request.battle_oid);
    Leave(player);
}};

// ---- what goes on by itself

void Complete(PracticeServer& server, Match& match) {
    match.id = ++server.parts.Get<Matches>().lastId;
    constexpr double kAhead = 1;  // of the clients, who give up their places when they see that the time is over
    // With a waiting time of 15 and a clock at 100, the match ends at 114.
    match.ends = Clock::RealSeconds() + GameCoreGroupLowData::GetBattleInfoByTid(match.battle)->WaitingTime - kAhead;
    NotiMachMaked notice;
    notice.battle_tid = match.battle;
    notice.battle_oid = match.id;
    Tell(server, match, notice);
}

void Begin(PracticeServer& server, const Match& match) {
    Sides sides;
    // Dealt out in turn: takers A, B, C, D become A and C against B and D.
    for (size_t at = 0; at < match.takers.size(); ++at) sides[at % 2].push_back(match.takers[at]);
    const Battle_InfoTable& battle = BattleOf(match.battle);
    for (const uint64_t cuid : match.takers)
        if (Player* player = server.game.FindPlayer(cuid)) {
            --StandingOf(*player, battle).tickets;
            player->Remember();
        }
    BeginFight(server, battle, sides);
}

// One more neighbour joins, or says that he is ready.
bool GoOn(PracticeServer& server, Match& match) {
    // Goes through a copy, because TakeOut changes the list.
    for (const uint64_t cuid : std::vector(match.takers))
        if (!IsNeighbour(cuid) && !server.game.FindPlayer(cuid)) TakeOut(server, match, {cuid});
    // This is also true of an empty list, so a match that has lost all its players is removed.
    if (std::ranges::all_of(match.takers, IsNeighbour)) return false;
    if (!match.id) {
        std::vector<uint64_t> free;
        for (const Neighbour& each : AllNeighbours())
            if (each.isSignedIn && !match.Has(each.id)) free.push_back(each.id);
        if (match.takers.size() < Most(match) && !free.empty())
            match.takers.push_back(free[size_t(platform::Random::Range(0, int(free.size())))]);
        TellCount(server, match);
        // Also reached when players alone have filled the match, as joining doesn't complete it.
        if (match.takers.size() >= Most(match)) Complete(server, match);
        return true;
    }
    // One neighbour answers on each call, and the time limit isn't looked at until they all have.
    for (const uint64_t cuid : match.takers)
        if (IsNeighbour(cuid) && std::ranges::find(match.ready, cuid) == match.ready.end()) {
            match.ready.push_back(cuid);
            TellReady(server, match);
            return true;
        }
    if (match.ready.size() >= match.takers.size()) {
        Begin(server, match);
        // The battle has taken over, and false has `run` remove the match.
        return false;
    }
    if (Clock::RealSeconds() < match.ends) return true;
    // All neighbours have answered by now, so only players can be late.
    std::vector<uint64_t> late = match.takers;
    std::erase_if(late, [&](uint64_t cuid) { return std::ranges::find(match.ready, cuid) != match.ready.end(); });
    TakeOut(server, match, late);
    // TakeOut tells only those who remain, so the ones removed are told here that they are no
    // longer registered.
    for (const uint64_t cuid : late)
        if (Player* player = server.game.FindPlayer(cuid)) player->Send(ResMatchUnReg());
    return true;
}

Tick run{1, [](PracticeServer& server, double) {
             auto& matches = server.parts.Get<Matches>().all;
             // After a removal the next match moves into the same place, so the index goes up only
             // when a match stays.
             for (size_t at = 0; at < matches.size();)
                 GoOn(server, matches[at]) ? ++at : size_t(matches.erase(matches.begin() + long(at)) - matches.begin());
         }};

}  // namespace

}  // namespace practice
