#pragma once
#include "client/model/items/InvenSlotData.h"
#include "platform/base/Bound.h"
#include "platform/scene/Routine.h"
#include "ui/panel/Doors.h"

// Something with what it costs, as the players' market and a guild's storage sell it.
struct PricedItem {
    InvenSlotData item;  // with its serial, its count and its enchant grade
    MagicOptions magicOptions{};
    uint32_t elementType = 0, elementGrade = 0;
    uint32_t currency = 0;  // an item
    uint64_t price = 0;     // of all
    double EachPrice() const { return item.cnt ? double(price) / double(item.cnt) : 0; }
};

// Buys one: `buy` answers whether there is nothing left to buy. Who sells it can have it taken back instead of just
// leaving.
class UIExchange_ItemBuyPopUp;
struct PurchaseOffer {
    PricedItem offer;
    platform::Callback<platform::Task<bool>()> buy;
    platform::Bound<void()> takeBack{};
    bool mayTakeBack = false;
};
template <>
struct OpenArgs<UIExchange_ItemBuyPopUp> : Takes<PurchaseOffer> {};

class UIExchangePanel;
template <>
struct OpenArgs<UIExchangePanel> : Takes<uint32_t> {};  // an item, whose offers it shows; 0: none
