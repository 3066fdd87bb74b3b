/*
 * Puts a player, a wolf, a knight and a buff list in a given state and asks whether a skill may be
 * used or reserved. The fixture loads small tables and answers the client's ports from these
 * globals, so a test changes a situation by assigning to them and then calls Try, which turns the
 * refusal into a string to compare. The globals, the character data, the cool times and the
 * settings outlive a single test, so the constructor refills what it needs and the destructor
 * clears the rest.
 */
#include "rules/skills/SkillChecks.h"

#include <gtest/gtest.h>

#include <functional>

#include "client/model/character/Buffs.h"
#include "client/model/character/CharInfo.h"
#include "client/requests/Ports.h"
#include "client/settings/SettingDataSet.h"
#include "gamedata/rows/Skill_InfoTable.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "startup/core/GameCoreManager.h"

namespace {

using namespace SkillLogic;

constexpr uint64_t kMe = 1, kWolf = 2, kKnight = 3;
// The answers bound below capture nothing and read these at the moment of the call, so an
// assignment in a test counts from the next check on.
ports::MainPlayer me;
ports::Unit wolf, knight;
Buffs buffs;

// Skill 10 strikes a target, 20 strengthens its user, 30 is 10 while effect 900 works.
struct SkillChecksTest : testing::Test {
    SkillChecksTest() {
        // Ranges and radii are in centimetres: TargetRange 1000 is 10 m, BodyRadius 50 half a
        // metre. UseConditionClass is a mask, so 3 admits classes 1 and 2. TIDs 30 and 31 are two
        // variants of skill 30 with opposite conditions on effect 900.
        tables
            .Set("Skill_Info", R"([
                {"TID": 10, "SkillID": 10, "SkillLevel": 1, "SkillKind": 1, "SkillType": 2, "UseConditionClass": 3,
                 "NeedEquipItemKind": "0", "TargetRange": 1000, "CostMP": 20, "CostHP": 5, "CoolTimeGroup": 10,
                 "QuickSlotAutoUse": 1},
                {"TID": 20, "SkillID": 20, "SkillLevel": 1, "SkillKind": 1, "SkillType": 2, "UseConditionClass": 3,
                 "NeedEquipItemKind": "0", "NeedTargetType": 1, "SkillAttribute": 2, "QuickSlotAutoUse": 1},
                {"TID": 30, "SkillID": 30, "SkillLevel": 1, "SkillType": 2, "UseConditionClass": 3, "NeedEquipItemKind": "101",
                 "ActivityCondition": "1"},
                {"TID": 31, "SkillID": 30, "SkillLevel": 1, "SkillType": 2, "UseConditionClass": 3, "NeedEquipItemKind": "0",
                 "NeedTargetType": 1, "ActivityCondition": "2"},
                {"TID": 40, "SkillID": 40, "SkillLevel": 1, "SkillType": 3, "UseConditionClass": 3}])")
            .Set("Skill_ActiveCondition", R"([{"TID": 1, "ActiveConditionType": 1, "ActiveConditionValue": "900"},
                {"TID": 2, "ActiveConditionType": 2, "ActiveConditionValue": "900"}])")
            .Set("Character", R"([{"TID": 1, "ClassType": 1, "BodyRadius": 50}])")
            .Set("Monster", R"([{"TID": 5, "BodyRadius": 50}])")
            .Set("Config", R"([{"TID": 1301, "ConfigValue_1": "1"}, {"TID": 2000, "ConfigValue_1": "20"}])")
            .Set("Level", R"([{"TID": 1, "Level": 1}])");
        NetData::GetCharInfo().CharacterTid = 1;
        me = {.isUsable = true, .hp = 100, .maxHp = 100, .mp = 100, .maxMp = 100, .actorId = kMe, .target = kWolf};
        // At 9.9 m the wolf is just within the reach of skill 10, which is 9 m and the two body
        // radii, 10 m in all.
        wolf = {.type = eUnitType::Monster, .tid = 5, .position = {9.9f, 0, 0}, .isUsable = true};
        knight = {.type = eUnitType::Player, .level = 30, .isUsable = true};
        buffs.Clear();
        binds.Answer(ports::IsInGameActive, [] { return true; });
        binds.Answer(ports::GetMainPlayer, [] { return me; });
        binds.Answer(ports::MainPlayerBuffs, []() -> const Buffs* { return &buffs; });
        // Ids other than the wolf's and the knight's, the player's own included, get an empty
        // unit.
        binds.Answer(ports::GetUnit, [](uint64_t actor) {
            return actor == kWolf ? wolf : actor == kKnight ? knight : ports::Unit();
        });
    }
    ~SkillChecksTest() override {
        NetData::DestroyGameObject();
        GameCoreManager::instance()->ClearCoolTime();
        // The automatic use test changes the panel's settings in place; copying the user's data
        // over them keeps that from the next test.
        SettingDataSet::GetSettingPanelData() = SettingDataSet::GetUserData();
    }

    // "" when it may be used; otherwise the text's key, "silent" without one.
    std::string Try(uint32_t skill, bool isAutoUse = false) {
        // The call also writes the chosen actor to target, which the tests read afterwards.
        const Refusal refusal = TryUseSkill(skill, target, isAutoUse, false);
        return !refusal.IsRefused() ? "" : *refusal.textKey ? refusal.textKey : "silent";
    }

    // Members are destroyed in reverse order, so the world outlasts the tables and binds, and all
    // of them are still there while the destructor's body runs.
    platform::TestWorld world;
    gamedata::TestTables tables;
    platform::TestBinds binds;
    uint64_t target = 0;
};

