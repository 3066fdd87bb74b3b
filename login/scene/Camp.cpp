/*
 * Builds a dusk landscape from formulas and fixed numbers when the component wakes, then animates
 * its fire every frame. HeightAt and GroundColor depend on the position alone, and the landscape
 * takes both as functions. HeightAt also sets the hearth on the ground and keeps trees off the
 * slopes, and LobbyScene stands its characters by it. PathAt serves both the colouring and the
 * planting, so a change to it moves the visible path and its clearing together. OnFrame relies on
 * the lamp and sparks that BuildFire creates.
 */
#include "login/scene/Camp.h"

#include <cmath>

#include "platform/models/Landscape.h"
#include "platform/models/ModelView.h"
#include "platform/scene/Object.h"
#include "platform/time/Clock.h"

using namespace platform;

namespace {

constexpr Vector3 kFire{-1.3f, 0, 0.8f}, kCastle{0, 0, 58};

// The bend fades in with the distance: up to z = 0 the path runs straight along x = 0, and from z
// = 8 on it swings by the full 1.2.
float PathAt(float z) { return 1.2f * std::sin(z * 0.16f) * Clamp01(z / 8); }

Color GroundColor(float x, float z) {
    const float green = 0.5f + 0.5f * std::sin(x * 1.3f + z * 0.9f);
    const Color grass = Lerp(Color::Hex(0x46583A), Color::Hex(0x5C6B42), green);
    // The path is fully trodden within about 0.56 of its middle and gone at about 1.67; the camp's
    // bare ground is full within 1.5 of the origin and gone at 4.
    const float path = Clamp01(1.5f - std::abs(x - PathAt(z)) * 0.9f), camp = Clamp01(1.6f - std::hypot(x, z) * 0.4f);
    return Lerp(grass, Color::Hex(0x8A7657), std::max(path, camp));
}

}  // namespace

float Camp::HeightAt(float x, float z) {
    // The castle's hill is a bell that adds 5 at kCastle. `far` is how much the distance from (0,
    // 14) exceeds 20, so near ground gets no ridge.
    const float hill = std::exp(-(x * x / 260 + (z - kCastle.z) * (z - kCastle.z) / 420)),
                far = std::max(0.f, std::hypot(x * 1.2f, z - 14) - 20);
    // The last factor is 0 up to 6.5 to either side and 1 from 32.5 on, which keeps the ridge out
    // of the view to the castle.
    const float ridge = std::min(14.f, far * far * 0.008f) * Clamp01(std::abs(x) / 26 - 0.25f);
    return 5 * hill + ridge * (1 + 0.35f * std::sin(x * 0.13f + z * 0.09f)) +
           0.05f * std::sin(x * 0.7f) * std::cos(z * 0.5f);
}

void Camp::WakeUp() {
    // All of it, since the stage that one comes from may have had no sky.
    Surroundings::Shared() = {
        .sun = {.direction = {0.27f, -0.2f, -0.94f},
                .color = {255, 170, 108},
                .skyLight = {104, 108, 156},
                .groundLight = {70, 60, 66}},
        .fog = {.color = {172, 126, 122}, .start = 22, .end = 120},
        .sky = {.above = {40, 46, 98}, .horizon = {244, 166, 112}, .sunGlow = 0.9f},
    };

    auto* land = Object::Create("land", Owner())->Add<Landscape>(200, HeightAt, GroundColor);
    BuildCastle(*land);
    BuildWood(*land);
    land->Place(Prop::Tent, {-4.9f, 0, 5.2f}, 150, 1.05f, 1);
    land->Place(Prop::Tent, {5.1f, 0, 5.8f}, 208, 1.05f, 2);
    land->Place(Prop::Crate, {3.3f, 0, 4.6f}, 25, 0.9f, 1);
    land->Place(Prop::Crate, {4.1f, 0, 4.1f}, 60, 0.7f, 2);
    for (float x : {-2.9f, 2.9f}) {
        land->Place(Prop::Torch, {x, 0, 8.5f});
        land->PlaceLamp({x, 2.1f, 8.3f}, {255, 150, 70}, 6);
    }
    BuildFire();
}

