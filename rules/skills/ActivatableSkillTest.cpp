/*
 * Plays a skill's cool-down in a test world and asks for the skill with different mana and request
 * states. The fixture supplies one skill row and a player whose values the tests change between
 * calls.
 */
#include "rules/skills/ActivatableSkill.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "client/model/Model.h"
#include "client/requests/Ports.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"

namespace {

struct ActivatableSkillTest : testing::Test, platform::TestBinds {
    ActivatableSkillTest() {
        // The player is static and shared by the tests, so mana that one of them spent is put back
        // here.
        player.mp = 50;
        tables.Set("Skill_Info", R"([{"TID": 5, "SkillID": 5, "SkillLevel": 1, "SkillType": 2, "NeedTargetType": 1,
                                      "CostMP": 10, "UseConditionClass": 1, "NeedEquipItemKind": "0"}])");
        Answer(ports::GetMainPlayer, [] { return player; });
        Answer(ports::IsInGameActive, [] { return true; });
    }
    ~ActivatableSkillTest() { NetData::DestroyGameObject(); }
    gamedata::TestTables tables;
    platform::TestWorld world;
    static inline ports::MainPlayer player{
        .isUsable = true, .hp = 100, .maxHp = 100, .mp = 50, .maxMp = 50, .actorId = 7};
};

}  // namespace

TEST_F(ActivatableSkillTest, CountsDownAndStartsAnew) {
    ActivatableSkill skill(5, 1);
    std::vector<float> left;
    int ends = 0;
    skill.onInterval = [&](float remaining) { left.push_back(remaining); };
    skill.onEnd = [&] { ++ends; };
    skill.SlotActivate(1);
    EXPECT_FALSE(skill.SlotTryActivate());
    world.Play(0.5, 0.02);
    EXPECT_NEAR(skill.GetRemainTime(), 0.5, 0.05);
    // Equal neighbours pass as well; what matters is that the time left doesn't rise.
    EXPECT_TRUE(std::ranges::is_sorted(left, std::greater()));
    skill.SlotActivate(1);  // the one that runs ends
    EXPECT_EQ(ends, 1);
    world.Play(1.2, 0.02);
    EXPECT_EQ(ends, 2);
    // An exact comparison works because the clamp ends at 0 itself.
    EXPECT_EQ(left.back(), 0);
    EXPECT_TRUE(skill.SlotTryActivate());
    skill.SlotActivate(0);
    EXPECT_EQ(ends, 2) << "nothing ran";
}

TEST_F(ActivatableSkillTest, MayBeAskedForOnceAndForWhatItCosts) {
    ActivatableSkill skill(5, 1);
    EXPECT_TRUE(skill.TryRequest());
    // Target type 1 means the user, so the answer is the player's actorId.
    EXPECT_EQ(skill.TargetOid(), 7u) << "it works on the player";
    player.mp = 9;
    EXPECT_FALSE(skill.TryRequest());
    // Mana covers the cost of 10 again, which leaves the earlier request as the reason for the
    // refusal.
    player.mp = 10;
    skill.SlotRequest();
    EXPECT_FALSE(skill.TryRequest());
    EXPECT_FALSE(ActivatableSkill(6, 1).TryRequest()) << "there is no such skill";
}
