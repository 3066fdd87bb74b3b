#pragma once
#include "client/model/market/Market.h"
#include "ui/doors/Market.h"

// What the player's records of the market tell of a thing and its price.
PricedItem PricedOf(const NetData::TradeMarketData& offer);
PricedItem PricedOf(const NetData::TradeMarketBuyHistoryData& bought);
PricedItem PricedOf(const NetData::TradeMarketCalculateHistoryData& settled);