void Camp::BuildCastle(Landscape& land) {
    struct {
        Vector3 from;  // the castle's middle
        float scale;
        uint32_t seed;
    } const towers[] = {{{0, 0, 4}, 1.35f, 5},   {{-4, 0, 1}, 1, 2},     {{4.4f, 0, 2}, 1.1f, 3},
                        {{-9, 0, -2}, 0.75f, 4}, {{9, 0, -2}, 0.75f, 8}, {{-2.4f, 0, -4}, 0.6f, 6},
                        {{2.4f, 0, -4}, 0.6f, 7}};
    // The offsets are relative to kCastle, so moving that constant takes towers, walls, arch and
    // hill along.
    for (auto& [from, scale, seed] : towers) land.Place(Prop::Tower, kCastle + from, 180, scale, seed);
    for (float x : {-5.8f, 5.8f}) land.Place(Prop::Wall, kCastle + Vector3{x, -0.9f, -3.2f}, 180, 1, 1);
    land.Place(Prop::Arch, kCastle + Vector3{0, -0.3f, -4}, 0, 1, 1);
}

void Camp::BuildWood(Landscape& land) {
    const Prop kinds[] = {Prop::Pine, Prop::Oak, Prop::Pine, Prop::Pine, Prop::Rock, Prop::Bush};
    // Steps of 2.399 radians, about the golden angle, keep neighbours in the sequence from lining
    // up. Everything derives from the index, so the same wood grows each time.
    for (int i = 0; i < 90; ++i) {
        // A loose ring that leaves the way to the castle open.
        const float angle = float(i) * 2.399f, out = 11 + std::fmod(float(i) * 3.7f, 30.f);
        const Vector3 at{std::cos(angle) * out, 0, 14 + std::sin(angle) * out};
        // Left out are slopes higher than 3, a strip along the path that widens from 5.5 at z = 0
        // to 8.7 at z = 40, and everything before z = 2, towards the camera.
        if (HeightAt(at.x, at.z) > 3 || std::abs(at.x - PathAt(at.z)) < 5.5f + at.z * 0.08f || at.z < 2) continue;
        land.Place(kinds[i % 6], at, angle * 57, 0.85f + 0.12f * float(i % 4), uint32_t(i % 9 + 1));
    }
    for (int i = 0; i < 70; ++i) {
        const float angle = float(i) * 2.399f, out = 3.4f + std::fmod(float(i) * 1.9f, 10.f);
        const Vector3 at{std::cos(angle) * out, 0, 3 + std::sin(angle) * out};
        if (at.z > -2 && std::abs(at.x - PathAt(at.z)) > 1.4f)
            land.Place(Prop::Grass, at, angle * 57, 0.7f, uint32_t(i % 7));
    }
}

void Camp::BuildFire() {
    Object* hearth = Object::Create("fire", Owner());
    // The hearth is an object of its own and not placed through the landscape, so it adds the
    // ground's height itself.
    hearth->SetLocalPosition(kFire + Vector3{0, HeightAt(kFire.x, kFire.z), 0});
    hearth->Add<ModelView>(MakeProp(Prop::Campfire));
    Object* light = Object::Create("light", hearth);
    light->SetLocalPosition({0.25f, 0.75f, -0.5f});
    fire = light->Add<LampView>(Color{255, 158, 84}, 6.f);
    for (int i = 0; i < 14; ++i) sparks.push_back(Object::Create("spark", hearth)->Add<GlowView>());
}

void Camp::OnFrame() {
    const double time = Clock::Time();
    // Two sines of unrelated speeds multiplied make an uneven flicker, with the reach staying
    // between 5.8 and 6.6.
    fire->reach = 6.2f + 0.4f * float(std::sin(time * 11) * std::sin(time * 7.3));
    for (size_t i = 0; i < sparks.size(); ++i) {
        GlowView& spark = *sparks[i];
        if (i == 0) {  // the glow of the flames themselves
            spark.size = 1.5f + 0.12f * float(std::sin(time * 13));
            spark.color = {255, 130, 50, 110};
            spark.Owner()->SetLocalPosition({0, 0.32f, 0});
            continue;
        }
        // Each spark's way runs from 0 to 1 and starts over. Spark 1 at 2 seconds has 2 * 0.35 +
        // 0.37 = 1.07, so it's at 0.07 of its next climb. The fraction is taken in double, since a
        // float would get coarse as the clock grows.
        const float way = float(std::fmod(time * (0.3 + 0.05 * double(i % 4)) + double(i) * 0.37, 1.0)),
                    turn = float(i) * 2.4f;
        const float drift = 0.08f + 0.3f * way;
        spark.Owner()->SetLocalPosition(
            {std::cos(turn + way * 3) * drift, 0.25f + 1.7f * way, std::sin(turn + way * 3) * drift});
        spark.size = 0.05f;
        // It has faded out when its way ends, which hides the jump back down to the flames.
        spark.color = Color{255, 190, 90}.Faded(1 - way);
    }
}
