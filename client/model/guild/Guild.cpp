/*
 * Holds what is known of the character's guild: its data, members, alerts, attendance, memory
 * places, dungeons and skills. SetGuildTotalInfo starts it afresh from one message, and the other
 * functions then apply single changes and tell badges and listeners where needed. All but the
 * skills sit in one State that is reset as a whole. Being in a guild is judged by a guild serial
 * other than 0.
 */
#include "client/model/guild/Guild.h"

#include "client/Notices.h"
#include "client/model/character/CharInfo.h"
#include "client/model/guild/GuildJoining.h"
#include "client/model/guild/GuildStorage.h"
#include "client/model/guild/Union.h"
#include "client/reddot/BadgeEvents.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "platform/text/Tags.h"
#include "protocol/message_guild.h"

namespace {

struct State {
    NetData::GuildData info;
    Records<&NetData::GuildMemberData::Cuid> members;
    Records<&NetData::GuildAlertData::Gsn> alerts;
    NetData::GuildAttendanceData attendance;
    NetData::GuildAttendanceCntData attendanceCounts;
    NetData::MemoryPositions places;
    Records<&NetData::GuildDungeonData::StageId> dungeons;
};
ModelPart<State> model;
// Kept out of State so that the reset in SetGuildTotalInfo does not wipe them; the total info
// carries no skills to refill them with. They are cleared there only when there is no guild.
ModelPart<Records<&NetData::GuildSkillData::SkillGroup>> skills;  // which come by themselves

// Lets code that knows only the ports ask for the guild level and membership.
platform::Bind bindings[] = {
    {ports::GuildLevel, NetData::GetGuildDataLevel},
    {ports::IsInGuild, [] { return NetData::GetGuildDataGsn() != 0; }},
};

void MembersChanged(eEventType change) {
    // The count is taken from the list before the event goes out, so a listener that reads
    // MemberCnt gets the new number.
    model->info.MemberCnt = model->members.Count();
    Tell(ports::SendReddotEvent, eReddotContentsType::GuildPointBuff, change, 0, 0);
}

}  // namespace

// Everything in State is emptied first, so parts that the message lacks end up empty and not left
// over from before.
void NetData::SetGuildTotalInfo(const protocol::Shared<razevazurov_urediv::GuildTotalInfo>& info) {
    *model = {};
    // No info means no guild, so the things kept elsewhere have to go too: skills, join requests,
    // invitations, storage and union.
    if (!info) {
        skills->Clear();
        SetGuildRequireInfoForGuild({});
        ClearGuildInvitationInfoForGuild();
        ClearGuildStorage();
        SetUnionInfo({});
        SetMyGuildUnionRequireInfos({});
        SetMyGuildUnionInvitationInfos({});
        return;
    }
    SetGuildInfo(info->GuildInfo);
    model->members.KeepAll(info->Members);
    // One event for the whole list, not one for each member. It also replaces the MemberCnt that
    // came with the guild info by the number of members held.
    if (!model->members.IsEmpty()) MembersChanged(eEventType::GuildMemberAdd);
    model->alerts.KeepAll(info->GuildAlertInfos);
    AddGuildAttendanceData(info->GuildAttendanceinfo);
    AddGuildAttendanceCntData(info->GuildAttendanceCntinfo);
    // Goes through the Add functions, so each dungeon below also tells its badge event.
    for (const auto& place : info->GuildMemoryPositionInfos) AddGuildMemoryPositionData(place);
    for (const auto& dungeon : info->GuildDungeoninfos) AddGuildDungeonInfo(dungeon);
}

void NetData::SetGuildInfo(const protocol::Shared<GuildData>& record) {
    // Copies the record into the model, so the reference from GetGuildData stays the same object.
    // Null leaves the data as it was.
    if (record) model->info = *record;
}
const NetData::GuildData& NetData::GetGuildData() { return model->info; }
// Never below 1: without a guild the stored level is 0, and callers get 1.
uint32_t NetData::GetGuildDataLevel() { return std::max(1u, model->info.Level); }
void NetData::SetGuildDataMemberCnt(uint32_t MemberCnt) { model->info.MemberCnt = MemberCnt; }

void NetData::AddGuildMemberData(const protocol::Shared<GuildMemberData>& record) {
    if (!record) return;
    // A member already held is updated by this, and the add event is told then too.
    model->members.Keep(record);
    MembersChanged(eEventType::GuildMemberAdd);
}
void NetData::RemoveGuildMemberData(uint64_t cuid) {
    model->members.Remove(cuid);
    MembersChanged(eEventType::GuildMemberRemove);
}
NetData::GuildMemberData* NetData::GetGuildMemberData(uint64_t cuid) { return model->members.Find(cuid); }
RecordList<NetData::GuildMemberData> NetData::GetGuildMemberDatas() { return model->members.All(); }
int NetData::GetGuildMemberDatasCnt() { return model->members.Count(); }
void NetData::OnNotiGuildMemberOnOffline(const projectvosk_messages::NotiGuildMemberOnOffline& notice) {
    // A notice that arrives without a guild, or about an unknown member, is dropped.
    GuildMemberData* member = GetGuildDataGsn() ? GetGuildMemberData(notice.Cuid) : nullptr;
    if (!member) return;
    member->IsPlay = notice.IsOnline;
    // The division and multiplication cut the time to whole seconds: 1234567 becomes 1234000.
    // Going online leaves both times alone.
    if (!notice.IsOnline) member->LastConnDT = member->LastUpdateDT = ServerTime::NowMilliseconds() / 1000 * 1000;
    // The character's own coming and going is not announced, and neither is anyone's when the
    // setting is off. The member's state is updated either way.
    if (notice.Cuid != GetCharInfoCuid() && ports::IsGuildMemberNoticeOn()) {
        using namespace GameCoreGroupLowData;
        const auto state = GetLocaleByTid(notice.IsOnline ? "GuildUI_Online" : "CommonUI_0962");
        // Tags are taken out of the nickname so that it cannot format the chat line.
        Tell(ports::AddSystemChatting,
             GetLocaleFormatByTid("CommonUI_0961", platform::WithoutTags(member->Nickname), state), true);
    }
    TriggerGlobalEvent(GlobalEventType::Guild);
}

