/*
 * Gives a monster several orders and checks after each frame which clip its model plays.
 */
#include "world/actors/MonsterCharacter.h"

#include <gtest/gtest.h>

#include "platform/models/Beast.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"

using namespace platform;

TEST(MonsterCharacter, DoesWhatItWasToldLast) {
    TestWorld world;
    Object* body = Object::Create("body");
    auto& view = *body->Add<ModelView>(MakeBeast({}));
    auto& monster = *body->Add<MonsterCharacter>();
    // Each call moves the world on by one frame, so orders given between two calls meet in the
    // same frame.
    const auto plays = [&] { return world.Frame(), view.Playing()->name; };

    monster.SetAnimationMove(0.5f);
    EXPECT_EQ(plays(), "Walk");
    monster.SetAnimationAttack(1);
    EXPECT_EQ(plays(), "Attack_02");
    monster.SetAnimationAttack(2);
    monster.SetAnimationMove(1);  // before it could strike
    EXPECT_EQ(plays(), "Run");
    // Asked again a frame later, to show that the dropped attack doesn't come after all.
    EXPECT_EQ(plays(), "Run");
    monster.SetAnimationDeath();
    EXPECT_EQ(plays(), "Die");
}
