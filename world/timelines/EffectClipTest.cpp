/*
 * Plays one-line timelines on a body that stands on a boat, and checks where the effect stands and
 * when it goes. Playing starts a clip and runs frames until the effect's clone turns up; the tests
 * then move boat and body, or let the body strike, and stop the player.
 */
#include <gtest/gtest.h>

#include "platform/assets/ObjectTemplate.h"
#include "platform/models/Figure.h"
#include "platform/models/ModelView.h"
#include "platform/timeline/TimelinePlayer.h"
#include "rules/units/Sockets.h"
#include "startup/content/TestBundles.h"
#include "world/effects/QVLookAtTarget.h"
#include "world/effects/QVObjectDestroyer.h"

using namespace platform;

namespace {

ObjectTemplate::Maker trail{"TestTrail", [](Object*) {}};
ObjectTemplate::Maker cut{"TestCut", [](Object* root) { root->Add<QVObjectDestroyer>(0.5f); }};
// The look-at component makes the clip tether the effect: it follows the unit's place but not its
// turning.
ObjectTemplate::Maker sign{"TestSign", [](Object* root) { root->Add<QVLookAtTarget>(); }};

// A fighter on a boat.
struct EffectClipTest : testing::Test {
    // The effect may take some frames to appear; after a hundred without it the result is null.
    Object* Playing(const std::string& clip, const std::string& effect) {
        player.Play(Timeline::Read(clip));
        for (int i = 0; i < 100 && !Object::Find(effect + "(Clone)"); ++i) bundles.world.Frame();
        return Object::Find(effect + "(Clone)");
    }
    // Members are built in this order: the world comes first, then the boat, which the body needs
    // as its parent.
    TestBundles bundles;
    Object *boat = Object::Create("boat"), *body = Object::Create("body", boat);
    TimelinePlayer& player = *body->Add<TimelinePlayer>();
    ModelView& view = *body->Add<ModelView>(MakeFigure({}));
};

TEST_F(EffectClipTest, GoesWithWhatItHangsOn) {
    // The boat's {0, 0, 50} and the body's own {3, 0, 0} add up to walked.
    const Vector3 start{0, 0, 0}, sailed{0, 0, 50}, walked{3, 0, 50};
    const struct {
        const char* clip;
        Vector3 begins, ends;
    } cases[] = {
        {"0 9 effect TestTrail on owner", start, walked},
        {"0 9 effect TestTrail on owner offset 0 0 2", {0, 0, 2}, walked + Vector3{2, 0, 0}},
        {"0 9 effect TestTrail at Weapon_R from owner", start, walked},
        {"0 9 effect TestTrail in world offset 0 1 2", {0, 1, 2}, {0, 1, 2}},
        {"0 9 effect TestTrail with parents", start, sailed},
        {"0 9 effect TestSign on owner offset 0 0 2", {0, 0, 2}, walked + Vector3{0, 0, 2}},
    };
    for (const auto& [clip, begins, ends] : cases) {
        boat->SetPosition({});
        body->SetLocal({});
        // "0 9 effect " is eleven characters long, so the effect's name begins at 11 and ends
        // before the next space.
        Object* effect = Playing(clip, std::string(clip).substr(11, std::string(clip).find(' ', 11) - 11));
        ASSERT_TRUE(effect) << clip;
        EXPECT_LT(Distance(effect->Position(), begins), 0.01f) << clip;
        boat->SetPosition(sailed);
        // The quarter turn about y swings an offset of {0, 0, 2} round to {2, 0, 0}, while the
        // tethered TestSign keeps {0, 0, 2}.
        body->SetLocal({{3, 0, 0}, Quaternion::Euler({0, 90, 0}), {1, 1, 1}});
        bundles.world.Frame();
        EXPECT_LT(Distance(effect->Position(), ends), 0.01f) << clip;
        player.Stop();
        EXPECT_FALSE(effect->IsActive()) << clip;
    }
}

TEST_F(EffectClipTest, FollowsAHandAndLeavesACutToFinish) {
    view.Play("Attack_01", {.loops = false});
    const Object* hand = Sockets::Find(*body, "Weapon_R");
    const Object* effect = Playing("0 9 effect TestTrail at Weapon_R offset 0 0.5 0", "TestTrail");
    for (int i = 0; i < 20; ++i) {
        bundles.world.Frame();
        // However the blow turns the hand, the offset keeps its length of 0.5.
        EXPECT_NEAR(Distance(effect->Position(), hand->Position()), 0.5f, 0.01f);
    }
    effect = Playing("0 9 effect TestCut at Weapon_R", "TestCut");
    player.Stop();
    EXPECT_TRUE(effect->IsActive());
    // The template's destroyer is set to 0.5 seconds, so 0.6 is just past its end.
    bundles.world.Play(0.6);
    EXPECT_FALSE(effect->IsActive());
}

}  // namespace
