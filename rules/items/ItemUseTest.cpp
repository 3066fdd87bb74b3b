/*
 * Checks the rules for using, selling and storing items against small tables written into each
 * test. The fixture sets up a player of class 1 at level 20 and a fixed server time, and the
 * expected values rest on these three. Each test then adds the item rows it needs, and changes the
 * player or the inventory between its expectations, so the order of the lines within a test
 * matters.
 */
#include "rules/items/ItemUse.h"

#include <gtest/gtest.h>

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/character/Skills.h"
#include "client/model/character/Stats.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/Items.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "rules/items/ItemLimits.h"

namespace {

using namespace ItemHelper;
using enum ItemUseLimitType;
using projectvosk_enum::eItemCategory;

// The model is destroyed in the destructor's body, before the tables and the world, which as
// members go only afterwards.
struct ItemUseTest : testing::Test {
    ItemUseTest() {
        tables.Set("Character", R"([{"TID": 1, "ClassType": 1}])")
            .Set("Level", R"([{"TID": 1, "Level": 1, "TotalExp": 0}, {"TID": 20, "Level": 20, "TotalExp": 1000}])");
        NetData::GetCharInfo().CharacterTid = 1;
        // Level 20 isn't set directly: it follows from 1000 experience and the Level table.
        NetData::GetCharInfo().Exp = 1000;
        // The start of 1 May 2031 lies one minute after the date 3104302359 and a day before
        // 3105020000, so the cases below fall on either side of it.
        ServerTime::InitServerTime(platform::DateTime(2031, 5, 1).UnixMilliseconds());
    }
    ~ItemUseTest() override { NetData::DestroyGameObject(); }
    platform::TestWorld world;
    gamedata::TestTables tables;
};

// Most rows break a single rule. The book of a foreign class is also already learnt, and so shows
// that the class is tested first.
TEST_F(ItemUseTest, SaysWhyAnItemCantBeUsed) {
    const struct {
        const char* row;
        ItemUseLimitType type;
        const char* why;
    } cases[] = {
        {R"("ItemCategory": 2, "UseClass": 1)", None, ""},
        {R"("ItemCategory": 2, "UseClass": 2)", NormalItem, ""},
        {R"("ItemCategory": 2, "UseClass": 2, "ItemKind": 2001)", NormalItem, "ItemSystemMsg_0004"},
        {R"("ItemCategory": 2, "UseClass": 1, "ItemKind": 2001)", AlreadyLearnSkill, "ItemSystemMsg_0005"},
        {R"("ItemCategory": 4, "UseClass": 2)", EquipItem, "CommonUI_0922"},
        {R"("ItemCategory": 4, "UseClass": 1, "ItemType": 400)", EquipItem, "CommonSMG_0045"},
        {R"("UseClass": 1, "LifeTimeType": 2, "DeleteDate": 3104302359)", LimitTime, "CommonUI_0920"},
        {R"("UseClass": 1, "LifeTimeType": 2, "DeleteDate": 3105020000)", None, ""},
        {R"("UseClass": 1, "LifeTimeType": 1, "DeleteDate": 3104302359)", None, ""},
        {R"("UseClass": 1, "LifeTimeType": 2, "DeleteDate": 3113990000)", None, ""},  // no date
        {R"("UseClass": 1, "UseLevel": "21")", LevelMinLimit, "CommonUI_0924"},
        {R"("UseClass": 1, "UseLevel": "0;19")", LevelMaxLimit, "CommonUI_0925"},
        {R"("UseClass": 1, "UseLevel": "10;19")", LevelRangeOut, "CommonUI_0925"},
        {R"("UseClass": 1, "UseLevel": "10;0")", None, ""},
    };
    // The player knows skill 77, and item 5 teaches it. This matters only for the rows whose kind
    // makes them a book.
    auto skill = protocol::New<NetData::CharacterSkillData>();
    skill->SkillTid = 77;
    NetData::AddSkillInfo(skill);
    tables.Set("Item_Normal", R"([{"TID": 5, "ItemFunctionValue": "77"}])");
    for (const auto& [row, type, why] : cases) {
        // Every case writes the row of the same item 5 anew, so no case sees the limits of the one
        // before.
        tables.Set("Item_Info", std::string(R"([{"TID": 5, )") + row + "}]");
        Refusal refusal;
        EXPECT_EQ(ReturnItemUseableByType(5, &refusal), type) << row;
        EXPECT_STREQ(refusal.textKey, why) << row;
        // An empty text doesn't mean that the item may be used: silent refusals must count as
        // refusals too.
        EXPECT_EQ(refusal.IsRefused(), type != None) << row;
    }
}

TEST_F(ItemUseTest, AlignmentAndAreaMayForbidIt) {
    tables.Set("Item_Info", R"([{"TID": 5, "ItemCategory": 2, "ItemKind": 9}, {"TID": 6, "ItemCategory": 2}])")
        .Set("Item_Normal", R"([{"TID": 5, "TendencyLimited": "-10;10"}, {"TID": 6, "TendencyLimited": "1"}])")
        .Set("Item_UseLimitGroup", R"([{"TID": 1, "Group": 3, "ItemKind": 9}])")
        .Set("Stage_Area", R"([{"TID": 1, "UseLimitItem": 3}])");
    // Static, because the lambda captures nothing and can still read it. It returns the present
    // value at each call, so the later change of area takes effect without binding again.
    static ports::MainPlayer player;
    player = {.isUsable = true};
    const platform::TestBind bind{ports::GetMainPlayer, [] { return player; }};
    // The alignment hasn't been touched yet and lies within -10 to 10. Item 6 has only one limit
    // instead of two and is refused.
    EXPECT_FALSE(UsePossibleStackItemTendency(5).IsRefused());
    EXPECT_STREQ(UsePossibleStackItemTendency(6).textKey, "Tendancy_0001");
    // One below the lower end, which itself would still be allowed.
    NetData::SetCharTendency(-11);
    EXPECT_TRUE(UsePossibleStackItemTendency(5).IsRefused());

    // No area row matches the player yet, so nothing is barred, though item 5 has the kind that
    // area 1 forbids.
    EXPECT_FALSE(TryUseCurrentStageByItemTid(5).IsRefused());
    player.areaTid = 1;
    EXPECT_TRUE(TryUseCurrentStageByItemTid(5).IsRefused());
    // Same area, but an item of another kind.
    EXPECT_FALSE(TryUseCurrentStageByItemTid(6).IsRefused());
}

// Equipment finds its limits in the enchant row of its group and grade, stackable items in their
// own row.
TEST_F(ItemUseTest, EachCategoryKeepsItsLimitsElsewhere) {
    tables.Set("Item_Info", R"([{"TID": 1, "ItemCategory": 4}, {"TID": 2, "ItemCategory": 2}])")
        .Set("Item_Equip", R"([{"TID": 1, "EquipEnchantGroup": 3}])")
        .Set("Item_EquipEnchant", R"([{"TID": 1, "EquipEnchantGroup": 3, "EnchantGrade": 2, "LimitedUseType": 9,
            "LockLimitedUseType": 2, "SellPriceItem": 7, "SellPriceItemCount": 70}])")
        .Set("Item_Normal", R"([{"TID": 2, "LimitedUseType": 256}])");
    constexpr auto kEquip = eItemCategory::ItemCategory_Equip, kStack = eItemCategory::ItemCategory_NormalStack;
    // The last argument chooses the mask: 9 when false, 2 when true. Selling is barred by the
    // first and free under the second, which bars deleting instead.
    EXPECT_FALSE(ReturnSellPossible(1, kEquip, 2, false));
    EXPECT_TRUE(ReturnSellPossible(1, kEquip, 2, true));
    EXPECT_FALSE(ReturnDeletePossible(1, kEquip, 2, true));
    EXPECT_TRUE(ReturnSellPossible(1, kEquip, 3, false)) << "without a row nothing is forbidden";
    EXPECT_FALSE(ReturnDisassemblePossible(2, kStack, 0, false));
    // One shared bit is enough to forbid: 9 contains 8, so asking for 8 or 32 fails, while 32
    // alone passes.
    EXPECT_FALSE(CheckLimitUseType(1, 2, 8 | 32));
    EXPECT_TRUE(CheckLimitUseType(1, 2, 32));
    EXPECT_EQ(ReturnSellpriceItemNCount(1, kEquip, 2).count, 70u);
    // Grade 1 has no enchant row, and the price then names no item.
    EXPECT_EQ(ReturnSellpriceItemNCount(1, kEquip, 1).itemTid, 0u);
}

