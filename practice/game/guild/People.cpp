/*
 * Turns whoever may belong to a guild, a stored character or a neighbour, into the records the
 * guild and its applicants exchange. A lookup yields a Somebody, and the builders take its
 * neighbour if set and its character otherwise, so it has to be tested before it is handed on.
 * Applications and invitations live only in the guild's own lists; what a character sees of them
 * is gathered anew by walking all guilds. Changes to guild or member data end in MarkChanged,
 * except in Admit and SeeWhoIsThere, which leave that out here.
 */
#include "practice/game/guild/People.h"

#include <algorithm>

#include "gamedata/lookups/Level.h"
#include "gamedata/rows/LevelTable.h"
#include "platform/text/Text.h"
#include "practice/PracticeServer.h"
#include "practice/game/Stats.h"
#include "practice/game/guild/Invented.h"
#include "protocol/message_guild.h"

using namespace projectvosk_messages;
using namespace razevazurov_urediv;

namespace practice {

// Both lookups run and either may come back null. With neither found the result tests false, and
// its Cuid() must not be called, since it would read through a null neighbour.
Somebody FindSomebody(PracticeServer& server, uint64_t cuid) {
    return {server.accounts.FindCharacter(cuid), FindNeighbour(cuid)};
}
Somebody FindSomebody(PracticeServer& server, std::string_view name) {
    return {server.accounts.FindCharacter(name), FindNeighbour(name)};
}

// Needs a Somebody that was found. A neighbour has no Player to look for, so his presence is asked
// of IsSignedIn instead.
static bool IsHere(PracticeServer& server, const Somebody& who) {
    return who.neighbour ? IsSignedIn(server, *who.neighbour) : server.game.FindPlayer(who.Cuid()) != nullptr;
}

// Answers whether any of it is news.
static bool Describe(GuildMemberInfo& member, const Character& character) {
    bool isNews = false;
    // Writes only on a difference, so one changed value is enough to make news, while an equal one
    // leaves the flag as the earlier calls set it.
    const auto set = [&](auto& value, const auto& now) {
        if (value == now) return;
        value = now;
        isNews = true;
    };
    set(member.Nickname, *character.Info().NickName);
    set(member.CharacterTid, uint32_t(character.Info().CharacterTid));
    set(member.Level, LevelOf(character));
    set(member.CombatPower, CombatPowerOf(character));
    set(member.ServerId, uint32_t(character.server));
    // The stamp moves only with a real change. Without this condition each look at a member would
    // count as an update.
    if (isNews) member.LastUpdateDT = Accounts::Now();
    return isNews;
}

// A member with no character in the accounts is left untouched and is no news. The accounts are
// marked only after a difference, so calling this often costs no needless saves.
bool Follow(PracticeServer& server, Guild& guild, GuildMemberInfo& member) {
    const Character* character = server.accounts.FindCharacter(member.Cuid);
    if (!character || !Describe(member, *character)) return false;
    // The guild keeps a second copy of its master's name, which has to follow when he is renamed.
    if (member.Cuid == guild.info->MasterCuid) guild.info->MasterNickName = member.Nickname;
    server.accounts.MarkChanged();
    return true;
}

// Only builds the record; putting it into the guild is up to the caller, as Admit does through
// Enter. Expects a Somebody that was found.
Shared<GuildMemberInfo> NewMember(PracticeServer& server, const Somebody& who, eGuildPosition position) {
    auto member = protocol::New<GuildMemberInfo>();
    member->GuildPosition = position;
    member->Comment = "";
    member->JoinDT = Accounts::Now();
    // Everything that hasn't happened yet starts at kNoDate, so a newcomer has no donation or
    // attendance behind him.
    member->AttendanceDT = member->WithdrawDT = member->LastContributionDT = member->LastNormalDonationDT =
        member->LastSeniorDonationDT = member->LastSpecialDonationDT = kNoDate;
    member->Cuid = who.Cuid();
    member->IsPlay = IsHere(server, who);
    member->LastUpdateDT = member->LastConnDT = Accounts::Now();
    if (const Neighbour* neighbour = who.neighbour) {
        member->Nickname = neighbour->name;
        member->CharacterTid = neighbour->character;
        member->Level = neighbour->level;
        member->CombatPower = neighbour->power;
        // A neighbour carries no server of his own and counts as living on the home server.
        member->ServerId = HomeServer(server);
    } else {
        // The answer is of no use here, as all is new. The connection time comes after it and
        // replaces the present moment set above with the character's real one.
        Describe(*member, *who.character);
        member->LastConnDT = who.character->lastConnDT;
    }
    return member;
}

// ---- requests and invitations, as the guild sees them

template <class Info>
static void Describe(Info& info, PracticeServer& server, const Somebody& who) {
    info.IsPlay = IsHere(server, who);
    if (const Neighbour* neighbour = who.neighbour) {
        info.NickName = neighbour->name;
        info.CharacterTid = neighbour->character;
        // A neighbour has a level but no experience, so the total of his level's row stands in for
        // it. A level without a row gives 0.
        const LevelTable* level = GameCoreGroupLowData::GetLevelByLevel(neighbour->level);
        info.Exp = level ? uint64_t(level->TotalExp) : 0;
        info.LastConnDT = Accounts::Now();
    } else {
        info.NickName = who.character->Info().NickName;
        info.CharacterTid = who.character->Info().CharacterTid;
        info.Exp = who.character->Info().Exp;
        info.Tendency = who.character->Info().Tendency;
        info.LastConnDT = who.character->lastConnDT;
    }
}

// Renews the letters in place, without adding or removing any, so that presence, level and name
// are current when the guild reads them.
void SeeWhoIsThere(PracticeServer& server, Guild& guild) {
    const auto renew = [&](auto& letter, uint64_t cuid) {
        // If nobody is found under that id any more, the letter keeps what it last said.
        if (const Somebody who = FindSomebody(server, cuid)) Describe(letter, server, who);
    };
    for (const auto& each : guild.applicants) renew(*each, each->GuildRequireInfo->Cuid);
    for (const auto& each : guild.invited) renew(*each, each->GuildInvitationInfo->Cuid);
}

void Apply(PracticeServer& server, Guild& guild, const Somebody& who) {
    auto& info = protocol::Add(guild.applicants);
    auto& letter = info.GuildRequireInfo.Ensure();
    letter.Gsn = guild.Id();
    letter.Cuid = who.Cuid();
    letter.RegDT = Accounts::Now();
    Describe(info, server, who);
    server.accounts.MarkChanged();
}

// The letter has to be in guild.invited before anybody is told, because both notices below are
// read back from the guilds' lists and not from the local variables.
void Invite(PracticeServer& server, Guild& guild, const Somebody& who, uint64_t inviter) {
    auto& info = protocol::Add(guild.invited);
    auto& letter = info.GuildInvitationInfo.Ensure();
    letter.GuildGsn = uint32_t(guild.Id());
    letter.Cuid = who.Cuid();
    letter.SenderCuid = inviter;
    letter.RegDT = letter.LastUpdateDT = Accounts::Now();
    letter.DelDT = kNoDate;
    Describe(info, server, who);
    NotiGuildInvitation notice;
    notice.GuildInvitationInfo = guild.invited.back();
    TellGuild(server, guild, notice);
    if (Player* player = server.game.FindPlayer(who.Cuid(), Step::CharacterSelected)) {
        NotiGuildInvitationToTarget toTarget;
        toTarget.GuildInvitationInfo = InvitationsOf(server, who.Cuid()).back();
        player->Send(toTarget);
    }
    server.accounts.MarkChanged();
}

// Enter comes first, so that the total info sent to the newcomer already counts him as a member.
// Somebody who isn't connected is admitted all the same and merely gets no notice.
void Admit(PracticeServer& server, Guild& guild, const Somebody& who) {
    Enter(server, guild, NewMember(server, who, eGuildPosition::GuildPosition_Member));
    if (Player* player = server.game.FindPlayer(who.Cuid(), Step::CharacterSelected)) {
        NotiGuildTotalInfo notice;
        notice.GuildTotalInfo = TotalInfo(server, guild, who.Cuid());
        player->Send(notice);
    }
}

// ---- and as the character does

template <class Info>
static void Describe(Info& info, PracticeServer& server, const Guild& guild, uint64_t reader) {
    const GuildInfo& from = *guild.info;
    info.GuildName = from.Name;
    info.MasterNickName = from.MasterNickName;
    info.GuildExp = from.Exp;
    info.MemberCnt = from.MemberCnt;
    info.JoinType = from.JoinType;
    info.MarkIconId = from.MarkIconId;
    info.MarkBackgroundId = from.MarkBackgroundId;
    info.Introduce = from.Introduce;
    info.GuildRanking = RankOf(server, guild);
    // Neighbours are at home where the reader is, who may still be on his way into the world.
    const Character* character = IsNeighbours(server, guild) ? server.accounts.FindCharacter(reader) : nullptr;
    // A guild of players, or a reader without a character, falls back to the server of the guild's
    // master.
    info.MasterServerId = character ? uint32_t(character->server) : ServerOfMaster(server, guild);
}

// Looks through each guild's applicants, so the result follows the order of the guilds and is
// empty if he has asked nowhere.
std::vector<Shared<GuildRequireInfoForCharacter>> RequestsOf(PracticeServer& server, uint64_t cuid) {
    std::vector<Shared<GuildRequireInfoForCharacter>> requests;
    for (const Guild& guild : Guilds::Of(server).all)
        for (const auto& applicant : guild.applicants) {
            if (applicant->GuildRequireInfo->Cuid != cuid) continue;
            auto& info = protocol::Add(requests);
            info.GuildRequireInfo = applicant->GuildRequireInfo;
            Describe(info, server, guild, cuid);
        }
    return requests;
}
std::vector<Shared<GuildInvitationInfoForCharacter>> InvitationsOf(PracticeServer& server, uint64_t cuid) {
    std::vector<Shared<GuildInvitationInfoForCharacter>> invitations;
    for (const Guild& guild : Guilds::Of(server).all)
        for (const auto& invited : guild.invited) {
            if (invited->GuildInvitationInfo->Cuid != cuid) continue;
            auto& info = protocol::Add(invitations);
            info.GuildInvitationInfo = invited->GuildInvitationInfo;
            Describe(info, server, guild, cuid);
        }
    return invitations;
}

}  // namespace practice
