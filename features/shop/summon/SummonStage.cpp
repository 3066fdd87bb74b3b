/*
 * Builds the hall where summons are shown and moves the camera in it. WakeUp makes the ground,
 * lamps, columns and the eye, and ends by putting the eye in its place. The eye rests where
 * LookFrom last put it: Approach and LookAtAltar both go through that, and Shake strays from it
 * without changing it. Columns and altar have positions local to the stage, but the eye is set in
 * world coordinates, so kBelow is added for it.
 */
#include "features/shop/summon/SummonStage.h"

#include <cmath>

#include "features/shop/summon/SingleReveal.h"
#include "platform/math/Random.h"
#include "platform/models/Landscape.h"
#include "platform/models/MeshBuilder.h"
#include "platform/models/ModelView.h"
#include "platform/scene/Scene.h"
#include "platform/tween/Tween.h"

using namespace platform;

static SceneContent scene{SummonStage::kScene, [] { Object::Create(SummonStage::kScene)->Add<SummonStage>(); }};

namespace {

constexpr Vector3 kBelow{0, -3000, 0}, kAltar{0, 0, 34};
constexpr float kFront = 0.25f, kBack = 1.1f;  // how high the columns are on which they stand

// Level where one stands, and rising into the dark all around.
float HeightAt(float x, float z) {
    // Two flat discs of radius 9, one around the places and one around the altar; the nearer
    // centre counts.
    const float here = std::hypot(x, z - 2), there = std::hypot(x, z - kAltar.z);
    const float out = std::max(0.f, std::min(here, there) - 9);
    // Within a disc this is exactly 0, which the columns rely on. At 12 from the centre, out is 3
    // and the ground rises 0.9, give or take a fifth.
    return std::min(9.f, out * out * 0.1f) * (1 + 0.2f * std::sin(x * 0.7f + z));
}
Color ColorAt(float x, float z) {
    const float ring = 0.5f + 0.5f * std::sin(std::hypot(x, z - 2) * 4);
    return Lerp(Color::Hex(0x3A4058), Color::Hex(0x585E7C), ring);
}

AssetRef<ModelAsset> Column(float height) {
    auto model = std::make_shared<ModelAsset>();
    model->name = "Column";
    model->nodes.push_back({"Column", -1, {}});
    MeshBuilder mesh;
    // The shaft ends 0.06 below the top and the cap begins 0.07 below it, so they overlap by 0.01
    // and no gap shows. The cap ends exactly at height, where Stand puts the place.
    mesh.Paint(Color::Hex(0x5A6078), Color::Hex(0x9AA0B8)).Cylinder(0.74f, 0.66f, height - 0.06f, 16);
    mesh.Shine(Color::Hex(0x8A7A50), Color::Hex(0xD8BC74)).At({0, height - 0.07f, 0}).Cylinder(0.7f, 0.68f, 0.07f, 20);
    model->parts.emplace_back().mesh = mesh.Take();
    return model;
}

// Returns the spot on top of the column, not its foot, so that a child of it stands on the column.
Object* Stand(Object* parent, Vector3 at, const AssetRef<ModelAsset>& column, float height) {
    Object* foot = Object::Create("column", parent);
    foot->SetLocalPosition(at);
    foot->Add<ModelView>(column);
    Object* place = Object::Create("place", foot);
    place->SetLocalPosition({0, height, 0});
    return place;
}

}  // namespace

