/*
 * Checks the skill window's rows and the skill badges against a few small tables. The fixture
 * fills the tables and makes the player a character of the first class; the tests then teach
 * skills, hand out weapons and items, and look at what is listed. Most comparisons use a row's TID
 * instead of its SkillID, since that also tells which level or variant was chosen. The player's
 * data is global, so each test has to leave it empty.
 */
#include "features/skills/SkillList.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/character/Buffs.h"
#include "client/model/character/CharInfo.h"
#include "client/model/character/Skills.h"
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/model/presets/Presets.h"
#include "client/reddot/ReddotMgr.h"
#include "client/requests/Ports.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "rules/skills/SkillEnchant.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The first three are class types and serve as tabs too; together they make 97, the
// UseConditionClass of most rows below. The last two are Tids of weapons.
constexpr uint32_t kFirst = 1, kKnight = 32, kLord = 64, kSword = 11, kBow = 12;
constexpr auto kBadges = eReddotContentsType::Skill;
// Outlives the fixture, so the constructor empties it for each test.
Buffs buffs;

// Strike (10) has three levels and needs a sword, Song (20) is told of only to who knows it, Shift (30) is another
// while ability 900 works, Guard (40) belongs to the first of the second classes.
struct SkillListTest : testing::Test {
    SkillListTest() {
        // Sword 11 is of kind 101, which Strike needs, and bow 12 of kind 105. The one step of
        // enhancement leads on from Strike's first level and takes 3 items of group 500 and 100 of
        // item 2.
        tables
            .Set("Character", R"([{"TID": 1, "ClassGroup": 1, "ClassGrade": 1, "ClassType": 1},
                {"TID": 2, "ClassGroup": 1, "ClassGrade": 2, "ClassType": 32},
                {"TID": 3, "ClassGroup": 1, "ClassGrade": 2, "ClassType": 64}])")
            .Set("Skill_Info", R"([
                {"TID": 10, "SkillID": 10, "SkillLevel": 1, "SkillKind": 1, "SkillListTab": 1, "SkillListView": 1,
                 "UseConditionClass": 97, "NeedEquipItemKind": "101", "SkillListSort": 2, "CoolTime": 95000},
                {"TID": 11, "SkillID": 10, "SkillLevel": 2, "SkillKind": 1, "SkillListTab": 1, "SkillListView": 1,
                 "UseConditionClass": 97, "NeedEquipItemKind": "101", "SkillListSort": 2},
                {"TID": 12, "SkillID": 10, "SkillLevel": 3, "SkillKind": 1, "SkillListTab": 1, "SkillListView": 1,
                 "UseConditionClass": 97, "NeedEquipItemKind": "101", "SkillListSort": 2},
                {"TID": 20, "SkillID": 20, "SkillLevel": 1, "SkillKind": 1, "SkillListTab": 1, "SkillListView": 2,
                 "UseConditionClass": 97, "NeedEquipItemKind": "0", "SkillListSort": 3},
                {"TID": 30, "SkillID": 30, "SkillLevel": 1, "SkillKind": 1, "SkillListTab": 1, "SkillListView": 1,
                 "UseConditionClass": 97, "NeedEquipItemKind": "0", "SkillListSort": 1, "ActivityCondition": "1"},
                {"TID": 31, "SkillID": 30, "SkillLevel": 1, "SkillKind": 1, "SkillListTab": 1, "SkillListView": 1,
                 "UseConditionClass": 97, "NeedEquipItemKind": "0", "SkillListSort": 1, "ActivityCondition": "2"},
                {"TID": 40, "SkillID": 40, "SkillLevel": 1, "SkillKind": 1, "SkillListTab": 2, "SkillListView": 1,
                 "UseConditionClass": 32, "NeedEquipItemKind": "0"}])")
            .Set("Skill_ActiveCondition", R"([{"TID": 1, "ActiveConditionType": 1, "ActiveConditionValue": "900"},
                {"TID": 2, "ActiveConditionType": 2, "ActiveConditionValue": "900"}])")
            .Set("Skill_Enchant", R"([{"TID": 1, "SkillID": 10, "SkillLevel": 1, "SkillMaxLevel": 3,
                 "EnchantItemID": 500, "EnchantItemCount": 3, "EnchantCostItemID": 2, "EnchantCostItemCount": 100}])")
            .Set("Item_Info", R"([{"TID": 2}, {"TID": 11, "ItemCategory": 4, "ItemKind": 101, "UseClass": 97},
                {"TID": 12, "ItemCategory": 4, "ItemKind": 105, "UseClass": 97},
                {"TID": 501, "ItemGroup": 500}, {"TID": 502, "ItemGroup": 500}])")
            .Set("Item_Equip", R"([{"TID": 11, "EquipSlotType": 1}, {"TID": 12, "EquipSlotType": 1}])");
        NetData::GetCharInfo().CharacterTid = 1;
        buffs.Clear();
        binds.Answer(ports::MainPlayerBuffs, []() -> const Buffs* { return &buffs; });
    }
    // Runs before the members go, so the tables are still there while the player's data is
    // cleared. Without it, skills and items would carry over into the next test.
    ~SkillListTest() override { NetData::DestroyGameObject(); }

    // Takes a SkillID, not the TID of a row, though the record calls it SkillTid.
    static void Learn(uint32_t skill, uint32_t level = 1) {
        auto record = protocol::New<NetData::CharacterSkillData>();
        record->SkillTid = skill;
        record->SkillLevel = level;
        NetData::AddSkillInfo(record);
    }
    static void Wear(uint32_t weapon) {
        auto item = protocol::New<NetData::EquipmentData>();
        // The Tid serves as the serial too, which keeps sword and bow apart. The preset below
        // refers to the weapon by this serial.
        item->Gsn = weapon;
        item->Tid = weapon;
        NetData::AddEquipmentInfo(item, false);
        auto entry = protocol::New<NetData::PresetData>();
        entry->Gsn = weapon;
        entry->SlotType = projectvosk_enum::eEquipSlotType::EquipSlotType_Weapon;
        NetData::SetEquipPresets({entry});
    }
    static std::vector<uint32_t> Listed(uint32_t tab, bool isPreview = false) {
        std::vector<uint32_t> tids;
        for (const auto& skill : SkillList::Of(SkillList::Group::Of(1), tab, isPreview).skills)
            tids.push_back(skill.row->TID);
        return tids;
    }

    platform::TestWorld world;
    gamedata::TestTables tables;
    platform::TestBinds binds;
};

}  // namespace

