/*
 * Keeps the server's parties and moves characters through them: founding, joining, passing on the
 * lead, leaving, and bringing neighbours to where their companions are. The parties live in one
 * list among the server's parts, and membership is found by searching it. Found and Join withdraw
 * a character's open signups, while Leave chooses the next leader and has Lead hand over the rest.
 * Room, level and an existing membership are not checked here, so callers settle them before Found
 * or Join. Visits, joins and departures all ask WhereIs where somebody stands.
 */
#include "practice/game/social/Parties.h"

#include <algorithm>

#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/rows/PartyTable.h"
#include "platform/math/Random.h"
#include "platform/time/Clock.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/guild/People.h"
#include "practice/game/quests/Quests.h"
#include "practice/game/world/Instance.h"
#include "practice/game/world/Travel.h"
#include "rules/dungeons/StageGate.h"
#include "rules/party/MyParty.h"

using namespace projectvosk_messages;
using platform::Clock;
using projectvosk_enum::ePartyState;

namespace practice {

namespace {

struct Waiting {
    struct Call {
        double at;
        std::function<void(PracticeServer&)> call;
    };
    std::vector<Call> calls;
};
// Due calls move to a list of their own before the first one runs, because a call may use Later
// again and so grow the vector. What it adds waits for a later tick, even with zero seconds.
Tick later{0.2, [](PracticeServer& server, double) {
               auto& calls = server.parts.Get<Waiting>().calls;
               std::vector<Waiting::Call> due;
               std::erase_if(calls, [&](Waiting::Call& each) {
                   return each.at <= Clock::RealSeconds() && (due.push_back(std::move(each)), true);
               });
               for (const auto& each : due) each.call(server);
           }};

}  // namespace

void Later(PracticeServer& server, double seconds, std::function<void(PracticeServer&)> call) {
    server.parts.Get<Waiting>().calls.push_back({Clock::RealSeconds() + seconds, std::move(call)});
}

Party* Parties::Find(int64_t id) {
    const auto found = std::ranges::find(all, id, &Party::id);
    return found == all.end() ? nullptr : &*found;
}

// The pointer stays good while other parties come and go, because a std::list doesn't move its
// elements. It ends with the party itself, which Leave may remove.
Party* PartyOf(PracticeServer& server, uint64_t cuid) {
    for (Party& party : server.parts.Get<Parties>().all)
        if (std::ranges::find(party.members, cuid) != party.members.end()) return &party;
    return nullptr;
}

// The members are copied, but nextLooter points into the party, so that counting it up moves the
// turn for everybody. The result must not outlive the party.
Company CompanyOf(PracticeServer& server, uint64_t cuid) {
    if (Party* party = PartyOf(server, cuid)) return {party->members, party->distribution, &party->nextLooter, {}};
    return RaidPartyOf(server, cuid);
}

// A goal without a row counts as objective 0 instead of failing.
int MostMembers(uint32_t goal) {
    const PartyTable* row = GameCoreGroupLowData::GetPartyInfoByTid(goal);
    return UIPartyManager::GetPartyMaxMemberCntByPartyObjective(row ? row->PartyObjective : 0);
}

bool IsThere(PracticeServer& server, uint64_t cuid) {
    const Neighbour* neighbour = FindNeighbour(cuid);
    return neighbour ? IsSignedIn(server, *neighbour) : bool(server.game.FindPlayer(cuid));
}

// The caller keeps seenAt and passes the same one each time. While somebody is held, or when it is
// still 0, it is set to now. Last held at 100, he keeps his place at 160 and loses it just after,
// since the comparison is strict.
bool IsGone(PracticeServer& server, uint64_t cuid, double& seenAt) {
    constexpr double kKeepsAPlace = 60;
    const bool isHeld = FindNeighbour(cuid) || server.game.FindPlayer(cuid) || InstanceOf(server, cuid);
    if (isHeld || !seenAt) seenAt = Clock::RealSeconds();
    return Clock::RealSeconds() - seenAt > kKeepsAPlace;
}

Whereabouts WhereIs(PracticeServer& server, uint64_t cuid) {
    // Also on the stages that belong to somebody.
    for (Player* player : server.game.Players())
        if (Stage* stage = StageOf(*player))
            if (Actor* actor = stage->Find(cuid)) return {actor, stage};
    for (const auto& [tid, stage] : server.parts.Get<Stages>().stages)
        if (Actor* actor = stage->Find(cuid)) return {actor, stage.get()};
    return {};
}

// Needs an actor and a stage, so make sure first that somebody was found. The random turn about
// the upright axis keeps visitors from all arriving at one point.
platform::Vector3 Whereabouts::Beside() const {
    constexpr float kStep = 2;
    const platform::Quaternion turn = platform::Quaternion::Euler({0, platform::Random::Range(0.f, 360.f), 0});
    return stage->OnGround(actor->position + turn * platform::Vector3::Forward() * kStep);
}

Whereabouts FindToVisit(Player& player, uint64_t cuid) {
    const Actor* own = ActorOf(player);
    Require(own && !own->IsDead(), eServerErrorCode::NotAlivePlayer);
    const Neighbour* neighbour = FindNeighbour(cuid);
    // Only a signed-in neighbour who stands on no stage is brought, and not while the player is in
    // a run.
    if (neighbour && IsSignedIn(player.server, *neighbour) && !WhereIs(player.server, cuid).actor &&
        !InstanceOf(player))
        Bring(*StageOf(player), *neighbour, own->position, 50);
    // Looked up after Bring, so that a neighbour who has just been placed is found too.
    const Whereabouts there = WhereIs(player.server, cuid);
    if (const uint32_t quest = there.stage ? QuestBefore(there.stage->tid) : 0;
        quest && !HasDone(*player.character, quest))
        return {};
    // A neighbour with a target fights on. Any other stops, and his next thought is put off by ten
    // seconds so that the visitor still finds him there.
    if (there.actor && neighbour && !there.actor->fighting.target) {
        constexpr double kUntilHeIsThere = 10;
        there.stage->Stop(*there.actor);
        there.actor->thinksAt = Clock::RealSeconds() + kUntilHeIsThere;
    }
    return there;
}

razevazurov_urediv::TeleportResultInfo Visit(Player& player, uint64_t cuid, uint32_t itemRow, uint32_t countRow) {
    const Whereabouts there = FindToVisit(player, cuid);
    const auto [actor, stage] = there;
    Require(actor, eServerErrorCode::Party_TeleportTargetNotFound);
    const uint32_t item = GameCoreGroupLowData::ConfigNumber(itemRow),
                   count = GameCoreGroupLowData::ConfigNumber(countRow);
    Require(CountOf(*player.character, item) >= count, eServerErrorCode::NotEnoughStackItem);

    const platform::Vector3 place = there.Beside();
    // The player's own run matters only if the target stands in one: then it must be the same run,
    // and he moves within it. To any other stage he travels, even out of a run.
    if (Instance* run = InstanceOf(player); stage->isInstance) {
        Require(run && run->stage.get() == stage, eServerErrorCode::Teleport_InMode);
        run->MoveTo(player, place);
    } else {
        Travel(player, stage->tid, place);
    }
    razevazurov_urediv::TeleportResultInfo result;
    result.CostItemTid = item;
    result.UseItemCount = count;
    // Taken after the move, so the refusals above cost nothing.
    result.SetItemCount = TakeStack(player, item, count)->Cnt;
    return result;
}

// Ids count up from Parties::last, so the first party after 1000 is 1001. Whether a neighbour
// founded it is settled here once, and Leave relies on it later. The founder must not be in a
// party yet.
Party& Found(PracticeServer& server, uint64_t leader, uint32_t goal, int32_t minLevel, int32_t maxLevel) {
    auto& parties = server.parts.Get<Parties>();
    Party party;
    party.id = ++parties.last;
    party.leader = leader;
    party.goal = goal;
    party.minLevel = minLevel;
    party.maxLevel = maxLevel;
    party.members = {leader};
    party.isNeighbours = FindNeighbour(leader);
    StrikeOffSignups(server, leader);
    return parties.all.emplace_back(std::move(party));
}

// Does nothing for a player, for a neighbour already on a stage, or where the host himself stands
// nowhere.
void ComeTo(PracticeServer& server, uint64_t cuid, uint64_t host) {
    const Neighbour* neighbour = FindNeighbour(cuid);
    if (!neighbour || WhereIs(server, cuid).actor) return;
    if (const auto [actor, stage] = WhereIs(server, host); actor) Bring(*stage, *neighbour, actor->position, 6);
}

void StrikeOffSignups(PracticeServer& server, uint64_t cuid) {
    NotiRemovePartySignupList gone;
    gone.cuid_list.push_back(cuid);
    // Only leaders whose list really lost an entry are told.
    for (Party& party : server.parts.Get<Parties>().all)
        if (std::erase_if(party.signups, [=](const auto& each) { return each->cuid == cuid; }))
            if (Player* leader = server.game.FindPlayer(party.leader)) leader->Send(gone);
}

// The members don't hear of the new leader from here; Leave and the handler that delegates tell
// them first. The old list is cleared before the new one is sent, so a leader who names himself
// ends up with the full list again.
void Lead(PracticeServer& server, Party& party, uint64_t cuid) {
    Player* former = server.game.FindPlayer(std::exchange(party.leader, cuid));
    if (party.signups.empty()) return;
    if (former) {
        NotiRemovePartySignupList over;
        for (const auto& each : party.signups) over.cuid_list.push_back(each->cuid);
        former->Send(over);
    }
    if (Player* leader = server.game.FindPlayer(cuid)) {
        NotiAddPartySignupList waiting;
        waiting.party_signupinfo_list = party.signups;
        leader->Send(waiting);
    } else if (FindNeighbour(cuid)) {
        for (const auto& each : party.signups) AnswerSignup(server, party.id, each->cuid);
    }
}

void Join(PracticeServer& server, Party& party, uint64_t cuid) {
    StrikeOffSignups(server, cuid);
    party.members.push_back(cuid);
    // Neighbours in the party who stand nowhere gather now: around the leader if the newcomer is a
    // neighbour, otherwise around the newcomer.
    for (const uint64_t member : party.members) ComeTo(server, member, FindNeighbour(cuid) ? party.leader : cuid);
    NotiEnterParty notice;
    notice.CharacterInfo.Ensure() = MemberInfo(server, cuid);
    // Slots count from 0 in order of arrival: the third member gets 2. The newcomer is left out of
    // this notice and learns of the party from whoever let him in.
    notice.CharacterInfo->PartySlot = uint32_t(party.members.size() - 1);
    TellParty(server, party, notice, cuid);
    if (Player* player = server.game.FindPlayer(cuid)) {
        NotiChangePartyState state;
        state.state_id = party.state;
        player->Send(state);
    }
}

void Leave(PracticeServer& server, uint64_t cuid, bool isKicked) {
    Party* party = PartyOf(server, cuid);
    if (!party) return;
    if (const auto [actor, stage] = WhereIs(server, cuid); actor) actor->companion = 0;
    // Sent before he is struck from the members, otherwise he wouldn't hear that he was kicked.
    if (isKicked) {
        NotiKickPartyMember notice;
        notice.leaveCuid = cuid;
        TellParty(server, *party, notice, party->leader);  // who asked for it has the answer
    }
    std::erase(party->members, cuid);
    std::erase(party->comeBack, cuid);
    if (Player* player = server.game.FindPlayer(cuid); player && party->state == ePartyState::ePartyState_InMode)
        GoBack(*player);
    // A player who is offline still counts as played, so he keeps the party alive. A party that
    // neighbours founded also goes on without players, but only while a neighbour leads it.
    const auto isPlayed = [&](uint64_t member) { return !FindNeighbour(member); };
    const bool goesOn = party->isNeighbours && FindNeighbour(party->leader);
    if (std::ranges::none_of(party->members, isPlayed) && !goesOn) {
        const Character* last = server.accounts.FindCharacter(cuid);
        if (last && party->state == ePartyState::ePartyState_InMode) BringHome(server, *party, *last);
        // The ties are cut after BringHome, because BringAlong sets the leader as companion again.
        for (const uint64_t member : party->members)
            if (Actor* actor = WhereIs(server, member).actor) actor->companion = 0;
        return (void)server.parts.Get<Parties>().all.remove_if([=](const Party& each) { return &each == party; });
    }
    if (isKicked) return;
    // The lead goes to the player who has been in the party longest; neighbours are passed over. 0
    // means that the leader stays.
    const uint64_t next = party->leader == cuid ? *std::ranges::find_if(party->members, isPlayed) : 0;
    NotiLeaveParty notice;
    notice.leaveCuid = cuid;
    if (next) notice.OwnerCuid = next;
    TellParty(server, *party, notice);
    if (next) Lead(server, *party, next);
}

void Invite(PracticeServer& server, Party& party, Player& invited) {
    // ReqInvitePartyAccept lets in only those on this list, so the entry has to be made along with
    // the notice.
    party.invited.push_back(invited.character->Cuid());
    NotiInvitePartyMessage notice;
    notice.owner_name = MemberInfo(server, party.leader).NickName;
    notice.party_tid = party.goal;
    notice.min_level = party.minLevel;
    notice.max_level = party.maxLevel;
    notice.server_id = uint32_t(invited.serverId);
    notice.member_count = int32_t(party.members.size());
    notice.party_oid = party.id;
    invited.Send(notice);
}

void CallForMembers(PracticeServer& server, const Party& party) {
    NotiPartyRecruit notice;
    notice.owner_name = MemberInfo(server, party.leader).NickName;
    notice.party_tid = int32_t(party.goal);
    notice.min_level = party.minLevel;
    notice.max_level = party.maxLevel;
    notice.cur_member_count = int32_t(party.members.size());
    notice.party_oid = party.id;
    for (Player* player : server.game.Players()) {
        // The leader gets his own call too, although he is in a party; members of this and other
        // parties don't.
        if (PartyOf(server, player->character->Cuid()) && player->character->Cuid() != party.leader) continue;
        notice.server_id = uint32_t(player->serverId);
        player->Send(notice);
    }
}

void BringAlong(PracticeServer& server, const Party& party, Stage& stage, platform::Vector3 near) {
    for (const uint64_t cuid : party.members) {
        const Neighbour* neighbour = FindNeighbour(cuid);
        if (!neighbour) continue;
        // Removed from his old stage before Bring places him, so that he doesn't stand on two at
        // once. Players in the party are not moved.
        if (const auto [actor, before] = WhereIs(server, cuid); actor) before->Remove(cuid);
        Bring(stage, *neighbour, near).companion = party.leader;
    }
}

void BringHome(PracticeServer& server, const Party& party, const Character& with) {
    BringAlong(server, party, server.parts.Get<Stages>().Get(with.state.CharInfo->LastStageId),
               ToVector(with.position));
}

// Also of use with the state unchanged: a new party sends its founder the state in this way.
void ChangeState(PracticeServer& server, Party& party, ePartyState state) {
    party.state = state;
    NotiChangePartyState notice;
    notice.state_id = state;
    TellParty(server, party, notice);
}

}  // namespace practice
