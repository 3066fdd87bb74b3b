// The ways into a guild: founding one, joining it, asking, being asked.
#include <algorithm>

#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/ConfigTable.h"
#include "platform/text/Text.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/guild/People.h"
#include "protocol/message_guild.h"
#include "rules/texts/TextChecks.h"

using namespace projectvosk_messages;
using namespace practice;
using namespace razevazurov_urediv;
using enum eServerErrorCode;
using enum GuildAuthorityType;

namespace {

// A guild whose JoinType is neither of these takes nobody through join or ask. An invitation works
// with any JoinType.
enum JoinType : uint32_t { Direct, Application };

Guild& FindGuild(const Player& player, uint64_t id) {
    Guild* guild = Guilds::Of(player.server).Find(id);
    Require(guild, Guild_NotFound);
    return *guild;
}

// Whoever left a guild has to wait before the next one.
void RequireFree(const Player& player) {
    const uint64_t cuid = player.character->Cuid();
    Guilds& guilds = Guilds::Of(player.server);
    Require(!guilds.FindOf(cuid), Guild_AlreadyJoined);
    const auto left = guilds.leftDT.find(cuid);
    // The setting is in seconds and the clock in milliseconds: 3600 becomes 3'600'000. Joining is
    // possible again from the very moment the pause ends.
    const int64_t pause = GameCoreGroupLowData::ConfigNumber(config::SecondsBetweenGuilds) * int64_t(1000);
    Require(left == guilds.leftDT.end() || Accounts::Now() >= left->second + pause, Guild_CoolTime);
}

// Tests only whether there is room, so callers run RequireFree and check the way in first.
// TotalInfo comes after Enter so that it shows the newcomer among the members.
Shared<GuildTotalInfo> Join(Player& player, Guild& guild) {
    Require(guild.members.size() < guild.Capacity(), Guild_MemberFull);
    Enter(player.server, guild, NewMember(player.server, {player.character}, eGuildPosition::GuildPosition_Member));
    return TotalInfo(player.server, guild, player.character->Cuid());
}

On<ReqCreateGuild> found{[](Player& player, auto& request, auto& answer) {
    using namespace GameCoreGroupLowData;
    // Every Require stands before the price is taken, and the price before the guild is added.
    // Thus a refusal costs nothing and leaves no half-made guild in the list.
    RequireFree(player);
    const Character& character = *player.character;
    const CharacterTable* row = GetCharacterByTid(character.Info().CharacterTid);
    // The highest level ever reached counts. GuildClasses is a set of bits: with 6, a ClassType of
    // 4 passes and one of 8 does not. A missing row and a wrong class are refused with the same
    // code as a low level.
    Require(int32_t(character.Info().MaxAchieveLevel) >= GetConfigValue1_Tid(config::GuildLobbyLevel) && row &&
                row->ClassType & ConfigNumber(config::GuildClasses),
            Guild_NotEnoughLevel);
    Guilds& guilds = Guilds::Of(player.server);
    const std::string name = *request.GuildName;
    constexpr int kLongest = 8;
    // The limit holds for founded guilds only; invented ones such as "Lantern Watch", with 13
    // letters, never come through here.
    Require(!name.empty() && platform::TextLength(name) <= kLongest && !UILogic::HasForbiddenLetter(name),
            CheckRegexError);
    Require(!guilds.FindByName(name), Guild_NameDuplicated);
    const ConfigTable* price = GetConfigByTid(config::GuildFoundingPrice);
    // The setting holds the item and then the number: {7, 300} takes 300 of item 7. Without both,
    // founding is free and the answer names no cost.
    if (price && price->ConfigValue_1.size() > 1) {
        answer.CostItem.Ensure().Tid = uint32_t(price->ConfigValue_1[0]);
        answer.CostItem->Cnt = uint64_t(price->ConfigValue_1[1]);
        TakeStack(player, answer.CostItem->Tid, answer.CostItem->Cnt);
    }
    Guild& guild = guilds.all.emplace_back();
    GuildInfo& info = guild.info.Ensure();
    info.Gsn = player.server.accounts.NewSerial();
    info.Name = name;
    // The master has to be set before Enter adds the first member: IsNeighbours takes a guild with
    // members for the neighbours' if its MasterCuid belongs to no character.
    info.MasterCuid = character.Cuid();
    info.MasterNickName = character.Info().NickName;
    info.Level = 1;
    info.JoinType = request.JoinType;
    info.MarkIconId = request.MarkIconId;
    info.MarkBackgroundId = request.MarkBackId;
    info.Notice = request.NoticeMsg;
    info.Introduce = request.IntroduceMsg;
    info.RegDT = Accounts::Now();
    answer.GuildMemberinfo = NewMember(player.server, {&character}, eGuildPosition::GuildPosition_Master);
    Enter(player.server, guild, answer.GuildMemberinfo);
    // Ranked only now, when the guild is in the list with its level and its first member.
    info.GuildRanking = RankOf(player.server, guild);
    answer.Guildinfo = guild.info;
}};

// ---- finding one

On<ReqGuildGetTotalRanking> rank{
    [](Player& player, auto&, auto& answer) { answer.GuildRankingInfos = RankGuilds(player.server); }};
On<ReqGuildGetRecommendation> recommend{[](Player& player, auto&, auto& answer) {
    for (const auto& guild : RankGuilds(player.server))
        if (guild->GuildMemberCnt < Guilds::Of(player.server).Find(guild->GuildGsn)->Capacity())
            answer.GuildRankingInfos.push_back(guild);
}};
On<ReqGuildSearch> search{[](Player& player, auto& request, auto& answer) {
    const std::string wanted = platform::LowerCase(request.GuildName);
    for (const Guild& guild : Guilds::Of(player.server).all) {
        // Any part of the name will do, in capitals or not: "oak" finds "Anvil and Oak". An empty
        // text finds every guild.
        if (platform::LowerCase(guild.info->Name).find(wanted) == std::string::npos) continue;
        // The guild is const, but info points to its GuildInfo, so the rank is written into the
        // guild itself just before it is sent.
        guild.info->GuildRanking = RankOf(player.server, guild);
        answer.GuildInfos.push_back(guild.info);
    }
}};

// ---- joining and asking

On<ReqGuildJoinDirect> join{[](Player& player, auto& request, auto& answer) {
    Guild& guild = FindGuild(player, request.GuildGsn);
    RequireFree(player);
    Require(guild.info->JoinType == Direct, Guild_JoinTypeIsWrong);
    answer.GuildTotalInfo = Join(player, guild);
}};

On<ReqGuildJoinRequire> ask{[](Player& player, auto& request, auto& answer) {
    // A full guild can be asked too: room is tested when somebody is admitted. A character may ask
    // several guilds, but each of them only once at a time.
    Guild& guild = FindGuild(player, request.GuildGsn);
    RequireFree(player);
    Require(guild.info->JoinType == Application, Guild_JoinTypeIsWrong);
    const uint64_t cuid = player.character->Cuid();
    Require(
        std::ranges::none_of(guild.applicants, [=](const auto& each) { return each->GuildRequireInfo->Cuid == cuid; }),
        Guild_AlreadyRequire);
    Apply(player.server, guild, {player.character});
    // The answer needs the request as the applicant sees it, which is another type than the entry
    // in applicants. RequestsOf covers all the guilds he asked, so the right one is picked by its
    // id.
    for (const auto& mine : RequestsOf(player.server, cuid))
        if (mine->GuildRequireInfo->Gsn == guild.Id()) answer.GuildRequireinfo = mine;
}};

// The player is whoever acts, and cuid is the applicant: the same one when he takes his request
// back, different ones when the guild declines. If nothing was erased it refuses, and nobody is
// told.
void TakeBack(Player& player, Guild& guild, uint64_t cuid) {
    const size_t gone =
        std::erase_if(guild.applicants, [=](const auto& each) { return each->GuildRequireInfo->Cuid == cuid; });
    Require(gone, Guild_RequireNotFound);
    NotiGuildRequireDel notice;
    notice.TargetCuid = cuid;
    TellGuild(player.server, guild, notice);
    player.Remember();
}
On<ReqGuildJoinRequireCancel> dontAsk{[](Player& player, auto& request, auto& answer) {
    TakeBack(player, FindGuild(player, request.GuildGsn), player.character->Cuid());
    answer.GuildGsn = request.GuildGsn;
}};

On<ReqGuildRequireInfo> applicants{[](Player& player, auto&, auto& answer) {
    // Runs before the list is read, so that the answer shows what it has brought up to date.
    SeeWhoIsThere(player.server, OwnGuild(player));
    answer.GuildRequireInfo = OwnGuild(player).applicants;
}};
On<ReqGuildJoinRequireAccept> accept{[](Player& player, auto& request, auto&) {
    Guild& guild = RequireRight(player, JoinAccept);
    const uint64_t cuid = request.TargetCuid;
    const auto found =
        std::ranges::find_if(guild.applicants, [=](const auto& each) { return each->GuildRequireInfo->Cuid == cuid; });
    Require(found != guild.applicants.end(), Guild_RequireNotFound);
    Require(guild.members.size() < guild.Capacity(), Guild_MemberFull);
    // Only membership is tested again here. The pause after leaving a guild was tested when he
    // asked.
    Require(!Guilds::Of(player.server).FindOf(cuid), Guild_RequireAlreadyJoined);
    const Somebody applicant = FindSomebody(player.server, cuid);
    if (!applicant) {  // the character was deleted
        // Goes before the throw, so the entry disappears although the request is refused.
        // Otherwise it would stay and fail in the same way each time.
        TakeBack(player, guild, cuid);
        throw Refused{NotFoundCharacter};
    }
    Admit(player.server, guild, applicant);
}};
On<ReqGuildJoinRequireDecline> decline{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, JoinDecline);
    // This tells the guild; the applicant is no member and gets a notice of his own below, if he
    // is signed in.
    TakeBack(player, guild, request.TargetCuid);
    answer.TargetCuid = request.TargetCuid;
    if (Player* applicant = player.server.game.FindPlayer(request.TargetCuid, Step::CharacterSelected)) {
        NotiGuildJoinRequireDecline notice;
        notice.GuildGsn = uint32_t(guild.Id());
        applicant->Send(notice);
    }
}};

