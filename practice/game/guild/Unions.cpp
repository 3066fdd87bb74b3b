// Unions of guilds. What others do arrives in notices, also that the own guild has joined.
#include "practice/game/guild/Unions.h"

#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "platform/text/Text.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/guild/Invented.h"
#include "practice/game/guild/People.h"
#include "practice/game/social/Parties.h"
#include "protocol/message_character.h"
#include "protocol/message_guild.h"
#include "protocol/message_world.h"
#include "rules/texts/TextChecks.h"

using namespace projectvosk_messages;
using namespace razevazurov_urediv;
using enum projectvosk_enum::eServerErrorCode;

namespace practice {

// Hands each field to the keeper under a name of its own. A field added to the union needs a line
// here too, or the keeper never gets to see it.
void Union::Keep(Keeper& keep) {
    keep("info", info);
    keep("members", members);
    keep("requests", requests);
    keep("invitations", invitations);
    keep("isKnown", isKnown);
}

namespace {

// A list rather than a vector, because a Union& or Union* is held while other unions come and go.
// Adding to a list or removing another element leaves those references valid.
struct Unions {
    static constexpr std::string_view kName = "unions";
    std::list<Union> all;
    bool isInvented = false;  // the neighbours' own
    void Keep(Keeper& keep) { keep("all", all), keep("isInvented", isInvented); }

