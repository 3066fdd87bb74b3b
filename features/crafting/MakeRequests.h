#pragma once
#include "features/crafting/CraftingRules.h"
#include "protocol/record_guild.h"
#include "rules/Refusal.h"
#include "rules/items/Price.h"

// What the requests of a make carry: so many times these materials.
namespace Crafting {

// What has to come out of the storage first. Several materials that are the same thing come together.
struct Fetch {
    std::vector<protocol::Shared<razevazurov_urediv::StorageItemInfo>> items;
    uint32_t slots = 0;  // that it takes in the bag
    double weight = 0;
    Price fee;
};
Fetch FetchFor(const Materials& materials, uint32_t times, const SpareItems& spare);
Refusal WhyNotFetch(const Fetch& fetch);

// All of it lies in the bag by now. Nothing that has a serial is named twice.
std::vector<protocol::Shared<razevazurov_urediv::MakingMaterialInfo>> ListOf(const Materials& materials, uint32_t times,
                                                                             const SpareItems& spare);

}  // namespace Crafting
