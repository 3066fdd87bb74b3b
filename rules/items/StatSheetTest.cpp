/*
 * Checks stat sheets, stat ranges and combat power against one small set of tables that can be
 * recounted by hand. The fixture fills the tables before each test, and its destructor clears the
 * game data afterwards. Some tests pass table ids and grades straight in; those that ask by Gsn
 * first put a record into NetData. The stats of a thing and its combat power rest on the same
 * rows, so a changed number can move results in several tests.
 */
#include "rules/items/StatSheet.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/Model.h"
#include "client/model/items/AccessorySlots.h"
#include "client/model/items/Gear.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "rules/items/CombatPower.h"
#include "rules/items/StatRanges.h"

namespace {

using namespace ItemHelper;
using enum projectvosk_enum::eItemCategory;
using testing::ElementsAre;

// A sword whose power lies in two bands, and whose enchanting has three segments; a crest; a rune; a necklace.
struct StatSheetTest : testing::Test {
    // Ids tie the tables together. Item 1 leads to power group 5, whose bands name rows of
    // Common_StatOption, and to set group 7. Row 7 of Common_StatOption serves both the crest at
    // grade 6 and the necklace, so a change to it moves both tests.
    StatSheetTest() {
        tables.Set("Item_Info", R"([{"TID": 1, "ItemCategory": 4}, {"TID": 2, "ItemCategory": 6},
                {"TID": 3, "ItemCategory": 5}, {"TID": 4, "ItemCategory": 7}])")
            .Set("Item_Equip", R"([{"TID": 1, "PowerGroup": 5, "SetEquipInfo": 7}])")
            .Set("Item_EquipPower", R"([
                {"TID": 1, "PowerGroup": 5, "PowerRange": "10;19", "MinPowerOpt": 1, "AddPowerOpt": 2,
                 "AddEnchantOptApplyMinStep": "1;11;21", "AddEnchantOptOption": "3;4;5"},
                {"TID": 2, "PowerGroup": 5, "PowerRange": "20;39", "MinPowerOpt": 6, "AddPowerOpt": 2}])")
            .Set("Item_EquipPowerSelectRate", R"([{"TID": 1, "Group": 1, "Power": 12}, {"TID": 2, "Group": 1, "Power": 30}])")
            .Set("Common_StatOption", R"([
                {"TID": 1, "WeaponAttackKind": 1, "WeaponAttackMin": 10, "WeaponAttackMax": 14, "MainOptionRange": 1,
                 "StatType1": 28, "StatType1Value": 5, "StatType2": 34, "StatType2Value": 2},
                {"TID": 2, "WeaponAttackKind": 1, "WeaponAttackMin": 1, "WeaponAttackMax": 2, "MainOptionRange": 1,
                 "StatType1": 28, "StatType1Value": 3},
                {"TID": 3, "WeaponAttackKind": 1, "WeaponAttackMin": 1, "WeaponAttackMax": 1},
                {"TID": 4, "WeaponAttackKind": 1, "StatType1": 28, "StatType1Value": 10},
                {"TID": 5, "WeaponAttackKind": 1, "StatType1": 34, "StatType1Value": 100},
                {"TID": 6, "WeaponAttackKind": 1, "WeaponAttackMin": 20, "WeaponAttackMax": 30, "MainOptionRange": 1,
                 "StatType1": 28, "StatType1Value": 50, "StatType2": 40, "StatType2Value": 1},
                {"TID": 7, "MainOptionRange": 10, "StatType1": 34, "StatType1Value": 7}])")
            .Set("CombatPowerPoint", R"([{"TID": 1, "StatType": 6, "StatReferenceValue": 1, "CombatPowerPoint": 2},
                {"TID": 2, "StatType": 7, "StatReferenceValue": 1, "CombatPowerPoint": 1},
                {"TID": 3, "StatType": 28, "StatReferenceValue": 3, "CombatPowerPoint": 1},
                {"TID": 4, "StatType": 34, "StatReferenceValue": 2, "CombatPowerPoint": 3}])")
            .Set("Item_EquipSet", R"([{"TID": 1, "SetGroup": 7, "SetConditonCount": 3, "CombatPowerPoint": 10},
                {"TID": 2, "SetGroup": 7, "SetConditonCount": 0, "CombatPowerPoint": 10},
                {"TID": 3, "SetGroup": 7, "SetConditonCount": 5, "CombatPowerPoint": 20}])")
            .Set("Item_MagicEnchantGroup", R"([{"TID": 9, "StatType": 34, "StatValue": 4}])")
            .Set("Item_CrestTable", R"([{"TID": 2, "CrestEnchantGroup": 1, "CrestSubOptActiveCondition": "3;6;9"}])")
            .Set("Item_CrestEnchantTable", R"([{"TID": 1, "Group": 1, "EnchantGrade": 6, "EquipOption": 7}])")
            .Set("Rune_Info", R"([{"TID": 3, "MaxEnchant": 2, "MainOptionGroup": "1;2", "SetID": 4}])")
            .Set("Rune_MainOptionGroupValue", R"([
                {"TID": 1, "StatType": 34, "BaseValue": 1, "Enchant1Value": 0, "Enchant2Value": 8},
                {"TID": 2, "StatType": 28, "BaseValue": 3, "Enchant1Value": 6}])")
            .Set("Rune_SetOption", R"([{"TID": 1, "SetID": 4, "SetConditionCount": 2, "CombatPowerPoint": 9}])")
            .Set("Item_AccessoryTable", R"([{"TID": 4, "EquipSlotType": 9, "AccessoryMainOption": 7}])")
            .Set("Item_AccessoryEnchantTable", R"([
                {"TID": 1, "EquipSlotType": 9, "EnchantGrade": 0, "CompletionGradeEffectRate": 50000},
                {"TID": 2, "EquipSlotType": 9, "EnchantGrade": 1, "CompletionGradeEffectRate": 50000}])");
    }
    // Runs before the members go, so world and tables still exist while the game data is torn
    // down. Without it, records that one test added could reach the next.
    ~StatSheetTest() override { NetData::DestroyGameObject(); }

    platform::TestWorld world;
    gamedata::TestTables tables;
};

