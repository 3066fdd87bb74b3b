/*
 * Renders four short films offscreen and writes them through FilmFile. ShootOpening, ShootSummon
 * and ShootWay each build a world, set up a camera and hand Shoot their Shots, with a function
 * that moves things if needed. Shoot places the camera along the Shot, steps the world by one
 * picture's time and adds what the display shows. main opens the display before the first world
 * and gives 1 when a film fails.
 */
#include <cstdio>
#include <functional>
#include <memory>
#include <span>

#include "features/shop/summon/SummonStage.h"
#include "login/scene/Camp.h"
#include "platform/assets/ObjectTemplate.h"
#include "platform/display/Display.h"
#include "platform/models/ModelView.h"
#include "platform/render/Camera.h"
#include "platform/scene/Object.h"
#include "platform/scene/Scene.h"
#include "platform/scene/TestWorld.h"
#include "platform/stages/StageGround.h"
#include "platform/storage/File.h"
#include "platform/tween/Ease.h"
#include "scripts/films/FilmFile.h"

using namespace platform;

namespace {

// kRate is both the world's step and the film's rate, so the film runs at the world's speed. The
// size goes to display and film alike, since FilmFile doesn't resize.
constexpr int kWidth = 960, kHeight = 540, kRate = 24;

struct Shot {
    double seconds;
    Vector3 fromEye, fromTarget, toEye, toTarget;
};

// From the hills down to the fire, then up to the castle.
constexpr Shot kOpening[] = {
    {3.2, {19, 11, -13}, {0, 2, 14}, {3.4f, 1.7f, -3.8f}, {-0.6f, 0.9f, 1.4f}},
    {2.8, {-2.6f, 1.3f, -2.2f}, {0.4f, 1.6f, 14}, {0.6f, 4.6f, -1.2f}, {0, 9.4f, 58}},
};

// Starts and stops gently: 0.25 gives 0.0625 * 2.5 = 0.16, 0.5 stays 0.5 and 1 stays 1.
float Smooth(double share) { return float(share * share * (3 - 2 * share)); }

}  // namespace

// What a scene looks like from those places, at each moment after some seconds of it.
static bool Shoot(
    const char* file, TestWorld& world, CameraView& camera, std::span<const Shot> shots,
    const std::function<void(double seconds)>& move = [](double) {}) {
    FilmFile film(file, kWidth, kHeight, kRate);
    double seconds = 0;
    // The share begins anew with each shot, so two shots meet in a cut. One of 3.2 s has 77
    // pictures, at 0 to 76/24 s, and ends just short of its last place.
    for (const Shot& shot : shots)
        for (double at = 0; at < shot.seconds; at += 1. / kRate) {
            const float share = Smooth(at / shot.seconds);
            camera.Owner()->SetWorld(
                Camera::LookingAt(Lerp(shot.fromEye, shot.toEye, share), Lerp(shot.fromTarget, shot.toTarget, share))
                    .placement);
            // Counts on over all shots, unlike the time within one, and comes before the frame so
            // that the picture shows the change.
            move(seconds += 1. / kRate);
            world.Frame(1. / kRate);
            film.Add(Display::Picture());
        }
    if (film.Finish()) return true;
    std::fprintf(stderr, "%s can't be written\n", file);
    return false;
}

static bool ShootOpening() {
    TestWorld world;
    Object::Create("Camp")->Add<Camp>();
    CameraView* camera = Object::Create("camera")->Add<CameraView>();
    camera->lens.fieldOfView = 48;
    camera->shadowReach = 24;
    return Shoot("practice/world/videos/VOSK_Intro_Op.mp4", world, *camera, kOpening);
}

