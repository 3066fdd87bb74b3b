/*
 * Finds the stacks of pieces in the bag that are large enough to compose, and feeds the same list
 * to a reddot rule, so that the mark and the list can't disagree.
 */
#include "features/inventory/pieces/ComposablePieces.h"

#include <algorithm>

#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Contents.h"
#include "rules/items/BagItems.h"

using enum eEventType;

std::vector<InvenSlotData> ComposablePieces() {
    constexpr uint32_t kPieces = 250;
    if (!GameCoreGroupLowData::GetContentsIsOpenByContentsType(kPieces)) return {};
    std::vector<InvenSlotData> pieces = ItemHelper::GetBagItems({.menu = eInvenMenuType::Piece});
    // A piece that needs 50 stays at a count of 50 and goes at 49.
    std::erase_if(pieces, [](const InvenSlotData& item) { return item.cnt < ItemHelper::GetPieceNeed(item.tid); });
    return pieces;
}

// Each shines until it is looked at, and again when more of it came.
static void NewPieces(const ReddotMgr::Change& change, ReddotMgr::Values& unseen) {
    if (change.event == ContentsValueRemove) return;  // it was looked at
    const auto pieces = ComposablePieces();
    // Ids that fell below their need, or left the bag, lose their mark before new ones are added.
    std::erase_if(unseen.main, [&](uint64_t tid) { return !std::ranges::count(pieces, tid, &InvenSlotData::tid); });
    for (const InvenSlotData& piece : pieces)
        if (change.event == CachingData || change.value == piece.tid) unseen.main.push_back(piece.tid);
}
static ReddotMgr::Rule compose{
    eReddotContentsType::InventoryPieceCompose, {PieceItemAdd, PieceItemUpdate, PieceItemDelete, LevelUp}, NewPieces};