// Writes a sheet as one line, attack first and then the stats in list order, so the cases below
// also fix that order and the main flags.
std::string Text(const std::optional<EquipmentStats>& stats) {
    if (!stats) return "none";
    std::string text = std::to_string(stats->weaponAttackMin) + "-" + std::to_string(stats->weaponAttackMax);
    for (const EquipStatPair& stat : stats->statPairList)
        text += (stat.isMainOption ? " main " : " ") + std::to_string(stat.statType) + ":" + std::to_string(stat.statValue);
    return text;
}

// Power 15 is row 1 once and row 2 five times: attack 10 + 5 to 14 + 10, stat 28 at 5 + 15. Grade
// 25 is row 3 ten times, row 4 ten times and row 5 five times, so stat 34 becomes 2 + 500 and the
// sub option 28 becomes 100. Power 40 lies above both bands.
TEST_F(StatSheetTest, EquipmentIsTheSumOfItsPowerAndGrade) {
    const struct {
        uint32_t grade, power;
        const char* stats;
    } cases[] = {
        {0, 10, "10-14 main 28:5 34:2"},
        {0, 15, "15-24 main 28:20 34:2"},
        {0, 9, "10-14 main 28:5 34:2"},  // in the gap below the first band
        {0, 20, "20-30 main 28:50 40:1"},
        {0, 40, "none"},
        {0, 0, "none"},
        {5, 10, "15-19 main 28:5 34:2"},
        {11, 10, "20-24 main 28:5 34:2 28:10"},  // main and sub options stay apart
        {25, 10, "20-24 main 28:5 34:502 28:100"},
    };
    for (const auto& [grade, power, stats] : cases)
        EXPECT_EQ(Text(GetEquipmentEquipOption(1, grade, power)), stats) << grade << ' ' << power;
    // Without a power given, the least of the group counts, here 10.
    EXPECT_EQ(Text(GetEquipmentEquipOptionByTableItem(1, 0)), "10-14 main 28:5 34:2");
}

