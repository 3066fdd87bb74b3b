/*
 * Checks how long effects run, where they fly and what ends them, by playing a small world frame
 * by frame. The fixture owns the bundles and their world, and its helpers wait for an object to
 * load or count the frames until an effect has gone. The makers stand in for loadable effects: one
 * plain, one with a length of its own, one with a gauge. The last two tests set up a gauge and a
 * turning sign directly, without the manager.
 */
#include "world/effects/EffectManager.h"

#include <gmock/gmock.h>

#include "platform/scene/Object.h"
#include "startup/content/TestBundles.h"
#include "world/effects/EffectGauge.h"
#include "world/effects/QVLookAtTarget.h"
#include "world/effects/QVObjectDestroyer.h"

using namespace platform;

namespace {

ObjectTemplate::Maker spark{"TestSpark", [](Object*) {}};
// The half second is the length of its own that the manager should prefer to the seconds asked
// for.
ObjectTemplate::Maker flash{"TestFlash", [](Object* root) { root->Add<QVObjectDestroyer>(0.5f); }};
ObjectTemplate::Maker ring{"TestRing", [](Object* root) { Object::Create("Gauge", root); }};

struct EffectManagerTest : testing::Test {
    Object* At(float x) {
        Object* made = Object::Create("place");
        made->SetPosition({x, 0, 0});
        return made;
    }
    // Until it is loaded.
    Object* Begin(int32_t number) {
        // Loading takes some frames. The cap keeps a failed load from hanging the test; the result
        // is then null.
        for (int i = 0; i < 100 && !Object::Find("TestSpark(Clone)"); ++i) bundles.world.Frame();
        EXPECT_TRUE(EffectManager::IsRunning(number));
        return Object::Find("TestSpark(Clone)");
    }
    // Fixed steps until it has gone.
    int Steps(int32_t number) {
        // Counting frames as steps relies on one fixed step in each frame.
        int steps = 0;
        for (; EffectManager::IsRunning(number) && steps < 1000; ++steps) bundles.world.Frame();
        return steps;
    }
    TestBundles bundles;
};

TEST_F(EffectManagerTest, FliesAMetreAStepAndRestsAtEachOfAChain) {
    Object* from = At(0);
    // Loading the spark beforehand keeps loading time out of the step counts below.
    Begin(EffectManager::Spawn_Normal({.name = "TestSpark", .seconds = 0.02}, from));  // from now on one is there
    bundles.world.Play(0.1);
    EXPECT_EQ(EffectManager::Spawn_Targeting({.name = "TestSpark"}, 0, from, At(10)), EffectManager::kNone);
    // Ten metres take ten steps at either speed, since the speed only has to be above zero.
    for (float speed : {1.f, 24.f})
        EXPECT_EQ(Steps(EffectManager::Spawn_Targeting({.name = "TestSpark"}, speed, from, At(10))), 10) << speed;
    // No distance at all still takes the one step in which the end is noticed.
    EXPECT_EQ(Steps(EffectManager::Spawn_Targeting({.name = "TestSpark"}, 1, from, from)), 1);

    int reached = 0, ended = 0;
    // The legs measure 10, 5 and 5 metres. Each is flown and then rested for as long, which makes
    // 20 + 10 + 10 = 40 steps.
    const int32_t chain = EffectManager::Spawn_Chain({.name = "TestSpark"}, 1, from, {At(10), At(15), At(10)}, {},
                                                     {from, [&] { ++reached; }}, {from, [&] { ++ended; }});
    bundles.world.Play(0.3);
    // It has arrived at the first target but is still resting there, and `reached` is told only
    // after the rest.
    EXPECT_EQ(Object::Find("TestSpark(Clone)")->Position().x, 10);
    EXPECT_EQ(reached, 0);
    // About 15 of the 40 steps are gone by now.
    EXPECT_NEAR(Steps(chain), 25, 2);
    // Told for the first two targets; the third is told through `ended`.
    EXPECT_EQ(reached, 2);
    EXPECT_EQ(ended, 1);
}

TEST_F(EffectManagerTest, EndsInTimeOrWithWhatItHangsOn) {
    Object* body = At(0);
    Object* hand = Object::Create("hand", body);
    const int32_t glow = EffectManager::Spawn_Normal({.name = "TestSpark", .seconds = 1}, hand);
    Object* object = Begin(glow);
    EXPECT_EQ(object->Parent(), hand);
    // Shorter than the second already granted, so the end must not move.
    EffectManager::LifeTimeUpdate(glow, 0.2);
    bundles.world.Play(0.6);
    EXPECT_TRUE(EffectManager::IsRunning(glow));
    // The effect hangs on the hand, so this works only if the search climbs from there to the
    // body.
    EffectManager::RemoveEffectsOf(*body);
    EXPECT_FALSE(EffectManager::IsRunning(glow));
    EXPECT_FALSE(object->IsActive());

    // Its next user keeps it, whatever is said of the one before.
    const int32_t next = EffectManager::Spawn_NormalStatic({.name = "TestSpark", .seconds = 1}, {});
    // `glow` is an old number by now. Removing it again must not touch the object, which has
    // passed to `next`.
    EffectManager::RemoveEffect(glow);
    EXPECT_TRUE(object->IsActive());
    EffectManager::ShowEffect(next, false);
    EXPECT_FALSE(object->IsActive());
    const int32_t lost = EffectManager::Spawn_Normal({.name = "TestSpark", .seconds = 100}, hand);
    // The hand goes with the body, and the effect must follow in the next step despite its 100
    // seconds.
    body->DestroyNow();
    bundles.world.Frame();
    EXPECT_FALSE(EffectManager::IsRunning(lost));

    // What has a length of its own keeps to it.
    const int32_t brief = EffectManager::Spawn_NormalStatic({.name = "TestFlash", .seconds = 60}, {});
    for (int i = 0; i < 100 && !Object::Find("TestFlash(Clone)"); ++i) bundles.world.Frame();
    // 0.4 seconds lie within the flash's own 0.5, and 0.2 more go past it, far short of the 60
    // asked for.
    bundles.world.Play(0.4);
    EXPECT_TRUE(EffectManager::IsRunning(brief));
    bundles.world.Play(0.2);
    EXPECT_FALSE(EffectManager::IsRunning(brief));

    // It isn't put away behind the manager's back: its next user would lose it.
    const int32_t longer = EffectManager::Spawn_NormalStatic({.name = "TestFlash"}, {});
    // Two seconds outlast the flash's own half second, so it must still be found after one, even
    // when hidden and shown in between.
    EffectManager::LifeTimeUpdate(longer, 2);
    for (bool on : {false, true}) EffectManager::ShowEffect(longer, on);
    bundles.world.Play(1);
    EXPECT_TRUE(Object::Find("TestFlash(Clone)"));
}

TEST_F(EffectManagerTest, ShowsOneOfAKindEveryThreeSecondsIfItIsLimited) {
    const auto spawn = [](std::string_view name) {
        return EffectManager::Spawn_NormalStatic({name, eEffectLimitType::Limit, 1}, {}) != EffectManager::kNone;
    };
    EXPECT_TRUE(spawn("TestSpark"));
    bundles.world.Play(2, 0.1);
    EXPECT_FALSE(spawn("TestSpark"));
    // The wait is kept for each name, so another one isn't held up.
    EXPECT_TRUE(spawn("TestRing"));
    // 3.1 seconds after the accepted start. Had the refused try at 2 seconds counted, this one
    // would be refused as well.
    bundles.world.Play(1.1, 0.1);
    EXPECT_TRUE(spawn("TestSpark"));
    EXPECT_FALSE(spawn("0"));
}

TEST_F(EffectManagerTest, WarnsUntilTheBlowFalls) {
    Object* sign = Object::Create("sign");
    Object* gauge = Object::Create("Gauge", sign);
    EffectGauge::FillBelow(*sign, 1, 4);
    // The gauge starts at 1 of 4, a quarter. After one more second it is at 2 of 4, and after five
    // more it stays at the full 1 instead of growing past it.
    EXPECT_NEAR(gauge->Local().scale.x, 0.25f, 0.01f);
    bundles.world.Play(1);
    EXPECT_NEAR(gauge->Local().scale.z, 0.5f, 0.01f);
    bundles.world.Play(5);
    EXPECT_EQ(gauge->Local().scale.x, 1);
}

TEST_F(EffectManagerTest, TurnsToTheCamera) {
    Object* sign = At(0);
    auto* facing = sign->Add<QVLookAtTarget>();
    facing->lookAtTarget = At(5);
    facing->lookAtTarget->SetPosition({5, 5, 0});
    // The target stands 5 up as well as 5 across. With this axis barred the sign should stay
    // level, so its forward is (1, 0, 0) and not tilted upwards.
    facing->allowAxis_X = false;
    bundles.world.Frame();
    EXPECT_NEAR(Distance(sign->Rotation() * Vector3::Forward(), {1, 0, 0}), 0, 1e-4);
}

}  // namespace
