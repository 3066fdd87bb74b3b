#pragma once
#include <map>

#include "practice/accounts/Accounts.h"

struct Item_InfoTable;

namespace practice {

// When each group of items can be used again, in milliseconds since 1970: a part of the player.
struct ItemCoolTimes {
    std::map<uint32_t, int64_t> ends, globalEnds;
};

// Refuses what the character's class or level can't use.
void CheckWearer(const Character& character, const Item_InfoTable& item);

}  // namespace practice
