/*
 * Checks the rules for pets against a few small tables: what pets are worth, what they evolve
 * with, how far potentials go, which soul slots open and how cards are sorted. The fixture's tests
 * put pets and items into the static player state of NetData, then ask the helpers, which read
 * that state and the tables by themselves. The state outlives a test, so the fixture destroys it
 * after each one and serials can be used again.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/items/Items.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/table/TestTables.h"
#include "rules/creatures/Helpers.h"
#include "rules/creatures/KindTables.h"
#include "rules/creatures/PortraitCards.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Pets 1 (kind 1) and 2 (kind 2), with star grades 1 and 2. Evolving from 1 takes two of item 50 and either pet 2 or
// another pet of kind 1, and any other.
struct CreatureRules : testing::Test {
    CreatureRules() {
        tables.Set("Item_Info", R"([{"TID": 50}, {"TID": 51}])");
        tables.Set("Pet_Info",
                   R"([{"TID": 1, "StarGradeGroup": 10, "AddPotentialGroup": 7, "PetKind": 1, "SortNum": 2, "Grade": 1},
                                   {"TID": 2, "StarGradeGroup": 10, "AddPotentialGroup": 7, "PetKind": 2, "SortNum": 1, "Grade": 1}])");
        tables.Set("Pet_StarGradeTable", R"([
            {"TID": 1, "Group": 10, "StarGrade": 1, "EvloutionMaterial": 100, "BaseAttributeStat": 10, "AttributeApplyBonusRate": 2500,
             "AttributeApplyBonusPlus": 3, "PassiveSkillID": 900},
            {"TID": 2, "Group": 10, "StarGrade": 2, "EvloutionMaterial": 100, "EvloutionConditionType": 1, "EvloutionConditionValue": 5}])");
        // A MaterialGroup is one place to fill, and its rows are alternatives in table order. Rows
        // 2 and 3 share place 2, so a choice has three rows: 1, 2, 4 or 1, 3, 4.
        tables.Set("Pet_MaterialTable", R"([
            {"TID": 1, "Group": 100, "MaterialGroup": 1, "MaterialType": 0, "Item": 50, "ItemValue": 2},
            {"TID": 2, "Group": 100, "MaterialGroup": 2, "MaterialType": 23, "Pet": 2, "StarGrade": 1, "ItemValue": 1},
            {"TID": 3, "Group": 100, "MaterialGroup": 2, "MaterialType": 22, "PetKind": 1, "StarGrade": 1, "ItemValue": 1},
            {"TID": 4, "Group": 100, "MaterialGroup": 3, "MaterialType": 21, "StarGrade": 1, "ItemValue": 1},
            {"TID": 5, "Group": 200, "MaterialGroup": 1, "MaterialType": 1, "Item": 51, "ItemValue": 30}])");
        // A pet with LimitBreakLevel 0 is at step 1 with a cap of 20; at level 1 the cap is 40,
        // and no step follows.
        tables.Set("Pet_AddPotentialTable", R"([
            {"TID": 1, "Group": 7, "PotentialStep": 1, "AddAttributeStatMAX": 20, "UpgradeMaterial": 200, "UpgradeStepMaterial": 200,
             "UpgradeStepConditionType": "102", "UpgradeStepConditionValue": "1"},
            {"TID": 2, "Group": 7, "PotentialStep": 2, "AddAttributeStatMAX": 40, "UpgradeMaterial": 200}])");
        tables.Set("CombatPowerPoint",
                   R"([{"TID": 1, "StatType": 620, "StatReferenceValue": 2, "CombatPowerPoint": 1}])");
        tables.Set("Skill_Info", R"([{"TID": 900, "SkillID": 900, "CombatPowerPoint": 100}])");
    }
    ~CreatureRules() { NetData::DestroyGameObject(); }

    // Adds the pet, then fetches it again, so that the pointer is to the record that the rules
    // read; tests set locks and potentials through it. An attribute of 0 leaves the list of
    // potentials empty, so PotentialValues[0] exists only for pets made with one.
    static NetData::PetData* Pet(uint64_t gsn, uint32_t tid, uint32_t grade = 1, uint32_t attribute = 0) {
        auto pet = protocol::New<NetData::PetData>();
        pet->Gsn = gsn;
        pet->Tid = tid;
        pet->Grade = grade;
        if (attribute) protocol::Add(pet->PotentialValues).value = attribute;
        NetData::AddPetInfo(pet, false);
        return NetData::GetPetData(gsn);
    }
    static auto Tids(const PetHelper::Choice& choice) { return gamedata::Tids(choice); }

    gamedata::TestTables tables;
};

}  // namespace

TEST_F(CreatureRules, AreWorthTheirPotentialsAndSkills) {
    Pet(1, 1, 1, 5);
    // (0.25 + 1) * (10 + 5) is cut to 18; with 3 more 21, of which each two count one.
    EXPECT_EQ(PetHelper::GetPotentialCombatPower(1).ToText(), "10.5");
    EXPECT_EQ(PetHelper::GetPassiveCombatPower(1), 100);
    // 10.5 and 100 make 110.5, and the total is cut to a whole number.
    EXPECT_EQ(PetHelper::GetTotalCombatPower(1), 110);
    EXPECT_EQ(PetHelper::GetTotalCombatPowerByTid(1, 1), 107) << "(12 + 3) / 2 and the skill";
    EXPECT_EQ(PetHelper::GetTotalCombatPower(99), 0);
    EXPECT_EQ(PetHelper::GetTotalCombatPowerByTid(1, 9), 0);
    // Stats without a cap in the row are still listed, with 0, and their numbers follow on from
    // 620.
    EXPECT_THAT(PetHelper::GetMaxPotentialStatList(1, 2),
                ElementsAre(EquipStatPair{620, 40, true}, EquipStatPair{621, 0, true}, EquipStatPair{622, 0, true},
                            EquipStatPair{623, 0, true}, EquipStatPair{624, 0, true}));
}

TEST_F(CreatureRules, EvolveWithTheFirstChoiceThatIsThere) {
    const auto* target = Pet(1, 1);
    NetData::AddItemData(50, 2, false);
    EXPECT_THAT(Tids(PetHelper::GetEvolutionDefaultMatInfos(1, 1)), ElementsAre(1, 2, 4));
    EXPECT_FALSE(PetHelper::CheckCanEvolution(1)) << "the target can't be spent on itself";
    Pet(2, 1);
    EXPECT_FALSE(PetHelper::CheckCanEvolution(1)) << "one pet doesn't serve for two";
    Pet(3, 1);
    // No pet of tid 2 is owned yet, so place 2 falls to row 3, and the two spare pets of kind 1
    // serve places 2 and 3.
    EXPECT_THAT(Tids(PetHelper::GetEvolutionAbleMatInfosWithTotalInventoryItem(target)), ElementsAre(1, 3, 4));
    EXPECT_EQ(PetHelper::PreCheckCanEvolution(), 1u);
    Pet(4, 2);
    const auto choice = PetHelper::GetEvolutionAbleMatInfosWithTotalInventoryItem(target);
    EXPECT_THAT(Tids(choice), ElementsAre(1, 2, 4));
    // The one that is named goes to its own place, though it comes last.
    const auto spent = PetHelper::GetGsns(target, choice, NetData::GetPetDatas());
    // The place for items has no serials. Serial 4 is the one pet of tid 2, so row 2 must get it
    // before the row for any pet picks; that row then gets serial 2.
    EXPECT_THAT(spent, ElementsAre(IsEmpty(), ElementsAre(4), ElementsAre(2)));
    const auto request = PetHelper::CreateStarEnchantData(1, choice, spent);
    EXPECT_EQ(request->Materials[1]->value->MaterialTid, 2u);
    EXPECT_THAT(request->Materials[1]->value->Gsns, ElementsAre(4));

    NetData::SubtractItemData(50, 1);
    EXPECT_FALSE(PetHelper::CheckCanEvolution(1));
    EXPECT_EQ(PetHelper::PreCheckCanEvolution(), 0u);
}

TEST_F(CreatureRules, NeverSpendWhatIsInUse) {
    const auto* target = Pet(1, 1);
    NetData::AddItemData(50, 2, false);
    Pet(2, 1)->IsLock = true;
    Pet(3, 1, 1, 4);
    auto worn = protocol::New<NetData::PetPresetData>();
    worn->Gsn = 4;
    Pet(4, 1);
    NetData::AddPetPreset(worn);
    Pet(5, 1);
    NetData::AddSoulPreset(NetData::eSoulSlotType::SoulSlotType_Pet, 0, 1, 5);
    EXPECT_THAT(PetHelper::GetEvolutionAbleMatInfosWithTotalInventoryItem(target), IsEmpty());
    // Pet 1 isn't in use and fits row 4, but it is the target and so isn't listed.
    EXPECT_THAT(PetHelper::GetCanAutoMatItemList(4, 1, NetData::GetPetDatas()), IsEmpty());
    Pet(6, 1);
    Pet(7, 1, 2);
    // Pet 6 alone counts: pet 7 has star grade 2, and row 4 asks for 1.
    EXPECT_EQ(PetHelper::GetCanAutoMatItemList(4, 1, NetData::GetPetDatas()).size(), 1u);
}

TEST_F(CreatureRules, RaisePotentialsUpToTheirCaps) {
    auto* pet = Pet(1, 1, 1, 19);
    EXPECT_TRUE(PetHelper::CanPotentialEnchant(1, 10, false));
    EXPECT_FALSE(PetHelper::CanPotentialEnchant(1, 10, true));
    NetData::AddItemData(51, 300, false);
    EXPECT_TRUE(PetHelper::CanPotentialEnchant(1, 10, true));
    // Each point costs 30 of item 51 by row 5, so 300 pay for 10, while 11 would take 330.
    EXPECT_FALSE(PetHelper::CanPotentialEnchant(1, 11, true));
    EXPECT_FALSE(PetHelper::CanLimitBreak(1)) << "no stat is full";
    pet->PotentialValues[0]->value = 20;
    EXPECT_FALSE(PetHelper::CanPotentialEnchant(1, 1, false));
    EXPECT_TRUE(PetHelper::CanLimitBreak(1));
    pet->LimitBreakLevel = 1;
    EXPECT_FALSE(PetHelper::CanLimitBreakCondition(1)) << "the last step";
    // The cap is now 40, so the same 20 leaves room again.
    EXPECT_TRUE(PetHelper::CanPotentialEnchant(1, 1, false));
}

TEST_F(CreatureRules, OpenSoulSlots) {
    tables.Set("Pet_SoulTable", R"([{"TID": 1, "SlotOpenConditionType": "1", "SlotOpenConditionValue": "0"},
                               {"TID": 2, "SlotOpenConditionType": "1", "SlotOpenConditionValue": "10"},
                               {"TID": 3, "SlotOpenConditionType": "101", "SlotOpenConditionValue": "0"},
                               {"TID": 4, "SlotOpenConditionType": "1;2", "SlotOpenConditionValue": "0"}])");
    const auto opens = [](uint32_t slot) {
        return SoulSlots::CheckSoulSlotOpenConditions(NetData::eSoulSlotType::SoulSlotType_Pet, slot);
    };
    EXPECT_TRUE(opens(1));
    // Slot 2 wants 10 where the player has nothing, slot 4 names two conditions but one value, and
    // slot 9 has no row.
    for (uint32_t slot : {2, 3, 4, 9}) EXPECT_FALSE(opens(slot)) << slot;
    NetData::AddSoulSlotInfo(NetData::eSoulSlotType::SoulSlotType_Pet, 1, 0);
    EXPECT_FALSE(opens(1)) << "it is open";
}

TEST_F(CreatureRules, ShowTheUsedAndTheBestCardsFirst) {
    Pet(1, 1);
    Pet(2, 2);
    Pet(3, 1, 2);
    Pet(4, 1, 1, 8);
    Pet(5, 1);
    auto worn = protocol::New<NetData::PetPresetData>();
    worn->Gsn = 5;
    NetData::AddPetPreset(worn);
    std::vector<PortraitCardData> cards;
    for (uint64_t gsn : {1, 2, 3, 4, 5}) cards.push_back({PortraitCardType::Pet, gsn});
    cards.push_back({PortraitCardType::Pet, 0, 1, 3});
    std::vector<uint64_t> order;
    for (const auto& card : PortraitCards::GetSortedCardDataList(cards)) order.push_back(card.gsn);
    // The worn pet leads, then star grades 3, 2 and 1. Pet 4 has 18 * 1.25, cut to 22, and 3 more,
    // which makes 12.5 and with the skill 112, ahead of 107 for pets 1 and 2. These tie, and kind
    // 1 goes before kind 2 although pet 2 has the lower SortNum.
    EXPECT_THAT(order, ElementsAre(5, 0, 3, 4, 1, 2));
}

TEST(Stars, ComeInTiersOfFive) {
    // 7 is the second star of the second tier and 10 its last; 11 opens the next.
    EXPECT_EQ(PortraitCards::StarCount(7), 2);
    EXPECT_EQ(PortraitCards::StarCount(10), 5);
    EXPECT_EQ(PortraitCards::StarTier(10), 1);
    EXPECT_EQ(PortraitCards::StarTier(11), 2);
}
