/*
 * Checks the totals of StatsOf by differences: a test takes a reading, changes the character's
 * record and compares the next reading with the first. StatsTest does so on a few rows written
 * here, so that a gain can come from one place only. ClassStatsTest loads the packed content
 * instead and holds the promises of the class window against the totals for each class. No server
 * or client runs for either.
 */
#include "practice/game/Stats.h"

#include <gtest/gtest.h>

#include "gamedata/loading/Loading.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/table/Table.h"
#include "gamedata/table/TestTables.h"
#include "practice/content/LoadTables.h"
#include "practice/content/TestContent.h"
#include "rules/units/BaseStats.h"

namespace {

using enum projectvosk_enum::eActorTotalStat;
using projectvosk_enum::eEquipSlotType;

// A knight with a bag in which every number tells where it came from.
struct StatsTest : testing::Test {
    StatsTest() {
        // The rows are linked by their numbers. Item 11 belongs to power group 1, whose power 1
        // names stat option 1, and that adds 7 to the least weapon attack. Values differ from one
        // source to the next, so that a wrong sum shows which of them went missing or counted
        // twice.
        tables.Set("Character", R"([{"TID": 1, "STR": 10, "CON": 10}])")
            .Set("Level", R"([{"TID": 1, "Level": 1}])")
            .Set("Item_Info", R"([{"TID": 11, "ItemCategory": 4}, {"TID": 12, "ItemCategory": 4, "ItemGroup": 5},
                {"TID": 21, "ItemCategory": 7}, {"TID": 31, "ItemCategory": 5, "ItemGrade": 2}])")
            .Set("Item_Equip", R"([{"TID": 11, "PowerGroup": 1, "SetEquipInfo": 1, "AttackKind": 1},
                {"TID": 12, "PowerGroup": 1, "SetEquipInfo": 1}])")
            .Set("Item_EquipPower", R"([{"TID": 1, "PowerGroup": 1, "PowerRange": "1;9", "MinPowerOpt": 1}])")
            .Set("Common_StatOption",
                 R"([{"TID": 1, "WeaponAttackMin": 7}, {"TID": 2, "StatType1": 65, "StatType1Value": 100}])")
            .Set("Item_EquipSet", R"([
                {"TID": 1, "SetGroup": 1, "SetConditonCount": 2, "SetConditonItemGroup": "11;5;6", "SetOptionStatType": "34", "SetOptionStatValue": "10"},
                {"TID": 2, "SetGroup": 1, "SetConditonCount": 3, "SetOptionStatType": "34", "SetOptionStatValue": "1000"}])")
            .Set("Item_MagicEnchantGroup", R"([{"TID": 3, "StatType": 34, "StatValue": 200}])")
            .Set("Item_AttributeInfo",
                 R"([{"TID": 1, "AttributeType": 1, "AttributeEnchantGrade": 2, "StatType": 126, "StatValue": 30}])")
            .Set("Item_AccessoryTable", R"([{"TID": 21, "EquipSlotType": 9, "AccessoryMainOption": 2}])")
            .Set("Item_AccessoryEnchantTable",
                 R"([{"TID": 1, "EquipSlotType": 9, "EnchantGrade": 1, "CompletionGradeEffectRate": 50000}])")
            .Set("Rune_Info", R"([{"TID": 31, "SetID": 4}])")
            .Set(
                "Rune_SetOption",
                R"([{"TID": 1, "SetID": 4, "SetGroup": 7, "SetConditionGrade": 2, "SetConditionCount": 2, "StatType": 66, "StatValue": 25}])");
        character.state.CharInfo.Ensure().CharacterTid = 1;
    }
    template <class Record>
    Record& Wear(std::vector<protocol::Shared<Record>>& records, uint32_t tid) {
        // The new record goes into its own list and, under the same Gsn, into the equipment of the
        // preset, which is how the two are matched. Counting up before use starts at 1 and gives
        // no two records the same Gsn. The record is returned so that a test can go on improving
        // it.
        Record& record = protocol::Add(records);
        record.Tid = tid;
        record.Gsn = protocol::Add(character.state.Preset.Ensure().Equips).Gsn = ++last;
        return record;
    }
    // Reckons all totals anew, so a change to a record shows in the next reading without a step in
    // between. A stat that StatsOf doesn't list makes at() throw.
    int32_t Now(projectvosk_enum::eActorTotalStat stat) const { return practice::StatsOf(character).at(stat); }

    gamedata::TestTables tables;
    Character character;
    uint64_t last = 0;
};

