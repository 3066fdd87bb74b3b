#pragma once
#include "features/market/TradeServer.h"

// What the market's lists show: what is offered, and after it what could be, so that one sees that nobody sells it.
namespace MarketLines {

using UIExchangeMarketMgr::ExchangeItemInfo;

// The items of a category, or of one of its sub categories; the best first.
std::vector<ExchangeItemInfo> OfCategory(std::vector<ExchangeItemInfo> offered, uint32_t category,
                                         uint32_t subCategory);
// The enchant grades of an item.
std::vector<ExchangeItemInfo> OfGrades(std::vector<ExchangeItemInfo> offered, uint32_t itemTid);

}  // namespace MarketLines
