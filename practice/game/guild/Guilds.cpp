/*
 * Keeps the practice server's guilds and tells the client about them. A Guild's own records are
 * the truth; characters and actors carry only what is derived from them, so whoever changes
 * membership goes through Enter, Remove or Dissolve, which bring the member count, the character's
 * copy and the shown guild name along. Guilds::Of leads to the one shared store, and GuildOf,
 * OwnGuild, OwnMember and RequireRight go from a player to his guild and his rights in it. The
 * hooks at the end put the same records into the login answer, an actor's look and the list of
 * characters.
 */
#include "practice/game/guild/Guilds.h"

#include <algorithm>

#include "gamedata/lookups/Guild.h"
#include "gamedata/rows/Guild_LvTable.h"
#include "gamedata/rows/Guild_MemberAuthorityTable.h"
#include "platform/text/Text.h"
#include "practice/PracticeServer.h"
#include "practice/game/Answers.h"
#include "practice/game/Hooks.h"
#include "practice/game/guild/Invented.h"
#include "practice/game/guild/People.h"
#include "practice/game/guild/Unions.h"
#include "practice/game/world/Travel.h"
#include "protocol/message_guild.h"
#include "protocol/message_world.h"

using namespace projectvosk_messages;
using namespace razevazurov_urediv;

