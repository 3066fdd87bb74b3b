// Boxes with a choice, and pieces that make a whole.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Gacha.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Gacha_ResultTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Giving.h"
#include "practice/game/items/ItemFunctions.h"

using namespace GameCoreGroupLowData;
using namespace practice;
using enum projectvosk_enum::eItemFunctionType;

namespace {

void Give(ItemUse& use, uint32_t tid, uint64_t count) {
    GiveItem(use.player, tid, count, use.answer.ResultGetItem.Ensure());
}

ItemFunction choice{ItemFunctionType_SelectionBox, [](ItemUse& use) {
                        const auto products = GetShopProductListTablesByGroup(use.row.ItemFunctionValue.Get(0));
                        const auto chosen = std::ranges::find(products, uint32_t(use.request.SelectionTid),
                                                              &Shop_ProductListTable::ItemID);
                        Require(chosen != products.end(), eServerErrorCode::UseItem_WrongFunction);
                        Give(use, (*chosen)->ItemID, std::max<uint64_t>((*chosen)->ItemCount, 1) * use.count);
                    }};

// The count is that of the wholes.
void Compose(ItemUse& use, uint32_t whole, uint64_t count) {
    const uint64_t pieces = use.row.ItemFunctionValue.Get(0) * use.count;
    Require(whole && use.count <= uint64_t(GetConfigValue1_Tid(4302)), eServerErrorCode::UseItem_WrongFunction);
    Require(CountOf(*use.player.character, use.row.TID) >= pieces, eServerErrorCode::NotEnoughStackItem);
    use.taken = pieces;
    Give(use, whole, std::max<uint64_t>(count, 1) * use.count);
}

ItemFunction pieces{ItemFunctionType_PieceShopProduct, [](ItemUse& use) {
                        const auto products = GetShopProductListTablesByGroup(use.row.ItemFunctionValue.Get(1));
                        Compose(use, products.empty() ? 0 : products[0]->ItemID,
                                products.empty() ? 0 : products[0]->ItemCount);
                    }};

ItemFunction wish{ItemFunctionType_PieceGacha, [](ItemUse& use) {
                      const auto results = GetGachaResultListByGroup(use.row.ItemFunctionValue.Get(1));
                      Compose(use, results.empty() ? 0 : results[0]->RewardID,
                              results.empty() ? 0 : results[0]->RewardCount);
                  }};

}  // namespace