TEST_F(StatsTest, GearCountsWithAllThatWasMadeOfIt) {
    auto& equipment = character.state.EquipmentInfos;
    // Readings of the bare character, from which the gains below are measured.
    const int32_t defence = Now(TotalPhysicalDefense), attack = Now(TotalMeleeMinAttack);
    auto& sword = Wear(equipment, 11);
    sword.PowerId = 1;
    EXPECT_EQ(Now(TotalMeleeMinAttack), attack + 7);
    // Points to row 3 of the magic enchant groups, which adds 200.
    sword.MagicOpitonId2 = 3;
    EXPECT_EQ(Now(TotalPhysicalDefense), defence + 200);
    Wear(equipment, 12);
    // The 200 from before and 10 for two pieces. The row for three pieces would add 1000 and has
    // to stay out.
    EXPECT_EQ(Now(TotalPhysicalDefense), defence + 210) << "two pieces of a set";
    // Read again after the second piece, so that only the attribute lies between this and the next
    // reading.
    const int32_t cold = Now(TotalMeleeMinAttack);
    // Type and grade together pick the row worth 30. It reaches the melee attack as the strongest
    // element.
    sword.AttributeType = projectvosk_enum::eAttributeType(1);
    sword.AttributeEnchantGrade = 2;
    EXPECT_EQ(Now(TotalMeleeMinAttack), cold + 30) << "it burns";
}

TEST_F(StatsTest, SlotsRaiseAccessoriesAndRunesOfAGradeBelongTogether) {
    const int32_t health = Now(TotalMaxHealthPoint), mana = Now(TotalMaxManaPoint);
    auto& slot = protocol::Add(character.state.listAccessorySlotInfo);
    slot.SlotType = eEquipSlotType::EquipSlotType_Necklace;
    // The necklace's main option is worth 100. Completion grade 5 at a rate of 50000 adds a
    // quarter, hence 125.
    slot.EnchantGrade = 1;
    slot.CompletionGrade = 5;
    Wear(character.state.listAccessoryInfo, 21);
    EXPECT_EQ(Now(TotalMaxHealthPoint), health + 125);
    Wear(character.state.listRuneInfo, 31);
    // One rune alone gives nothing, as its set asks for two of grade 2. The second may be the same
    // rune again.
    EXPECT_EQ(Now(TotalMaxManaPoint), mana);
    Wear(character.state.listRuneInfo, 31);
    EXPECT_EQ(Now(TotalMaxManaPoint), mana + 25);
}

// What the window of a class says that points do, they do.
TEST(ClassStatsTest, PointsGiveWhatIsPromised) {
    LoadTables(PackedContent());
    for (const CharacterTable* row : gamedata::All<CharacterTable>())
        for (int stat = 0; stat < 4; ++stat) {
            // A fresh character for each class and stat, so that no points are left over from the
            // round before.
            Character character;
            auto& info = character.state.CharInfo.Ensure();
            info.CharacterTid = row->TID;
            const auto before = practice::StatsOf(character);
            // The totals divide by 2 or 4, and a multiple of 4 gains the same whatever the base
            // is: from 10 to 22, a quarter goes from 2 to 5, which is 3.
            constexpr int32_t kMore = 12;  // divisible, so that nothing is rounded away
            (stat == 0 ? info.StrStat : stat == 1 ? info.DexStat : stat == 2 ? info.IntStat : info.ConStat) = kMore;
            const auto after = practice::StatsOf(character);
            // The index of the stat has to mean the same here as in the choice above: strength,
            // dexterity, intellect, constitution.
            for (const auto& [type, gain] : BaseStats::EffectsOf(uint32_t(row->ClassType), stat, kMore)) {
                const auto which = projectvosk_enum::eActorTotalStat(type);
                EXPECT_EQ(after.at(which) - before.at(which), gain)
                    << row->TID << ": " << BaseStats::NameOf(row->ClassType, stat) << " for " << type;
            }
        }
    // The tables are shared by the whole process, so they are dropped for the tests that follow.
    GameCoreGroupLowData::Drop();
}

}  // namespace
