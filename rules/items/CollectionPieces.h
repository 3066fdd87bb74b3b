#pragma once
#include "gamedata/lookups/ItemCollection.h"
#include "rules/items/SpareItems.h"

// In the order in which lists show them.
enum class eCollectionState : int32_t { CanRegist, LowEnchnatGrade, None, Complete };

// Which of the player's equipment fits which places of the item collections. All who show it, mark it or give it away
// ask this.
//
//     const CollectionPieces pieces;  // as things are now
//     for (const SpareItems::Piece& piece : pieces.For(place)) ...
class CollectionPieces {
public:
    using Place = ItemCollectionItemIconData;

    // In the bag and of the very grade; the place's own item stands before those that do as well. None for a place that
    // is filled.
    std::vector<SpareItems::Piece> For(const Place& place) const;
    bool HasLower(const Place& place) const;  // one that only has to be enhanced
    eCollectionState StateOf(const ItemCollectionSlotData& collection) const;

private:
    SpareItems spare;
};
