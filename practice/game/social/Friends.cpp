// Friends, requests for friendship, and players whose coming and going one watches.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "platform/math/Random.h"
#include "platform/text/Text.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/Resets.h"
#include "practice/game/Stats.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_character.h"
#include "protocol/record_character.h"
#include "protocol/record_guild.h"

using namespace projectvosk_messages;
using namespace practice;
using GameCoreGroupLowData::ConfigNumber;
using projectvosk_enum::eRelationState;
using razevazurov_urediv::AlertInfo;
using razevazurov_urediv::FriendDataMsg;
using razevazurov_urediv::FriendReadyDataMsg;
using enum eServerErrorCode;

namespace {

constexpr uint32_t kDeletionsADay = 20;

// Anybody who can be a friend: somebody's character or a neighbour.
struct Person {
    uint64_t cuid = 0;
    std::string name;
    uint32_t characterTid = 0;
    bool isHere = false;
    // Times are in milliseconds.
    int64_t lastSeen = 0, power = 0;
    // Null for a neighbour, who keeps no lists of friends or requests. Handlers look at it to
    // decide whether there is a second side to change.
    Character* character = nullptr;
};
Person Of(PracticeServer& server, const Neighbour& each) {
    // 26 hours. A neighbour who is away was last seen that long before now, no matter when one
    // asks, so the time moves along with the clock.
    constexpr int64_t kYesterday = 26 * 3'600'000;
    const bool isHere = IsSignedIn(server, each);
    return {each.id, each.name, each.character, isHere, Accounts::Now() - (isHere ? 0 : kYesterday), each.power};
}
Person Of(PracticeServer& server, Character& character) {
    const auto& info = character.Info();
    return {info.Cuid,
            info.NickName,
            info.CharacterTid,
            server.game.FindPlayer(info.Cuid) != nullptr,
            character.lastConnDT,
            CombatPowerOf(character),
            &character};
}
// Never returns an empty Person: if neither a neighbour nor a character has that id, the request
// is refused. The same goes for the search by name below. Both try neighbours first.
Person Find(PracticeServer& server, uint64_t cuid) {
    if (const Neighbour* neighbour = FindNeighbour(cuid)) return Of(server, *neighbour);
    Character* character = server.accounts.FindCharacter(cuid);
    Require(character, Party_NotFoundUser);
    return Of(server, *character);
}
Person Find(PracticeServer& server, std::string_view name) {
    if (const Neighbour* neighbour = FindNeighbour(name)) return Of(server, *neighbour);
    Character* character = server.accounts.FindCharacter(name);
    Require(character, Party_NotFoundUser);
    return Of(server, *character);
}

// A copy of how the person is at this moment. Name, class and power in it don't follow later
// changes by themselves; the login brings them up to date.
protocol::Shared<FriendDataMsg> Friend(const Person& person) {
    auto record = protocol::New<FriendDataMsg>();
    record->Cuid = person.cuid;
    record->StateType = 0;
    record->NickName = person.name;
    record->GamePlaying = person.isHere;
    record->CharacterTid = person.characterTid;
    record->LastConnDT = person.lastSeen;
    record->CombatPower = person.power;
    return record;
}
// The relation is seen from the owner of the list: Invite for the one who asked, BeInvited for the
// one who was asked. A request between two characters is therefore kept twice, once on each side.
// RequireDT is what the neighbours' time to think is counted from.
protocol::Shared<FriendReadyDataMsg> Request(uint64_t cuid, std::string_view name, eRelationState relation) {
    auto record = protocol::New<FriendReadyDataMsg>();
    record->Cuid = cuid;
    record->StateType = 0;
    record->RelationState = relation;
    record->NickName = name;
    record->RequireDT = Accounts::Now();
    return record;
}

auto Has(uint64_t cuid) {
    return [=](const auto& record) { return record->Cuid == cuid; };
}
// Says whether there was such a request. The relation has to fit too, so that cancelling can't
// remove a request one has received, nor declining one that was sent.
bool TakeRequest(Character& of, uint64_t with, eRelationState relation) {
    return std::erase_if(of.state.listFriendReadyDataMsg, [=](const auto& request) {
        return request->Cuid == with && request->RelationState == relation;
    });
}

// They are friends now, and whoever is there hears of it.
void Befriend(PracticeServer& server, Character& one, const Person& other, bool isToBeTold) {
    // Changes the list of one side only; between two characters it has to be called once for each.
    // Requests in both directions and any older record go first, so nobody is listed twice. The
    // new record is the last in the list, which the accept handler relies on.
    std::erase_if(one.state.listFriendReadyDataMsg, Has(other.cuid));
    std::erase_if(one.state.listFriendDataMsg, Has(other.cuid));
    one.state.listFriendDataMsg.push_back(Friend(other));
    server.accounts.MarkChanged();
    // Whoever accepted gets the record in the answer and needs no notice. Someone who isn't here
    // finds the friend at the next login.
    Player* player = isToBeTold ? server.game.FindPlayer(one.Cuid(), Step::CharacterSelected) : nullptr;
    if (!player) return;
    ResFriendRequireAccept notice;
    notice.FriendDataMsg = one.state.listFriendDataMsg.back();
    player->Send(notice);
}

On<ReqFriendRequireAdd> request{[](Player& player, auto& request, auto& answer) {
    PracticeServer& server = player.server;
    const auto& me = player.character->Info();
    auto& mine = player.State();
    const Person other = Find(server, request.TargetNickName);
    const auto isSent = [](const auto& each) { return each->RelationState == eRelationState::RelationState_Invite; };
    // Asking oneself, a friend, or somebody with whom a request is open in either direction is
    // refused. So if the other one has asked already, that request has to be accepted instead.
    Require(other.cuid != me.Cuid && std::ranges::none_of(mine.listFriendDataMsg, Has(other.cuid)) &&
                std::ranges::none_of(mine.listFriendReadyDataMsg, Has(other.cuid)),
            Party_NotFoundUser);
    // Only requests sent by this player count towards the second limit; those received don't use
    // it up.
    Require(mine.listFriendDataMsg.size() < ConfigNumber(config::MostFriends) &&
                std::ranges::count_if(mine.listFriendReadyDataMsg, isSent) <
                    int64_t(ConfigNumber(config::MostFriendRequests)),
            FriendRequireAdd_Full);
    // A neighbour has no list to write to; acceptAll finds the request on the player's side. For a
    // character, the checks all come before the first change, so a refusal leaves both lists as
    // they were.
    if (other.character) {
        auto& theirs = other.character->state;
        // 0 stands for no guild.
        const uint64_t guild = mine.GuildTotalInfo ? uint64_t(mine.GuildTotalInfo->GuildInfo->Gsn) : 0;
        Require(LetsInvite(*other.character, Invitation::Friend, me.Cuid, guild), Party_GameOption);
        Require(theirs.listFriendReadyDataMsg.size() < ConfigNumber(config::MostFriendRequestsReceived),
                FriendRequireAccept_Full);
        theirs.listFriendReadyDataMsg.push_back(Request(me.Cuid, me.NickName, eRelationState::RelationState_BeInvited));
        NotiFriendRequireAdd notice;
        notice.FriendReadyDataMsg = theirs.listFriendReadyDataMsg.back();
        if (Player* reader = server.game.FindPlayer(other.cuid, Step::CharacterSelected)) reader->Send(notice);
    }
    mine.listFriendReadyDataMsg.push_back(Request(other.cuid, other.name, eRelationState::RelationState_Invite));
    answer.FriendReadyDataMsg = mine.listFriendReadyDataMsg.back();
    player.Remember();
}};

On<ReqFriendRequireCancel> cancel{[](Player& player, auto& request, auto& answer) {
    // The player's own side decides whether there is anything to cancel.
    Require(TakeRequest(*player.character, request.TargetCuid, eRelationState::RelationState_Invite),
            FriendRequireCancle_NotMyInvite);
    // The other side is cleared if it exists. A neighbour has none and a character may have been
    // deleted, so what comes back isn't looked at.
    if (Character* other = player.server.accounts.FindCharacter(uint64_t(request.TargetCuid)))
        TakeRequest(*other, player.character->Cuid(), eRelationState::RelationState_BeInvited);
    ResFriendRequireCancel notice;
    // In the notice the target is the one who cancelled, since that is the id the other player's
    // list knows.
    notice.TargetCuid = player.character->Cuid();
    if (Player* other = player.server.game.FindPlayer(request.TargetCuid, Step::CharacterSelected)) other->Send(notice);
    answer.TargetCuid = request.TargetCuid;
    player.Remember();
}};

On<ReqFriendRequireDecline> decline{[](Player& player, auto& request, auto& answer) {
    // The mirror image of cancelling: here the player must have received the request, and the
    // other side's copy is the one marked Invite.
    Require(TakeRequest(*player.character, request.TargetCuid, eRelationState::RelationState_BeInvited),
            FriendRequireDecline_NotBeInvited);
    if (Character* other = player.server.accounts.FindCharacter(uint64_t(request.TargetCuid)))
        TakeRequest(*other, player.character->Cuid(), eRelationState::RelationState_Invite);
    ResFriendRequireDecline notice;
    notice.TargetCuid = player.character->Cuid();
    if (Player* other = player.server.game.FindPlayer(request.TargetCuid, Step::CharacterSelected)) other->Send(notice);
    answer.TargetCuid = request.TargetCuid;
    player.Remember();
}};

On<ReqFriendRequireAccept> accept{[](Player& player, auto& request, auto& answer) {
    // The room and the person are checked before the request is taken, so that a refused
    // acceptance leaves it in the list for another try.
    Require(player.State().listFriendDataMsg.size() < ConfigNumber(config::MostFriends), FriendRequireAccept_Full);
    const Person other = Find(player.server, uint64_t(request.TargetCuid));
    Require(TakeRequest(*player.character, request.TargetCuid, eRelationState::RelationState_BeInvited),
            FriendRequireDecline_NotBeInvited);
    Befriend(player.server, *player.character, other, false);
    // The second half of the friendship. It tells the other player, while this one learns of it
    // from the answer.
    if (other.character) Befriend(player.server, *other.character, Of(player.server, *player.character), true);
    // Befriend put the record at the end of this list. It also marked the accounts as changed, so
    // there is no Remember here.
    answer.FriendDataMsg = player.State().listFriendDataMsg.back();
}};

On<ReqFriendDelete> remove{[](Player& player, auto& request, auto& answer) {
    auto& counts = player.State().FriendCountInfoDataMsg.Ensure();
    // The count belongs to the day of the last deletion and starts over with the first one after a
    // reset.
    if (HasReset(eResetTimeType::Day, counts.LastDeleteDT)) counts.TodayDeleteCnt = 0;
    Require(counts.TodayDeleteCnt < kDeletionsADay, FriendDelete_CountError);
    // Erases and checks in one step: nothing erased means they weren't friends. The count goes up
    // only afterwards, so a refused deletion doesn't use up one of the day's twenty.
    Require(std::erase_if(player.State().listFriendDataMsg, Has(request.TargetCuid)), Party_NotFoundUser);
    counts.TodayDeleteCnt = counts.TodayDeleteCnt + 1;
    counts.LastDeleteDT = Accounts::Now();
    answer.TargetCuid = request.TargetCuid;
    // Set only in the answer. The notice to the other player uses the same message and leaves it
    // alone.
    answer.IsMyDelete = true;
    if (Character* other = player.server.accounts.FindCharacter(uint64_t(request.TargetCuid))) {
        // The friendship ends on both sides, but only the one who ended it has a deletion counted.
        std::erase_if(other->state.listFriendDataMsg, Has(player.character->Cuid()));
        ResFriendDelete notice;
        notice.TargetCuid = player.character->Cuid();
        if (Player* reader = player.server.game.FindPlayer(other->Cuid(), Step::CharacterSelected))
            reader->Send(notice);
    }
    player.Remember();
}};

On<ReqFriendTeleport> teleport{[](Player& player, auto& request, auto& answer) {
    // Friendship in the player's own list is all that is asked for here; the journey and its price
    // are left to Visit.
    Require(std::ranges::any_of(player.State().listFriendDataMsg, Has(request.TargetCuid)), Party_NotFoundUser);
    answer.TeleportResultInfo.Ensure() =
        Visit(player, request.TargetCuid, config::FriendTeleportCostItem, config::FriendTeleportCostCount);
}};

On<ReqAlertAdd> watch{[](Player& player, auto& request, auto& answer) {
    auto& watched = player.State().listAlertUserInfo;
    const Person other = Find(player.server, request.TargetNickName);
    Require(watched.size() < ConfigNumber(config::MostAlertTargets), AlertAdd_Full);
    Require(other.cuid != player.character->Cuid(), Party_NotFoundUser);
    // Watching somebody a second time replaces the old record with a fresh one. The one who is
    // watched isn't told.
    std::erase_if(watched, Has(other.cuid));
    auto& record = protocol::Add(watched);
    record.NickName = other.name;
    record.Cuid = other.cuid;
    record.StateType = 0;
    record.Cid = other.characterTid;
    record.LastConnDT = other.lastSeen;
    record.GamePlaying = other.isHere;
    answer.AlertUserinfo = watched.back();
    player.Remember();
}};
On<ReqAlertDelete> unwatch{[](Player& player, auto& request, auto& answer) {
    // Somebody who isn't on the list is no error; the answer is the same.
    std::erase_if(player.State().listAlertUserInfo, Has(request.Cuid));
    answer.Cuid = request.Cuid;
    player.Remember();
}};

// ---- who comes and goes

// Those who have that character among their friends, and those who watch it.
template <class ToFriends, class ToWatchers>
void TellOthers(PracticeServer& server, uint64_t cuid, const auto& describe) {
    // Goes through both lists of each player, so somebody who has the character as a friend and
    // also watches it gets two notices, one of each kind. The describe function receives the
    // stored record along with the notice and may change both: coming and going is written into
    // the record, a change of class only into the notice.
    for (Player* player : server.game.Players(Step::CharacterSelected)) {
        const auto tell = [&](auto notice, const auto& records) {
            const auto record = std::ranges::find_if(records, Has(cuid));
            if (record == records.end()) return;
            notice.Cuid = cuid;
            describe(**record, notice);
            player->Send(notice);
        };
        tell(ToFriends(), player->State().listFriendDataMsg);
        tell(ToWatchers(), player->State().listAlertUserInfo);
    }
}
void TellComing(PracticeServer& server, uint64_t cuid, bool isHere) {
    TellOthers<NotiFriendOnOffline, NotiAlertOnOffline>(server, cuid, [=](auto& record, auto& notice) {
        record.GamePlaying = notice.IsOnline = isHere;
        // Set on coming as well as on going, so after somebody leaves it holds the moment they
        // were missed.
        record.LastConnDT = Accounts::Now();
    });
}

// What the last tick saw, kept with the server so that the next one can compare.
struct Present {
    std::map<uint64_t, uint32_t> players;  // and their classes
};
// Finds out who came and went by comparing two pictures instead of being told. If 1 and 2 were
// here and now 2 and 3 are, 1 has left and 3 has come; if 2 has another class than before, that is
// announced too. Somebody who leaves and returns between two ticks isn't noticed.
Tick players{1, [](PracticeServer& server, double) {
                 std::map<uint64_t, uint32_t> now;
                 for (const Player* player : server.game.Players())
                     now[player->character->Cuid()] = player->character->Info().CharacterTid;
                 // The new picture is stored before anybody is told, and the old one is kept only
                 // for this comparison.
                 const auto before = std::exchange(server.parts.Get<Present>().players, now);
                 for (const auto& [cuid, tid] : before)
                     if (!now.contains(cuid)) TellComing(server, cuid, false);
                 for (const auto& [cuid, tid] : now) {
                     const auto known = before.find(cuid);
                     if (known == before.end())
                         TellComing(server, cuid, true);
                     else if (known->second != tid)
                         TellOthers<NotiFriendUpdate, NotiAlertUpdate>(
                             server, cuid, [tid](auto&, auto& notice) { notice.CharacterTid = tid; });
                 }
             }};

// One of those who aren't seen now.
Tick neighbours{50, [](PracticeServer& server, double) {
                    const auto all = AllNeighbours();
                    // As with the replies in the chat, the upper end of the Range must be left
                    // out, and the list mustn't be empty.
                    const Neighbour& each = all[size_t(platform::Random::Range(0, int(all.size())))];
                    // Whoever stands on a stage or belongs to a party stays signed in or out as
                    // they are, so nobody vanishes from beside a player. No other neighbour is
                    // tried in their place; it waits for the next tick.
                    if (WhereIs(server, each.id).actor || PartyOf(server, each.id)) return;
                    SetSignedIn(server, each, !IsSignedIn(server, each));
                    TellComing(server, each.id, IsSignedIn(server, each));
                }};

// Neighbours accept whoever asked them, as soon as both are there.
Tick acceptAll{1, [](PracticeServer& server, double) {
                   constexpr int64_t kThinksFor = 3000;  // milliseconds
                   for (Player* player : server.game.Players()) {
                       auto& mine = player->State();
                       // Goes through a copy, because Befriend erases from the real list while the
                       // loop is running.
                       for (const auto& request : std::vector(mine.listFriendReadyDataMsg)) {
                           const Neighbour* asked = FindNeighbour(request->Cuid);
                           // A request made at 10,000 is accepted in the first tick from 13,000
                           // on. If the neighbour is away or the player's list is full, it simply
                           // stays and is tried again at each tick.
                           if (asked && request->RelationState == eRelationState::RelationState_Invite &&
                               Accounts::Now() - request->RequireDT >= kThinksFor && IsSignedIn(server, *asked) &&
                               mine.listFriendDataMsg.size() < ConfigNumber(config::MostFriends))
                               Befriend(server, *player->character, Of(server, *asked), true);
                       }
                   }
               }};

// What became of them while the player was away.
LoginAnswer friends{[](Player& player, ResCharacterLogin& answer) {
    // Neighbours are passed over, as only the names of characters are looked up again here.
    for (auto& request : player.State().listFriendReadyDataMsg)
        if (const Character* character = player.server.accounts.FindCharacter(uint64_t(request->Cuid)))
            request->NickName = character->Info().NickName;
    const auto refresh = [&](auto& records) {
        for (auto& record : records) {
            const Neighbour* neighbour = FindNeighbour(record->Cuid);
            Character* character = player.server.accounts.FindCharacter(uint64_t(record->Cuid));
            // A friend whose character was deleted stays in the list just as last known.
            if (!neighbour && !character) continue;
            const Person now = neighbour ? Of(player.server, *neighbour) : Of(player.server, *character);
            record->NickName = now.name;
            // Tells the two kinds of record apart by their fields: friends have CombatPower and
            // CharacterTid, watched players keep the class in Cid and have no power.
            if constexpr (requires { record->CombatPower; }) {
                record->CharacterTid = now.characterTid;
                record->CombatPower = now.power;
            } else {
                record->Cid = now.characterTid;
            }
            record->GamePlaying = now.isHere;
            // Keeps the later of the two times. A neighbour who left an hour ago is given as last
            // seen 26 hours ago by Of, but the record noted the real moment, and that one wins.
            record->LastConnDT = std::max(int64_t(record->LastConnDT), now.lastSeen);
        }
    };
    refresh(answer.listFriendDataMsg);
    refresh(answer.listAlertUserInfo);
    // Nobody can answer those who were deleted.
    std::erase_if(player.State().listFriendReadyDataMsg, [&](const auto& request) {
        return !FindNeighbour(request->Cuid) && !player.server.accounts.FindCharacter(uint64_t(request->Cuid));
    });
    // Copied after the deleted ones are gone and the names are renewed, so the client gets the
    // list as the server now keeps it.
    answer.listFriendReadyDataMsg = player.State().listFriendReadyDataMsg;
}};

// Somebody is glad about each newcomer.
NewCharacter welcome{[](PracticeServer&, Character& character) {
    // The name has to exist among the neighbours, since the result isn't checked. Only the
    // newcomer holds this request; when it is accepted, Fenja is found as a neighbour and there is
    // no second list to change.
    const Neighbour& fenja = *FindNeighbour("Fenja");
    character.state.listFriendReadyDataMsg.push_back(
        Request(fenja.id, fenja.name, eRelationState::RelationState_BeInvited));
}};

}  // namespace
