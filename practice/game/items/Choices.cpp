// Boxes with a choice, and pieces that make a whole.
#include <algorithm>

#include "gamedata/lookups/Config.h"
#include "gamedata/lookups/Gacha.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Gacha_ResultTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "practice/PracticeServer.h"
#include "practice/game/Draw.h"
#include "practice/game/Giving.h"
#include "practice/game/items/ItemFunctions.h"

using namespace GameCoreGroupLowData;
using namespace practice;
using enum projectvosk_enum::eItemFunctionType;

namespace {

// Gives the result of one use for as many uses as were asked. Room is required for the whole
// amount before anything is handed over, so a full bag refuses the use without giving a part.
void Give(ItemUse& use, uint32_t tid, uint64_t count, uint32_t enchantGrade) {
    // A count of 0 in the table still means one: 0 with three uses gives 3, and 5 with three uses
    // gives 15.
    const uint64_t all = std::max<uint64_t>(count, 1) * use.count;
    RequireRoom(*use.player.character, {{tid, all}});
    GiveItem(use.player, tid, all, use.answer.ResultGetItem.Ensure(), enchantGrade);
}

ItemFunction choice{ItemFunctionType_SelectionBox, [](ItemUse& use) {
                        const auto products = GetShopProductListTablesByGroup(use.row.ItemFunctionValue.Get(0));
                        // The client's choice is looked up among the goods of this very box, so a
                        // tid from elsewhere finds nothing and is refused before the iterator is
                        // read.
                        const auto chosen = std::ranges::find(products, uint32_t(use.request.SelectionTid),
                                                              &Shop_ProductListTable::ItemID);
                        Require(chosen != products.end(), eServerErrorCode::UseItem_WrongFunction);
                        Give(use, (*chosen)->ItemID, (*chosen)->ItemCount, (*chosen)->EnchanteGrade);
                    }};

// The count is that of the wholes.
void TakePieces(ItemUse& use) {
    // With 10 pieces to a whole and a count of 3, 30 pieces are used up, not 3. This sets the
    // amount to be taken and removes nothing by itself.
    use.taken = use.row.ItemFunctionValue.Get(0) * use.count;
    Require(use.count <= uint64_t(ConfigNumber(config::PiecesAtOnce)), eServerErrorCode::UseItem_WrongFunction);
    Require(CountOf(*use.player.character, use.row.TID) >= use.taken, eServerErrorCode::NotEnoughStackItem);
}

// The first function value is the number of pieces for a whole, the second the group with the
// product. The first product of the group is what the pieces make.
ItemFunction pieces{ItemFunctionType_PieceShopProduct, [](ItemUse& use) {
                        const auto products = GetShopProductListTablesByGroup(use.row.ItemFunctionValue.Get(1));
                        Require(!products.empty(), eServerErrorCode::UseItem_WrongFunction);
                        TakePieces(use);
                        Give(use, products[0]->ItemID, products[0]->ItemCount, products[0]->EnchanteGrade);
                    }};

constexpr uint8_t kItem = 1, kPolymorph = 2, kPet = 3;

// The first row of the group decides how it is handled. An item is given straight from that row
// without a draw; other kinds are drawn by drop rate, once for each whole.
ItemFunction wish{ItemFunctionType_PieceGacha, [](ItemUse& use) {
                      const auto results = GetGachaResultListByGroup(use.row.ItemFunctionValue.Get(1));
                      Require(!results.empty(), eServerErrorCode::UseItem_WrongFunction);
                      TakePieces(use);
                      if (results[0]->RewardType == kItem)
                          return Give(use, results[0]->RewardID, results[0]->RewardCount,
                                      uint32_t(results[0]->EnchantGrade));
                      // Asked for the full count before the first draw, so that room cannot run
                      // out halfway.
                      RequireRoomForDrawn(*use.player.character, results[0]->RewardType, use.count);
                      for (uint64_t each = 0; each < use.count; ++each)
                          if (const auto* result = Draw<&Gacha_ResultTable::DropRate>(results)) Hatch(use, *result);
                  }};

}  // namespace

// Turns one result into a form or a pet and adds it to the answer. Items are left to the caller,
// who learns of it by the false; gift boxes use it too.
bool practice::Hatch(ItemUse& use, const Gacha_ResultTable& result) {
    if (result.RewardType == kPolymorph)
        use.answer.gacha_polymorphInfo.push_back(GivePolymorph(use.player, result.RewardID, result.StarGrade));
    else if (result.RewardType == kPet)
        use.answer.gacha_petinfo.push_back(GivePet(use.player, result.RewardID, result.StarGrade));
    else
        return false;
    return true;
}
