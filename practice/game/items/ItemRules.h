#pragma once
#include <map>

#include "practice/accounts/Accounts.h"

class Player;
struct Item_InfoTable;

namespace practice {

// When each group of items can be used again, in milliseconds since 1970: a part of the player.
struct ItemCoolTimes {
    std::map<uint32_t, int64_t> ends, globalEnds;
};

// Refuses what the character can't use at its level, or by its class. In a form it wields what the form can.
void CheckWearer(const Character& character, const Item_InfoTable& item);
// What has expired, or can't be worn any more after another form or class, goes back into the bag.
void TakeOffUnfit(Player& player);

}  // namespace practice
