/*
 * Checks the soul rules for pets against small tables. One test takes WorthOf through the bonus
 * tiers, with the same pet stored again for each case. The other changes the global pet, item and
 * slot data step by step and asks Promising after each change, so its steps depend on their order.
 * The fixture's destructor clears that data for the next test.
 */
#include "rules/creatures/SoulWorth.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Items.h"
#include "gamedata/table/TestTables.h"

using NetData::eSoulSlotType;
using Rules = SoulRules<creatures::Pets>;
using testing::ElementsAre;

namespace {

// A main slot, 1, and one for the second potential, 12. Ten of that are three defence.
struct SoulWorthTest : testing::Test {
    SoulWorthTest() {
        tables.Set("Pet_Info", R"([{"TID": 1, "StarGradeGroup": 10}, {"TID": 2, "StarGradeGroup": 10}])");
        tables.Set("Pet_StarGradeTable",
                   R"([{"TID": 1, "Group": 10, "StarGrade": 1, "BaseAttributeStat": 5, "BaseWeaknessStat": 10}])");
        // Slot 1 names no cost, but its condition of type 9 keeps it closed throughout. Slot 12
        // has no conditions and costs five of item 2.
        tables.Set("Pet_SoulTable", R"([
            {"TID": 1, "SlotType": 1, "SlotTypeIndex": 1, "SoulSlotOpen": 1, "PotentialStatBonus": 1, "SlotOpenCostItem": 2,
             "SlotOpenConditionType": "1;9", "SlotOpenConditionValue": "3;1", "SlotOpenConditionLocale": "Level;Level"},
            {"TID": 12, "SlotType": 2, "SlotTypeIndex": 2, "SoulSlotOpen": 1, "ApplyPotentialStatType1": 621,
             "PotentialStatBonus": 1, "SlotOpenCostItem": 2, "SlotOpenCostValue": 5}])");
        tables.Set("Pet_SoulBonusTable", R"([
            {"TID": 1, "Group": 1, "ConditionValue": 100, "BonusStatTypeApplyRate": "50000;50000"},
            {"TID": 2, "Group": 1, "ConditionValue": 200, "BonusStatTypeApplyRate": "100000;200000"},
            {"TID": 3, "Group": 1, "ConditionValue": 300, "BonusStatTypeApplyRate": "300000;300000"}])");
        tables.Set("StatSubstitution", R"([{"TID": 1, "StatType": 621, "StatCoefficientValue": 10,
                                           "SubstitutionStatType": 34, "SubstitutionStatCoefficientValue": 3}])");
        tables.Set("Item_Info", R"([{"TID": 2}])");
    }
    ~SoulWorthTest() { NetData::DestroyGameObject(); }

    // With so much of the second potential.
    static NetData::PetData& Pet(uint64_t gsn, uint32_t tid, uint32_t weakness) {
        auto pet = protocol::New<NetData::PetData>();
        pet->Gsn = gsn;
        pet->Tid = tid;
        pet->Grade = 1;
        auto& potential = protocol::Add(pet->PotentialValues);
        potential.Type = NetData::ePetPotentialType(1);
        // The star grade row already gives 10 of this potential, so the pet ends up with exactly
        // the amount asked for. That amount must be at least 10.
        potential.value = weakness - 10;
        NetData::AddPetInfo(pet, false);
        return *NetData::GetPetData(gsn);
    }
    gamedata::TestTables tables;
};

}  // namespace

TEST_F(SoulWorthTest, GrowsWithTheSlotsBonus) {
    struct Case {
        uint32_t weakness;
        int grade;
        size_t tiers;
        int64_t value;  // in the side slot, by the first rate
        int32_t defence;
    };
    // 50 is below the first tier, so it isn't raised and gives 50 * 3 / 10 = 15. 250 is in the
    // second tier: 10 % more is 275, which gives 82.5 and so 82. 400 is in the last tier, so no
    // next one is listed.
    for (const Case& each :
         {Case{50, 1, 2, 50, 15}, {100, 1, 2, 104, 31}, {250, 2, 2, 275, 82}, {400, 2, 1, 520, 156}}) {
        SCOPED_TRACE(each.weakness);
        const SoulWorth worth = Rules::WorthOf(&Pet(1, 1, each.weakness), 12);
        EXPECT_EQ(worth.bonusGrade, each.grade);
        EXPECT_EQ(worth.tiers.size(), each.tiers);
        EXPECT_EQ(worth.potentials.at(0).value, each.value);
        EXPECT_THAT(worth.stats, ElementsAre(EquipStatPair{34, each.defence}));
    }
    // The main slot adds the base of 5 in the first potential: 5 + 205 = 210, which reaches the
    // tier from 200. Its second rate is 0.2, and 205 * 1.2 = 246.
    const SoulWorth all = Rules::WorthOf(&Pet(1, 1, 205), 1);
    EXPECT_EQ(all.decides, 210);
    EXPECT_EQ(all.potentials.at(1).value, 246) << "by the second rate";
    EXPECT_TRUE(Rules::WorthOf(nullptr, 1).potentials.empty());
}

TEST_F(SoulWorthTest, SlotsAreMarkedWhenSomethingCanBeDone) {
    EXPECT_THAT(Rules::Promising(), ElementsAre()) << "one can't be paid, one has a condition that nobody knows";
    NetData::AddItemData(2, 5, false);
    EXPECT_THAT(Rules::Promising(), ElementsAre(12));
    // Serial 0 makes an open slot without a soul.
    NetData::AddSoulSlotInfo(eSoulSlotType::SoulSlotType_Pet, 12, 0);
    EXPECT_THAT(Rules::Promising(), ElementsAre()) << "empty, and nobody to fill it";
    Pet(1, 1, 50);
    EXPECT_THAT(Rules::Promising(), ElementsAre(12));
    NetData::AddSoulSlotInfo(eSoulSlotType::SoulSlotType_Pet, 12, 1);
    // Its 90 would beat the soul's 50, but it has the same id as the soul.
    Pet(2, 1, 90);
    EXPECT_THAT(Rules::Promising(), ElementsAre()) << "no species is in two slots";
    // Another species, but 50 against 50 is no gain.
    Pet(3, 2, 50);
    EXPECT_THAT(Rules::Promising(), ElementsAre());
    // One more than the soul has, but a locked pet isn't offered.
    Pet(4, 2, 51).IsLock = true;
    EXPECT_THAT(Rules::Promising(), ElementsAre());
    // The same 51 without the lock is enough.
    Pet(5, 2, 51);
    EXPECT_THAT(Rules::Promising(), ElementsAre(12));
}
