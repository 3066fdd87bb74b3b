#pragma once
#include "client/model/Model.h"
#include "client/model/Records.h"
#include "protocol/record_contents.h"
#include "protocol/record_item.h"

// Daily check-ins and server passes with the rewards that were taken.
namespace NetData {

using AccountAttendanceData = razevazurov_urediv::AccountAttendanceInfo;
using ServerPassInfoData = razevazurov_urediv::ServerPassInfo;

void AddAccountAttendanceInfo(const protocol::Shared<AccountAttendanceData>& record);
AccountAttendanceData* GetAccountAttendanceInfo(uint32_t tid);
inline bool HaveAccountAttendanceInfos(uint32_t tid) { return GetAccountAttendanceInfo(tid); }
RecordList<AccountAttendanceData> GetAccountAttendanceDatas();
// A full month of check-ins begins anew on the next day.
AccountAttendanceData* GetNetAttendanceData(uint32_t tid);
inline ModelValue<bool> DailyPassCheck;

void ServerPassInfoDataAdd(const protocol::Shared<ServerPassInfoData>& record);
ServerPassInfoData* GetServerPassInfoData(uint32_t passId);
inline bool HaveServerPassInfoData(uint32_t passId) { return GetServerPassInfoData(passId); }
void AddServerPassRewardId(uint32_t rewardId);
bool GetServerPassRewardId(uint32_t rewardId);  // whether it is still to be taken
// Of the rewards taken, the group's last of that type; 0 when there is none.
uint32_t GetEventServerPassRewardTid(uint32_t group, uint8_t passRewardType);
// What the attendance's pass has to give now, the bought rewards behind the free ones.
std::vector<uint32_t> PassRewardTID(const AccountAttendanceData& attendance);

}  // namespace NetData
