/*
 * Puts a wolf, a house and a rise in the ground one behind the other along z and sends rays at
 * them. The checks cover order and distance, then the limits of length and layer, then near misses
 * of the wolf alone, and last a wolf that is switched off.
 */
#include "platform/scene/HitShape.h"

#include <gmock/gmock.h>

#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"

using namespace platform;
using testing::ElementsAre;

static std::vector<std::string> Names(const std::vector<RayHit>& hits) {
    std::vector<std::string> names;
    for (const RayHit& hit : hits) names.push_back(hit.object->Name());
    return names;
}

TEST(HitShape, RaysMeetWhatStandsThereTheNearestFirst) {
    TestWorld world;
    Object* wolf = Object::Create("wolf");
    wolf->SetPosition({0, 0, 10});
    wolf->SetLayer(3);
    wolf->Add<HitShape>(HitShape::Capsule{0.5f, 2});
    Object* house = Object::Create("house");
    // Twice the size and turned by 45 degrees, so an edge faces the ray: half the side is 2, and
    // the edge stands 2 times the root of 2 before the centre.
    house->SetWorld({{0, 0, 20}, Quaternion::Euler({0, 45, 0}), {2, 2, 2}});
    house->Add<HitShape>(HitShape::Box{{0, 1, 0}, {2, 2, 2}});
    Object::Create("ground")->Add<HitShape>(HitShape::Ground{[](float, float z) { return z > 30 ? 5.f : 0.f; }});

    // Two long on purpose: distances must not depend on the direction's length.
    const Ray ahead{{0, 1, 0}, {0, 0, 2}};
    const auto hits = HitShape::Along(ahead, 100);
    EXPECT_THAT(Names(hits), ElementsAre("wolf", "house", "ground"));
    EXPECT_NEAR(hits[0].distance, 9.5f, 0.01f);
    EXPECT_NEAR(hits[1].distance, 20 - 2 * std::sqrt(2.f), 0.01f);
    EXPECT_NEAR(hits[2].distance, 30, 0.01f);
    EXPECT_THAT(Names(HitShape::Along(ahead, 15)), ElementsAre("wolf"));
    EXPECT_THAT(Names(HitShape::Along(ahead, 25, ~(1u << 3))), ElementsAre("house"));

    // The wolf is 2 high and 0.5 in radius, so 2.1 passes over it and 0.6 passes beside it, until
    // a thickness of 0.2 widens it to 0.7.
    struct {
        const char* what;
        Ray ray;
        float thickness;
        bool meetsWolf;
    } cases[] = {
        {"over its head", {{0, 2.1f, 0}, {0, 0, 1}}, 0, false},
        {"past it", {{0.6f, 1, 0}, {0, 0, 1}}, 0, false},
        {"past it, but broad", {{0.6f, 1, 0}, {0, 0, 1}}, 0.2f, true},
        {"from above", {{0, 9, 10}, {0, -1, 0}}, 0, true},
        {"down onto its feet", {{0, 5, 5}, {0, -1, 1}}, 0, true},
        {"away from it", {{0, 1, 12}, {0, 0, 1}}, 0, false},
    };
    for (const auto& c : cases) {
        const auto names = Names(HitShape::Along(c.ray, 100, 1u << 3, c.thickness));
        EXPECT_EQ(!names.empty(), c.meetsWolf) << c.what;
    }
    wolf->SetActive(false);
    EXPECT_THAT(Names(HitShape::Along(ahead, 25)), ElementsAre("house"));
}
