#pragma once
#include <cstdint>

#include "ui/framework/panel/Doors.h"

// Windows that open on an item: on the market's offers of it, or on the collections that take it. 0 for none.
class UIExchangePanel;
class UIItemCollectionPanel;
template <>
struct OpenArgs<UIExchangePanel> : Takes<uint32_t> {};
template <>
struct OpenArgs<UIItemCollectionPanel> : Takes<uint32_t> {};
