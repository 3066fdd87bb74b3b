/*
 * Checks the crafting rules, the list of materials a request carries and the badges, against small
 * JSON tables and a player whose belongings are set by hand. The fixture loads the tables and
 * fixes the server clock; a test then calls Own and reads the answers back, mostly through Times
 * and Materials. Belongings live in static NetData and outlast a fixture unless cleared. Expected
 * numbers follow from the rows in the constructor, so changing a row there can change several
 * tests.
 */
#include "features/crafting/CraftingRules.h"

#include <gmock/gmock.h>

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/reddot/ReddotMgr.h"
#include "client/time/ServerTime.h"
#include "features/crafting/CraftingBadges.h"
#include "features/crafting/MakeRequests.h"
#include "gamedata/lookups/Craft.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/rows/MakeItem_InfoTable.h"
#include "gamedata/rows/MakeItem_MaterialTable.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"

using testing::ElementsAre;

namespace {

enum : uint32_t { kSword = 1, kOre = 2, kBone = 3, kRune = 4 };

struct CraftingRulesTest : testing::Test {
    CraftingRulesTest() {
        // Rows 10, 11 and 12 share substitution group 5; 20, 21 and 30 name none. Rows 10 and 20
        // both take ore, so recipe 1 draws on one item twice.
        tables
            .Set("Item_Info", R"([{"TID": 1, "ItemCategory": 4}, {"TID": 2, "ItemCategory": 2},
                                  {"TID": 3, "ItemCategory": 2}, {"TID": 4, "ItemCategory": 5}])")
            .Set("MakeItem_Material", R"([
                {"TID": 10, "MaterialItemID": 2, "NeedCount": 3, "SubstitutionMaterial": 5, "MaterialType": 1},
                {"TID": 11, "MaterialItemID": 3, "NeedCount": 5, "SubstitutionMaterial": 5, "MaterialType": 1},
                {"TID": 12, "MaterialItemID": 3, "NeedCount": 2, "SubstitutionMaterial": 5, "MaterialType": 2},
                {"TID": 20, "MaterialItemID": 2, "NeedCount": 1},
                {"TID": 21, "MaterialItemID": 3, "NeedCount": 1},
                {"TID": 30, "MaterialItemID": 1, "NeedCount": 1, "ConditionEnchant": 3}])")
            .Set("MakeItem_FailedItem", R"([{"TID": 1, "FailedMakeResultItemID": 2, "FailedMakeResultCount": 4},
                {"TID": 2, "FailedMakeResultItemID": 1, "FailedMakeResultCount": 1}])")
            .Set("MakeItem_Info", R"([
                {"TID": 1, "ConditioMaterialGroup": "10;20", "EndDate": "1970-01-01 00:00:00"},
                {"TID": 2, "ConditioMaterialGroup": "20;30", "EndDate": "1970-01-01 00:00:00"},
                {"TID": 3, "ConditioMaterialGroup": "0", "EndDate": "1970-01-01 00:00:00"},
                {"TID": 4, "ConditioMaterialGroup": "20", "EndDate": "2001-01-01 00:00:00"},
                {"TID": 5, "MakeResultItemID": 1, "MakeResultCount": 1, "FailedMakeResultItemGroup": "1;2"},
                {"TID": 6, "MakeResultItemID": 3, "MakeResultCount": 2, "GreatMakeResultItemID": 2,
                 "GreatMakeResultCount": 9, "FailedMakeResultItemGroup": "1;2"}])");
        // A fixed clock makes recipe 4, which ends in 2001, over on whatever day the test runs.
        ServerTime::InitServerTime(platform::DateTime(2031, 5, 1).UnixMilliseconds());
    }
    // Without this, the items and swords of one test would still be there in the next.
    ~CraftingRulesTest() override { NetData::DestroyGameObject(); }

    // Serials count up from 100 in the order of the grades, so {4, 3, 2} gives 100 grade 4, 101
    // grade 3 and 102 grade 2.
    static void Own(uint32_t ore, uint32_t bones, std::initializer_list<uint32_t> swords = {}) {
        NetData::AddItemData(kOre, ore, false);
        NetData::AddItemData(kBone, bones, false);
        uint64_t gsn = 100;
        for (const uint32_t grade : swords) {
            auto sword = protocol::New<NetData::EquipmentData>();
            sword->Tid = kSword;
            sword->Gsn = gsn++;
            sword->EnchantGrade = grade;
            NetData::AddEquipmentData(sword);
        }
    }
    static const MakeItem_InfoTable& Recipe(uint32_t tid) { return *GameCoreGroupLowData::GetMakeItemInfoByTid(tid); }
    static uint32_t Times(uint32_t recipe) { return Crafting::TimesOf(Recipe(recipe), SpareItems()); }
    static std::vector<uint32_t> Materials(uint32_t recipe) {
        std::vector<uint32_t> tids;
        for (const auto* row : Crafting::MaterialsOf(Recipe(recipe), SpareItems())) tids.push_back(row->TID);
        return tids;
    }
    platform::TestWorld world;
    gamedata::TestTables tables;
};

}  // namespace

