#pragma once
#include <vector>

#include "practice/game/Player.h"

// What is on sale on the players' market, by neighbours and by players.
namespace practice {

struct MarketOffer {
    uint64_t gsn = 0;
    uint32_t tid = 0, enchantGrade = 0;
    uint64_t count = 1, price = 0;
    int64_t from = 0;  // can be bought
    bool isGear = false;
    uint64_t seller = 0, account = 0;  // none of a neighbour's
};

// Of players, also those that can't be bought yet.
std::vector<MarketOffer> PlayersOffers(PracticeServer& server);
// Somebody buys it. The seller hears of it, and has its price to collect.
void SellOffer(PracticeServer& server, const MarketOffer& offer);

// For how little neighbours sell a piece; 0 when none does.
double UsualPrice(PracticeServer& server, uint32_t tid, uint32_t enchantGrade);

}  // namespace practice