TEST_F(SkillChecksTest, SaysWhatIsInTheWay) {
    // Costs are tested on both sides of the limit: skill 10 takes 5 health and 20 mana, so exactly
    // 5 and 20 are enough, while 4 or 19 is refused.
    const struct {
        const char* refusal;
        std::function<void()> change;
    } cases[] = {
        {"", [] {}},
        {"silent", [] { me.isUsable = false; }},
        {"CommonUI_0951", [] { NetData::GetCharInfo().CharacterTid = 2; }},
        {"", [] { me.hp = 5, me.mp = 20; }},
        {"CommonUI_0952", [] { me.hp = 4; }},
        {"CommonUI_0953", [] { me.mp = 19; }},
        {"silent", [] { GameCoreManager::instance()->AddCoolTimeByAddMilliSeconds(10, 1000); }},
        {"silent", [] { me.target = kMe; }},
        {"silent", [] { wolf.isUsable = false; }},
        {"PVP_SMG_0001", [] { me.target = kKnight; }},
        {"CommonUI_0958", [] { wolf.position.x = 10.1f; }},  // 0.9 of 10 m, and half a metre for each body
    };
    // Character 2 has class 4, which shares no bit with the mask 3 of skill 10, hence the refusal
    // 0951.
    tables.Set("Character", R"([{"TID": 1, "ClassType": 1, "BodyRadius": 50}, {"TID": 2, "ClassType": 4}])");
    for (const auto& [refusal, change] : cases) {
        // Each case starts from the same usable state, so that its refusal comes from its own
        // change and not from one before it.
        me = {.isUsable = true, .hp = 100, .maxHp = 100, .mp = 100, .maxMp = 100, .actorId = kMe, .target = kWolf};
        wolf = {.type = eUnitType::Monster, .tid = 5, .position = {9.9f, 0, 0}, .isUsable = true};
        NetData::GetCharInfo().CharacterTid = 1;
        GameCoreManager::instance()->ClearCoolTime();
        change();
        EXPECT_EQ(Try(10), refusal) << &change - &cases[0].change;
    }
}

TEST_F(SkillChecksTest, ChoosesTheTargetAndTheVariant) {
    EXPECT_EQ(Try(10), "");
    EXPECT_EQ(target, kWolf);
    EXPECT_EQ(Try(20), "");
    EXPECT_EQ(target, kMe);
    EXPECT_EQ(Try(40), "silent");

    // Without effect 900 row 30 holds, and it asks for weapon kind 101 while none is worn. With
    // the effect its condition fails and row 31 takes over, which asks for no weapon and aims at
    // the user.
    EXPECT_EQ(Try(30), "CommonUI_0956");
    buffs.Set(900, std::make_shared<BuffData>());
    EXPECT_EQ(Try(30), "");
    EXPECT_EQ(GetActiveSkillInfoBySkillIDNLevel(30, 1)->TID, 31u);
}

TEST_F(SkillChecksTest, AutomaticUseOnlyFightsOnAndSavesMana) {
    EXPECT_EQ(Try(10, true), "silent") << "not in a fight";
    me.state = eUnitState::Attack;
    EXPECT_EQ(Try(10, true), "");
    auto& wishes = SettingDataSet::GetSettingPanelData().controlData;
    wishes.isMPControlOn = true;
    wishes.mpAutoRecoveryValue = 0.5f;
    // 50 of 100 mana is exactly the half set above, and that is already refused to automatic use.
    me.mp = 50;
    EXPECT_EQ(Try(10, true), "silent");
    EXPECT_EQ(Try(10), "") << "by hand";
    EXPECT_EQ(Try(20, true), "silent");
    // Skill 20 has SkillAttribute 2, which makes it a buff; this setting lets it through although
    // the mana is still at the limit.
    wishes.isMustBuff = true;
    EXPECT_EQ(Try(20, true), "");
}

TEST_F(SkillChecksTest, MayBeReservedUntilItIsPossible) {
    // A missing target doesn't stop a reservation, though a use would need one.
    me.target = 0;
    EXPECT_FALSE(TryRegistSkill(10).IsRefused());
    me.isInTown = true;
    EXPECT_STREQ(TryRegistSkill(10).textKey, "QuickSlotReservation_0002");
    // The player is still in town here, so this also fixes the order: the lack of mana is told
    // before the town.
    me.mp = 0;
    EXPECT_STREQ(TryRegistSkill(10).textKey, "QuickSlotReservation_0001");
    EXPECT_TRUE(TryRegistSkill(40).IsRefused());
}

}  // namespace