void NetData::AddGuildAlertData(const protocol::Shared<GuildAlertData>& record) {
    if (record) model->alerts.Keep(record);
}
void NetData::RemoveGuildAlertData(uint64_t gsn) { model->alerts.Remove(gsn); }
void NetData::ClearGuildAlertDatas() { model->alerts.Clear(); }
RecordList<NetData::GuildAlertData> NetData::GetGuildAlertDatas() { return model->alerts.All(); }
int NetData::GetGuildAlertInfosCnt() { return model->alerts.Count(); }
NetData::GuildAlertData* NetData::GetGuildAlertData(uint64_t gsn) { return model->alerts.Find(gsn); }
bool NetData::HaveGuildAlertData(std::string_view guildname) {
    // The name has to match exactly, letter case included.
    return model->alerts.Any([=](auto& guild) { return guild.GuildName == guildname; });
}

void NetData::AddGuildAttendanceData(const protocol::Shared<GuildAttendanceData>& record) {
    if (record) model->attendance = *record;
}
const NetData::GuildAttendanceData& NetData::GetGuildAttendanceData() { return model->attendance; }
void NetData::AddGuildAttendanceCntData(const protocol::Shared<GuildAttendanceCntData>& record) {
    if (record) model->attendanceCounts = *record;
}
const NetData::GuildAttendanceCntData& NetData::GetGuildAttendanceCntData() { return model->attendanceCounts; }
void NetData::OnNotiGuildAttendanceCntInfo(const projectvosk_messages::NotiGuildAttendanceCntInfo& notice) {
    if (!notice.GuildAttendanceCntinfo) return;
    AddGuildAttendanceCntData(notice.GuildAttendanceCntinfo);
    // Reads the time from the model, so the counts must have been stored by the line before. A
    // member who is not in the list is skipped, but the refresh is still told.
    if (GuildMemberData* member = GetGuildMemberData(notice.Cuid)) member->AttendanceDT = model->attendanceCounts.RegDT;
    Tell(events::RefreshGuildAttendance);
    TriggerGlobalEvent(GlobalEventType::Guild);
}

void NetData::AddGuildMemoryPositionData(const protocol::Shared<MemoryPositionData>& record) {
    KeepMemoryPosition(model->places, record);
}
void NetData::RemoveGuildMemoryPositionData(uint32_t memory_slot) {
    model->places.Remove(memory_slot);
    // Passes the slot number, as the place itself is already gone.
    Tell(events::PlaceGuildMemoryUpdateByRedDot, eRedDotContentsUpdateType::Delete, memory_slot);
}
RecordList<NetData::MemoryPositionData> NetData::GetGuildMemoryPositionDatas() { return model->places.All(); }
int NetData::GetGuildMemoryPositionDatasCnt() { return model->places.Count(); }
NetData::MemoryPositionData* NetData::GetGuildMemoryPositionData(uint32_t slot) { return model->places.Find(slot); }

void NetData::AddGuildDungeonInfo(const protocol::Shared<GuildDungeonData>& record) {
    if (!record) return;
    model->dungeons.Keep(record);
    Tell(events::GuildDungeonInfoUpdateByReddot);
}
void NetData::SetGuildDungeonInfo(const RecordList<GuildDungeonData>& records) {
    // Replaces the list without an event, unlike AddGuildDungeonInfo.
    model->dungeons.Clear();
    model->dungeons.KeepAll(records);
}
void NetData::RemoveGuildDungeonInfo(uint32_t stageId) { model->dungeons.Remove(stageId); }
NetData::GuildDungeonData* NetData::GetGuildDungeonInfoByStageId(uint32_t stageId) {
    return model->dungeons.Find(stageId);
}
RecordList<NetData::GuildDungeonData> NetData::GetGuildRaidInfoList() { return model->dungeons.All(); }

void NetData::SetGuildSkillInfo(const RecordList<GuildSkillData>& records) {
    // Clearing first drops skills that the new list no longer has.
    skills->Clear();
    skills->KeepAll(records);
}
void NetData::AddGuildSkillInfo(const protocol::Shared<GuildSkillData>& record) {
    if (!record) return;
    const GuildSkillData* held = GetGuildSkillInfoBySkillGroup(record->SkillGroup);
    // Worked out before Keep, since afterwards the old level is lost. Going from level 2 to 3
    // counts; a skill not held before, or the same level again, does not.
    const bool isEnchanted = held && record->SkillLevel > held->SkillLevel;
    skills->Keep(record);
    if (isEnchanted) Tell(events::GuildSkillEnchantByReddot, record->SkillGroup);
}
RecordList<NetData::GuildSkillData> NetData::GetGuildSkillInfos() { return skills->All(); }
NetData::GuildSkillData* NetData::GetGuildSkillInfoBySkillGroup(uint32_t skillGroup) {
    return skills->Find(skillGroup);
}