TEST_F(StatSheetTest, AnOfferShowsBetweenWhatItsStatsCanLie) {
    // Select group 1 holds the powers 12 and 30, which lie in different bands.
    const auto over = GetTooltipEquipmentStatsByPowerSelectGroup(1, 1, 0);
    ASSERT_TRUE(over);
    EXPECT_EQ(over->weaponAttackMinPower_Max, 14u);
    EXPECT_EQ(over->weaponAttackMaxPower_Min, 20u);
    // Stat 28 is 5 + 2*3 = 11 at power 12 and 50 + 10*3 = 80 at power 30. A stat that one end
    // lacks is 0 there, so 34 runs from 2 down to 0: the first number belongs to the lowest power
    // and needn't be the smaller.
    EXPECT_THAT(over->statPairList, ElementsAre(TooltipEquipStatPair{28, 11, 80, true}, TooltipEquipStatPair{34, 2, 0, false},
                                                TooltipEquipStatPair{40, 0, 1, false}));
    // No row has select group 2.
    EXPECT_FALSE(GetTooltipEquipmentStatsByPowerSelectGroup(1, 2, 0));

    const auto first = GetEquipmentEquipOptionByTooltip(1, 11);
    ASSERT_TRUE(first);
    EXPECT_EQ(first->weaponAttackMin, 20u);
    // Power 19 takes row 2 nine times, and grade 11 takes row 3 ten times.
    EXPECT_EQ(first->weaponAttackMax, 14u + 2 * 9 + 10);
    // Power moves the main option from 5 to 5 + 9*3 = 32. The 10 comes from enchanting, which is
    // the same at both ends.
    EXPECT_THAT(first->statPairList, ElementsAre(TooltipEquipStatPair{28, 5, 32, true}, TooltipEquipStatPair{28, 10, 10, false}));
}

// Ratios: damage 2 and 1, accuracy 1/3, defence 3/2. The set's shares are 3 and 4.
TEST_F(StatSheetTest, PowerIsCountedExactly) {
    // A third has no finite decimal form, so three of them stay just below 1 here.
    EXPECT_EQ(CombatPowerHelper::GetCombatPower(28, 3).ToText(), "0.9999999999999999999999999999");
    EXPECT_EQ(CombatPowerHelper::GetCombatPower(34, -1).ToText(), "-1.5");
    // A stat without a row in CombatPowerPoint is worth nothing.
    EXPECT_EQ(CombatPowerHelper::GetCombatPower(9999, 5), 0);

    auto sword = protocol::New<NetData::EquipmentData>();
    sword->Gsn = 11;
    sword->Tid = 1;
    sword->PowerId = 10;
    sword->MagicOpitonId2 = 9;
    sword->MagicOpitonValue2 = 1000;  // the table's value counts
    NetData::AddEquipmentData(sword);
    // 2*10 + 14 + 5/3 + 2*1.5 + 4*1.5 + 3 + 4 = 51.67
    EXPECT_EQ(GetItemCombatPower(ItemCategory_Equip, 11), 51);
    // No equipment has this Gsn.
    EXPECT_EQ(GetItemCombatPower(ItemCategory_Equip, 12), 0);
    const MagicOption magic[] = {{9, 0}};
    EXPECT_EQ(GetItemCombatPower(1, 0, magic, {}, 0, 10).Floor(), 51);
    // Asked by table id, the power keeps its fraction, about 51.67; asked by Gsn above, it comes
    // out whole.
    EXPECT_GT(GetItemCombatPower(1, 0, magic, {}, 0, 10), 51);
}

