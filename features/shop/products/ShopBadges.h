#pragma once
#include <cstdint>

// What the shop's dots tell: gifts that weren't looked at today, new tickets for summons, and goods that wait in the
// account's box.
namespace ShopBadges {

void LookAtGifts();
void LookAtSummons();
uint64_t BoxTab();  // under which the box has its dot

}  // namespace ShopBadges
