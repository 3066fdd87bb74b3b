#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

// Buying one product: its row of the shop, and whether it is an offer for a limited time.
class UIShopInfoBuyPopUp;
template <>
struct OpenArgs<UIShopInfoBuyPopUp> : Takes<uint32_t, bool> {};
