#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

// Windows that open on an item: on the market's offers of it, or on the collections that take it. 0 for none.
class UIExchangePanel;
class UIItemCollectionPanel;
// On a product, which may be about to be bought, and on something that can be made.
class UICashShopPanel;
class UIMakingPanel;
class UIGetShopItemPopUp;  // what is in a box
template <>
struct OpenArgs<UIExchangePanel> : Takes<uint32_t> {};
template <>
struct OpenArgs<UIItemCollectionPanel> : Takes<uint32_t> {};
template <>
struct OpenArgs<UICashShopPanel> : Takes<uint32_t, bool> {};
template <>
struct OpenArgs<UIMakingPanel> : Takes<uint32_t> {};
template <>
struct OpenArgs<UIGetShopItemPopUp> : Takes<uint32_t> {};
