/*
 * Checks the clip names for bare hands, a two-handed hammer and a staff, and the seconds found for
 * them on a model with two clips.
 */
#include "rules/units/WeaponAnimations.h"

#include <gtest/gtest.h>

#include "gamedata/table/TestTables.h"
#include "platform/assets/ModelAsset.h"

TEST(WeaponAnimations, AreNamedByTheWeapon) {
    gamedata::TestTables tables;
    tables.Set("Item_Info", R"([{"TID": 1, "ItemKind": 104}, {"TID": 2, "ItemKind": 107}])");
    auto bare = UIMgr::GetAniName(0), hammer = UIMgr::GetAniName(1), staff = UIMgr::GetAniName(2);
    EXPECT_EQ(bare[eUnitAni::Idle], "Hand_Idle");
    EXPECT_FALSE(bare.contains(eUnitAni::Intro_01));
    EXPECT_EQ(hammer[eUnitAni::Idle], "Hammer_2hand_Idle");
    EXPECT_EQ(hammer[eUnitAni::Walk], "Sword_2hand_Walk");
    EXPECT_EQ(hammer[eUnitAni::None_Idle], "Sword_2hand_None_Idle");
    EXPECT_EQ(staff[eUnitAni::Intro_02], "Intro_Staff_002");

    platform::ModelAsset model;
    // The staff asks for "Staff_Walk", which isn't here, and is expected to get the plain "Walk"
    // of 1 second; the hammer finds its exact "Sword_2hand_Walk" of 2.
    model.clips = {{.name = "Walk", .seconds = 1}, {.name = "Sword_2hand_Walk", .seconds = 2}};
    EXPECT_EQ(UIMgr::GetLegacyAniTime(model, staff), (std::map<eUnitAni, float>{{eUnitAni::Walk, 1}}));
    EXPECT_EQ(UIMgr::GetLegacyAniTime(model, hammer), (std::map<eUnitAni, float>{{eUnitAni::Walk, 2}}));
}
