#pragma once
#include <vector>

#include "client/model/items/InvenSlotData.h"
#include "ui/panel/Doors.h"

// What follows from a product of the shop.
class UIShopItemDetailPopUp;
template <>
struct OpenArgs<UIShopItemDetailPopUp> : Takes<uint32_t> {};  // the product

// What a purchase brought: the product, what came, and how many were bought.
class UIShopItemBuyPopUp;
template <>
struct OpenArgs<UIShopItemBuyPopUp> : Takes<uint32_t, std::vector<InvenSlotData>, uint64_t> {};
class UIPurchaseCompletePopUp;  // of entries to a content, which it leads to
template <>
struct OpenArgs<UIPurchaseCompletePopUp> : Takes<uint32_t, uint64_t> {};
