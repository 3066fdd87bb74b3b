// Running a guild: who does what in it, who leaves, how it looks to others.
#include <algorithm>

#include "client/time/ServerTime.h"
#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Guild.h"
#include "gamedata/rows/Guild_LvTable.h"
#include "gamedata/rows/Guild_MarkTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Giving.h"
#include "practice/game/Hooks.h"
#include "practice/game/guild/People.h"
#include "practice/game/guild/Unions.h"
#include "practice/game/social/Parties.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_guild.h"

using namespace GameCoreGroupLowData;
using namespace projectvosk_messages;
using namespace practice;
using namespace razevazurov_urediv;
using enum eServerErrorCode;
using enum GuildAuthorityType;
using enum projectvosk_enum::eGuildPosition;

namespace {

// A member other than the player himself, and below him.
GuildMemberInfo& Target(const Player& player, const Guild& guild, uint64_t cuid, eServerErrorCode otherwise) {
    // A higher GuildPosition means a lower rank, so equals cannot act on each other: a deputy
    // reaches members, but neither the master nor another deputy. The player has to be in the
    // guild, as his own entry is read without a test; callers get the guild through RequireRight.
    GuildMemberInfo* member = guild.Find(cuid);
    Require(member && cuid != player.character->Cuid() &&
                member->GuildPosition > guild.Find(player.character->Cuid())->GuildPosition,
            otherwise);
    return *member;
}
// The character must be a member, because the result of the search is used without a test. It
// hands out the guild's own entry, so handlers call it after their changes.
protocol::Shared<GuildMemberInfo> Share(const Guild& guild, uint64_t cuid) {
    return *std::ranges::find_if(guild.members, [=](const auto& member) { return member->Cuid == cuid; });
}

On<ReqGuildInfo> info{[](Player& player, auto&, auto& answer) { answer.Guildinfo = OwnGuild(player).info; }};
On<ReqGuildMemberList> members{[](Player& player, auto&, auto& answer) { answer.Members = OwnGuild(player).members; }};

On<ReqGuildInfoModify> modify{[](Player& player, auto& request, auto& answer) {
    Guild& guild = OwnGuild(player);
    GuildInfo& info = *guild.info;
    const auto change = [&](GuildAuthorityType right, auto& value, const auto& wanted) {
        // The request carries all the fields, changed or not. A right is asked for only where a
        // value differs, so somebody who may only edit the notice can send the rest back as it
        // was.
        if (value == wanted) return;
        RequireRight(player, right);
        value = wanted;
    };
    for (const uint32_t mark : {uint32_t(request.MarkIconId), uint32_t(request.MarkBackId)}) {
        const Guild_MarkTable* row = GetGuildMarkInfoByTid(mark);
        // Both marks are tested even if they stay the same. One that opens at level 3 is refused
        // to a guild of level 2.
        Require(row && row->MarkOpenLv <= info.Level, Guild_NotEnoughLevel);
    }
    constexpr size_t kLongest = 600;
    // Bytes are counted, not letters: with three bytes to a letter, 200 letters fill it.
    Require(request.Notice->size() <= kLongest && request.Introduce->size() <= kLongest, CheckRegexError);
    change(ChangeJoinType, info.JoinType, request.JoinType);
    change(GuildMarkChange, info.MarkIconId, request.MarkIconId);
    change(GuildMarkChange, info.MarkBackgroundId, request.MarkBackId);
    change(EditNotice, info.Notice, *request.Notice);
    change(EditIntroduce, info.Introduce, *request.Introduce);
    player.Remember();
    answer.Guildinfo = guild.info;
    NotiGuildInfoModify notice;
    notice.Guildinfo = guild.info;
    // The player is left out because his answer already carries the same info.
    TellGuild(player.server, guild, notice, player.character->Cuid());
    // Here he is included, since what stands over his own head changes for others too.
    for (const Player* member : MembersInWorld(player.server, guild))
        ShowGuildOf(player.server, member->character->Cuid());
}};

On<ReqGuildCommentModify> comment{[](Player& player, auto& request, auto& answer) {
    constexpr size_t kLongest = 200;
    Require(request.Comment->size() <= kLongest, CheckRegexError);
    Guild& guild = OwnGuild(player);
    OwnMember(player).Comment = request.Comment;
    player.Remember();
    answer.GuildMemberinfo = Share(guild, player.character->Cuid());
    NotiGuildMemberUpdate notice;
    notice.GuildMemberInfo = answer.GuildMemberinfo;
    TellGuild(player.server, guild, notice, player.character->Cuid());
}};

// ---- positions

On<ReqGuildMemberAppoint> appoint{[](Player& player, auto& request, auto& answer) {
    // Raising and lowering need different rights, so the direction is settled first. Any position
    // other than deputy counts as lowering until it is checked below.
    const bool isRise = request.Position == GuildPosition_SubMaster;
    Guild& guild = RequireRight(player, isRise ? SubMasterAppoint : SubmasterRelease);
    GuildMemberInfo& member = Target(player, guild, request.TargetCuid, Guild_MemberAppointWrongTarget);
    // Nobody becomes master this way; that takes handOver or replace.
    Require(isRise || request.Position == GuildPosition_Member, Guild_Position);
    const Guild_LvTable* level = GetGuildLvInfoByGuildLv(guild.info->Level);
    const auto deputies = std::ranges::count_if(
        guild.members, [](const auto& each) { return each->GuildPosition == GuildPosition_SubMaster; });
    // Counted before the change: where the level allows two deputies, one leaves room and two do
    // not. Lowering somebody skips the limit, and without a row for the level nobody rises.
    Require(!isRise || (level && deputies < level->GuildSubMasterCnt), Guild_SubMasterFull);
    member.GuildPosition = request.Position;
    player.Remember();
    answer.GuildMemberinfo = Share(guild, member.Cuid);
    NotiGuildMemberAppoint notice;
    notice.GuildMemberInfo = answer.GuildMemberinfo;
    TellGuild(player.server, guild, notice, player.character->Cuid());
}};

// The master is written down twice, as a position in members and by id and name in info, and both
// have to change together. IsNeighbours goes by the id, so a guild that passes from a neighbour to
// a player leaves the neighbours' ticks. The former master becomes a plain member, not a deputy.
void ChangeMaster(Guild& guild, GuildMemberInfo& from, GuildMemberInfo& to) {
    from.GuildPosition = GuildPosition_Member;
    to.GuildPosition = GuildPosition_Master;
    guild.info->MasterCuid = to.Cuid;
    guild.info->MasterNickName = to.Nickname;
}

On<ReqGuildMasterDelegate> handOver{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, MasterDelegate);
    // Target compares the ranks as they are now, so it has to run before ChangeMaster.
    GuildMemberInfo& next = Target(player, guild, request.TargetCuid, Guild_MasterDelegateWrongTarget);
    ChangeMaster(guild, OwnMember(player), next);
    player.Remember();
    answer.Guildinfo = guild.info;
    answer.OldGuildMaster = Share(guild, player.character->Cuid());
    answer.NewGuildMaster = Share(guild, next.Cuid);
    NotiGuildMasterDelegate notice;
    notice.Guildinfo = answer.Guildinfo;
    notice.OldGuildMaster = answer.OldGuildMaster;
    notice.NewGuildMaster = answer.NewGuildMaster;
    TellGuild(player.server, guild, notice, player.character->Cuid());
}};

