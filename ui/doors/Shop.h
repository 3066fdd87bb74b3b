#pragma once
#include <cstdint>
#include <string>

#include "ui/panel/Doors.h"

class UICashShopPanel;
template <>
struct OpenArgs<UICashShopPanel> : Takes<uint32_t, bool> {};  // a product, and whether it is about to be bought

// Buying one product: its row of the shop, and whether it is an offer for a limited time.
class UIShopInfoBuyPopUp;
template <>
struct OpenArgs<UIShopInfoBuyPopUp> : Takes<uint32_t, bool> {};

class UIGetShopItemPopUp;
template <>
struct OpenArgs<UIGetShopItemPopUp> : Takes<uint32_t> {};  // a box, whose contents it shows

// What people in the villages offer.
class NpcSellPanelNew;
class NpcStoragePanelNew;
class NpcShopPanelNew;
template <>
struct OpenArgs<NpcShopPanelNew> : Takes<uint32_t, std::string> {};  // the shop's group, its title's text key
