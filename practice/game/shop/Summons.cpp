// Summons: what comes is drawn once for each group that the item names.
#include "gamedata/lookups/Gacha.h"
#include "gamedata/rows/Gacha_ResultGroupTable.h"
#include "gamedata/rows/Gacha_ResultTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "practice/game/Draw.h"
#include "practice/game/Giving.h"
#include "practice/game/items/ItemFunctions.h"
#include "practice/game/quests/Quests.h"

using namespace GameCoreGroupLowData;
using namespace practice;

// Draws twice: first a row of the group by its rate, then one result from the list which that row
// names.
static void DrawOne(ItemUse& use, uint32_t group) {
    const auto* results = Draw<&Gacha_ResultGroupTable::DropRate>(GetGachaResultGroupListByGroup(group));
    const auto* drawn =
        results ? Draw<&Gacha_ResultTable::DropRate>(GetGachaResultListByGroup(results->GachaResult)) : nullptr;
    // Null from either draw ends here, before anything is added to the answer.
    Require(drawn, eServerErrorCode::UseItem_GachaResultGroup);
    use.answer.gacha_result_tid_list.push_back(drawn->TID);
    // Hatch tells whether it has dealt with the result; if not, it is given as an item.
    if (!Hatch(use, *drawn))
        GiveItem(use.player, drawn->RewardID, drawn->RewardCount, use.answer.ResultGetItem.Ensure(),
                 drawn->EnchantGrade);
}

// What an item summons is all of one kind.
static void RequireRoomForAll(const ItemUse& use) {
    // The first result of the first group stands for all. Two items of ten groups each ask for 20
    // places.
    const auto& groups = use.row.ItemFunctionValue;
    const auto* results = GetGachaResultGroupListByGroup(groups.Get(0)).First();
    if (const auto* one = results ? GetGachaResultListByGroup(results->GachaResult).First() : nullptr)
        RequireRoomForDrawn(*use.player.character, one->RewardType, use.count * groups.size());
}

// Room for the whole count is required before the first draw, so a full bag doesn't stop a summon
// halfway.
static ItemFunction summon{projectvosk_enum::eItemFunctionType::ItemFunctionType_Gacha, [](ItemUse& use) {
                               RequireRoomForAll(use);
                               for (uint64_t time = 0; time < use.count; ++time)
                                   for (const uint32_t group : use.row.ItemFunctionValue) DrawOne(use, group);
                           }};