// Of a master who has been away for too long.
On<ReqGuildMasterChange> replace{[](Player& player, auto& request, auto& answer) {
    Guild& guild = OwnGuild(player);
    GuildMemberInfo &me = OwnMember(player), *master = guild.Find(request.TargetCuid);
    // The request has to name the present master. If somebody else took over in the meantime, it
    // is refused.
    Require(master && master != &me && master->GuildPosition == GuildPosition_Master, Guild_TargetIsNotMember);
    // Deputies may lead sooner: with settings of 7 and 5, a deputy waits 7 days and a member 12.
    const int days =
        GetConfigValue1_Tid(config::DaysUntilSubMasterLeads) +
        (me.GuildPosition == GuildPosition_SubMaster ? 0 : GetConfigValue1_Tid(config::MoreDaysUntilMemberLeads));
    // Dates are compared, not hours: with 7 days, a master last seen late on the 3rd can be
    // replaced from the first minute of the 10th.
    const auto dayOf = [](int64_t moment) { return ServerTime::ToDatatime(moment).Date(); };
    Require(dayOf(Accounts::Now()) >= dayOf(master->LastConnDT).AddDays(days), Guild_NotEnoughAuthority);
    ChangeMaster(guild, *master, me);
    player.Remember();
    answer.Guildinfo = guild.info;
    // The former master comes first and the new one second; the notice below relies on that order.
    answer.Members = {Share(guild, master->Cuid), Share(guild, me.Cuid)};
    NotiGuildMasterChange notice;
    notice.Guildinfo = guild.info;
    notice.OldGuildMaster = answer.Members[0];
    notice.NewGuildMaster = answer.Members[1];
    TellGuild(player.server, guild, notice, player.character->Cuid());
}};

