#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

class UIEventPurchasePopup;  // so many of a product
template <>
struct OpenArgs<UIEventPurchasePopup> : Takes<uint32_t> {};