void SummonStage::WakeUp() {
    Owner()->SetPosition(kBelow);
    auto* land = Object::Create("hall", Owner())->Add<Landscape>(96, HeightAt, ColorAt);
    // Ten steps of 36 degrees on a circle of 8.5, still on level ground.
    for (int i = 0; i < 10; ++i) {
        const float angle = float(i) * 0.6283f + 0.3f, x = std::sin(angle) * 8.5f, z = 2 + std::cos(angle) * 8.5f;
        // The eye looks from negative z, so pillars are left out there: i from 3 to 6 gets a
        // crystal alone.
        if (z > -2) land->Place(i % 3 ? Prop::Pillar : Prop::BrokenPillar, {x, 0, z}, float(i) * 40, 1.2f, uint32_t(i));
        land->Place(Prop::Crystal, {x * 1.15f, 0, 2 + (z - 2) * 1.15f}, float(i) * 70, 0.9f, uint32_t(i));
    }
    for (float x : {-3.2f, 3.2f}) land->Place(Prop::Torch, kAltar + Vector3{x, 0, 1.5f});
    land->PlaceLamp({-4.5f, 4.2f, -2}, {255, 226, 180}, 13);
    land->PlaceLamp({4.5f, 4.2f, -2}, {208, 214, 244}, 13);
    land->PlaceLamp({0, 5, 6}, {170, 160, 226}, 12);
    land->PlaceLamp(kAltar + Vector3{0, 3.6f, -3}, {255, 214, 150}, 12);

    const auto low = Column(kFront), high = Column(kBack);
    places[0] = Stand(Owner(), {0, 0, -1.9f}, low, kFront);
    // The rows bend towards the eye: at the ends x is 3.8 and curve about 0.87, in the middle both
    // are 0. Numbers 1 to 5 are the high back row, 6 to 10 the low one before it.
    for (int i = 0; i < 5; ++i) {
        const float x = float(i - 2) * 1.9f, curve = x * x * 0.06f;
        places[1 + i] = Stand(Owner(), {x, 0, 2.9f - curve}, high, kBack);
        places[6 + i] = Stand(Owner(), {x, 0, 0.4f - curve}, low, kFront);
    }
    altar = Stand(Owner(), kAltar, low, kFront);
    Object::Create("gradeOpen", altar.Get())->Add<GachaEventGradeOpen>();
    Object::Create("gradeEnd", altar.Get())->Add<GachaEventGradeEnd>();

    surroundings = std::make_shared<Surroundings>();
    surroundings->showsSky = false;
    surroundings->fog = {.color = Color::Hex(0x0C0E1A), .start = 12, .end = 30};
    surroundings->sun = {.direction = {0.3f, -0.8f, 0.5f},
                         .color = {110, 106, 130},
                         .skyLight = {70, 74, 104},
                         .groundLight = {40, 38, 52}};
    constexpr int kOverTheWorld = 110;
    eye = Object::Create("eye", Owner())->Add<CameraView>(kOverTheWorld);
    eye->background = surroundings->fog.color;
    eye->surroundings = surroundings;
    eye->lens.fieldOfView = 38;
    eye->shadowReach = 14;
    // Comes last, since LookFrom needs the eye and its field of view. It also fills rest before
    // Shake can use it.
    Approach(0);
}

void SummonStage::LookFrom(Vector3 from, Vector3 at) {
    rest = Camera::LookingAt(kBelow + from, kBelow + at, eye->lens.fieldOfView).placement;
    eye->Owner()->SetWorld(rest);
}

void SummonStage::Approach(double seconds) {
    Tween::StopAll(this);
    const auto step = [this](float share) {
        LookFrom(Lerp(Vector3{0, 7.5f, -17}, {0, 4.2f, -9.6f}, share), Lerp(Vector3{0, 0, 8}, {0, 1.1f, 1.4f}, share));
    };
    if (seconds > 0)
        Tween::Start(this, seconds, step).With(Ease::OutCubic);
    else
        step(1);
}

void SummonStage::LookAtAltar() {
    // An approach still under way would pull the eye back to the hall with its next step.
    Tween::StopAll(this);
    LookFrom(kAltar + Vector3{0, 1.9f, -5.4f}, kAltar + Vector3{0, 1.25f, 0});
}

void SummonStage::Shake(float metres) {
    const auto some = [=] { return Random::Range(-metres, metres); };
    // Starts from rest and not from where the eye is now, so repeated shakes don't add up, and 0
    // puts it back.
    eye->Owner()->SetWorld({rest.position + Vector3{some(), some(), some()}, rest.rotation, rest.scale});
}