namespace practice {

// Hands each record to the keeper under a key of its own. A field of Guild that has no line here
// isn't handed over.
void Guild::Keep(Keeper& keep) {
    keep("info", info);
    keep("members", members);
    keep("applicants", applicants);
    keep("invited", invited);
    keep("watched", watched);
    keep("places", places);
    keep("skills", skills);
    keep("raids", raids);
    keep("storage", storage);
    keep("presentToday", presentToday);
    keep("presentYesterday", presentYesterday);
    keep("countedDT", countedDT);
}

// Null if the character isn't a member. The result points to the shared record itself, so a change
// through it changes the guild, though the method is const.
GuildMemberInfo* Guild::Find(uint64_t cuid) const {
    const auto found = std::ranges::find_if(members, [=](const auto& member) { return member->Cuid == cuid; });
    return found == members.end() ? nullptr : found->Get();
}
// True while an invitation for this character is open; an application of his doesn't count.
bool Guild::Takes(uint64_t cuid) const {
    return std::ranges::any_of(invited, [=](const auto& each) { return each->GuildInvitationInfo->Cuid == cuid; });
}
// A level without a row in the table has room for nobody.
uint32_t Guild::Capacity() const {
    const Guild_LvTable* level = GameCoreGroupLowData::GetGuildLvInfoByGuildLv(info->Level);
    return level ? level->GuildMemberCnt : 0;
}

Guilds& Guilds::Of(PracticeServer& server) {
    Guilds& guilds = server.accounts.shared.Get<Guilds>();
    // Runs at each call, also from within loops over all guilds, so it has to bear being repeated
    // and must not disturb such a loop.
    InventGuilds(server, guilds);
    return guilds;
}
Guild* Guilds::Find(uint64_t id) {
    const auto found = std::ranges::find(all, id, &Guild::Id);
    return found == all.end() ? nullptr : &*found;
}
// Upper and lower case don't matter, so "ravens" finds "Ravens"; apart from that the whole name
// has to match.
Guild* Guilds::FindByName(std::string_view name) {
    const std::string wanted = platform::LowerCase(name);
    const auto found =
        std::ranges::find_if(all, [&](const Guild& guild) { return platform::LowerCase(guild.info->Name) == wanted; });
    return found == all.end() ? nullptr : &*found;
}
// Gives the first guild that lists the character, which is clear only as long as nobody is in two
// guilds. Enter doesn't check that, so its callers must.
Guild* Guilds::FindOf(uint64_t cuid) {
    const auto found = std::ranges::find_if(all, [=](const Guild& guild) { return guild.Find(cuid); });
    return found == all.end() ? nullptr : &*found;
}

Guild* GuildOf(const Player& player) { return Guilds::Of(player.server).FindOf(player.character->Cuid()); }
// Refuses the request if the player has no guild, and so the callers can use the reference without
// asking again.
Guild& OwnGuild(const Player& player) {
    Guild* guild = GuildOf(player);
    Require(guild, eServerErrorCode::Guild_IsNotMember);
    return *guild;
}
// Find can't come back empty here, as OwnGuild found the guild by the same cuid.
GuildMemberInfo& OwnMember(const Player& player) { return *OwnGuild(player).Find(player.character->Cuid()); }
// The table has a column for each position. Whoever is neither master nor submaster is judged by
// the members' column, and a right without a row is refused to everybody, the master included.
Guild& RequireRight(const Player& player, GuildAuthorityType right) {
    Guild& guild = OwnGuild(player);
    const auto* row = GameCoreGroupLowData::GetGuildAuthorityInfoByAuthorityType(right);
    const eGuildPosition position = guild.Find(player.character->Cuid())->GuildPosition;
    Require(row && (position == eGuildPosition::GuildPosition_Master      ? row->GuildMaster
                    : position == eGuildPosition::GuildPosition_SubMaster ? row->GuildSubMater
                                                                          : row->GuildMember),
            eServerErrorCode::Guild_NotEnoughAuthority);
    return guild;
}

std::vector<Player*> MembersInWorld(PracticeServer& server, const Guild& guild, uint64_t besides, Step from) {
    std::vector<Player*> players = server.game.Players(from);
    // Drops whoever isn't in the guild, and the one named in besides, who is usually the one the
    // news is about. Enter leaves out the newcomer in this way.
    std::erase_if(players, [&](const Player* player) {
        return player->character->Cuid() == besides || !guild.Find(player->character->Cuid());
    });
    return players;
}

// ---- members

// What other answers ask of a character: its guild, and its own place in it. Both are the guild's records.
static void KeepWithCharacter(PracticeServer& server, uint64_t cuid) {
    Character* character = server.accounts.FindCharacter(cuid);
    if (!character) return;
    // Emptied first, so that a character who left his guild keeps nothing of it when the function
    // returns below.
    auto& kept = character->state.GuildTotalInfo = {};
    const Guild* guild = Guilds::Of(server).FindOf(cuid);
    if (!guild) return;
    // The info is shared and not copied: later changes, such as new experience, show here without
    // another call. Of the members only his own record is taken.
    kept.Ensure().GuildInfo = guild->info;
    for (const auto& member : guild->members)
        if (member->Cuid == cuid) kept->Members = {member};
}

// Does nothing for a character who isn't in the world or has no actor there; he gets his guild's
// name when his look is next filled.
void ShowGuildOf(PracticeServer& server, uint64_t cuid) {
    Player* player = server.game.FindPlayer(cuid);
    Actor* actor = player ? ActorOf(*player) : nullptr;
    if (!actor) return;
    // Has to come before the notice is built, as it writes the present guild into the actor's
    // info, from which the fields below are read.
    Look::RunAll(*player, actor->info);
    NotiUpdateGuild notice;
    notice.TargetActorOID = actor->Id();
    notice.GuildGsn = uint32_t(actor->info.GuildGsn);
    notice.GuildName = actor->info.GuildName;
    notice.GuildIconID = uint32_t(actor->info.GuildIconId);
    notice.GuildBackID = uint32_t(actor->info.GuildBackId);
    notice.UnionGsn = uint32_t(actor->info.UnionGsn);
    notice.UnionName = actor->info.UnionName;
    StageOf(*player)->Tell(*actor, notice);
}

// Ends an application and an invitation alike. erase_if gives the number removed, so the notices
// go out only if there was something to end, and calling this for a guild without either does
// nothing. The character himself may be away; then only the guild is told.
static void EndWaiting(PracticeServer& server, Guild& guild, uint64_t cuid) {
    // From this step on, so that somebody still on his way into the world is told too.
    Player* player = server.game.FindPlayer(cuid, Step::CharacterSelected);
    if (std::erase_if(guild.applicants, [=](const auto& each) { return each->GuildRequireInfo->Cuid == cuid; })) {
        NotiGuildRequireDel toGuild;
        toGuild.TargetCuid = cuid;
        TellGuild(server, guild, toGuild);
        NotiGuildJoinRequireDecline notice;
        notice.GuildGsn = uint32_t(guild.Id());
        if (player) player->Send(notice);
    }
    if (std::erase_if(guild.invited, [=](const auto& each) { return each->GuildInvitationInfo->Cuid == cuid; })) {
        NotiGuildInvitationDel toGuild;
        toGuild.TargetCuid = cuid;
        TellGuild(server, guild, toGuild);
        NotiGuildInvitationDelToTarget notice;
        notice.GuildGsn = uint32_t(guild.Id());
        if (player) player->Send(notice);
    }
}

// What a character did for its last guild. The day's rewards come once, also to who goes to another.
struct LastGuild {
    static constexpr std::string_view kName = "last-guild";
    // Empty until the character leaves a guild for the first time, and then Enter has nothing to
    // take over.
    Shared<GuildMemberInfo> member;
    void Keep(Keeper& keep) { keep("member", member); }
};

// Takes the counts together with their dates, because a count says nothing without the day it
// belongs to. The rest, such as contribution and position, begins anew in the next guild.
static void TakeOverDay(GuildMemberInfo& member, const GuildMemberInfo& from) {
    // Assigns each of the listed fields in turn; another reward of the day needs only its name
    // added below.
    const auto take = [&](auto... fields) { ((member.*fields = from.*fields), ...); };
    using Info = GuildMemberInfo;
    take(&Info::AttendanceDT, &Info::NormalDonationCnt, &Info::LastNormalDonationDT, &Info::SeniorDonationCnt,
         &Info::LastSeniorDonationDT, &Info::SpecialDonationCnt, &Info::LastSpecialDonationDT);
}

void Enter(PracticeServer& server, Guild& guild, const Shared<GuildMemberInfo>& member) {
    const uint64_t cuid = member->Cuid;
    if (Character* character = server.accounts.FindCharacter(cuid))
        if (const auto& last = character->kept.Get<LastGuild>().member) TakeOverDay(*member, *last);
    // Goes through all guilds, this one included, so nobody stays an applicant or invited anywhere
    // after joining. It runs before the newcomer is appended, so he doesn't get the notices meant
    // for the members.
    for (Guild& other : Guilds::Of(server).all) EndWaiting(server, other, cuid);
    guild.members.push_back(member);
    // The count is kept beside the list and has to be set again whenever the list changes.
    guild.info->MemberCnt = uint32_t(guild.members.size());
    NotiGuildJoin notice;
    notice.GuildMemberinfo = member;
    // The newcomer is left out: this tells the others whom they gained.
    TellGuild(server, guild, notice, cuid);
    KeepWithCharacter(server, cuid);
    ShowGuildOf(server, cuid);
    if (Player* player = server.game.FindPlayer(cuid, Step::CharacterSelected)) TellUnionTo(*player);
    server.accounts.MarkChanged();
}

// Changes the records and what is seen of them, but sends neither the member nor the guild a
// notice that he went; that is up to the caller.
void Remove(PracticeServer& server, Guild& guild, uint64_t cuid) {
    Character* character = server.accounts.FindCharacter(cuid);
    // Copies the record before it is erased, for TakeOverDay to read when he joins again.
    // Neighbours without a character here leave nothing behind.
    if (const GuildMemberInfo* member = character ? guild.Find(cuid) : nullptr)
        character->kept.Get<LastGuild>().member = Shared<GuildMemberInfo>(new GuildMemberInfo(*member));
    std::erase_if(guild.members, [=](const auto& member) { return member->Cuid == cuid; });
    guild.info->MemberCnt = uint32_t(guild.members.size());
    Guilds::Of(server).leftDT[cuid] = Accounts::Now();
    // After the erasing, so that FindOf finds no guild any more and the character's copy ends up
    // empty. The same holds for the look shown to others.
    KeepWithCharacter(server, cuid);
    ShowGuildOf(server, cuid);
    server.accounts.MarkChanged();
}

void Dissolve(PracticeServer& server, Guild& guild) {
    // A copy, because Remove erases from guild.members and would pull the list from under the
    // loop.
    const auto members = guild.members;
    for (const auto& member : members) Remove(server, guild, member->Cuid);
    Guilds& guilds = Guilds::Of(server);
    // Noted before the guild is erased, as nothing can be read from it afterwards. Callers mustn't
    // use their reference after this either.
    const uint64_t id = guild.Id();
    // Other guilds watch by id, so the id is taken from their lists too.
    for (Guild& other : guilds.all) std::erase(other.watched, id);
    guilds.all.remove_if([=](const Guild& each) { return each.Id() == id; });
}

void GiveGuildExp(Guild& guild, uint64_t exp) {
    guild.info->Exp = guild.info->Exp + exp;
    // The level follows from the whole experience ever gained, which isn't used up by rising. One
    // large gift can therefore skip several levels.
    guild.info->Level = GameCoreGroupLowData::GetGuildLvByGuildTotalExp(guild.info->Exp);
}

// ---- what others learn of it

uint32_t RankOf(PracticeServer& server, const Guild& guild) {
    return 1 + uint32_t(std::ranges::count_if(Guilds::Of(server).all, [&](const Guild& other) {
               return other.info->Exp > guild.info->Exp ||
                      (other.info->Exp == guild.info->Exp && other.Id() < guild.Id());
           }));
}

// Falls back to the home server for neighbours' guilds and where the master named in the info
// isn't among the members.
uint32_t ServerOfMaster(PracticeServer& server, const Guild& guild) {
    const GuildMemberInfo* master = IsNeighbours(server, guild) ? nullptr : guild.Find(guild.info->MasterCuid);
    return master ? uint32_t(master->ServerId) : HomeServer(server);
}

std::vector<Shared<GuildRankingInfo>> RankGuilds(PracticeServer& server) {
    std::vector<Shared<GuildRankingInfo>> ranking;
    for (const Guild& guild : Guilds::Of(server).all) {
        const GuildInfo& info = *guild.info;
        auto& entry = protocol::Add(ranking);
        entry.Ranking = RankOf(server, guild);
        entry.PrevRanking = FormerRankOf(guild, entry.Ranking);
        entry.GuildGsn = uint32_t(guild.Id());
        entry.GuildName = info.Name;
        entry.Exp = info.Exp;
        entry.GuildMemberCnt = info.MemberCnt;
        entry.JoinType = info.JoinType;
        entry.MarkIconId = info.MarkIconId;
        entry.MarkBackId = info.MarkBackgroundId;
        entry.Introduce = info.Introduce;
        entry.MasterNickName = info.MasterNickName;
        entry.MasterServerId = ServerOfMaster(server, guild);
    }
    // The ranks are all different, so the order is settled without a second criterion.
    std::ranges::sort(ranking, {}, [](const auto& entry) { return uint32_t(entry->Ranking); });
    return ranking;
}

Shared<GuildAlertInfo> AlertOf(PracticeServer& server, const Guild& guild) {
    const GuildInfo& from = *guild.info;
    auto info = protocol::New<GuildAlertInfo>();
    info->Gsn = guild.Id();
    // The watching guild keeps only ids, so the entry is made anew each time and both dates are
    // the moment of asking.
    info->RegDT = info->LastUpdateDT = Accounts::Now();
    info->DelDT = kNoDate;
    info->GuildName = from.Name;
    info->Exp = from.Exp;
    info->MemberCnt = from.MemberCnt;
    info->MarkIconId = from.MarkIconId;
    info->MarkBackId = from.MarkBackgroundId;
    info->Introduce = from.Introduce;
    info->MasterNickName = from.MasterNickName;
    info->GuildRanking = RankOf(server, guild);
    return info;
}

// The viewer has to be a member, since his record is used below without a check. The info and the
// members are handed out as the guild's own records and not as copies, so the rank, server and
// week written here stay in the guild.
Shared<GuildTotalInfo> TotalInfo(PracticeServer& server, const Guild& guild, uint64_t viewer) {
    auto total = protocol::New<GuildTotalInfo>();
    guild.info->GuildRanking = RankOf(server, guild);
    total->GuildInfo = guild.info;
    // Neighbours are at home wherever somebody plays.
    if (const Character* character = server.accounts.FindCharacter(viewer))
        for (const auto& member : guild.members)
            if (!server.accounts.FindCharacter(member->Cuid)) member->ServerId = uint32_t(character->server);
    // Comes before the members are handed over, so that contributions of a past week aren't shown
    // as this week's.
    for (const auto& member : guild.members) BeginWeek(*member);
    total->Members = guild.members;
    // An id whose guild can't be found is passed over.
    for (const uint64_t id : guild.watched)
        if (const Guild* other = Guilds::Of(server).Find(id)) total->GuildAlertInfos.push_back(AlertOf(server, *other));
    const GuildMemberInfo& me = *guild.Find(viewer);
    auto& attendance = total->GuildAttendanceinfo.Ensure();
    attendance.GuildGsn = uint32_t(guild.Id());
    attendance.Cuid = viewer;
    attendance.AttendanceYmd = attendance.AttendanceRegDT = int64_t(me.AttendanceDT);
    total->GuildAttendanceCntinfo = AttendanceOf(guild);
    total->GuildMemoryPositionInfos = guild.places;
    total->GuildDungeoninfos = guild.raids;
    return total;
}

namespace {

// Calls tell only if the character has a guild. Without one the target stays as it was, so callers
// that reuse it must clear it first.
void Fill(const Player& player, uint64_t cuid, auto tell) {
    if (const Guild* guild = Guilds::Of(player.server).FindOf(cuid)) tell(*guild->info);
}

LoginAnswer tellGuild{[](Player& player, projectvosk_messages::ResCharacterLogin& answer) {
    const uint64_t cuid = player.character->Cuid();
    // Renewed at each login, so that the character's copy agrees with the guild's records before
    // anything asks for it.
    KeepWithCharacter(player.server, cuid);
    const Guild* guild = GuildOf(player);
    // Without a guild the answer carries an empty pointer; TotalInfo couldn't be called, as it
    // needs a guild with the viewer in it.
    answer.GuildTotalInfo = guild ? TotalInfo(player.server, *guild, cuid) : Shared<GuildTotalInfo>();
    answer.listGuildRequireInfo = RequestsOf(player.server, cuid);
    answer.listGuildInvitationInfo = InvitationsOf(player.server, cuid);
}};
Look showGuild{[](const Player& player, ActorBaseInfo& info) {
    // An actor's info is filled again and again. Without the clearing, somebody who left his guild
    // would go on bearing its name and mark, as Fill does nothing for him.
    info.GuildGsn = info.GuildIconId = info.GuildBackId = 0;
    info.GuildName = "";
    Fill(player, player.character->Cuid(), [&](const GuildInfo& guild) {
        info.GuildGsn = uint32_t(guild.Gsn);
        info.GuildName = guild.Name;
        info.GuildIconId = uint32_t(guild.MarkIconId);
        info.GuildBackId = uint32_t(guild.MarkBackgroundId);
    });
}};
Listing listGuild{[](const Player& player, CharSelectionInfo& info) {
    // Goes by the listed character's cuid and not by player.character, because the list shows
    // characters before one of them is chosen.
    Fill(player, info.Cuid, [&](const GuildInfo& guild) { info.GuildName = guild.Name; });
}};

}  // namespace

}  // namespace practice
