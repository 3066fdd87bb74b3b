#pragma once
#include "rules/Refusal.h"
#include "rules/items/Price.h"

struct Shop_InfoTable;

// Buying, the same in every shop: how often one may, what it costs, and what is in the way.
namespace ShopHelper {

constexpr uint8_t kCashShop = 1, kNpcShop = 2;  // ShopType
constexpr uint8_t kPaid = 1, kFree = 100;       // BuyType

// The row whose limit counts and which is asked for.
const Shop_InfoTable& SoldAs(const Shop_InfoTable& product);

// Until the limit's next reset; all bits set without one.
constexpr uint32_t kUnlimited = ~0u;
uint32_t UnitsLeft(const Shop_InfoTable& product);
// "Daily, per account: 2 of 5"; empty without a limit.
std::string LimitText(const Shop_InfoTable& product);

// On this server, to this class. Others never see it.
bool IsOffered(const Shop_InfoTable& product);
// Why this character may not buy it: his level, his guild's, or his position there.
Refusal BarredFrom(const Shop_InfoTable& product);
// All of that, an earlier step, and what is left. Whether he can pay is another question.
Refusal MayBuy(const Shop_InfoTable& product);
// Whether the bag has a slot and strength for so many.
Refusal FitsBag(const Shop_InfoTable& product, uint64_t count);

// Of the first price. A free one costs nothing.
Cost PriceOf(const Shop_InfoTable& product, uint64_t count = 1);
// What is left, what one purchase may bring, and what the player can pay, but one of what he can't.
uint32_t MostAtOnce(const Shop_InfoTable& product);

}  // namespace ShopHelper