TEST_F(SkillListTest, OwnSkillsStandFirstWithTheirLevel) {
    // Shift sorts before Strike (1 before 2). Song is missing because it isn't known yet, and row
    // 31 because ability 900 doesn't work.
    EXPECT_THAT(Listed(kFirst), ElementsAre(30, 10));
    Learn(10, 3);
    Learn(20);
    // Row 12 is Strike at level 3. Both known skills come before Shift, though its sort number is
    // the lowest.
    EXPECT_THAT(Listed(kFirst), ElementsAre(12, 20, 30));
    // With nothing counted as owned, the sort numbers 1, 2, 3 alone decide. Song is still listed,
    // as the player knows it.
    EXPECT_THAT(Listed(kFirst, true), ElementsAre(30, 10, 20)) << "a preview shows what all begin with";
    EXPECT_THAT(Listed(kKnight), ElementsAre(40));
    // Strike, Song and Shift suit this class as well, but they belong to the base tab.
    EXPECT_THAT(Listed(kLord), IsEmpty());
    EXPECT_THAT(Listed(SkillList::kPetSouls), IsEmpty());

    const auto skills = SkillList::Of(SkillList::Group::Of(1), kFirst, false).skills;
    EXPECT_TRUE(skills[0].skillOpen);
    EXPECT_EQ(skills[0].level, 3u);
    EXPECT_FALSE(skills[2].skillOpen);
}

TEST_F(SkillListTest, FollowsTheWeaponAndWhatWorksOnThePlayer) {
    Wear(kSword);
    EXPECT_THAT(Listed(kFirst), ElementsAre(30, 10));
    Wear(kBow);
    // Strike goes because the bow is of the wrong kind; Shift needs no weapon and stays.
    EXPECT_THAT(Listed(kFirst), ElementsAre(30));
    // An empty entry will do: that the ability is there is what counts. Row 31 then takes the
    // place of row 30, both being Shift.
    buffs[900] = std::make_shared<BuffData>();
    EXPECT_THAT(Listed(kFirst), ElementsAre(31));
    EXPECT_THAT(SkillList::Of(SkillList::Group::Of(1), kFirst, false).watched, testing::Contains(900));
}

TEST_F(SkillListTest, BadgesTellWhatIsNewAndWhatCanBeEnhanced) {
    // The count is the new total and isn't added to the old one, which is why 99 below takes one
    // away.
    const auto own = [](uint32_t item, uint64_t count) { NetData::AddItemData(item, count, false); };
    // Has to come before Learn, since new skills reach the badge through their event alone.
    ReddotMgr::StartCachingData();
    Learn(10);
    EXPECT_THAT(ReddotMgr::GetContenstUpdateValueSub(kBadges), ElementsAre(10));
    own(2, 100);
    own(501, 2);
    // The 100 of item 2 are there, but only 2 of the 3 stones.
    EXPECT_THAT(ReddotMgr::GetContenstUpdateValue(kBadges), IsEmpty());
    own(502, 1);  // any stone of the group counts
    // 2 of item 501 and 1 of item 502 make the 3 that are needed.
    EXPECT_THAT(ReddotMgr::GetContenstUpdateValue(kBadges), ElementsAre(10));
    own(2, 99);
    // One short of 100, and the badge goes again.
    EXPECT_THAT(ReddotMgr::GetContenstUpdateValue(kBadges), IsEmpty());
    own(2, 100);
    Learn(10, 3);
    // The price is in the bag once more, so the level alone keeps the badge away: no step leads on
    // from 3.
    EXPECT_THAT(ReddotMgr::GetContenstUpdateValue(kBadges), IsEmpty()) << "the highest level";
    NetData::RemoveSkillInfo(10);
    EXPECT_THAT(ReddotMgr::GetContenstUpdateValueSub(kBadges), IsEmpty());
}

TEST_F(SkillListTest, TheStoneThatIsWantingIsTheOneThatShows) {
    // Asks for the step directly, so Strike needn't be learned.
    const auto missing = [] { return SkillLogic::FirstMissingForEnchant(*SkillLogic::GetEnchantStep(10, 1)); };
    // With an empty bag, 501 stands for the group. One piece of 502 is still too few, but then the
    // item that the player has is named instead.
    EXPECT_EQ(missing()->tid, 501u);
    NetData::AddItemData(502, 1, false);
    EXPECT_EQ(missing()->tid, 502u);
}
