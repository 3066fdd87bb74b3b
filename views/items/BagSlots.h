#pragma once
#include "client/model/items/InventorySort.h"
#include "platform/base/Bound.h"

// The places of a bag: open ones, and those that the player can still buy.
struct BagSlots {
    int open = 0, most = 0;

    static BagSlots Of(eInvenMenuType menu);
    // How many? Then tells that there are more.
    static void Buy(eInvenMenuType menu, platform::Bound<void()> bought);
};
