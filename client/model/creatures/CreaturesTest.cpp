/*
 * Checks the creature models together: grade lists and their events, card collections, dirty
 * grades, the stats lent as souls, and soul slots with their presets. Each test fills small tables
 * where it needs them, feeds records through the NetData functions and reads the result back
 * through others. The model is global, so the fixture empties it after each test.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/Heard.h"
#include "client/model/Model.h"
#include "client/model/creatures/CardLists.h"
#include "client/model/creatures/Potentials.h"
#include "client/model/creatures/Souls.h"
#include "client/reddot/BadgeEvents.h"
#include "gamedata/table/TestTables.h"

using enum projectvosk_enum::eSoulSlotType;
using testing::ElementsAre;

namespace {

struct CreaturesTest : testing::Test {
    gamedata::TestTables tables;
    Heard heard;
    // Without this, creatures of one test would still be owned in the next, and the tests reuse
    // the same serials.
    ~CreaturesTest() { NetData::DestroyGameObject(); }

    // Makes a new record on each call, so adding serial 1 again passes a different object, not the
    // one held.
    static protocol::Shared<NetData::PetData> Pet(uint64_t gsn, uint32_t tid, uint32_t grade) {
        auto pet = protocol::New<NetData::PetData>();
        pet->Gsn = gsn;
        pet->Tid = tid;
        pet->Grade = grade;
        return pet;
    }
    static auto Polymorph(uint64_t gsn, uint32_t grade) {
        auto polymorph = protocol::New<NetData::PolymorphData>();
        polymorph->Gsn = gsn;
        polymorph->Grade = grade;
        return polymorph;
    }
};

}  // namespace

TEST_F(CreaturesTest, StandInTheirGradeAndLeaveItWhenTheyEvolve) {
    heard.Event(events::PetUpdateByRedDot).Event(events::PetUpdate);
    NetData::AddPetInfo(Pet(1, 10, 3), false);
    NetData::AddPetInfo(Pet(2, 10, 3), true);
    // Same serial, higher grade: grade 3 keeps only pet 2, and grade 4 gets pet 1.
    NetData::AddPetInfo(Pet(1, 10, 4), false);
    EXPECT_EQ(NetData::GetPetDataDicByStarGrade(3).size(), 1u);
    EXPECT_EQ(NetData::GetPetDataDicByStarGrade(4)[0].Get(), NetData::GetPetData(1));
    EXPECT_EQ(NetData::GetPetDataByTid(10)->Gsn, 1u);
    NetData::DeletePetInfo(1, true);
    // The second delete and the lock after it find no pet 1, so neither adds a line to what was
    // heard.
    NetData::DeletePetInfo(1, true);
    NetData::SetPetLock(1, true);
    NetData::SetPetLock(2, true);
    EXPECT_TRUE(NetData::GetPetDataDicByStarGrade(4).empty());
    // After the name come the kind of change (0 add, 1 update, 2 delete), the serial and the tid.
    // The silent adds of pet 1 do not appear.
    EXPECT_THAT(heard.Take(), ElementsAre("PetUpdateByRedDot 0 2 10", "PetUpdate 2", "PetUpdateByRedDot 2 1 10",
                                          "PetUpdateByRedDot 1 2 10", "PetUpdate 2"));
}

TEST_F(CreaturesTest, CardsStandForAllThatAreOpen) {
    // TID 2 has no grade, which keeps it out of the polymorph cards only; TID 3 has no OpenFlag
    // and is in neither collection.
    const char* rows = R"([{"TID": 1, "Grade": 2, "OpenFlag": true}, {"TID": 2, "Grade": 0, "OpenFlag": true},
                           {"TID": 3, "Grade": 2}])";
    tables.Set("Polymorph_Info", rows).Set("Pet_Info", rows);
    PolymorphDataCollection polymorphs;
    PetDataCollection pets;
    polymorphs.InitSetCardList();
    pets.InitSetCardList();
    EXPECT_EQ(polymorphs.collection.Count(), 1) << "none without a grade";
    EXPECT_EQ(pets.collection.Count(), 2);
    EXPECT_EQ(pets.GetCollectionData(1)->grade, 2);
}

TEST_F(CreaturesTest, EveryGradeThatChangedIsToldOnce) {
    NetData::AddPolymorphInfo(Polymorph(1, 3), false);
    EXPECT_TRUE(NetData::IsDirtyGrade(3));
    EXPECT_FALSE(NetData::IsDirtyGrade(3));
    NetData::AddPolymorphInfo(Polymorph(1, 4), false);
    EXPECT_TRUE(NetData::IsDirtyGrade(3)) << "it left this one";
    EXPECT_TRUE(NetData::IsDirtyGrade(4));
    NetData::DeletePolymorphInfo(1, false);
    EXPECT_TRUE(NetData::IsDirtyGrade(4));
}

TEST_F(CreaturesTest, LendStatsFromTheirGradeAndPotentials) {
    tables.Set("Pet_Info", R"([{"TID": 10, "StarGradeGroup": 5}])");
    tables.Set("Pet_StarGradeTable", R"([{"TID": 1, "Group": 5, "StarGrade": 3, "BaseAttributeStat": 100,
        "AttributeApplyBonusRate": 1500, "AttributeApplyBonusPlus": 7, "BaseMoraleStat": 50}])");
    auto pet = Pet(1, 10, 3);
    EXPECT_FALSE(NetData::isEnchanted(*pet));
    // A rate of 1500 is 15 percent: 100 * 1.15 = 115, and the flat 7 comes on top.
    EXPECT_EQ(NetData::GetSoulEffect(*pet)[0].baseValue, 122);  // 115 + 7
    auto& potential = protocol::Add(pet->PotentialValues);
    potential.Type = NetData::ePetPotentialType::PetPotential_Morale;
    potential.value = 9;
    EXPECT_TRUE(NetData::isEnchanted(*pet));
    EXPECT_EQ(NetData::GetSoulEffect(*pet)[3].statType, 623u);
    // Morale has base 50 plus potential 9 and no bonus, so 59; the stats without columns in the
    // row add 0.
    EXPECT_EQ(NetData::totalPotential(*pet), 122u + 59u);
    // The table has a row for star grade 3 only, so at 4 no stats are left.
    pet->Grade = 4;
    EXPECT_TRUE(NetData::GetSoulEffect(*pet).empty());
    EXPECT_EQ(NetData::totalPotential(*pet), 0u);
}

TEST_F(CreaturesTest, SoulsAreFoundInOpenSlotsByWhatIsOwned) {
    tables.Set("Pet_SoulTable", R"([{"TID": 9, "SoulSlotOpen": 1}, {"TID": 10, "SoulSlotOpen": 0}])");
    NetData::AddPetInfo(Pet(1, 50, 3), false);
    NetData::AddSoulSlotInfo(SoulSlotType_Pet, 9, 1);
    // Slot 10 is closed in the table and is also no main slot, which is why just one main soul is
    // counted below.
    NetData::AddSoulSlotInfo(SoulSlotType_Pet, 10, 2);
    EXPECT_EQ(NetData::GetSoulSlotIndex(SoulSlotType_Pet, 1), 9u);
    EXPECT_EQ(NetData::GetSoulSlotIndex(SoulSlotType_Pet, 2), NetData::kNoSoulSlot);
    EXPECT_EQ(NetData::GetEquipMainSoulInfos().size(), 1u);
    EXPECT_EQ(NetData::GetSameSoulTidUseSlotTidByPet(50), 9u);
    // Slot 9 still names serial 1, but a soul counts only while it is owned.
    NetData::DeletePetInfo(1, false);
    EXPECT_FALSE(NetData::CheckSameSoulTidUseByPet(50));

    NetData::AddSoulPreset(SoulSlotType_Pet, 0, 9, 1);
    // Same preset and slot as the line before, so serial 3 takes the place of serial 1.
    NetData::AddSoulPreset(SoulSlotType_Pet, 0, 9, 3);
    EXPECT_FALSE(NetData::ExistSoulPreset(SoulSlotType_Pet, 1));
    EXPECT_TRUE(NetData::ExistSoulPreset(SoulSlotType_Pet, 3));
    EXPECT_FALSE(NetData::ExistSoulPreset(SoulSlotType_Polymorph, 3));
}
