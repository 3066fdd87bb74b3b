#include <cstdio>
#include <memory>

#include "login/scene/Camp.h"
#include "platform/display/Display.h"
#include "platform/models/ModelView.h"
#include "platform/render/Camera.h"
#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"
#include "platform/tween/Ease.h"
#include "scripts/films/FilmFile.h"

using namespace platform;

namespace {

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

float Smooth(double share) { return float(share * share * (3 - 2 * share)); }

}  // namespace

int main() {
    TestWorld world;
    Display::Open({.width = kWidth, .height = kHeight, .offscreen = true});
    Object::Create("Camp")->Add<Camp>();
    CameraView* camera = Object::Create("camera")->Add<CameraView>();
    camera->lens.fieldOfView = 48;
    camera->shadowReach = 24;

    FilmFile film("practice/world/videos/VOSK_Intro_Op.mp4", kWidth, kHeight, kRate);
    for (const Shot& shot : kOpening)
        for (double at = 0; at < shot.seconds; at += 1. / kRate) {
            const float share = Smooth(at / shot.seconds);
            camera->Owner()->SetWorld(
                Camera::LookingAt(Lerp(shot.fromEye, shot.toEye, share), Lerp(shot.fromTarget, shot.toTarget, share))
                    .placement);
            world.Frame(1. / kRate);
            film.Add(Display::Picture());
        }
    const bool isKept = film.Finish();
    Display::Close();
    if (!isKept) std::fprintf(stderr, "the film can't be written\n");
    return isKept ? 0 : 1;
}
