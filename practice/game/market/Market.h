#pragma once
#include <vector>

#include "client/model/items/MagicOption.h"
#include "practice/game/Player.h"
#include "protocol/record_item.h"

// What is on sale on the players' market, by neighbours and by players.
struct Item_InfoTable;

namespace practice {

// What makes a piece of gear differ from others of its grade. Offers and both histories tell it.
struct GearTraits {
    uint32_t power = 0, elementType = 0, elementGrade = 0;
    MagicOptions options{};

    GearTraits() = default;
    explicit GearTraits(const razevazurov_urediv::EquipmentInfo& item);
    explicit GearTraits(const razevazurov_urediv::TradeMarketInfo& offer);
    void Fill(razevazurov_urediv::TradeMarketInfo& offer) const;
    void Fill(razevazurov_urediv::TradeMarketBuyHistoryInfo& bought) const;
    void Fill(razevazurov_urediv::TradeMarketCalculateHistoryInfo& settled) const;
};

struct MarketOffer {
    uint64_t gsn = 0;
    uint32_t tid = 0, enchantGrade = 0, power = 0;
    uint64_t count = 1, price = 0;
    int64_t from = 0;  // can be bought
    bool isGear = false;
    uint64_t seller = 0, account = 0;                            // none of a neighbour's
    protocol::Shared<razevazurov_urediv::EquipmentInfo> gear{};  // neighbours sell it plain
};

// Of players, also those that can't be bought yet.
std::vector<MarketOffer> PlayersOffers(PracticeServer& server);
// Somebody buys it. The seller hears of it, and has its price to collect.
void SellOffer(PracticeServer& server, const MarketOffer& offer);

// What neighbours ask, and find fair, for a piece: what the village always has is worth no more than there.
double UsualPrice(const Item_InfoTable& item, uint32_t enchantGrade);

}  // namespace practice