// ---- leaving

On<ReqGuildMemberKick> kick{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, MemberKick);
    // The id is copied, because the entry it comes from leaves the guild in Remove.
    const uint64_t cuid = Target(player, guild, request.TargetCuid, Guild_MemberKickWrongTarget).Cuid;
    NotiGuildMemberKick notice;
    notice.Cuid = cuid;
    // Told before Remove, so that the one who is kicked hears it as well. The count therefore has
    // to run ahead: of 10 members, 9 are announced.
    notice.MemberCnt = uint32_t(guild.members.size() - 1);
    TellGuild(player.server, guild, notice, player.character->Cuid());
    Remove(player.server, guild, cuid);
    answer.Cuid = cuid;
    answer.MemberCnt = guild.info->MemberCnt;
}};

On<ReqGuildWithdraw> leave{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, GuildWithdraw);
    Require(guild.Id() == request.GuildGsn, Guild_NotFound);
    const uint64_t cuid = player.character->Cuid();
    // A master has to hand the guild over first or, if he is alone, dissolve it.
    Require(OwnMember(player).GuildPosition != GuildPosition_Master, Guild_Position);
    // The other way round from kick: he is out before the rest are told, so MemberCnt is already
    // right, and he himself gets only the answer.
    Remove(player.server, guild, cuid);
    NotiGuildWithdraw notice;
    notice.Cuid = cuid;
    notice.MemberCnt = guild.info->MemberCnt;
    TellGuild(player.server, guild, notice);
    answer.GuildGsn = request.GuildGsn;
}};

On<ReqGuildDestroy> dissolve{[](Player& player, auto& request, auto& answer) {
    Guild& guild = RequireRight(player, GuildDestory);
    Require(guild.Id() == request.GuildGsn, Guild_NotFound);
    // Only the master himself may be left, so there is no other member to tell.
    Require(guild.members.size() == 1, Guild_DestroyNotEmpty);
    Dissolve(player.server, guild);
    // Taken from the request, since the guild must not be touched after Dissolve.
    answer.GuildGsn = request.GuildGsn;
}};

// ---- who is there

On<ReqGuildMemberTeleport> visit{[](Player& player, auto& request, auto& answer) {
    Guild& guild = OwnGuild(player);
    const uint64_t cuid = request.GuildMembeCuid;
    // Visiting himself is refused with the same code as visiting a stranger.
    Require(cuid != player.character->Cuid() && guild.Find(cuid), Guild_TargetIsNotMember);
    answer.TeleportResultInfo.Ensure() =
        Visit(player, cuid, config::GuildTeleportCostItem, config::GuildTeleportCostCount);
}};

// Neighbours have no Player in the game, so for them being signed in decides.
bool IsThere(PracticeServer& server, const GuildMemberInfo& member) {
    const Neighbour* neighbour = FindNeighbour(uint64_t(member.Cuid));
    return neighbour ? IsSignedIn(server, *neighbour) : server.game.FindPlayer(member.Cuid) != nullptr;
}

// The speaker is among the listeners and hears himself. Without a guild, OwnGuild refuses.
HeardBy heard{projectvosk_enum::eChattingType::eChattingType_Guild,
              [](Player& speaker) { return MembersInWorld(speaker.server, OwnGuild(speaker)); }};

Tick follow{1, [](PracticeServer& server, double) {
                for (Guild& guild : Guilds::Of(server).all)
                    for (const auto& member : guild.members) {
                        // Compares what is so now with what was last told. Members who are away
                        // and were so before cost nothing more in this turn.
                        const bool isHere = IsThere(server, *member), hasTurned = isHere != member->IsPlay;
                        // Also what changed just before he left.
                        if ((isHere || hasTurned) && Follow(server, guild, *member))
                            TellOfMember(server, guild, *member);
                        if (!hasTurned) continue;
                        // Without this, the same change would be told again on every turn.
                        // LastConnDT is set both when he comes and when he goes, and replace
                        // counts the days of absence from it.
                        member->IsPlay = isHere;
                        member->LastConnDT = Accounts::Now();
                        NotiGuildMemberOnOffline notice;
                        notice.Cuid = member->Cuid;
                        notice.IsOnline = isHere;
                        TellGuild(server, guild, notice, member->Cuid);
                        TellAllies(server, guild, *member);
                    }
            }};

}  // namespace