// Past the pillars to the altar, where a stone swells until nothing but its light is left.
static bool ShootSummon() {
    // The shots are laid out around this point, but the stone hangs on the stage's own Altar(), so
    // both must be the same place.
    constexpr Vector3 kAltar{0, -3000, 34};
    constexpr Shot kShots[] = {
        {2.6, kAltar + Vector3{-7, 5, -44}, kAltar + Vector3{0, 1, -30}, kAltar + Vector3{-1.5f, 1.6f, -31},
         kAltar + Vector3{1, 1.6f, -20}},
        {3.4, kAltar + Vector3{2.4f, 2.6f, -9}, kAltar + Vector3{0, 1, 0}, kAltar + Vector3{0, 1.3f, -2.6f},
         kAltar + Vector3{0, 1.2f, 0}},
    };
    TestWorld world;
    Scenes::Load(SummonStage::kScene);
    auto* stage = Scenes::FindComponent<SummonStage>();
    auto& camera = const_cast<CameraView&>(stage->Eye());
    camera.lens.fieldOfView = 46;
    Object* stone = ObjectTemplate::Named("Gacha_Wizard_High")->Make(stage->Altar());
    stone->SetLocal({});
    constexpr const char* kOthers[] = {"Gacha_Knight_Low", "Gacha_Rogue_Low", "Gacha_Lord_Low", "Mc_Pet_L",
                                       "Gacha_Wizard_Low"};
    // Place 0 gets none here. The five names come round again: place 1 gets "Gacha_Rogue_Low", a
    // place 5 "Gacha_Knight_Low".
    for (int place = 1; place < SummonStage::kPlaces; ++place)
        ObjectTemplate::Named(kOthers[place % 5])->Make(stage->Place(place))->SetLocal({});
    auto* light = Object::Create("light", stage->Altar())->Add<GlowView>(Color::Hex(0xFFF4D8), 0.f);
    light->Owner()->SetLocalPosition({0, 0.9f, 0});
    return Shoot("practice/world/videos/Gacha_Intro_op.mp4", world, camera, kShots, [&](double seconds) {
        // Runs from 3 s, early in the second shot, to 6 s. At 4.5 s it is 0.5: the stone has 1.15
        // times its size and the light 26 / 8 = 3.25. Through the cube, most of the light's growth
        // comes at the end.
        const float swells = Clamp01((float(seconds) - 3) / 3);
        stone->SetScale(Vector3{1, 1, 1} * (1 + 0.3f * swells));
        light->size = 26 * swells * swells * swells;
    });
}

// Over the land into a light, as one who travels, or as one who comes back from the dead: out of the mist.
static bool ShootWay(const char* file, const Shot& shot, Color light, bool isMisty) {
    TestWorld world;
    const std::string text = ReadFile("practice/world/stages/Brookvale.stage").value_or("");
    BuildStage(text);
    CameraView* camera = Object::Create("camera")->Add<CameraView>();
    camera->lens.fieldOfView = 62;
    // An object of this camera's own, so the mist below changes nothing else.
    camera->surroundings = std::make_shared<Surroundings>(StagePlan::Read(text).around);
    if (isMisty) camera->surroundings->fog = {Color::Hex(0x8090A8), 4, 60};
    auto* glow = Object::Create("light")->Add<GlowView>(light, 0.f);
    glow->Owner()->SetPosition(shot.toTarget);
    return Shoot(file, world, *camera, {&shot, 1}, [&](double seconds) {
        const float share = Clamp01(float(seconds / shot.seconds));
        // Half way the size is 4 + 60 / 8 = 11.5, at the end 64.
        glow->size = 4 + 60 * share * share * share;
    });
}

int main() {
    Display::Open({.width = kWidth, .height = kHeight, .offscreen = true});
    // The first failure ends the chain, and the films after it aren't made.
    const bool isKept =
        ShootWay("assets/Video/Video_Area_movement01.mp4",
                 {1.2, {-22, 2.6f, 0.5f}, {-60, 2, 0}, {-96, 3, 2}, {-112, 3, 3}}, Color::Hex(0xFFF4D8), false) &&
        ShootWay("assets/Video/Video_Area_Deathmovement01.mp4",
                 {1.4, {40, 26, -60}, {0, 2, 0}, {6, 4, -12}, {0, 2.5f, 0}}, Color::Hex(0xD8E8FF), true) &&
        ShootOpening() && ShootSummon();
    Display::Close();
    return isKept ? 0 : 1;
}
