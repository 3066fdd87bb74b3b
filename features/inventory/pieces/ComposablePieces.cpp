#include "features/inventory/pieces/ComposablePieces.h"

#include "client/reddot/ReddotMgr.h"
#include "gamedata/lookups/Contents.h"
#include "rules/items/BagItems.h"

std::vector<InvenSlotData> ComposablePieces() {
    constexpr uint32_t kPieces = 250;
    if (!GameCoreGroupLowData::GetContentsIsOpenByContentsType(kPieces)) return {};
    std::vector<InvenSlotData> pieces = ItemHelper::GetBagItems({.menu = eInvenMenuType::Piece});
    std::erase_if(pieces, [](const InvenSlotData& item) { return item.cnt < ItemHelper::GetPieceNeed(item.tid); });
    return pieces;
}

static ReddotMgr::Rule compose{eReddotContentsType::InventoryPieceCompose, [] {
                                   ReddotMgr::Values values;
                                   for (const InvenSlotData& piece : ComposablePieces())
                                       values.main.push_back(piece.tid);
                                   return values;
                               }};
