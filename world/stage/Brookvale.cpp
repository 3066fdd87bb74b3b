/*
 * Builds a scene from formulas and fixed lists: two functions give the height and colour of the
 * ground at x and z, and two builders set props on it. One function gives the brook's course, and
 * the ground's height, its colour and the woods all ask it, so they agree when it changes. Nothing
 * is random, so the place comes out the same each time.
 */
#include <cmath>

#include "platform/models/Landscape.h"
#include "platform/scene/Object.h"
#include "platform/scene/Scene.h"

using namespace platform;

// The practice world's town: a village at a brook, with woods around it.
namespace {

// The x of the brook's middle, between 12 and 24; at z = 0 it is 18.
float BrookAt(float z) { return 18 + 6 * std::sin(z * 0.045f); }

// The hills are nil up to 16 from the middle and full from 30 on. The brook's bed is 1.1 deep in
// its middle and runs out 4 to each side. Beyond 70 the land rises with the square of the
// distance: at 100 by 30 * 30 * 0.0012, about 1.1.
float HeightAt(float x, float z) {
    const float hills = 1.6f * std::sin(x * 0.045f) * std::cos(z * 0.038f), far = std::max(0.f, std::hypot(x, z) - 70);
    const float village = Clamp01((std::hypot(x, z) - 16) / 14);  // level ground to build on
    const float brook = Clamp01(1 - std::abs(x - BrookAt(z)) / 4);
    return hills * village - 1.1f * brook * brook + far * far * 0.0012f;
}

Color GroundColor(float x, float z) {
    const float green = 0.5f + 0.5f * std::sin(x * 0.31f) * std::cos(z * 0.27f);
    const Color grass = Lerp(Color::Hex(0x5F7E3E), Color::Hex(0x82964C), green);
    const float road = Clamp01(1.5f - std::abs(z + 2 * std::sin(x * 0.08f)) * 0.6f),
                square = Clamp01(1.4f - std::hypot(x, z) * 0.14f),
                brook = Clamp01(1.6f - std::abs(x - BrookAt(z)) * 0.5f);
    // The brook's colour goes on last, over the road where they cross.
    return Lerp(Lerp(grass, Color::Hex(0xA89468), std::max(road, square)), Color::Hex(0x5C86A0), brook);
}

void BuildVillage(Landscape& land) {
    for (int i = 0; i < 9; ++i) {
        const float angle = 0.35f + float(i) * 0.7f;
        // Of the nine steps this drops i = 4, at 3.15 radians, and leaves eight houses.
        if (std::abs(std::sin(angle)) < 0.25f) continue;  // the road passes here
        const Vector3 at{std::cos(angle) * 14, 0, std::sin(angle) * 14};
        land.Place(Prop::House, at, -90 - angle / kDegreesToRadians, 1, uint32_t(i + 1));
    }
    for (Vector3 at : {Vector3{-9, 0, 33}, {9, 0, 37}, {-19, 0, 40}, {-31, 0, 30}})
        land.Place(Prop::House, at, 180 + at.x, 1, uint32_t(at.z));
    land.Place(Prop::Tower, {1.2f, 0, 48}, 180, 1.5f, 2);
    land.Place(Prop::Arch, {-20, 0, 0}, 90, 1.1f, 1);
    for (Vector3 at : {Vector3{4.2f, 0, 4}, {-4.2f, 0, 4}, {5, 0, -3.5f}, {-5, 0, -3.5f}}) land.Place(Prop::Torch, at);
    for (int i = 0; i < 8; ++i) land.Place(Prop::Fence, {-16 + 2.f * float(i % 4), 0, i < 4 ? 24.f : 30.f}, 0, 1, 1);
    for (Vector3 at : {Vector3{5.6f, 0, 7}, {6.3f, 0, 7.5f}, {-7, 0, 6.5f}})
        land.Place(Prop::Crate, at, at.x * 40, 0.9f);
    land.Place(Prop::Campfire, {2.6f, 0, 5.4f});
}

void BuildWoods(Landscape& land) {
    land.Place(Prop::Oak, {7.2f, 0, 21}, 30, 1.25f, 3);
    for (Vector3 at : {Vector3{-6.5f, 0, 8.5f}, {3.4f, 0, 11}, {-2.6f, 0, 11}})
        land.Place(Prop::Bush, at, at.x * 50, 0.9f, 2);
    const Prop kinds[] = {Prop::Oak, Prop::Pine, Prop::Oak, Prop::Bush, Prop::Rock, Prop::Pine};
    for (int i = 0; i < 220; ++i) {
        // With the root, the plants stand about as dense far out as near: from 24 to some 137.
        const float angle = float(i) * 2.399f, out = 24 + 5.4f * std::sqrt(float(i) * 2);
        const Vector3 at{std::cos(angle) * out, 0, std::sin(angle) * out};
        const bool isInView = std::abs(at.x - 1) < 4 && at.z > 0 && at.z < 46;  // of the tower
        // A skipped i still counts, so the other plants keep their places and kinds when these
        // limits change.
        if (std::abs(at.z) < 4 || std::abs(at.x - BrookAt(at.z)) < 4.5f || isInView) continue;
        land.Place(kinds[i % 6], at, angle * 57, 0.9f + 0.12f * float(i % 5), uint32_t(i % 9 + 1));
    }
    for (int i = 0; i < 90; ++i) {
        const float angle = float(i) * 2.399f, out = 7.5f + std::fmod(float(i) * 1.7f, 14.f);
        const Vector3 at{std::cos(angle) * out, 0, std::sin(angle) * out};
        if (std::abs(at.z) > 3) land.Place(Prop::Grass, at, angle * 57, 0.8f, uint32_t(i % 7));
    }
}

void BuildBrookvale() {
    Surroundings& around = Surroundings::Shared();
    // The surroundings are shared, so they go back to their defaults before this scene sets its
    // own.
    around = {};
    around.sun.direction = {0.45f, -0.6f, 0.66f};  // on the houses that newcomers see
    around.fog = {.color = {188, 208, 222}, .start = 45, .end = 190};
    around.sky = {.above = {74, 128, 196}, .horizon = {206, 222, 230}};
    auto* land = Object::Create("land")->Add<Landscape>(320, HeightAt, GroundColor);
    BuildVillage(*land);
    BuildWoods(*land);
}

SceneContent brookvale{"Brookvale", BuildBrookvale};

}  // namespace
