#pragma once
#include <list>
#include <map>
#include <string_view>
#include <vector>

#include "practice/accounts/Kept.h"
#include "practice/game/Player.h"
#include "protocol/record_guild.h"
#include "rules/guild/MyGuild.h"

struct Guild_DonationTable;

// The guilds of the practice world. They belong to nobody alone, so the server keeps them beside the accounts.
namespace practice {

using projectvosk_enum::eGuildPosition;
using protocol::Shared;

struct GuildStorage {
    std::vector<Shared<razevazurov_urediv::GuildStorageItemInfo>> items;
    std::vector<Shared<razevazurov_urediv::GuildStorageEquipmentInfo>> equipment;
    std::vector<Shared<razevazurov_urediv::GuildStorageAcquireInfo>> drops;
    std::vector<Shared<razevazurov_urediv::GuildStorageAcquireHistoryInfo>> received;
    std::vector<Shared<razevazurov_urediv::GuildStorageSellInfo>> sales;
    std::vector<Shared<razevazurov_urediv::GuildStorageSellHistoryInfo>> sold;
    std::vector<Shared<razevazurov_urediv::GuildStorageAddfareInfo>> settled;
    struct Fight {  // who did how much against a boss
        uint64_t gsn = 0;
        std::vector<Shared<razevazurov_urediv::GuildMonsterContributionInfo>> members;
        void Keep(Keeper& keep) { keep("gsn", gsn), keep("members", members); }
    };
    std::vector<Fight> fights;
    void Keep(Keeper& keep);
};

struct Guild {
    Shared<razevazurov_urediv::GuildInfo> info;
    std::vector<Shared<razevazurov_urediv::GuildMemberInfo>> members;
    std::vector<Shared<razevazurov_urediv::GuildRequireInfoForGuild>> applicants;
    std::vector<Shared<razevazurov_urediv::GuildInvitationInfoForGuild>> invited;
    std::vector<uint64_t> watched;  // other guilds
    std::vector<Shared<razevazurov_urediv::MemoryPositionInfo>> places;
    std::vector<Shared<razevazurov_urediv::GuildSkillInfo>> skills;
    std::vector<Shared<razevazurov_urediv::GuildDungeonInfo>> raids;
    GuildStorage storage;
    uint64_t presentToday = 0, presentYesterday = 0;
    int64_t countedDT = 0;
    void Keep(Keeper& keep);

    uint64_t Id() const { return info->Gsn; }
    razevazurov_urediv::GuildMemberInfo* Find(uint64_t cuid) const;
    bool Takes(uint64_t cuid) const;  // it invited that character
    uint32_t Capacity() const;
};

struct Guilds {
    static constexpr std::string_view kName = "guilds";
    std::list<Guild> all;
    std::map<uint64_t, int64_t> leftDT;  // who has to wait before joining again
    void Keep(Keeper& keep) { keep("all", all), keep("leftDT", leftDT); }

    static Guilds& Of(PracticeServer& server);  // those of the neighbours are always there
    Guild* Find(uint64_t id);
    Guild* FindByName(std::string_view name);
    Guild* FindOf(uint64_t cuid);
};

Guild* GuildOf(const Player& player);
Guild& OwnGuild(const Player& player);  // or a refusal
razevazurov_urediv::GuildMemberInfo& OwnMember(const Player& player);
Guild& RequireRight(const Player& player, GuildAuthorityType right);  // and the guild in which he has it

std::vector<Player*> MembersInWorld(PracticeServer& server, const Guild& guild, uint64_t besides = 0,
                                    Step from = Step::InWorld);
// Also those who are on the way into the world: they know the guild already.
template <class Notice>
void TellGuild(PracticeServer& server, const Guild& guild, const Notice& notice, uint64_t besides = 0) {
    for (Player* player : MembersInWorld(server, guild, besides, Step::CharacterSelected)) player->Send(notice);
}

// Everybody in the guild is told, and no guild waits for that character any more.
void Enter(PracticeServer& server, Guild& guild, const Shared<razevazurov_urediv::GuildMemberInfo>& member);
void Remove(PracticeServer& server, Guild& guild, uint64_t cuid);
void Dissolve(PracticeServer& server, Guild& guild);
void GiveGuildExp(Guild& guild, uint64_t exp);  // the level follows

Shared<razevazurov_urediv::GuildTotalInfo> TotalInfo(PracticeServer& server, const Guild& guild, uint64_t viewer);
std::vector<Shared<razevazurov_urediv::GuildRankingInfo>> RankGuilds(PracticeServer& server);
uint32_t RankOf(PracticeServer& server, const Guild& guild);
uint32_t ServerOfMaster(PracticeServer& server, const Guild& guild);
bool BeginWeek(razevazurov_urediv::GuildMemberInfo& member);  // answers whether what it did counts anew
// What both are now, for all who look at the guild.
void TellOfMember(PracticeServer& server, const Guild& guild, const razevazurov_urediv::GuildMemberInfo& member);
// Today's visit, and another of today's donations; the others in the guild hear of them.
void Attend(PracticeServer& server, Guild& guild, razevazurov_urediv::GuildMemberInfo& member);
void Donate(PracticeServer& server, Guild& guild, razevazurov_urediv::GuildMemberInfo& member,
            const Guild_DonationTable& row);
Shared<razevazurov_urediv::GuildAttendanceCntInfo> AttendanceOf(const Guild& guild);
Shared<razevazurov_urediv::GuildAlertInfo> AlertOf(PracticeServer& server, const Guild& guild);
void ShowGuildOf(PracticeServer& server, uint64_t cuid);  // over its head, for all who see it

}  // namespace practice
