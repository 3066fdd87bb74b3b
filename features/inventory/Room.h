#pragma once
#include <algorithm>
#include <array>

#include "client/model/creatures/Creatures.h"
#include "client/model/items/Inventory.h"
#include "gamedata/lookups/Config.h"

// How many more fit of items, runes, polymorphs and pets: the order of a row's `InventoryCountCheck`.
inline std::array<uint64_t, 4> FreeRoom() {
    const auto left = [](uint32_t config, int owned) {
        return uint64_t(std::max(0, int(GameCoreGroupLowData::ConfigNumber(config)) - owned));
    };
    return {NetData::GetRemainItemSlotCnt(), NetData::GetRemainRuneItemSlotCnt(),
            left(config::MostPolymorphs, NetData::GetPolymorphInfoCnt()),
            left(config::MostPets, NetData::GetPetInfoCnt())};
}