    static Unions& Of(PracticeServer& server);
};

// Checks neither for room nor whether the guild is in already, that is up to the callers. The
// count is taken from the list each time instead of being raised by one, so the two can't drift
// apart: the founder makes it 1, the next guild 2.
void Add(Union& to, uint64_t guild) {
    auto& member = protocol::Add(to.members);
    member.GuildGsn = uint32_t(guild);
    member.JoinDt = member.LastUpdateDt = Accounts::Now();
    member.WithdrawDt = kNoDate;
    to.info->MemberCnt = uint32_t(to.members.size());
}
// The leading guild is added at once, so a new union is never empty and its founder is members[0],
// which the answer to ReqCreateUnion relies on. Name and price must be settled before.
Union& Found(PracticeServer& server, Unions& unions, std::string_view name, uint64_t master) {
    Union& founded = unions.all.emplace_back();
    UnionMainInfo& info = founded.info.Ensure();
    info.Gsn = uint32_t(server.accounts.NewSerial());
    info.Name = name;
    info.MasterGuildGsn = uint32_t(master);
    info.RegDT = Accounts::Now();
    Add(founded, master);
    return founded;
}

Unions& Unions::Of(PracticeServer& server) {
    Unions& unions = server.accounts.shared.Get<Unions>();
    // The flag is set before the work is done, so this passes only once for a store, also when one
    // of the two guilds isn't found and no union comes of it.
    if (std::exchange(unions.isInvented, true)) return unions;
    const Guild *first = Guilds::Of(server).FindByName("Wolves of Crow Wood"),
                *second = Guilds::Of(server).FindByName("Anvil and Oak");
    // The inner call makes the first guild leader and first member, the outer one adds the second,
    // so MemberCnt goes from 1 to 2.
    if (first && second) Add(Found(server, unions, "Pact of the Wood", first->Id()), second->Id());
    return unions;
}

// ---- what is told of them

Shared<UnionMemberInfo> Told(PracticeServer& server, const Shared<UnionMemberInfo>& member) {
    const Guild* guild = Guilds::Of(server).Find(member->GuildGsn);
    // Filled in the member's own record, not in a new one, so each telling also refreshes what the
    // union holds. Ensure comes before the check below, so even a member whose guild isn't found
    // is told with an info to read.
    UnionMemberGuildInfo& to = member->UnionMemberGuildInfo.Ensure();
    if (!guild) return member;
    const GuildInfo& from = *guild->info;
    to.Gsn = from.Gsn;
    to.Name = from.Name;
    to.MasterCuid = from.MasterCuid;
    to.MarkIconId = from.MarkIconId;
    to.MarkBackgroundId = from.MarkBackgroundId;
    to.Exp = from.Exp;
    to.MemberCnt = from.MemberCnt;
    to.JoinType = from.JoinType;
    to.Introduce = from.Introduce;
    to.MasterNickName = from.MasterNickName;
    // The rank isn't taken from the guild's info but worked out at the moment of telling.
    to.GuildRanking = RankOf(server, *guild);
    return member;
}
Shared<UnionInfo> Told(PracticeServer& server, const Union& of) {
    auto info = protocol::New<UnionInfo>();
    info->UnionMainInfo = of.info;
    // Goes through the other Told for each member, so the list carries the guilds' present names,
    // counts and ranks.
    for (const auto& member : of.members) info->Members.push_back(Told(server, member));
    return info;
}
// To the guild itself with the union's leader, to the union with the guild.
template <class Letter, class Inner>
Shared<Letter> Told(PracticeServer& server, const Union& of, const Shared<Inner>& inner, bool toGuild) {
    auto letter = protocol::New<Letter>();
    // Decided when the template is built: a letter type that has UnionRequireInfo is a request,
    // otherwise it is taken for an invitation. Only the chosen branch has to compile, which lets
    // one body serve both types.
    if constexpr (requires { letter->UnionRequireInfo; })
        letter->UnionRequireInfo = inner;
    else
        letter->UnionInvitationInfo = inner;
    // For example, guild 9 asks a union led by guild 7: with toGuild the letter shows guild 7,
    // without it guild 9. If that guild isn't found, the letter still goes out with the union's
    // name, only without GuildInfo.
    if (const Guild* guild = Guilds::Of(server).Find(toGuild ? of.info->MasterGuildGsn : inner->GuildGsn)) {
        // The rank is brought up to date before the info is put in the letter.
        guild->info->GuildRanking = RankOf(server, *guild);
        letter->GuildInfo = guild->info;
    }
    letter->UnionName = of.info->Name;
    return letter;
}

template <class Notice>
void TellUnion(PracticeServer& server, const Union& of, const Notice& notice) {
    // Reaches those who are members at the moment of the call. Whoever calls this after Join or
    // Leave has changed the list gets the newcomer included and the leaver left out. Members whose
    // guild isn't found are passed over.
    for (const auto& member : of.members)
        if (const Guild* guild = Guilds::Of(server).Find(member->GuildGsn)) TellGuild(server, *guild, notice);
}

// That it has no request any more, or no invitation.
void TellGone(PracticeServer& server, const Union& of, uint64_t guild, bool wasInvited) {
    // Goes to the union's members only. The guild the letter was about isn't one of them, so a
    // caller that wants it to know sends it a notice of its own.
    if (wasInvited) {
        NotiUnionInvitationDel notice;
        notice.TargetGuildGsn = uint32_t(guild);
        return TellUnion(server, of, notice);
    }
    NotiUnionRequireDel notice;
    notice.TargetGuildGsn = uint32_t(guild);
    TellUnion(server, of, notice);
}

// ---- changes, by players and neighbours alike

// Over the heads of its members.
void ShowUnionOf(PracticeServer& server, const Guild& guild) {
    // Join and Leave call this after they have changed the members, since the union over the head
    // is looked up from those lists.
    for (const Player* member : MembersInWorld(server, guild)) ShowGuildOf(server, member->character->Cuid());
}

// The common end of an accepted invitation, an accepted request and the neighbours' own decisions.
// The caller makes sure that there was a letter. It need not take the letter out, that happens
// here.
void Join(PracticeServer& server, Union& to, const Guild& guild) {
    // Comes before any change, so a full union refuses without a letter being lost. With a limit
    // of 4, a union of 3 still takes one and a union of 4 takes none.
    Require(to.members.size() < GameCoreGroupLowData::ConfigNumber(config::MostAlliedGuilds), Union_MemberFull);
    const auto isOf = [&](const auto& letter) { return letter->GuildGsn == guild.Id(); };
    // A guild that joins has no more use for its open letters, so they go from all unions, this
    // one included. erase_if gives the number removed, so only unions that had such a letter are
    // told. As the guild isn't added yet, it doesn't get these notices as a member of the new
    // union.
    for (Union& other : Unions::Of(server).all) {
        if (std::erase_if(other.requests, isOf)) TellGone(server, other, guild.Id(), false);
        if (std::erase_if(other.invitations, isOf)) TellGone(server, other, guild.Id(), true);
    }
    Add(to, guild.Id());
    ShowUnionOf(server, guild);
    // The guild first gets the whole union, then the union gets its new member. The guild is in
    // the list by then, so it hears the second notice as well, with the union already known to it.
    NotiUnionInfo all;
    all.UnionInfo = Told(server, to);
    TellGuild(server, guild, all);
    NotiUnionJoin notice;
    // back() is the member just added, so nothing may be added between Add and here.
    notice.UnionMemberInfo = Told(server, to.members.back());
    TellUnion(server, to, notice);
    // Marked here because the neighbours join without a player whose Remember would do it.
    // Handlers that end in Join therefore don't call Remember themselves.
    server.accounts.MarkChanged();
}

// Doesn't look for an earlier request or another union, the callers have done so. The Gsn of a
// request is the union's serial, not one of its own: a request is known by its union and its
// guild.
void Ask(PracticeServer& server, Union& to, const Guild& guild) {
    auto& request = protocol::Add(to.requests);
    request.Gsn = to.info->Gsn;
    request.GuildGsn = uint32_t(guild.Id());
    request.RegDt = Accounts::Now();
    NotiUnionRequireToUnion toUnion;
    // The same request is told twice with different company: the union sees who asks, and the
    // asking guild below sees who leads the union.
    toUnion.RequireInfo = Told<UnionRequireInfoWithGuildInfo>(server, to, to.requests.back(), false);
    TellUnion(server, to, toUnion);
    NotiUnionRequireToGuild toGuild;
    toGuild.RequireInfo = Told<UnionRequireInfoWithGuildInfo>(server, to, to.requests.back(), true);
    TellGuild(server, guild, toGuild);
    server.accounts.MarkChanged();
}

// Only changes the lists and what is seen over the heads. Telling and remembering are left to the
// callers, as a kick, a withdrawal and a dissolution each send something else. The count is set
// before they do, because TellLeft reads it.
void Leave(PracticeServer& server, Union& of, const Guild& guild) {
    std::erase_if(of.members, [&](const auto& member) { return member->GuildGsn == guild.Id(); });
    of.info->MemberCnt = uint32_t(of.members.size());
    ShowUnionOf(server, guild);
}

// ---- who may

Guild& LedGuild(const Player& player) {
    // Being in the guild isn't enough, the player must be its master.
    Guild& guild = OwnGuild(player);
    Require(guild.info->MasterCuid == player.character->Cuid(), Union_NotEnoughAuthority);
    return guild;
}
Guild& FreeGuild(const Player& player) {
    // For what only a guild without a union may do: found one, ask for one or accept an
    // invitation.
    Guild& guild = LedGuild(player);
    Require(!UnionOf(player.server, guild), Union_AlreadyJoined);
    return guild;
}
Union& OwnUnion(const Player& player) {
    Union* own = UnionOf(player.server, OwnGuild(player));
    Require(own, Union_IsNotMember);
    return *own;
}
// Needs two things: the player's guild leads the union, and the player leads that guild. In a
// union led by guild 7, the master of guild 9 passes LedGuild but is refused here, as 7 isn't 9.
Union& LedUnion(const Player& player) {
    Union& own = OwnUnion(player);
    Require(own.info->MasterGuildGsn == LedGuild(player).Id(), Union_NotEnoughAuthority);
    return own;
}
// The reference points into the stored list, so what a handler does to it is done to the union
// itself. It lasts until that union is removed.
Union& FindUnion(const Player& player, uint32_t gsn) {
    auto& all = Unions::Of(player.server).all;
    const auto found = std::ranges::find_if(all, [=](const Union& each) { return each.info->Gsn == gsn; });
    Require(found != all.end(), Union_NotFound);
    return *found;
}
Guild& FindGuild(const Player& player, uint64_t gsn) {
    Guild* guild = Guilds::Of(player.server).Find(gsn);
    Require(guild, Guild_NotFound);
    return *guild;
}
template <class Letters>
void TakeOut(Letters& letters, uint64_t guild, eServerErrorCode otherwise) {
    // Looks and removes in one step: erase_if gives 0 when the guild has no letter there, and that
    // 0 is what Require refuses with the caller's error.
    Require(std::erase_if(letters, [=](const auto& letter) { return letter->GuildGsn == guild; }), otherwise);
}

// ---- without a union

On<ReqCreateUnion> found{[](Player& player, auto& request, auto& answer) {
    Guild& guild = FreeGuild(player);
    const std::string name = *request.Name;
    constexpr int kLongest = 16;
    Require(!name.empty() && platform::TextLength(name) <= kLongest && !UILogic::HasForbiddenLetter(name),
            CheckRegexError);
    // Upper and lower case don't make a name different: with "Pact of the Wood" there, "PACT OF
    // THE WOOD" is taken too.
    const auto isTaken = [&](const Union& other) { return platform::EqualsIgnoringCase(other.info->Name, name); };
    Require(std::ranges::none_of(Unions::Of(player.server).all, isTaken), Guild_NameDuplicated);
    const uint32_t item = GameCoreGroupLowData::ConfigNumber(config::AllianceCostItem);
    const uint64_t price = GameCoreGroupLowData::ConfigNumber(config::AllianceCost);
    // Comes after all checks of guild and name, so a refused name costs nothing, and before the
    // union exists.
    TakeStack(player, item, price);
    answer.CostItem.Ensure().Tid = item;
    answer.CostItem->Cnt = price;
    const Union& founded = Found(player.server, Unions::Of(player.server), name, guild.Id());
    answer.Info = founded.info;
    answer.MemberInfo = Told(player.server, founded.members[0]);
    // The answer goes to the founder alone, this notice tells his guild.
    NotiUnionInfo notice;
    notice.UnionInfo = Told(player.server, founded);
    TellGuild(player.server, guild, notice);
    ShowUnionOf(player.server, guild);
    player.Remember();
}};

On<ReqUnionSearch> search{[](Player& player, auto& request, auto& answer) {
    // Both sides are put in lower case, so "wood" finds "Pact of the Wood". An empty text is found
    // in every name and so lists all unions.
    const std::string wanted = platform::LowerCase(*request.Name);
    for (const Union& each : Unions::Of(player.server).all) {
        if (platform::LowerCase(each.info->Name).find(wanted) == std::string::npos) continue;
        auto& found = protocol::Add(answer.Infos);
        found.UnionMainInfo = each.info;
        // The main info only has the serial of the leading guild, so its details are fetched from
        // the member with that serial.
        for (const auto& member : each.members)
            if (member->GuildGsn == each.info->MasterGuildGsn)
                found.MasterGuildInfo = Told(player.server, member)->UnionMemberGuildInfo;
    }
}};

On<ReqUnionJoinRequire> ask{[](Player& player, auto& request, auto& answer) {
    Guild& guild = FreeGuild(player);
    Union& to = FindUnion(player, request.UnionGsn);
    // One open request per union. A guild may still ask several unions at once: the first that
    // takes it clears the others in Join.
    Require(std::ranges::none_of(to.requests, [&](const auto& each) { return each->GuildGsn == guild.Id(); }),
            Union_AlreadyRequire);
    Ask(player.server, to, guild);
    answer.UnionGsn = request.UnionGsn;
}};
On<ReqUnionJoinRequireCancel> dontAsk{[](Player& player, auto& request, auto& answer) {
    Union& of = FindUnion(player, request.UnionGsn);
    // The letter is looked for by the player's own guild, so nobody can withdraw another guild's
    // request.
    const uint64_t guild = LedGuild(player).Id();
    TakeOut(of.requests, guild, Union_RequireNotFound);
    TellGone(player.server, of, guild, false);
    answer.UnionGsn = request.UnionGsn;
    player.Remember();
}};
On<ReqUnionInvitationAccept> follow{[](Player& player, auto& request, auto&) {
    Guild& guild = FreeGuild(player);
    Union& to = FindUnion(player, request.UnionGsn);
    // Only looked for, not taken out: Join removes it along with the guild's other letters, and
    // does so only once it is sure that there is room.
    Require(std::ranges::any_of(to.invitations, [&](const auto& each) { return each->GuildGsn == guild.Id(); }),
            Union_InvitationNotFound);
    Join(player.server, to, guild);
}};
On<ReqUnionInvitationDecline> refuse{[](Player& player, auto& request, auto& answer) {
    Union& of = FindUnion(player, request.UnionGsn);
    const uint64_t guild = LedGuild(player).Id();
    TakeOut(of.invitations, guild, Union_InvitationNotFound);
    TellGone(player.server, of, guild, true);
    answer.UnionGsn = request.UnionGsn;
    player.Remember();
}};

// What a guild has sent and got, from all unions.
template <class Letter>
auto Letters(const Player& player, auto Union::*which) {
    // The pointer to member chooses between requests and invitations, and Letter has to be the
    // type that goes with it. Each letter is told with the union's leader, since the guild already
    // knows itself.
    const Guild& guild = OwnGuild(player);
    std::vector<Shared<Letter>> letters;
    for (const Union& each : Unions::Of(player.server).all)
        for (const auto& letter : each.*which)
            if (letter->GuildGsn == guild.Id()) letters.push_back(Told<Letter>(player.server, each, letter, true));
    return letters;
}
On<ReqUnionRequireInfoForMyGuild> asked{[](Player& player, auto&, auto& answer) {
    answer.Infos = Letters<UnionRequireInfoWithGuildInfo>(player, &Union::requests);
}};
On<ReqUnionInvitationInfoForMyGuild> offered{[](Player& player, auto&, auto& answer) {
    answer.Infos = Letters<UnionInvitationInfoWithGuildInfo>(player, &Union::invitations);
}};

// ---- in one

On<ReqUnionMemberList> members{[](Player& player, auto&, auto& answer) {
    for (const auto& member : OwnUnion(player).members) answer.Members.push_back(Told(player.server, member));
}};
On<ReqUnionRequireInfo> requests{[](Player& player, auto&, auto& answer) {
    // Any member of an allied guild may read these, only deciding on them takes LedUnion.
    const Union& own = OwnUnion(player);
    for (const auto& each : own.requests)
        answer.Infos.push_back(Told<UnionRequireInfoWithGuildInfo>(player.server, own, each, false));
}};
On<ReqUnionInvitationInfo> invitations{[](Player& player, auto&, auto& answer) {
    const Union& own = OwnUnion(player);
    for (const auto& each : own.invitations)
        answer.Infos.push_back(Told<UnionInvitationInfoWithGuildInfo>(player.server, own, each, false));
}};

On<ReqUnionJoinRequireAccept> accept{[](Player& player, auto& request, auto&) {
    Union& own = LedUnion(player);
    // Without this check a leader could pull in a guild that never asked, for Join itself doesn't
    // look whether there was a letter.
    Require(
        std::ranges::any_of(own.requests, [&](const auto& each) { return each->GuildGsn == request.TargetGuildGsn; }),
        Union_RequireNotFound);
    Join(player.server, own, FindGuild(player, request.TargetGuildGsn));
}};
On<ReqUnionJoinRequireDecline> decline{[](Player& player, auto& request, auto& answer) {
    Union& own = LedUnion(player);
    // Taken out before the union is told, so whoever asks for the list on hearing the notice no
    // longer finds the request.
    TakeOut(own.requests, request.TargetGuildGsn, Union_RequireNotFound);
    TellGone(player.server, own, request.TargetGuildGsn, false);
    NotiUnionJoinRequireDecline notice;
    notice.UnionGsn = own.info->Gsn;
    TellGuild(player.server, FindGuild(player, request.TargetGuildGsn), notice);
    answer.TargetGuildGsn = request.TargetGuildGsn;
    player.Remember();
}};
On<ReqUnionInvitation> invite{[](Player& player, auto& request, auto&) {
    Union& own = LedUnion(player);
    const Guild& guild = FindGuild(player, request.TargetGuildGsn);
    // Both checks come before the letter is made: the guild must be without a union, and this
    // union may have only one open invitation for it. Other unions may have invited it as well.
    Require(!UnionOf(player.server, guild), Union_InvitationAlreadyJoined);
    Require(std::ranges::none_of(own.invitations, [&](const auto& each) { return each->GuildGsn == guild.Id(); }),
            Union_InvitationAlready);
    auto& letter = protocol::Add(own.invitations);
    letter.Gsn = own.info->Gsn;
    letter.GuildGsn = request.TargetGuildGsn;
    letter.SenderCuid = player.character->Cuid();
    letter.RegDt = letter.LastUpdateDt = Accounts::Now();
    letter.DelDt = kNoDate;
    NotiUnionInvitation notice;
    notice.InvitationInfo = Told<UnionInvitationInfoWithGuildInfo>(player.server, own, own.invitations.back(), false);
    TellUnion(player.server, own, notice);
    // The invited guild isn't a member and so isn't reached by TellUnion. Its own notice carries
    // the union's leader and main info instead of the guild it already is.
    NotiUnionInvitationToTarget toGuild;
    toGuild.InvitationInfo = Told<UnionInvitationInfoWithGuildInfo>(player.server, own, own.invitations.back(), true);
    toGuild.UnionInfo = own.info;
    TellGuild(player.server, guild, toGuild);
    player.Remember();
}};
On<ReqUnionInvitationCancel> uninvite{[](Player& player, auto& request, auto&) {
    Union& own = LedUnion(player);
    TakeOut(own.invitations, request.TargetGuildGsn, Union_InvitationNotFound);
    TellGone(player.server, own, request.TargetGuildGsn, true);
    // TellGone has reached the members only, so the guild that was invited is told separately.
    NotiUnionInvitationDelToTarget notice;
    notice.UnionGsn = own.info->Gsn;
    TellGuild(player.server, FindGuild(player, request.TargetGuildGsn), notice);
    player.Remember();
}};

On<ReqUnionMasterDelegate> handOver{[](Player& player, auto& request, auto&) {
    Union& own = LedUnion(player);
    // Refuses a guild that isn't in the union. It is used for the old and the new leader before
    // anything is changed, so a wrong target leaves the leadership as it was.
    const auto find = [&](uint32_t guild) {
        const auto found =
            std::ranges::find_if(own.members, [=](const auto& member) { return member->GuildGsn == guild; });
        Require(found != own.members.end(), Union_MasterDelegateWrongTarget);
        return Told(player.server, *found);
    };
    NotiUnionMasterDelegate notice;
    notice.OldUnionMaster = find(own.info->MasterGuildGsn);
    notice.NewUnionMaster = find(request.TargetGuildGsn);
    own.info->MasterGuildGsn = request.TargetGuildGsn;
    // Set after the change, so that the notice names the new leader.
    notice.UnionMainInfo = own.info;
    TellUnion(player.server, own, notice);
    player.Remember();
}};
On<ReqUnionMemberKick> kick{[](Player& player, auto& request, auto&) {
    Union& own = LedUnion(player);
    const Guild& guild = FindGuild(player, request.TargetGuildGsn);
    // Compares addresses: a guild in another union gives a different pointer and one without a
    // union gives null, so both are refused. The leading guild can't be kicked either, or the
    // union would be left without its leader.
    Require(UnionOf(player.server, guild) == &own && own.info->MasterGuildGsn != guild.Id(),
            Union_MemberKickWrongTarget);
    // First out, then told: the members' notice no longer goes to the kicked guild, which gets one
    // of its own below.
    Leave(player.server, own, guild);
    NotiUnionMemberKick notice;
    notice.TargetGuildGsn = request.TargetGuildGsn;
    TellUnion(player.server, own, notice);
    NotiUnionMemberKickToTarget toGuild;
    toGuild.UnionGsn = own.info->Gsn;
    toGuild.UnionName = own.info->Name;
    TellGuild(player.server, guild, toGuild);
    player.Remember();
}};
// Has to follow Leave. MemberCnt is then already the new one, 2 when one of 3 has left, and the
// guild is no longer reached through the union, so it is told by itself.
void TellLeft(PracticeServer& server, const Union& of, const Guild& guild, uint64_t asker) {
    NotiUnionWithdraw notice;
    notice.GuildGsn = uint32_t(guild.Id());
    notice.MemberCnt = of.info->MemberCnt;
    TellUnion(server, of, notice);
    TellGuild(server, guild, notice, asker);
}
On<ReqUnionWithdraw> leave{[](Player& player, auto& request, auto& answer) {
    const Guild& guild = LedGuild(player);
    Union& own = OwnUnion(player);
    // The player can only leave the union he is in. The serial in the request merely has to agree
    // with it.
    Require(own.info->Gsn == request.UnionGsn, Union_NotFound);
    // The leader has to hand over first, or dissolve the union once it is alone in it.
    Require(own.info->MasterGuildGsn != guild.Id(), Union_WithdrawMaster);
    Leave(player.server, own, guild);
    TellLeft(player.server, own, guild, player.character->Cuid());
    answer.UnionGsn = request.UnionGsn;
    player.Remember();
}};
On<ReqUnionDestroy> dissolve{[](Player& player, auto& request, auto& answer) {
    Union& own = LedUnion(player);
    Require(own.info->Gsn == request.UnionGsn, Union_NotFound);
    // The one left is the leading guild itself, as it can neither withdraw nor be kicked.
    Require(own.members.size() == 1, Union_DestroyNotEmpty);
    const Guild& guild = OwnGuild(player);
    Leave(player.server, own, guild);
    TellLeft(player.server, own, guild, player.character->Cuid());
    // Comes last because own refers to the element that is removed here, and nothing may use it
    // afterwards. Leave has already emptied the members, so TellLeft reached just the guild
    // itself.
    Unions::Of(player.server).all.remove_if([&](const Union& each) { return &each == &own; });
    answer.UnionGsn = request.UnionGsn;
    player.Remember();
}};

// ---- neighbours

// Also those that are full, whose members nobody knows.
bool IsNeighbours(PracticeServer& server, uint64_t guild) {
    // Neighbours are guilds whose master isn't found among the characters of the accounts. A guild
    // that isn't found counts as none.
    const Guild* found = Guilds::Of(server).Find(guild);
    return found && !server.accounts.FindCharacter(found->info->MasterCuid);
}

// Their guilds come when they are invited, and their unions take whoever asks. One asks by itself.
Tick consider{5, [](PracticeServer& server, double) {
                  // Join and Ask change letters and members but never add or remove a union, so
                  // this loop stays valid. A union takes one guild at most each time.
                  for (Union& each : Unions::Of(server).all) {
                      const bool isFull =
                          each.members.size() >= GameCoreGroupLowData::ConfigNumber(config::MostAlliedGuilds);
                      // With isTaken the first letter will do, whoever it is from. Without it only
                      // a neighbours' guild is picked, so an invitation to a player's guild waits
                      // for its master.
                      const auto take = [&](const auto& letters, bool isTaken) {
                          const auto letter = std::ranges::find_if(
                              letters, [&](const auto& one) { return isTaken || IsNeighbours(server, one->GuildGsn); });
                          if (isFull || letter == letters.end()) return false;
                          const Guild* guild = Guilds::Of(server).Find((*letter)->GuildGsn);
                          // Join erases from the very list the iterator points into. The guild is
                          // therefore looked up before, and the iterator isn't touched after.
                          if (guild && !UnionOf(server, *guild)) Join(server, each, *guild);
                          return true;
                      };
                      const bool isNeighbours = IsNeighbours(server, each.info->MasterGuildGsn);
                      // Invitations come first, in any union. Requests are taken only where
                      // neighbours lead, in a player's union they wait for the leader.
                      if (take(each.invitations, false) || (isNeighbours && take(each.requests, true))) continue;
                      const Guild* shy = Guilds::Of(server).FindByName("Lantern Watch");
                      // The exchange stands last on purpose: the flag is set only when everything
                      // before it holds and the guild really asks. After that it never asks this
                      // union again, even if it is declined.
                      if (!isNeighbours && shy && !UnionOf(server, *shy) && !std::exchange(each.isKnown, true))
                          Ask(server, each, *shy);
                  }
              }};

HeardBy heard{projectvosk_enum::eChattingType::eChattingType_Union, [](Player& speaker) {
                  std::vector<Player*> listeners;
                  // The speaker's own guild is among the members, so it hears him as well.
                  for (const auto& member : OwnUnion(speaker).members)
                      if (const Guild* guild = Guilds::Of(speaker.server).Find(member->GuildGsn))
                          std::ranges::copy(MembersInWorld(speaker.server, *guild), std::back_inserter(listeners));
                  return listeners;
              }};

// ---- at login, and over the head

LoginAnswer tellUnion{[](Player& player, ResCharacterLogin& answer) {
    const Guild* guild = GuildOf(player);
    const Union* own = guild ? UnionOf(player.server, *guild) : nullptr;
    // Without a union an empty info is set, so the answer has a definite value in either case.
    answer.UnionInfo = own ? Told(player.server, *own) : Shared<UnionInfo>();
}};
Look showUnion{[](const Player& player, ActorBaseInfo& info) {
    const Guild* guild = GuildOf(player);
    const Union* own = guild ? UnionOf(player.server, *guild) : nullptr;
    // Looked up each time instead of being kept with the character, so there is no second copy to
    // update when a guild joins or leaves. Without a union it is 0 and an empty name.
    info.UnionGsn = own ? uint32_t(own->info->Gsn) : 0;
    info.UnionName = own ? std::string(own->info->Name) : "";
}};

}  // namespace

// Goes through all unions and gives the first that has the guild, or null. The pointer is good
// until that union is dissolved, so it is asked for anew rather than kept.
Union* UnionOf(PracticeServer& server, const Guild& guild) {
    for (Union& each : Unions::Of(server).all)
        for (const auto& member : each.members)
            if (member->GuildGsn == guild.Id()) return &each;
    return nullptr;
}

void TellAllies(PracticeServer& server, const Guild& guild, const GuildMemberInfo& member) {
    const Union* own = UnionOf(server, guild);
    if (!own) return;
    NotiUnionMemberOnOffline notice;
    notice.Cuid = member.Cuid;
    notice.IsOnline = member.IsPlay;
    notice.nickName = member.Nickname;
    notice.guildName = guild.info->Name;
    // The own guild and one that isn't found both become null here and are passed over.
    for (const auto& ally : own->members)
        if (const Guild* other = ally->GuildGsn == guild.Id() ? nullptr : Guilds::Of(server).Find(ally->GuildGsn))
            TellGuild(server, *other, notice);
}

void TellUnionTo(Player& player) {
    const Guild* guild = GuildOf(player);
    const Union* own = guild ? UnionOf(player.server, *guild) : nullptr;
    // Unlike the answer at login, which is filled either way, nothing is sent to a player without
    // a union.
    if (!own) return;
    NotiUnionInfo notice;
    notice.UnionInfo = Told(player.server, *own);
    player.Send(notice);
}

}  // namespace practice
