/*
 * Runs isContains against small tables, with settings stored anew for each question. The first
 * test goes through the manual path case by case, the second through the comparison with what is
 * worn, the third through the automatic path with its switch, lock and cost. The fixture supplies
 * the character, the items and the gold price that these answers depend on.
 */
#include "rules/items/UIAutoDisassembleHelper.h"

#include <gtest/gtest.h>

#include "client/model/Model.h"
#include "client/model/character/CharInfo.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/settings/StoredSets.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"

namespace {

using namespace InGameHelper;

// These are the TIDs of the rows that the fixture puts into Item_Info, so both have to change
// together.
constexpr uint32_t kSword = 1, kForeignSword = 2, kHerb = 3, kRing = 4, kGold = 9;
constexpr uint64_t kOwned = 77;

// The character is of class 1 and alone in its group, so the sword with UseClass 2 is foreign to
// it. The herb costs 10 of item 9 to melt.
struct AutoDisassembleTest : testing::Test {
    AutoDisassembleTest() {
        tables
            .Set("Character",
                 R"([{"TID": 1, "ClassType": 1, "ClassGroup": 1}, {"TID": 2, "ClassType": 2, "ClassGroup": 2}])")
            .Set("Item_Info",
                 R"([{"TID": 1, "ItemCategory": 4, "ItemType": 100, "ItemGrade": 1, "UseClass": 1},
                     {"TID": 2, "ItemCategory": 4, "ItemType": 100, "ItemGrade": 1, "UseClass": 2},
                     {"TID": 3, "ItemCategory": 2, "ItemType": 1000, "ItemGrade": 1, "UseLockType": true},
                     {"TID": 4, "ItemCategory": 7, "ItemType": 300, "ItemGrade": 1, "UseLevel": "30"},
                     {"TID": 9, "ItemCategory": 1, "ItemType": 1000, "ItemGrade": 1}])")
            .Set("Item_Equip", R"([{"TID": 1, "EquipSlotType": 1}, {"TID": 2, "EquipSlotType": 1}])")
            .Set("Item_Normal", R"([{"TID": 3, "MeltingGetItem": "9", "MeltingGetItemCount": "1", "MeltingCostItem": 9,
                                     "MeltingCostItemCount": 10}])");
        NetData::GetCharInfo().CharacterTid = 1;
    }
    // Settings and game data are reached through static calls and outlive the fixture; left in
    // place, they would leak into the next test.
    ~AutoDisassembleTest() override {
        DisassembleSettintDataSet::SetData({});
        NetData::DestroyGameObject();
    }
    // The item goes in under kOwned whatever its tid, and the caller passes that gsn to Takes to
    // mean this very piece.
    static void Own(uint32_t tid) {
        auto item = protocol::New<NetData::EquipmentData>();
        item->Gsn = kOwned;
        item->Tid = tid;
        NetData::AddEquipmentInfo(item, false);
    }
    // The settings have to be stored first, because isContains fetches them itself. A gsn of 0
    // describes an item that isn't among the owned equipment.
    static bool Takes(const DisassembleSettintData& settings, uint32_t tid, uint32_t enchant = 0, uint64_t gsn = 0,
                      bool isAuto = false) {
        DisassembleSettintDataSet::SetData(settings);
        return UIAutoDisassembleHelper::isContains(isAuto, InvenSlotData(tid, 1, gsn, enchant));
    }
    platform::TestWorld world;
    gamedata::TestTables tables;
};

TEST_F(AutoDisassembleTest, TakesWhatTheSettingsName) {
    // The comparison of power is off, so that only kind, grade, enchantment and level decide. The
    // enchantment range stays at its defaults, which let 0 pass and 1 not.
    const DisassembleSettintData all{.listIdxItemType = {1, 3, 5}, .listIdxGrade = {1}, .isSpecCheck = false};
    // Works on a copy, so a change made for one case doesn't reach the others.
    const auto with = [&](auto change) {
        DisassembleSettintData settings = all;
        change(settings);
        return settings;
    };
    const struct {
        const char* why;
        DisassembleSettintData settings;
        uint32_t tid, enchant;
        bool isTaken;
    } cases[] = {
        {"nothing was chosen", {}, kSword, 0, false},
        {"kind and grade fit", all, kSword, 0, true},
        {"another grade", with([](auto& one) { one.listIdxGrade = {2}; }), kSword, 0, false},
        {"another kind", with([](auto& one) { one.listIdxItemType = {2}; }), kSword, 0, false},
        {"too well enchanted", all, kSword, 1, false},
        {"a range the wrong way round is its end",
         with([](auto& one) { one.idxEnchantGradeMin = 5, one.idxEnchantGradeMax = 3; }), kSword, 3, true},
        {"what stacks has no enchantment to heed", all, kHerb, 7, true},
        {"the ring is for higher levels", all, kRing, 0, false},
        {"the ring's level fits", with([](auto& one) { one.idxItemLvMax = 40; }), kRing, 0, true},
    };
    for (const auto& one : cases) EXPECT_EQ(Takes(one.settings, one.tid, one.enchant), one.isTaken) << one.why;
}

TEST_F(AutoDisassembleTest, KeepsWhatIsBetterThanWhatIsWorn) {
    // isSpecCheck isn't named here: the test relies on its being on by default.
    DisassembleSettintData settings{.listIdxItemType = {1}, .listIdxGrade = {1}};
    Own(kSword);
    EXPECT_FALSE(Takes(settings, kSword, 0, kOwned)) << "its place is empty";
    EXPECT_TRUE(Takes(settings, kSword)) << "one that isn't owned can't be compared";
    // The foreign sword is compared like any other until the exemption is switched on below.
    Own(kForeignSword);
    EXPECT_FALSE(Takes(settings, kForeignSword, 0, kOwned));
    settings.isNotCheckExeptClassSpec = true;
    // The character's classes are 1 and the sword's UseClass is 2; they share no bit, so the
    // comparison is skipped.
    EXPECT_TRUE(Takes(settings, kForeignSword, 0, kOwned)) << "nobody of this class will ever wear it";
}

TEST_F(AutoDisassembleTest, WorksByItselfWhenItIsSwitchedOnAndPaid) {
    DisassembleSettintData settings{.listIdxItemType = {5}, .listIdxGrade = {1}};
    constexpr bool kAuto = true;
    // Exactly the herb's cost, so the first refusal can only come from the switch.
    NetData::AddItemData(kGold, 10, false);
    EXPECT_FALSE(Takes(settings, kHerb, 0, 0, kAuto));
    settings.isAutoDisassemble = true;
    EXPECT_TRUE(Takes(settings, kHerb, 0, 0, kAuto));
    NetData::AddItemData(kHerb, 1, false, true);
    EXPECT_FALSE(Takes(settings, kHerb, 0, 0, kAuto)) << "its stack is locked";
    // Unlocked again, so that the last refusal is due to the gold alone.
    NetData::AddItemData(kHerb, 1, false, false);
    // This counts on the new amount replacing the old one: 9 is one short of the cost, while a sum
    // of 19 would pay it.
    NetData::AddItemData(kGold, 9, false);
    EXPECT_FALSE(Takes(settings, kHerb, 0, 0, kAuto));
}

}  // namespace
