#pragma once
#include <optional>
#include <vector>

#include "client/model/Model.h"
#include "client/model/Records.h"
#include "platform/time/DateTime.h"
#include "protocol/message_contents.h"
#include "protocol/message_social.h"

// The contests between players: who takes part, who leads, and how the character stands in each mode.
namespace NetData {

using projectvosk_enum::eContentsType;
using BattleCharacterInfoData = razevazurov_urediv::BattleCharacterInfo;
using BattleRankingInfoData = razevazurov_urediv::BattleRankingInfo;
using BattleKillCountInfoData = razevazurov_urediv::BattleKillCountInfo;
using DuelModeInfoData = razevazurov_urediv::DuelModeInfo;
using BattleRankRewardData = projectvosk_messages::ResBattleRankReward;
using NotiBattleResultData = projectvosk_messages::NotiBattleResult;
using BattleModeShareData = projectvosk_messages::NotiTargetShare;

// The battle that the views look at: the lists below are about it.
inline ModelValue<uint32_t> BattleTid;
inline ModelValue<eContentsType> m_CurrentPvpRankingModeType;  // of the ranking that was asked for last
inline ModelValue<uint32_t> answeredBattleTid;  // what an answer about a battle is about, while it is handled

void AddBattleCharacterInfoData(uint32_t battleTid, const RecordList<BattleCharacterInfoData>& characters);
const RecordList<BattleCharacterInfoData>& GettBattleCharacterInfoData();
int DataCount();
void DataClear();

void AddBattleRankingInfoData(uint32_t battleTid, const RecordList<BattleRankingInfoData>& ranking);
const RecordList<BattleRankingInfoData>& GetBattleRankingInfoDataList();
RecordList<BattleRankingInfoData> GetBattleRankingGuildDataList(std::string_view guildName);
BattleRankingInfoData* GetBattleRankingInfoData(std::string_view nickname);
platform::DateTime GetBattleRankingInfoGetDt(uint32_t battleTid);  // when it came; the first moment for never

// Rank and score begin anew with the day's settlement.
void AddDuelModeInfoData(const protocol::Shared<DuelModeInfoData>& record);
RecordList<DuelModeInfoData> GetDuelModeInfoData();
DuelModeInfoData* GetDuelModeInfoData(eContentsType mode);
platform::DateTime GetDuelModeInfoGetDt(eContentsType mode);
// The same as they came with the last result.
void AddDuelModeInfoDataResult(const protocol::Shared<DuelModeInfoData>& record);
RecordList<DuelModeInfoData> GetDuelModeInfoDataResult();
DuelModeInfoData* GetDuelModeInfoDataResult(eContentsType mode);

// Who beat how many in the last battle.
void ClearBattleKillCountInfoData();
void AddBattleKillCountInfoData(const protocol::Shared<BattleKillCountInfoData>& record);
RecordList<BattleKillCountInfoData> GetBattleKillCountInfoData();
BattleKillCountInfoData* GetBattleKillCountInfoData(uint64_t cuid);
int32_t GetBattleKillCount(uint64_t cuid);

inline ModelValue<BattleRankRewardData> battleRankRewardData;
inline ModelValue<NotiBattleResultData> m_NotiBattleResultData;
inline ModelValue<std::optional<BattleModeShareData>> battleModeShareData;
inline void AddBattleRankRewardData(const BattleRankRewardData& answer) { battleRankRewardData = answer; }
inline const BattleRankRewardData& GetBattleRankRewardData() { return battleRankRewardData; }
inline void AddBattleRankingInfoData(const NotiBattleResultData& result) { m_NotiBattleResultData = result; }
inline const NotiBattleResultData& GetNotiBattleResultData() { return m_NotiBattleResultData; }
inline void SetBattleModeShareData(const BattleModeShareData& target) { battleModeShareData = target; }
inline const std::optional<BattleModeShareData>& GetBattleModeShareData() { return battleModeShareData; }

}  // namespace NetData

namespace events {
// More entries were bought: of which contents, and how many.
inline const Event<uint32_t, int32_t> BattleFieldTicket{"BattleFieldTicket"};
}  // namespace events
namespace ports {
// When today's ranking of a mode is settled; none on other days.
inline platform::Port<std::optional<platform::DateTime>(projectvosk_enum::eContentsType)> TodaysRankingSettlement{
    "TodaysRankingSettlement"};
}  // namespace ports