// Items 5 and 6 need a slot for their first piece, while item 7 belongs to the category that needs
// none.
TEST_F(ItemUseTest, WhatStacksNeedsNoNewSlot) {
    tables.Set("Item_Info",
               R"([{"TID": 5, "ItemCategory": 2, "InventoryType": 1}, {"TID": 6, "ItemCategory": 2, "InventoryType": 1},
        {"TID": 7, "ItemCategory": 1}])");
    // The weight is tested before the slots, so the player needs a capacity; otherwise the answers
    // below might not come from the slots.
    auto total = protocol::New<projectvosk_messages::TotalStat>();
    total->StatType = projectvosk_enum::eActorTotalStat::TotalWeight;
    total->Stat = 1000;
    NetData::SaveChararacterStatInfos({total});
    NetData::SetCharSlotInvenNormalSlotCount(1);
    EXPECT_TRUE(HasRemainInventory(5, 1));
    // Fills the only slot. From here on item 5 fits just because its stack exists, and item 6
    // finds no room.
    NetData::AddItemData(5, 1, false);
    EXPECT_TRUE(HasRemainInventory(5, 1));
    EXPECT_FALSE(HasRemainInventory(6, 1));
    EXPECT_TRUE(HasRemainInventory(7, 1));
}

}  // namespace
