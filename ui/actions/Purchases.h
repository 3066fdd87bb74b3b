#pragma once
#include <cstdint>

#include "platform/scene/Routine.h"

// Buying at any shop. When the line breaks over it, what the new connection knows of it counts.
namespace UILogic {

struct Purchase {
    bool isDone = false, wasLost = false;  // lost: nothing was heard of it but that
    explicit operator bool() const { return isDone; }
};
platform::Task<Purchase> Buy(uint32_t product, uint32_t count, uint32_t costItem, bool isCash);
// Also says how it ended when the line broke, since that closed the window from which it was bought.
platform::Task<bool> BuyAndTell(uint32_t product, uint32_t count, uint32_t costItem, bool isCash);

}  // namespace UILogic
