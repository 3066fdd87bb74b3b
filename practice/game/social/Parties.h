#pragma once
#include <list>
#include <map>
#include <optional>

#include "practice/PracticeServer.h"
#include "practice/game/neighbours/Neighbours.h"
#include "protocol/message_social.h"

// Parties of players and neighbours. Whoever brings them into a content asks here who belongs together, and tells its
// members what becomes of them:
//
//     if (Party* party = PartyOf(player.server, player.character->Cuid())) ChangeState(player.server, *party, InMode);
namespace practice {

struct Party {
    int64_t id = 0;
    uint64_t leader = 0;
    uint32_t goal = 0;  // row of Party
    int32_t minLevel = 1, maxLevel = 99;
    bool wantsNeighbours = false;
    bool isNeighbours = false;                                     // one of them founded it: it goes on without players
    projectvosk_enum::ePartyItemDistributionType distribution{1};  // free
    projectvosk_enum::ePartyState state{1};                        // in the open world
    std::vector<uint64_t> members;                                 // the leader too, in the order in which they came
    std::vector<protocol::Shared<razevazurov_urediv::PartySignupInfo>> signups;
    std::vector<uint64_t> invited;   // players who may come in without asking
    std::vector<uint64_t> comeBack;  // over a new line: they don't know of the party yet
    uint64_t target = 0;             // an actor, shared by the leader
    size_t nextLooter = 0;           // of the members, where loot goes round
};

Party* PartyOf(PracticeServer& server, uint64_t cuid);

// Who plays as one party with somebody, also as a part of a raid: they hear each other, and share what they find.
struct Company {
    std::vector<uint64_t> members;  // none: he plays alone
    projectvosk_enum::ePartyItemDistributionType distribution{1};
    size_t* nextLooter = nullptr;
    std::optional<uint32_t> raidParty;
};
Company CompanyOf(PracticeServer& server, uint64_t cuid);

int MostMembers(uint32_t goal);
inline int MostMembers(const Party& party) { return MostMembers(party.goal); }

protocol::Shared<razevazurov_urediv::PartyInfo> InfoOf(PracticeServer& server, const Party& party);
// Of a player or a neighbour, wherever he is.
razevazurov_urediv::PartyCharacterInfo MemberInfo(PracticeServer& server, uint64_t cuid);
// The others learn what became of a member: level, power, the tower's floors.
void TellMember(PracticeServer& server, const Party& party, uint64_t cuid);
bool IsThere(PracticeServer& server, uint64_t cuid);  // in the game: a player or a neighbour
// For so long that others no longer keep a place for him, as they do over a cut line. A run holds its members.
bool IsGone(PracticeServer& server, uint64_t cuid, double& seenAt);
// Who stands on some stage now, and on which.
struct Whereabouts {
    Actor* actor = nullptr;
    Stage* stage = nullptr;
    platform::Vector3 Beside() const;  // a step away from him
};
Whereabouts WhereIs(PracticeServer& server, uint64_t cuid);
// The same for a living player who wants to go there: a neighbour whom nobody has seen yet turns out to be near, and
// each waits for him. None while a quest still bars the stage.
Whereabouts FindToVisit(Player& player, uint64_t cuid);
// Takes a player beside somebody, for the price that two rows of the configuration name. A refusal where that is a run
// to which he doesn't belong.
razevazurov_urediv::TeleportResultInfo Visit(Player& player, uint64_t cuid, uint32_t itemRow, uint32_t countRow);

// A neighbour who was nowhere comes to somebody; who lives elsewhere walks.
void ComeTo(PracticeServer& server, uint64_t cuid, uint64_t host);

Party& Found(PracticeServer& server, uint64_t leader, uint32_t goal, int32_t minLevel, int32_t maxLevel);
void Join(PracticeServer& server, Party& party, uint64_t cuid);  // the others hear of it
void StrikeOffSignups(PracticeServer& server, uint64_t cuid);    // no party has to answer him any more
// From now on he has the list of those who ask to join, and only he. A neighbour answers them by himself.
void Lead(PracticeServer& server, Party& party, uint64_t cuid);
// For good: by himself, or because the others want it. The next one leads; the last one ends the party.
void Leave(PracticeServer& server, uint64_t cuid, bool isKicked = false);
void Invite(PracticeServer& server, Party& party, Player& invited);
void ChangeState(PracticeServer& server, Party& party, projectvosk_enum::ePartyState state);
// Its neighbours come to a place where their companions already are, wherever they stood.
void BringAlong(PracticeServer& server, const Party& party, Stage& stage, platform::Vector3 near);

// Out of a run, to where the character is when it isn't in one.
void BringHome(PracticeServer& server, const Party& party, const Character& with);

template <class Notice>
void TellParty(PracticeServer& server, const auto& party, const Notice& notice, uint64_t except = 0) {
    for (const uint64_t cuid : party.members)
        if (Player* player = cuid == except ? nullptr : server.game.FindPlayer(cuid)) player->Send(notice);
}

// To everybody who is in none, with a way to join.
void CallForMembers(PracticeServer& server, const Party& party);

// ---- what neighbours do about parties
void AskNeighbours(PracticeServer& server, Party& party);  // some want to join, soon
void AnswerInvitation(PracticeServer& server, int64_t party, const Neighbour& invited);
void AnswerSignup(PracticeServer& server, int64_t party, uint64_t applicant);

// Whom something of a kind reaches, besides parties; a refusal where the player doesn't belong. Raids, unions and
// battles register themselves:
//
//     HeardBy raid{eChattingType_Raid, [](Player& speaker) { return PlayersOf(speaker.server, OwnRaid(speaker)); }};
template <class Kind>
class Reaches {
public:
    using Function = std::vector<Player*> (*)(Player& by);
    Reaches(Kind kind, Function function) { All()[kind] = function; }
    static Function Find(Kind kind) {
        const auto found = All().find(kind);
        return found == All().end() ? nullptr : found->second;
    }

private:
    static std::map<Kind, Function>& All() {
        static std::map<Kind, Function> all;
        return all;
    }
};
using ShareWith = Reaches<projectvosk_enum::eTargetShareType>;  // the target that its leader shares
using HeardBy = Reaches<projectvosk_enum::eChattingType>;       // what is said there, its speaker too

struct Parties {
    std::list<Party> all;
    int64_t last = 1000;

    Party* Find(int64_t id);
};

// Calls later, as long as the server lives.
void Later(PracticeServer& server, double seconds, std::function<void(PracticeServer&)> call);

}  // namespace practice