TEST_F(CraftingRulesTest, SubstitutesStepInOnlyForWhatIsShort) {
    // With 2 ore, row 10 is short of its 3 and row 12 steps in: 7 bones last for 3 makes, 2 ore
    // for 2, so the answer is 2. Row 11 is not expected, although 7 bones cover its 5. With 1 bone
    // nothing can step in and row 10 stays. Without ore, row 20 is short too and has no group to
    // draw on, hence 0.
    const struct {
        uint32_t ore, bones;
        std::vector<uint32_t> materials;
        uint32_t times;
    } cases[] = {
        {8, 100, {10, 20}, 2},  // 3 and 1 of the same ore for each
        {2, 7, {12, 20}, 2},
        {2, 1, {10, 20}, 0},
        {0, 9, {12, 20}, 0},
    };
    // Nothing is cleared between cases, so they count on Own replacing amounts: added up, the
    // second case would have 10 ore and row 10 would suffice.
    for (const auto& [ore, bones, materials, times] : cases) {
        SCOPED_TRACE(testing::Message() << ore << " ore, " << bones << " bones");
        Own(ore, bones);
        EXPECT_EQ(Materials(1), materials);
        EXPECT_EQ(Times(1), times);
    }
}

TEST_F(CraftingRulesTest, PiecesHaveToBeOfThatGrade) {
    Own(10, 0, {4, 3, 2});
    // The ore would do for 10 makes, but row 30 wants grade 3 exactly, and the sword of grade 4
    // does not count.
    EXPECT_EQ(Times(2), 1u);
    const SpareItems spare;
    const auto list = Crafting::ListOf(Crafting::MaterialsOf(Recipe(2), spare), 1, spare);
    ASSERT_EQ(list.size(), 2u);
    EXPECT_TRUE(list[0]->Gsns.empty());
    EXPECT_THAT(list[1]->Gsns, ElementsAre(101));
    EXPECT_EQ(Times(3), 0u);  // of nothing
    EXPECT_EQ(Times(4), 0u);  // its time is over
}

// Stacks come from the tables, since the answer only tells totals; what has a serial comes from the answer.
TEST_F(CraftingRulesTest, ResultsTellEverythingOnce) {
    const auto told = [](uint32_t recipe, bool isSuccess, bool isGreat, uint32_t gear) {
        razevazurov_urediv::MakingItemResultInfo info;
        info.IsSuccess = isSuccess;
        if (isGreat) info.IsGreateSuccess = true;
        if (gear) protocol::Add(info.ResultGetItem.Ensure().recv_equip_array).Tid = gear;
        std::vector<std::pair<uint32_t, uint64_t>> items;
        for (const InvenSlotData& item : Crafting::ResultOf(Recipe(recipe), info).items)
            items.emplace_back(item.tid, item.cnt);
        return items;
    };
    using Items = std::vector<std::pair<uint32_t, uint64_t>>;
    EXPECT_EQ(told(5, true, false, kSword), (Items{{kSword, 1}}));
    // The failure rows leave 4 ore and a sword. The sword already comes with the answer, so the
    // table must not add it again.
    EXPECT_EQ(told(5, false, false, kSword), (Items{{kSword, 1}, {kOre, 4}}));
    EXPECT_EQ(told(6, false, false, kSword), (Items{{kSword, 1}, {kOre, 4}}));
    EXPECT_EQ(told(6, true, false, 0), (Items{{kBone, 2}}));
    // A great success gives the 9 ore in place of the 2 bones, not on top of them.
    EXPECT_EQ(told(6, true, true, 0), (Items{{kOre, 9}}));
}

TEST_F(CraftingRulesTest, WhatWasLookedAtInVainIsMarkedOnceItCanBeMade) {
    const platform::TemporaryFolders folders;
    const platform::TestBind server{ports::LastLoginServerID, [] { return 1; }};
    tables.Set("ServerApplyGroup", R"([{"TID": 1, "ServerApplyGroup": 1, "ServerId": 1}])")
        .Set("MakeItem_Info", R"([{"TID": 7, "ConditioMaterialGroup": "21", "ServerApplyGroup": 1,
                                   "EndDate": "1970-01-01 00:00:00"}])");
    // Static, so that a repeated run in the same process gets a new Cuid too.
    static uint64_t somebodyNew = 0;
    NetData::GetCharInfo().Cuid = ++somebodyNew;
    ReddotMgr::StartCachingData();
    const auto marked = [] { return ReddotMgr::GetContenstUpdateValue(eReddotContentsType::ItemMake); };
    // Nothing is owned yet, so this look is in vain; the bone added next makes recipe 7 possible,
    // and the mark is there after a frame.
    Crafting::LookAt(7);
    Own(0, 1);
    world.Frame();
    EXPECT_THAT(marked(), ElementsAre(7));
    // This time it can be made, so the look takes the mark away.
    Crafting::LookAt(7);
    world.Frame();
    EXPECT_THAT(marked(), testing::IsEmpty());
}
