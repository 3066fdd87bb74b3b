/*
 * Places a few shapes in a test world and asks QVTarget whom it meets: first along lines and in
 * balls with each kind of filter, then around a single capsule from several sides.
 */
#include "world/actors/QVTarget.h"

#include <gmock/gmock.h>

#include "platform/scene/HitShape.h"
#include "platform/scene/TestWorld.h"

using namespace platform;
using testing::ElementsAre;
using testing::IsEmpty;

struct Prey : Component {};

struct Targets : testing::Test {
    Object* Place(const char* name, Vector3 at, const char* tag = "") {
        Object* placed = Object::Create(name);
        placed->SetPosition(at);
        placed->SetTag(tag);
        return placed;
    }
    static std::vector<std::string> Names(const std::vector<RayHit>& hits) {
        std::vector<std::string> names;
        for (const RayHit& hit : hits) names.push_back(hit.object->Name());
        return names;
    }
    TestWorld world;
};

TEST_F(Targets, AreSortedByWhereTheyStandAndChosenByTagLayerAndClass) {
    // Its box is 32 long around z 20, so it begins at z 4, before the hare at 8, though its own
    // place lies far behind.
    Object* barn = Place("barn", {0, 0, 20});  // its front is nearer than the hare
    barn->Add<HitShape>(HitShape::Box{{0, 2, 0}, {4, 4, 32}});
    Object* hare = Place("hare", {0, 0, 8}, "Game");
    hare->Add<HitShape>(HitShape::Capsule{0.3f, 0.6f});
    hare->SetLayer(4);
    hare->Add<Prey>();
    Object* deer = Place("deer", {1, 0, 10}, "Game");
    deer->Add<HitShape>(HitShape::Capsule{0.5f, 1.5f});

    const Vector3 eye{0, 0.4f, 0}, ahead{0, 0, 1};
    using namespace QVTarget;
    EXPECT_THAT(Names(TraceSingleLine(eye, ahead, 50)), ElementsAre("barn", "hare"));
    EXPECT_THAT(Names(TraceSingleLine(eye, ahead, 50, {.sortByDistance = true})), ElementsAre("hare", "barn"));
    EXPECT_THAT(Names(TraceSingleLine(eye, ahead, 50, {.exceptObject = barn})), ElementsAre("hare"));
    // The deer's side is at x 0.5, so the thin line along x 0 misses it and one of radius 1
    // touches it.
    EXPECT_THAT(Names(TraceHeavyLine(eye, 1, ahead, 50, {.tag = "Game"})), ElementsAre("hare", "deer"));
    EXPECT_THAT(Names(TraceHeavyLine(eye, 1, ahead, 50, {.layerMask = 1 << 4})), ElementsAre("hare"));
    // The hare is 1 away, within 1.2 + 0.3; the deer is 2 away, beyond 1.2 + 0.5.
    EXPECT_THAT(Names(TraceRange({1, 0, 8}, 1.2f, {.tag = "Game", .sortByDistance = true})), ElementsAre("hare"));
    EXPECT_THAT(TraceRange<Prey>({0, 0, 9}, 3, {.tag = "Game"}), ElementsAre(hare->Get<Prey>()));
    // Barn and deer are met here, but neither has a Prey, and the hare is too far off.
    EXPECT_THAT(TraceRange<Prey>({1, 0, 11}, 1.5f), IsEmpty());
}

TEST_F(Targets, AreInRangeByTheirWholeShape) {
    Place("post", {0, 0, 0})->Add<HitShape>(HitShape::Capsule{0.4f, 2});
    // The capsule reaches from y 0 to 2, its round ends centred at y 0.4 and 1.6. Beside it the
    // limit is 2 + 0.4 = 2.4. From {1.9, 3.4} the upper centre is 1.9 aside and 1.8 below, about
    // 2.62 away, so it isn't met.
    const struct {
        const char* what;
        Vector3 from;
        bool isNear;
    } cases[] = {{"beside it", {2.3f, 1, 0}, true},
                 {"too far beside it", {2.5f, 1, 0}, false},
                 {"above it", {0, 3.9f, 0}, true},
                 {"over it and aside", {1.9f, 3.4f, 0}, false},
                 {"below it and aside", {1.9f, -1.4f, 0}, false}};
    for (const auto& c : cases) EXPECT_EQ(!QVTarget::TraceRange(c.from, 2).empty(), c.isNear) << c.what;
}