TEST_F(StatSheetTest, ACrestsOptionsWakeWithItsGrade) {
    auto crest = protocol::New<NetData::CrestInfoData>();
    crest->Gsn = 21;
    crest->Tid = 2;
    crest->EnchantGrade = 6;
    // An empty option and the set option, 9999, stand between the two stats, so the test also
    // settles which of them uses up a wake condition. Stat 34 is third in line and would need
    // grade 9.
    for (const auto& [id, value] : {std::pair(28u, 9u), {0u, 0u}, {9999u, 7u}, {34u, 100u}}) {
        auto& option = protocol::Add(crest->Options);
        option.SubOpitonId = id;
        option.SubOpitonValue = value;
    }
    NetData::AddCrestInfoData(crest);
    std::vector<EquipStatPair> stats;
    GetCrestStatsByGsnNEnchantGradeCheck(stats, 21, false);
    // The 7 is the main option from row 7. The 100 of stat 34 is missing, as it hasn't woken at
    // grade 6.
    EXPECT_THAT(stats, ElementsAre(EquipStatPair{34, 7, true}, EquipStatPair{28, 9, true}));
    // This goes on with the same list and adds sub options alone, woken or not: 7 + 100 = 107 and
    // 9 + 9 = 18.
    GetCrestStatsByGsn(stats, 21, true);
    EXPECT_THAT(stats, ElementsAre(EquipStatPair{34, 107, true}, EquipStatPair{28, 18, true}));
    EXPECT_EQ(GetItemCombatPower(ItemCategory_Crest, 21), 20);  // 10.5, 2.99..9 and the set's shares
    // The 2.99..9 of stat 28 is cut, not rounded.
    EXPECT_EQ(GetCrestActivateSubOptionCombatPower(21), 2);
}

TEST_F(StatSheetTest, RunesAndAccessories) {
    EXPECT_THAT(GetRuneMainStatList(3, 0), ElementsAre(EquipStatPair{34, 1, true}, EquipStatPair{28, 3, true}));
    // At grade 1 the first option's value is 0, so it makes no entry.
    EXPECT_THAT(GetRuneMainStatList(3, 1), ElementsAre(EquipStatPair{28, 6, true}));
    // Grade 3 is above the rune's MaxEnchant of 2.
    EXPECT_TRUE(GetRuneMainStatList(3, 3).empty());
    EXPECT_EQ(GetItemCombatPower(3, 2), 16);  // 8*1.5 and half of 9

    auto necklace = protocol::New<NetData::AccessoryInfoData>();
    necklace->Gsn = 31;
    necklace->Tid = 4;
    NetData::AddAccessoryInfoData(necklace);
    // The main option alone, 7 * 1.5, before any slot raises it.
    EXPECT_EQ(GetAccessoryBaseStatCombatPower(31).ToText(), "10.5");
    // Both slots are of the necklace type and count together: completion 1 at grade 0 and
    // completion 3 at grade 1.
    for (const uint32_t grade : {0u, 1u}) {
        auto slot = protocol::New<NetData::AccessorySlotInfoData>();
        slot->SlotType = projectvosk_enum::eEquipSlotType::EquipSlotType_Necklace;
        slot->EnchantGrade = grade;
        slot->CompletionGrade = 1 + 2 * grade;
        NetData::AddAccessorySlotInfoData(slot);
    }
    EXPECT_FLOAT_EQ(GetMainOptionRisePerValue(projectvosk_enum::eEquipSlotType::EquipSlotType_Necklace), 0.2f);
    // The raised value is cut before it's weighed, so 8 * 1.5 = 12.
    EXPECT_EQ(GetItemCombatPower(ItemCategory_Accessory, 31), 12);  // 7 * 1.2 is cut to 8
}

}  // namespace
