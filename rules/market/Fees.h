#pragma once
#include <cstdint>

// What the players' market and a guild's storage take: a part of the price, rounded down.
namespace MarketFees {

uint64_t Of(uint64_t price, float rate);
uint64_t WithoutIt(uint64_t price, float rate);  // what is left to the seller, also rounded down

double CommissionPercent();
uint64_t Registration(uint64_t price);
uint64_t Commission(uint64_t price);
uint64_t Proceeds(uint64_t price);

}  // namespace MarketFees
