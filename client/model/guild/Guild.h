/*
 * Gives the client's view of the player's own guild, from its main record to the lists around it:
 * members, alerts, attendance, memory positions, dungeons and skills. Writers hand in shared
 * records or whole lists, and readers get a const record, a list, or a pointer that may be null.
 * The small inline readers all go through one getter, so they follow whatever record was set last.
 * The yes-or-no questions about members, alerts and memory positions are the pointer lookups
 * tested for null.
 */
#pragma once
#include "client/model/Model.h"
#include "client/model/Records.h"
#include "client/model/contents/MemoryPositions.h"
#include "protocol/record_guild.h"

namespace projectvosk_messages {
// Declared by name alone, since the handlers below take them by reference; whoever calls or
// implements those needs the full message header.
struct NotiGuildAttendanceCntInfo;
struct NotiGuildMemberOnOffline;
}  // namespace projectvosk_messages

// The guild that the player belongs to. Without one its record has no id and all lists are empty.
namespace NetData {

using GuildData = razevazurov_urediv::GuildInfo;
using GuildMemberData = razevazurov_urediv::GuildMemberInfo;
using GuildAlertData = razevazurov_urediv::GuildAlertInfo;
using GuildAttendanceData = razevazurov_urediv::GuildAttendanceInfo;
using GuildAttendanceCntData = razevazurov_urediv::GuildAttendanceCntInfo;
using GuildDungeonData = razevazurov_urediv::GuildDungeonInfo;
using GuildSkillData = razevazurov_urediv::GuildSkillInfo;

// All anew when the player joins a guild; nothing stands for having left it.
void SetGuildTotalInfo(const protocol::Shared<razevazurov_urediv::GuildTotalInfo>& info);

void SetGuildInfo(const protocol::Shared<GuildData>& record);
const GuildData& GetGuildData();
// Zero serves as the test for having no guild: CheckRaidAttackChatting asks this before it looks
// for the player among the members.
inline uint64_t GetGuildDataGsn() { return GetGuildData().Gsn; }
inline uint64_t GetGuildDataMasterCuid() { return GetGuildData().MasterCuid; }
// A view into the stored record, not text of its own. Copy it if it has to outlive a change of
// that record; the same holds for the name below.
inline std::string_view GetGuildDataNotice() { return GetGuildData().Notice; }
inline uint32_t GetGuildDataMarkIconId() { return GetGuildData().MarkIconId; }
inline uint32_t GetGuildDataMarkBackgroundId() { return GetGuildData().MarkBackgroundId; }
// Reads the number kept in the record and does not count the member list, so after a change to
// that list the two agree only if both are updated.
inline uint32_t GetGuildDataMemberCnt() { return GetGuildData().MemberCnt; }
inline uint32_t GetGuildDataStorageSlotCnt() { return GetGuildData().StorageSlotCnt; }
inline std::string_view GetGuildDataName() { return GetGuildData().Name; }
uint32_t GetGuildDataLevel();  // at least 1
// The record is handed out as const, so this changes the count without a whole new record.
void SetGuildDataMemberCnt(uint32_t MemberCnt);

void AddGuildMemberData(const protocol::Shared<GuildMemberData>& record);
void RemoveGuildMemberData(uint64_t cuid);
// Null when no member has this cuid, so test the result before use, as OnNotiGuildRaiderMove does.
GuildMemberData* GetGuildMemberData(uint64_t cuid);
// The list comes by value, so a loop over it is not upset when members are added or removed
// meanwhile.
RecordList<GuildMemberData> GetGuildMemberDatas();
int GetGuildMemberDatasCnt();
// Zero is turned down before the lookup, so an unset cuid never counts as a member.
inline bool ContainsGuildMember(uint64_t cuid) { return cuid && GetGuildMemberData(cuid); }
void OnNotiGuildMemberOnOffline(const projectvosk_messages::NotiGuildMemberOnOffline& notice);

// Other guilds that this one keeps an eye on.
void AddGuildAlertData(const protocol::Shared<GuildAlertData>& record);
void RemoveGuildAlertData(uint64_t gsn);
void ClearGuildAlertDatas();
RecordList<GuildAlertData> GetGuildAlertDatas();
int GetGuildAlertInfosCnt();
GuildAlertData* GetGuildAlertData(uint64_t gsn);
// By number this is the pointer lookup tested for null; the overload below answers the same
// question for a guild's name.
inline bool HaveGuildAlertData(uint64_t gsn) { return GetGuildAlertData(gsn); }
bool HaveGuildAlertData(std::string_view guildname);

void AddGuildAttendanceData(const protocol::Shared<GuildAttendanceData>& record);
const GuildAttendanceData& GetGuildAttendanceData();  // the player's last
void AddGuildAttendanceCntData(const protocol::Shared<GuildAttendanceCntData>& record);
const GuildAttendanceCntData& GetGuildAttendanceCntData();
void OnNotiGuildAttendanceCntInfo(const projectvosk_messages::NotiGuildAttendanceCntInfo& notice);

void AddGuildMemoryPositionData(const protocol::Shared<MemoryPositionData>& record);
void RemoveGuildMemoryPositionData(uint32_t memory_slot);
RecordList<MemoryPositionData> GetGuildMemoryPositionDatas();
int GetGuildMemoryPositionDatasCnt();
MemoryPositionData* GetGuildMemoryPositionData(uint32_t slot);
// Unlike the member test above, zero gets no special treatment here: slot 0 is looked up like any
// other.
inline bool HaveGuildMemoryPositionData(uint32_t slot) { return GetGuildMemoryPositionData(slot); }

void AddGuildDungeonInfo(const protocol::Shared<GuildDungeonData>& record);
void SetGuildDungeonInfo(const RecordList<GuildDungeonData>& records);
void RemoveGuildDungeonInfo(uint32_t stageId);
GuildDungeonData* GetGuildDungeonInfoByStageId(uint32_t stageId);
RecordList<GuildDungeonData> GetGuildRaidInfoList();

void SetGuildSkillInfo(const RecordList<GuildSkillData>& records);
void AddGuildSkillInfo(const protocol::Shared<GuildSkillData>& record);
RecordList<GuildSkillData> GetGuildSkillInfos();
GuildSkillData* GetGuildSkillInfoBySkillGroup(uint32_t skillGroup);

}  // namespace NetData

namespace events {
// Being inline, these are one object for the whole program, so the teller and the listeners meet
// at the same event whichever source includes the header.
inline const Event<> RefreshGuildAttendance{"RefreshGuildAttendance"};
inline const Event<uint32_t> UIResultRaid{"UIResultRaid"};  // a guild's dungeon opened or ended: its first stage
}  // namespace events
namespace ports {
inline platform::Port<bool()> IsGuildMemberNoticeOn{"IsGuildMemberNoticeOn"};
}