// ---- being asked

On<ReqGuildInvitationInfo> invitations{[](Player& player, auto&, auto& answer) {
    SeeWhoIsThere(player.server, OwnGuild(player));
    answer.GuildInvitationInfo = OwnGuild(player).invited;
}};

// Of guilds that are full nobody is known but the master.
bool IsInGuild(PracticeServer& server, const Somebody& who) {
    Guilds& guilds = Guilds::Of(server);
    const auto isHis = [&](const Guild& guild) { return guild.info->MasterNickName == who.neighbour->name; };
    // The test for a character has to come first, because isHis reads who.neighbour. By it "Aldis"
    // counts as taken: he leads "Silver Heron" in name, though FindOf finds no member there.
    return guilds.FindOf(who.Cuid()) || (!who.character && std::ranges::any_of(guilds.all, isHis));
}

On<ReqGuildInvitation> invite{[](Player& player, auto& request, auto&) {
    // Written in full because practice::Invitation, used below, has the same name.
    Guild& guild = RequireRight(player, GuildAuthorityType::Invitation);
    const Somebody target = FindSomebody(player.server, *request.TargetNickName);
    Require(bool(target), NotFoundCharacter);
    // Neither room nor the pause matters yet. Players meet both when they accept, and neighbours
    // wait in the join tick until there is room.
    Require(!IsInGuild(player.server, target), Guild_InvitationAlreadyJoined);
    Require(!guild.Takes(target.Cuid()), Guild_InvitationAlready);
    // Only characters have this option, so neighbours can be invited without it.
    Require(!target.character ||
                LetsInvite(*target.character, practice::Invitation::Guild, player.character->Cuid(), guild.Id()),
            GuildInvitation_GameOption);
    Invite(player.server, guild, target, player.character->Cuid());
}};

