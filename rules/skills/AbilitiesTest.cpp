#include "rules/skills/Abilities.h"

#include <gtest/gtest.h>

#include "client/model/character/Buffs.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"

// Gives the main player six effects that differ in group, kind, view bits or end time, and checks
// which of them the counts and the debuff list take in.
TEST(Abilities, EffectsOfOneGroupCountOnce) {
    platform::TestWorld world;
    gamedata::TestTables tables;
    tables.Set("Skill_Ability", R"([
        {"TID": 1, "AbilityGroup": 5, "AbilityKind": 32768, "BuffViewType": 4},
        {"TID": 2, "AbilityGroup": 5, "AbilityKind": 32768, "BuffViewType": 6},
        {"TID": 3, "AbilityGroup": 6, "AbilityKind": 32768, "BuffViewType": 2},
        {"TID": 4, "AbilityGroup": 7, "AbilityKind": 65536, "BuffViewType": 4},
        {"TID": 5, "AbilityGroup": 8, "AbilityKind": 131072, "BuffViewType": 4},
        {"TID": 6, "AbilityGroup": 9, "AbilityKind": 32768, "BuffViewType": 4}])");
    // Static because the lambda that hands it out captures nothing.
    static Buffs buffs;
    for (uint32_t tid = 1; tid <= 6; ++tid) {
        auto buff = std::make_shared<BuffData>();
        buff->m_Skill_AbilityTable = GameCoreGroupLowData::GetSkillAbilityByTid(tid);
        // The sixth differs from a countable buff just in having ended a second ago.
        buff->m_EndDT = ServerTime::Now().AddSeconds(tid == 6 ? -1 : 60);
        buffs.Set(tid, buff);
    }
    const platform::TestBind mine{ports::MainPlayerBuffs, []() -> const Buffs* { return &buffs; }};
    // Effects 1 and 2 share group 5, 3 lacks the bit for the HUD, and 6 is over.
    EXPECT_EQ(SkillTableHelper::BuffSkillCount(), 1);
    EXPECT_EQ(SkillTableHelper::DeBuffSkillCount(), 2);
    // The count for a given unit leaves out kind 131072, which the player's own count includes.
    EXPECT_EQ(SkillTableHelper::DeBuffSkillCount(buffs), 1);
    EXPECT_EQ(SkillTableHelper::GetDebuffList().size(), 2u);
    EXPECT_TRUE(SkillTableHelper::HasBuffData());
    buffs.Clear();
    EXPECT_FALSE(SkillTableHelper::HasBuffData());
}
