#pragma once
#include <cstdint>

#include "protocol/Message.h"

class Player;
struct Shop_InfoTable;
namespace razevazurov_urediv {
struct ShopBuylimitInfo;
}

// How often products were bought. The account remembers it, so that a deleted character takes nothing along.
namespace practice {

// Since the product's last reset, by all whom its limit holds for.
uint32_t CountBought(const Player& player, const Shop_InfoTable& product);
// Answers what the character has bought of it now.
protocol::Shared<razevazurov_urediv::ShopBuylimitInfo> CountPurchase(Player& player, const Shop_InfoTable& product,
                                                                     uint32_t count);
// Whichever of the account's characters did, and whenever.
bool HasBought(const Player& player, uint32_t product);
void ForgetPurchases(Player& player, uint32_t product);  // by all of them

}  // namespace practice
