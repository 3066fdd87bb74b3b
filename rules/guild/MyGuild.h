#pragma once
#include <string_view>

#include "client/model/guild/Guild.h"

// What the members of a guild may do, each by their position.
enum class GuildAuthorityType : uint8_t {
    None,
    Invitation,
    JoinAccept,
    JoinDecline,
    MasterDelegate,
    SubMasterAppoint,
    SubmasterRelease,
    GuildMarkChange,
    ChangeJoinType,
    EditIntroduce,
    EditNotice,
    GuildDestory,
    GuildWithdraw,
    MemberKick,
    GuildAlertAdd,
    GuildAlertDel,
    GuildAttendance,
    GuildDonation,
    GuildStorageAddSlot,
    GuildStorageReceive,
    GuildStorageSell,
    GuildStorageBuy,
    GuildStorageProfitDistribution,
    GuildStorageDel,
    GuildStorageSellAddfare,
    GuildMemoyPositionSet,
    GuildSkillActive,
    GuildSkillEnchant,
    GuildDungeonOpen,
    UnionChat,
};

// How the player stands in his guild, and the guild to others. Without a guild every answer is no, none or 0.
namespace UIGuildManager {

using projectvosk_enum::eGuildPosition;

bool IsGuildSpecified();
eGuildPosition MyGuildPosition();
bool IsGuildMaster();
bool IsSubGuildMaster();
bool IsGuildMember();  // neither of them
bool GetAuthority(GuildAuthorityType type);
std::string_view GetGuildPositionLocale(eGuildPosition position);

bool IsMyGuildMember(uint64_t cuid);
RecordList<NetData::GuildMemberData> GetPlayingGuildMembers();        // those who are signed in
RecordList<NetData::GuildMemberData> GetSortedGuildMemberInfoList();  // by position, then by what they contributed

bool IsUnionSpecified();
bool IsUnionMaster();  // the master of the guild that leads the union
bool IsUnionGuildByUnionGsn(uint32_t unionGsn);
// Guilds that the player's own keeps an eye on.
bool IsAlertGuildByGuildGsn(uint64_t guildGsn);
bool IsAlertGuildByGuildName(std::string_view guildName);

}  // namespace UIGuildManager
