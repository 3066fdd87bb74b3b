#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

// Buying one product: its row of the shop, and how many at a time.
class UIShopInfoBuyPopUp;
template <>
struct OpenArgs<UIShopInfoBuyPopUp> : Takes<uint32_t, uint32_t> {};
