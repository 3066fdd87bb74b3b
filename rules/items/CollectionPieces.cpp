/*
 * Matches the player's spare pieces with the places of a collection and sums the places up into
 * one state. The spare pieces come from the SpareItems member, and a filled place asks for none.
 */
#include "rules/items/CollectionPieces.h"

#include <algorithm>

#include "client/model/items/Gear.h"
#include "client/time/ServerTime.h"
#include "startup/core/GameCoreManager.h"

// Calls it with each item that a place takes, until it answers true.
static bool AnyItem(const CollectionPieces::Place& place, auto with) {
    // The place's own item comes before its substitutes, which gives the order of the list in For.
    return !place.isRegiste && (with(place.conditionItemID) || std::ranges::any_of(place.subConditionItemID, with));
}

std::vector<SpareItems::Piece> CollectionPieces::For(const Place& place) const {
    std::vector<SpareItems::Piece> fitting;
    AnyItem(place, [&](uint32_t item) {
        for (const SpareItems::Piece& piece : spare.Pieces(item, place.enchantCondition)) {
            // Stored pieces get no record and so fall out together with those whose record is
            // gone.
            const auto* equipment = piece.isStored ? nullptr : NetData::GetEquipmentInfo(piece.gsn);
            if (equipment && !(GameCoreManager::isNewContentsActive && ServerTime::IsExpired(equipment->ExpireDT)))
                fitting.push_back(piece);
        }
        // Going on after each item collects the pieces of the substitutes too.
        return false;
    });
    return fitting;
}

bool CollectionPieces::HasLower(const Place& place) const {
    return AnyItem(place, [&](uint32_t item) {
        return std::ranges::any_of(spare.PiecesBelow(item, place.enchantCondition),
                                   [](const SpareItems::Piece& piece) { return !piece.isStored; });
    });
}

eCollectionState CollectionPieces::StateOf(const ItemCollectionSlotData& collection) const {
    if (collection.IsComplete()) return eCollectionState::Complete;
    eCollectionState state = eCollectionState::None;
    for (const auto& place : collection.itemIconData) {
        if (!For(*place).empty()) return eCollectionState::CanRegist;
        // Only noted, since a later place may still have a piece that fits at once.
        if (HasLower(*place)) state = eCollectionState::LowEnchnatGrade;
    }
    return state;
}
