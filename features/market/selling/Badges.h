#pragma once
#include "client/model/market/Market.h"

// What is new on the market for whoever sells there.
namespace MarketBadges {

// What the character itself has sold, and not yet been paid for.
RecordList<NetData::TradeMarketData> OwnSales();

// The newest first, as many as are listed.
RecordList<NetData::TradeMarketBuyHistoryData> Purchases();
RecordList<NetData::TradeMarketCalculateHistoryData> Settled();

// The player has seen them.
void LookAtSales();
void LookAtPurchases();
void LookAtSettled();

}  // namespace MarketBadges
