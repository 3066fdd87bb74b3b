#pragma once
#include "client/model/Model.h"
#include "client/model/Records.h"
#include "client/model/items/MagicOption.h"
#include "protocol/record_item.h"

namespace projectvosk_messages {
struct ResCharacterLogin;
}

// What the character sells and has bought on the players' market. What others offer isn't kept.
namespace NetData {

using TradeMarketData = razevazurov_urediv::TradeMarketInfo;
using TradeMarketBuyHistoryData = razevazurov_urediv::TradeMarketBuyHistoryInfo;
using TradeMarketCalculateHistoryData = razevazurov_urediv::TradeMarketCalculateHistoryInfo;

void SetExchangeMarketData(const projectvosk_messages::ResCharacterLogin& answer);

void AddTradeMarketInfo(const protocol::Shared<TradeMarketData>& record);
void RemoveTradeMarketInfo(uint64_t gsn);
// All that is read says whether it is on sale by now.
TradeMarketData* GetTradeMarketInfo(uint64_t gsn);
RecordList<TradeMarketData> GetTradeMarketInfos();
RecordList<TradeMarketData> GetValidTradeMarketSellInfos();  // neither sold nor taken back
RecordList<TradeMarketData> GetTradeMarketChargeInfos();     // sold, the proceeds still to be taken
bool IsSellRegTimeOver(const TradeMarketData& listing);

void AddTradeMarketBuyHistoryInfo(const protocol::Shared<TradeMarketBuyHistoryData>& record);
RecordList<TradeMarketBuyHistoryData> GetTradeMarketBuyHistoryInfos();
void AddTradeMarketCalculateHistoryInfo(const protocol::Shared<TradeMarketCalculateHistoryData>& record);
const RecordList<TradeMarketCalculateHistoryData>& GetTradeMarketCalculateHistoryInfos();

MagicOptions GetMagicOptions(const TradeMarketData& listing);
MagicOptions GetMagicOptions(const TradeMarketBuyHistoryData& bought);
MagicOptions GetMagicOptions(const TradeMarketCalculateHistoryData& settled);

inline ModelValue<std::vector<uint32_t>> bookMarkTidList;  // newest first

}  // namespace NetData
