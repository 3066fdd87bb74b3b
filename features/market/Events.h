#pragma once
#include "core/EventListner.h"

namespace events {

inline const Event<> RefreshSellItemList{"RefreshSellItemList"};                    // the player's own offers
inline const Event<uint64_t> UpdateExchangeMarketInfo{"UpdateExchangeMarketInfo"};  // one of them, such as when sold

}  // namespace events
