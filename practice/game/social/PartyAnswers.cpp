// What players ask about parties.
#include <algorithm>

#include "gamedata/lookups/Battle.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/rows/PartyTable.h"
#include "platform/time/Clock.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Stats.h"
#include "practice/game/guild/People.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_contents.h"
#include "protocol/message_world.h"
#include "protocol/record_character.h"

using namespace projectvosk_messages;
using namespace practice;
using enum eServerErrorCode;
using projectvosk_enum::ePartyState;
using razevazurov_urediv::PartySignupInfo;

namespace {

uint64_t Me(const Player& player) { return player.character->Cuid(); }

// Refuses instead of returning null, so handlers can go on without a check. The reference is good
// until the party ends.
Party& Own(Player& player) {
    Party* party = PartyOf(player.server, Me(player));
    Require(party, Party_PartyNotFound);
    return *party;
}
// For what only the leader may do. Somebody without a party gets Party_PartyNotFound, a plain
// member Party_NotOwner.
Party& Led(Player& player) {
    Party& party = Own(player);
    Require(party.leader == Me(player), Party_NotOwner);
    return party;
}
// The goal needs a row in the party table, and the levels must satisfy 1 <= least <= most. There
// is no upper bound on most.
void RequireGoal(uint32_t goal, int32_t least, int32_t most) {
    Require(GameCoreGroupLowData::GetPartyInfoByTid(goal) && least >= 1 && least <= most, GameServerError);
}
// The last check before somebody joins: with room for 4, a party of 3 passes and one of 4 is
// refused. Nobody joins outside the base state, and both ends of the level range are included.
void RequirePlace(const Party& party, uint32_t level) {
    Require(int(party.members.size()) < MostMembers(party), Party_IsFull);
    Require(party.state == ePartyState::ePartyState_Base, Party_CanNotAcceptState);
    Require(int32_t(level) >= party.minLevel && int32_t(level) <= party.maxLevel, Party_LevelLimit);
}

// ---- founding one

On<ReqCreateParty> create{[](Player& player, auto& request, auto& answer) {
    Require(!PartyOf(player.server, Me(player)), Party_MeAlready);
    // Levels left at 0 mean no limit: 0 and 0 become 1 to 99. This comes before RequireGoal, which
    // would refuse a lowest level of 0.
    const int32_t least = std::max(1, int32_t(request.min_level));
    const int32_t most = request.max_level ? int32_t(request.max_level) : 99;
    RequireGoal(request.party_tid, least, most);
    Party& party = Found(player.server, Me(player), request.party_tid, least, most);
    party.wantsNeighbours = request.bot_invite;
    answer.CreatePartyInfo = InfoOf(player.server, party);
    // The state stays as it is; this only sends it to the founder, who is the one member so far.
    ChangeState(player.server, party, party.state);
    if (party.wantsNeighbours) AskNeighbours(player.server, party);
}};

On<ReqChangePartyGoal> changeGoal{[](Player& player, auto& request, auto&) {
    Party& party = Led(player);
    RequireGoal(uint32_t(request.party_tid), request.min_level, request.max_level);
    // A full party may change its goal, since nobody is being added: 4 members fit a goal for 4,
    // but not one for 3. Their levels are not measured against the new range, which applies to
    // those who join later.
    Require(int(party.members.size()) <= MostMembers(uint32_t(request.party_tid)), Party_MemberCount);
    // Compared before wantsNeighbours is overwritten below, so that neighbours are asked only when
    // the wish is new and not at every change of goal.
    const bool asks = request.use_bot && !party.wantsNeighbours;
    party.goal = uint32_t(request.party_tid);
    party.minLevel = request.min_level;
    party.maxLevel = request.max_level;
    party.wantsNeighbours = request.use_bot;
    NotiChangePartyGoal notice;
    notice.party_tid = request.party_tid;
    notice.min_level = request.min_level;
    notice.max_level = request.max_level;
    notice.use_bot = request.use_bot;
    // The leader is told like the others, because the answer to his request carries nothing.
    TellParty(player.server, party, notice);
    if (asks) AskNeighbours(player.server, party);
}};

// ---- finding one

On<ReqPartyList> list{[](Player& player, auto& request, auto& answer) {
    for (const Party& party : player.server.parts.Get<Parties>().all) {
        // Full parties are left out, but the asker's level and the party's state are not looked
        // at. Both are checked when he signs up or is accepted.
        if (party.goal != request.party_tid || int(party.members.size()) >= MostMembers(party)) continue;
        const auto leader = MemberInfo(player.server, party.leader);
        auto& entry = protocol::Add(answer.party_list);
        entry.party_oid = party.id;
        entry.owner_name = leader.NickName;
        entry.owner_combat_power = leader.combat_power;
        entry.owner_server_id = uint32_t(player.serverId);
        entry.cur_member_count = int32_t(party.members.size());
        entry.owner_character_tid = leader.CharacterTid;
    }
}};

On<ReqPartySignup> signup{[](Player& player, auto& request, auto& answer) {
    Require(!PartyOf(player.server, Me(player)), Party_MeAlready);
    const auto info = MemberInfo(player.server, Me(player));
    for (const int64_t id : request.party_oid_list) {
        Party* party = player.server.parts.Get<Parties>().Find(id);
        const auto isMine = [&](const auto& other) { return other->cuid == Me(player); };
        const bool isKnown = party && std::ranges::any_of(party->signups, isMine);
        const bool fits = party && int32_t(info.level) >= party->minLevel && int32_t(info.level) <= party->maxLevel;
        // With a single signup the player learns why it failed. With several, those that don't fit
        // are passed over in silence and the rest go on.
        if (request.is_single_signup) {
            Require(party, Party_OIDCanotFound);
            Require(!isKnown, Party_AlreadySignup);
            Require(fits, Party_LevelLimit);
        }
        // A full party is passed over even for a single signup. The player can tell only because
        // its id is missing from the answer.
        if (!party || isKnown || !fits || int(party->members.size()) >= MostMembers(*party)) continue;
        auto applicant = protocol::New<PartySignupInfo>();
        applicant->cuid = Me(player);
        applicant->name = info.NickName;
        applicant->combat_power = info.combat_power;
        applicant->server_id = info.server_id;
        applicant->character_tid = info.CharacterTid;
        applicant->character_level = int32_t(info.level);
        applicant->signup_dt = Accounts::Now();
        party->signups.push_back(applicant);
        answer.party_oid_list.push_back(id);
        // A leader who is in the game decides for himself, and a neighbour is answered for. If a
        // player leads but is offline, the signup simply waits in the list, and Lead passes it on
        // if somebody else takes over.
        if (Player* leader = player.server.game.FindPlayer(party->leader)) {
            NotiAddPartySignupList notice;
            notice.party_signupinfo_list.push_back(applicant);
            leader->Send(notice);
        } else if (FindNeighbour(party->leader)) {
            AnswerSignup(player.server, id, Me(player));
        }
    }
}};

On<ReqPartySignupAccept> answerSignup{[](Player& player, auto& request, auto&) {
    Party& party = Led(player);
    const auto found =
        std::ranges::find_if(party.signups, [&](const auto& each) { return each->cuid == request.cuid; });
    Require(found != party.signups.end(), Party_NotSignupUser);
    const protocol::Shared<PartySignupInfo> applicant = *found;
    // A no removes the signup from this party only; those at other parties stand.
    if (!request.is_accept) {
        party.signups.erase(found);
        NotiRemovePartySignupList gone;
        gone.cuid_list.push_back(request.cuid);
        return player.Send(gone);
    }
    // Somebody who has left the game is struck from the lists of all parties, not just this one,
    // before the leader gets his refusal.
    if (!IsThere(player.server, request.cuid)) {
        StrikeOffSignups(player.server, request.cuid);
        throw Refused{Party_NotFoundUser};
    }
    Require(!PartyOf(player.server, request.cuid), Party_TargetAlready);
    // This is the level noted at signup, not the present one. Who signed up at 30 for a range up
    // to 30 still gets in after reaching 31.
    RequirePlace(party, uint32_t(applicant->character_level));
    // Join also takes the signup off the leader's list and tells him so, which is why nothing is
    // erased here.
    Join(player.server, party, request.cuid);
    if (Player* joined = player.server.game.FindPlayer(request.cuid)) {
        NotiPartySignupAccept notice;
        // Built after Join, so that the newcomer finds himself among the members.
        notice.party_info = InfoOf(player.server, party);
        joined->Send(notice);
    }
}};

// ---- invitations

On<ReqInviteParty> invite{[](Player& player, auto& request, auto&) {
    Party& party = Led(player);
    // Only room is checked now. Level and state are left to RequirePlace when the invitation is
    // accepted, as both may change until then.
    Require(int(party.members.size()) < MostMembers(party), Party_IsFull);
    // Neighbours are looked up first, so a name that fits one never reaches the players. They get
    // no notice; AnswerInvitation takes it from there.
    if (const Neighbour* neighbour = FindNeighbour(request.TargetNickName)) {
        Require(IsSignedIn(player.server, *neighbour), Party_NotFoundUser);
        Require(!PartyOf(player.server, neighbour->id), Party_TargetAlready);
        return AnswerInvitation(player.server, party.id, *neighbour);
    }
    for (Player* other : player.server.game.Players()) {
        // The player himself is skipped, so inviting his own name ends in the refusal below.
        if (other->character->Info().NickName != std::string_view(request.TargetNickName) || other == &player) continue;
        Require(!PartyOf(player.server, Me(*other)), Party_TargetAlready);
        const auto& guild = player.State().GuildTotalInfo;
        // The invited player's own settings decide, by who asks and from which guild; 0 stands for
        // no guild.
        Require(
            LetsInvite(*other->character, Invitation::Party, Me(player), guild ? uint64_t(guild->GuildInfo->Gsn) : 0),
            Party_GameOption);
        return Invite(player.server, party, *other);
    }
    throw Refused{Party_NotFoundUser};
}};

On<ReqInvitePartyAccept> answerInvitation{[](Player& player, auto& request, auto& answer) {
    // A no changes nothing: he stays on the invited list, and a later yes still counts.
    if (!request.IsOK) return;
    Require(!PartyOf(player.server, Me(player)), Party_MeAlready);
    Party* party = player.server.parts.Get<Parties>().Find(request.party_oid);
    Require(party, Party_OIDCanotFound);
    Require(std::ranges::find(party->invited, Me(player)) != party->invited.end(), Party_NotFoundUser);
    // Checked before the invitation is used up, so somebody refused for a full party can try again
    // once there is room. Unlike with signups, it is his present level that counts.
    RequirePlace(*party, LevelOf(*player.character));
    // Removes every entry of his, as each invitation adds one, even if he was invited twice.
    std::erase(party->invited, Me(player));
    Join(player.server, *party, Me(player));
    answer.AcceptPartyInfo = InfoOf(player.server, *party);
}};

// ---- together

On<ReqLeaveParty> leave{[](Player& player, auto&, auto&) {
    // Called only for its refusal, because Leave returns silently when there is no party.
    Own(player);
    Leave(player.server, Me(player));
}};
On<ReqKickPartyMember> kick{[](Player& player, auto& request, auto& answer) {
    Party& party = Led(player);
    // The leader can't kick himself: after a kick Leave returns before it chooses a new leader,
    // and the party would be left with one who isn't a member.
    Require(
        request.TargetCuid != Me(player) && std::ranges::find(party.members, request.TargetCuid) != party.members.end(),
        Party_NotFoundUser);
    Leave(player.server, request.TargetCuid, true);
    // Leave passes over the leader in its notice, so he learns of it from this answer.
    answer.leaveCuid = request.TargetCuid;
}};
On<ReqChangePartyOwner> delegate{[](Player& player, auto& request, auto& answer) {
    Party& party = Led(player);
    Require(std::ranges::find(party.members, request.TargetCuid) != party.members.end(), Party_NotFoundUser);
    answer.OwnerCuid = request.TargetCuid;
    NotiChangePartyOwner notice;
    notice.OwnerCuid = request.TargetCuid;
    // The members hear who leads before Lead moves the signups. The new leader may be a neighbour,
    // who then answers them by himself.
    TellParty(player.server, party, notice, Me(player));
    Lead(player.server, party, request.TargetCuid);
}};
On<ReqChangePartyDistribution> distribute{[](Player& player, auto& request, auto& answer) {
    Party& party = Led(player);
    // The turn in nextLooter is not reset, so changing to another way and back goes on where it
    // stopped.
    party.distribution = answer.DistributionType = request.DistributionType;
    NotiChangePartyDistribution notice;
    notice.DistributionType = party.distribution;
    TellParty(player.server, party, notice, Me(player));
}};
On<ReqPartyRecruit> recruit{[](Player& player, auto&, auto&) {
    Party& party = Led(player);
    CallForMembers(player.server, party);
    // Neighbours are asked at every call, whatever wantsNeighbours says.
    AskNeighbours(player.server, party);
}};

// ---- ways to each other

Whereabouts Member(Player& player, uint64_t cuid) {
    const Party& party = Own(player);
    // Membership is checked before the place, so a stranger is refused as such and nothing is said
    // of where he is.
    Require(std::ranges::find(party.members, cuid) != party.members.end(), Party_NotFoundUser);
    const Whereabouts there = WhereIs(player.server, cuid);
    Require(there.actor, Party_TeleportTargetNotFound);
    return there;
}

On<ReqTeleportToPartyMember> teleport{[](Player& player, auto& request, auto& answer) {
    // Rows of the configuration that hold the price, not the item and the count themselves.
    constexpr uint32_t kItem = 90212, kCount = 90213;
    // Needed for its refusals alone, since Visit looks for the target again. A member who stands
    // nowhere is refused here, before Visit could bring him.
    Member(player, request.TargetCuid);
    answer.TeleportResultInfo.Ensure() = Visit(player, request.TargetCuid, kItem, kCount);
}};
On<ReqWalkToUser> walk{[](Player& player, auto& request, auto& answer) {
    const bool isRaider = RaidTogether(player.server, Me(player), request.target_cuid);
    // Raid companions may be walked to without sharing a party. That way skips the checks in
    // Member, so the actor has to be required again below.
    const auto [actor, stage] =
        isRaider ? WhereIs(player.server, request.target_cuid) : Member(player, request.target_cuid);
    Require(actor, Party_TeleportTargetNotFound);
    Require(stage == StageOf(player), WalkToUser_NotMatchStageId);
    // Nobody is moved here; the answer only says where to walk, which makes sense only on the same
    // stage.
    answer.target_position.Ensure() = ToMessage(actor->position);
}};

// ---- the target that a leader shares

On<ReqTargetShare> share{[](Player& player, auto& request, auto&) {
    using projectvosk_enum::eTargetShareType;
    NotiTargetShare notice;
    notice.eTargetShareType = request.Type;
    notice.TargetActorOID = request.TargetActorOID;
    // An actor id of 0 means that the shared target is let go.
    notice.IsReleseTarget = !request.TargetActorOID;
    if (request.Type != eTargetShareType::TST_Party) {
        // Other kinds are answered by whoever registered for them, and a kind without an entry is
        // refused. Only a party's target is also remembered, and only its leader may set it.
        const auto others = ShareWith::Find(request.Type);
        Require(others, Party_PartyNotFound);
        for (Player* other : others(player)) other->Send(notice);
        return;
    }
    Party& party = Led(player);
    party.target = request.TargetActorOID;
    TellParty(player.server, party, notice);
}};

}  // namespace