// By either side; the other one is told.
void Uninvite(PracticeServer& server, Guild& guild, uint64_t cuid) {
    const size_t gone =
        std::erase_if(guild.invited, [=](const auto& each) { return each->GuildInvitationInfo->Cuid == cuid; });
    Require(gone, Guild_InvitationNotFound);
    NotiGuildInvitationDel notice;
    notice.TargetCuid = cuid;
    TellGuild(server, guild, notice);
    // There is no player at hand here to call Remember on, as the function serves both sides.
    server.accounts.MarkChanged();
}
On<ReqGuildInvitationCancel> uninvite{[](Player& player, auto& request, auto&) {
    Guild& guild = RequireRight(player, GuildAuthorityType::Invitation);
    // Refuses if there was no invitation, so the target hears only of one that really ended.
    Uninvite(player.server, guild, request.TargetCuid);
    if (Player* target = player.server.game.FindPlayer(request.TargetCuid, Step::CharacterSelected)) {
        NotiGuildInvitationDelToTarget notice;
        notice.GuildGsn = uint32_t(guild.Id());
        target->Send(notice);
    }
}};
On<ReqGuildInvitationAccept> follow{[](Player& player, auto& request, auto& answer) {
    Guild& guild = FindGuild(player, request.GuildGsn);
    // The invitation stands in for the JoinType, which is not looked at, but it does not shorten
    // the pause. Enter then clears it away along with all else that waits for this character.
    Require(guild.Takes(player.character->Cuid()), Guild_InvitationNotFound);
    RequireFree(player);
    answer.GuildTotalInfo = Join(player, guild);
}};
On<ReqGuildInvitationDecline> refuse{[](Player& player, auto& request, auto& answer) {
    // No right is needed, since he can only turn down what was meant for himself.
    Uninvite(player.server, FindGuild(player, request.GuildGsn), player.character->Cuid());
    answer.GuildGsn = request.GuildGsn;
}};

}  // namespace
