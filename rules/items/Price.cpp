/*
 * Finds the first cost in the price's own order that the player's stackable items don't cover; an
 * empty price lacks nothing.
 */
#include "rules/items/Price.h"

#include <algorithm>

#include "client/model/items/Items.h"

std::optional<Cost> ItemHelper::FirstMissing(const Price& price) {
    const auto missing = std::ranges::find_if(
        price, [](const Cost& cost) { return NetData::GetStackableItemCount(cost.tid) < cost.count; });
    return missing == price.end() ? std::nullopt : std::optional(*missing);
}
