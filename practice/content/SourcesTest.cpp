/*
 * Tests the practice tables against themselves: where an item names a place as its source, that
 * place must really lead to the item. The test installs the tables, goes through each item's
 * places and asks Brings, which picks the helper for the kind of place. The helpers follow the ids
 * from row to row, through shops, drops, recipes or quests, until they meet the item or run out of
 * rows.
 */
#include <gmock/gmock.h>

#include "gamedata/loading/Loading.h"
#include "gamedata/loading/TableFolder.h"
#include "gamedata/rows/Drop_GroupRewardTable.h"
#include "gamedata/rows/Drop_GroupTable.h"
#include "gamedata/rows/Drop_LocationInfoTable.h"
#include "gamedata/rows/GetLocationInfoTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/MakeItem_FailedItemTable.h"
#include "gamedata/rows/MakeItem_InfoTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/Quest_InfoTable.h"
#include "gamedata/rows/Quest_RewardTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "gamedata/table/Table.h"

using namespace gamedata;
using std::ranges::any_of;

namespace {

// A product may consist of several parts; one that is the item is enough.
bool Holds(const Shop_InfoTable* product, uint32_t item) {
    return any_of(Group<&Shop_ProductListTable::Group>(product->ProductListID),
                  [=](auto* part) { return part->ItemID == item; });
}

bool Sells(uint32_t shop, uint32_t item) {
    return any_of(Group<&Shop_InfoTable::ShopGroup>(shop), [=](auto* product) { return Holds(product, item); });
}

// Either the item that the monster names directly, or one at the end of its drops: drop group,
// then result group, then reward. Chances play no part.
bool Leaves(const MonsterTable& monster, uint32_t item) {
    return monster.CPItemID == item ||
           any_of(Group<&Drop_GroupTable::DropGroupID>(monster.ItemDropID), [=](auto* group) {
               return any_of(Group<&Drop_GroupRewardTable::ResultGroupID>(group->ResultGroupID),
                             [=](auto* reward) { return reward->DropRewardID == item; });
           });
}

// What a failed attempt leaves behind counts as well as the result.
bool Makes(const MakeItem_InfoTable& recipe, uint32_t item) {
    return recipe.MakeResultItemID == item || any_of(recipe.FailedMakeResultItemGroup, [=](uint32_t left) {
               return Find<MakeItem_FailedItemTable>(left)->FailedMakeResultItemID == item;
           });
}

bool Brings(const GetLocationInfoTable& place, uint32_t item) {
    // What this number refers to depends on the type: a product, a character, a recipe, a quest, a
    // group of drop locations or a shop.
    const uint32_t value = place.GetLocationInfoValue;
    switch (place.GetLocationInfoType) {
        case 1:  // a product
        case 2:
        case 7:
            return Holds(Find<Shop_InfoTable>(value), item);
        case 3: {  // somebody who sells, or buys
            const auto* npc = Find<Npc_InfoTable>(value);
            // Only characters of type 1 have their shops searched; the others pass without a look
            // at the item.
            return npc->NpcType != 1 || any_of(npc->NpcFunctionValue, [=](uint32_t shop) { return Sells(shop, item); });
        }
        case 4:
            return Makes(*Find<MakeItem_InfoTable>(value), item);
        case 5:
            return any_of(Group<&Quest_RewardTable::Group>(Find<Quest_InfoTable>(value)->Reward),
                          [=](auto* reward) { return reward->RewardItem == item; });
        case 6:  // monsters
        case 9:
            // Stricter than the other cases: each monster named for the place must leave the item,
            // not just one of them. A group without rows passes.
            return std::ranges::all_of(Group<&Drop_LocationInfoTable::DropLocationGroup>(value),
                                       [=](auto* drop) { return Leaves(*Find<MonsterTable>(drop->MonsterID), item); });
        case 8:  // merchants
        case 11:
            return Sells(value, item);
        // Kinds of places that aren't listed above pass unchecked.
        default:
            return true;
    }
}

}  // namespace

TEST(Sources, BringWhatTheyAreNamedFor) {
    std::vector<std::string> problems;
    // The path is relative, so the test has to run from the project's root. The rows are moved
    // out, as they aren't needed after the installation.
    for (auto& [table, rows] : ReadTableFolder("practice/world/tables", problems))
        table->Install(table->Prepare(std::move(rows)));
    for (const Item_InfoTable* item : All<Item_InfoTable>())
        for (const auto* place : Group<&GetLocationInfoTable::GetLocationInfoGroup>(item->GetLocation)) {
            const bool isSource = place->GetUseLocationType == 1;
            // Places that aren't sources pass without a call of Brings. A failure names item and
            // place, and the test goes on, so one run shows them all.
            EXPECT_TRUE(!isSource || Brings(*place, item->TID)) << item->TID << " doesn't come from " << place->TID;
        }
    // Installed tables are shared by the whole process, so they are dropped lest a later test find
    // them.
    GameCoreGroupLowData::Drop();
}
