// What neighbours do about parties: they lead some, ask to join others, invite, accept and refuse.
#include <algorithm>

#include "gamedata/lookups/Battle.h"
#include "gamedata/rows/PartyTable.h"
#include "platform/math/Random.h"
#include "practice/game/Hooks.h"
#include "practice/game/guild/Guilds.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Travel.h"
#include "protocol/record_character.h"

using namespace projectvosk_messages;

namespace practice {

namespace {

// Both ends belong to the range: for 1 to 99, levels 1 and 99 fit. The casts keep the comparison
// signed.
bool Fits(const Party& party, const Neighbour& neighbour) {
    return int32_t(neighbour.level) >= party.minLevel && int32_t(neighbour.level) <= party.maxLevel;
}

// Brings at most one applicant: the first neighbour who is signed in, fits, has no party and
// hasn't asked yet. It takes the id because it runs later, when the party may be gone.
void AskToJoin(PracticeServer& server, int64_t id) {
    Party* party = server.parts.Get<Parties>().Find(id);
    Player* leader = party ? server.game.FindPlayer(party->leader) : nullptr;
    // Open signups count as taken seats. With room for four, two members and two who ask are
    // enough. A leader who isn't in the game gets no applicants.
    if (!leader || int(party->members.size() + party->signups.size()) >= MostMembers(*party)) return;
    for (const Neighbour& each : AllNeighbours()) {
        const auto isIt = [&](const auto& other) { return other->cuid == each.id; };
        if (!IsSignedIn(server, each) || !Fits(*party, each) || PartyOf(server, each.id) ||
            std::ranges::any_of(party->signups, isIt))
            continue;
        auto applicant = protocol::New<razevazurov_urediv::PartySignupInfo>();
        applicant->cuid = each.id;
        applicant->name = each.name;
        applicant->combat_power = each.power;
        applicant->server_id = uint32_t(leader->serverId);
        applicant->character_tid = each.character;
        applicant->character_level = int32_t(each.level);
        applicant->signup_dt = Accounts::Now();
        party->signups.push_back(applicant);
        NotiAddPartySignupList notice;
        notice.party_signupinfo_list.push_back(applicant);
        // Leaves the loop after the first one who suits.
        return leader->Send(notice);
    }
}

// Three that anybody may join.
void FoundOwn(PracticeServer& server) {
    // Without this goal no party is founded, and the flag in Founded keeps it from being tried
    // again.
    const auto* goal = GameCoreGroupLowData::GetPartyInfoByTid(
        GameCoreGroupLowData::GetPartyTableTidByPartyObjectiveNDifficultyLv(0, 0));
    if (!goal) return;
    for (const auto& members : std::initializer_list<std::initializer_list<const char*>>{
             {"Bertram", "Fenja"}, {"Yrsa"}, {"Isolde", "Aldous", "Hedda"}}) {
        // The first name leads. The names must be known to FindNeighbour, since its result is used
        // unchecked.
        Party& party = Found(server, FindNeighbour(*members.begin())->id, goal->TID, 1, 99);
        // This compares pointers, not text, which is enough to skip the first element of the same
        // list. The others are put in directly, without Join.
        for (const char* name : members)
            if (name != *members.begin()) party.members.push_back(FindNeighbour(name)->id);
    }
}

// Lives in the server's parts, so each new server founds its parties once.
struct Founded {
    bool isDone = false;
};
Tick found{1, [](PracticeServer& server, double) {
               if (!std::exchange(server.parts.Get<Founded>().isDone, true)) FoundOwn(server);
           }};

// One of theirs that has room; null for none.
Party* OpenParty(PracticeServer& server) {
    // Unlike AskToJoin this counts members only, not those who have asked.
    for (Party& each : server.parts.Get<Parties>().all)
        if (FindNeighbour(each.leader) && int(each.members.size()) < MostMembers(each)) return &each;
    return nullptr;
}

// Now and then one of them looks for company: in the chat, and seldom by an invitation, which interrupts whatever one
// does.
Tick call{420, [](PracticeServer& server, double) {
              if (const Party* party = OpenParty(server)) CallForMembers(server, *party);
          }};
Tick invite{1800, [](PracticeServer& server, double) {
                for (Player* player : server.game.Players()) {
                    // Looked up again for each player, so that a party that has filled up
                    // meanwhile isn't offered.
                    Party* party = OpenParty(server);
                    if (!party || PartyOf(server, player->character->Cuid())) continue;
                    // The leader may have no guild; 0 then stands for none.
                    const Guild* guild = Guilds::Of(server).FindOf(party->leader);
                    if (LetsInvite(*player->character, Invitation::Party, party->leader, guild ? guild->Id() : 0))
                        Invite(server, *party, *player);
                }
            }};

}  // namespace

// Two calls with at most one applicant each, after 2 and 5 seconds, so a founder who takes both
// ends up in a party of three. The id is captured instead of the party, which may be gone by then.
void AskNeighbours(PracticeServer& server, Party& party) {
    for (const double seconds : {2., 5.})
        Later(server, seconds, [id = party.id](PracticeServer& server) { AskToJoin(server, id); });
}

// The neighbour is captured by reference and used 2 seconds later, so the caller must pass one
// that lives on, such as an entry from FindNeighbour, and not a local copy.
void AnswerInvitation(PracticeServer& server, int64_t id, const Neighbour& invited) {
    Later(server, 2, [id, &invited](PracticeServer& server) {
        Party* party = server.parts.Get<Parties>().Find(id);
        // Checked when the answer is due, not when the invitation came: in between the party may
        // have gone or filled up, or he may have joined another.
        if (!party || PartyOf(server, invited.id) || int(party->members.size()) >= MostMembers(*party)) return;
        // A refusal is spoken aloud, so it is heard only if he is in the world; otherwise the
        // invitation just lapses.
        if (const Whereabouts here = WhereIs(server, invited.id); !Fits(*party, invited)) {
            if (here.actor) Say(*here.stage, *here.actor, "Not today, thank you.");
            return;
        }
        Join(server, *party, invited.id);
    });
}

void AnswerSignup(PracticeServer& server, int64_t id, uint64_t applicant) {
    Later(server, 2, [id, applicant](PracticeServer& server) {
        Party* party = server.parts.Get<Parties>().Find(id);
        // While the party is in another state the answer is put off by 2 more seconds, again and
        // again, and the signup stays on the list.
        if (party && party->state != projectvosk_enum::ePartyState::ePartyState_Base)
            return AnswerSignup(server, id, applicant);  // after the run
        // Nothing erased means that the signup was withdrawn or answered already. It is taken off
        // before the checks below, so one who can't join doesn't stay on the list either.
        if (!party || !std::erase_if(party->signups, [=](const auto& each) { return each->cuid == applicant; })) return;
        if (!IsThere(server, applicant) || PartyOf(server, applicant) ||
            int(party->members.size()) >= MostMembers(*party))
            return;
        Join(server, *party, applicant);
        // A neighbour has no Player and needs no notice. The info is built after Join, so that it
        // already contains the new member.
        Player* player = server.game.FindPlayer(applicant);
        if (!player) return;
        NotiPartySignupAccept notice;
        notice.party_info = InfoOf(server, *party);
        player->Send(notice);
    });
}

}  // namespace practice
