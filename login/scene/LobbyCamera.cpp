/*
 * Works out where the lobby's camera stands, which way it looks and how wide it sees. The public
 * calls mostly set state: whom to look at, how far away, and how much of a meeting is left. OnLate
 * turns that state into a sight once a frame, by a timed move during a meeting and by smoothing
 * otherwise, and Show hands it to the CameraView.
 */
#include "login/scene/LobbyCamera.h"

#include <algorithm>
#include <cmath>

#include "platform/math/SmoothDamp.h"
#include "platform/scene/Object.h"
#include "platform/time/Clock.h"
#include "platform/ui/Screen.h"

using namespace platform;

namespace {

constexpr float kSmoothTime = 0.5f;

// Narrow screens see as much from side to side as wide ones.
float FieldOfView() {
    constexpr float kWide = 16.f / 9, kHalf = 0.384f;  // of its height, a metre away
    const ui::Screen* screen = ui::Screen::Main();
    // At 16:9 and wider the angle is about 42 degrees. At 4:3 the half height grows by a third to
    // 0.512, which makes about 54.
    const float aspect = screen ? screen->Size().x / screen->Size().y : kWide;
    return 2 * std::atan(kHalf * std::max(1.f, kWide / aspect)) / kDegreesToRadians;
}

}  // namespace

LobbyCamera::Sight LobbyCamera::From(Vector3 eye, Vector3 target, float fieldOfView) {
    return {eye, Camera::LookingAt(eye, target).placement.rotation.EulerAngles(), fieldOfView};
}

LobbyCamera::Sight LobbyCamera::At(float distance) {
    const float wide = FieldOfView();
    const Sight near = From({0, 1.5f, -2.8f}, {0, 1.3f, 0}, wide * 0.9f),
                far = From({0, 1.4f, -4.6f}, {0, 1.02f, 0}, wide);
    return {Lerp(near.eye, far.eye, distance), Lerp(near.angles, far.angles, distance),
            Lerp(near.fieldOfView, far.fieldOfView, distance)};
}

LobbyCamera::Sight LobbyCamera::OfLand() {
    // One full sway takes about 79 seconds.
    const float drift = float(std::sin(Clock::Time() * 0.08));
    return From({2.1f + 0.7f * drift, 1.9f, -8.4f}, {0.4f * drift, 8.6f, 58}, FieldOfView());
}

void LobbyCamera::WakeUp() {
    view = Owner()->Add<CameraView>();
    view->shadowReach = 16;
    now = OfLand();
    Show();
}

void LobbyCamera::LookAtLand() {
    seesPerson = false;
    // This breaks off a running meeting, so OnLate glides to the land from the present sight.
    meeting = 0;
}

void LobbyCamera::Meet() {
    seesPerson = true;
    meeting = kMeets;
    // The meeting ends at At(1), so with this distance the smoothing takes over without a jump;
    // clearing the velocity drops what an earlier glide left.
    distance = 1;
    velocity = {};
}

void LobbyCamera::Follow() { seesPerson = true; }

void LobbyCamera::Zoom(float by) {
    if (!IsMoving()) distance = Clamp01(distance + by);
}

void LobbyCamera::OnLate() {
    const float seconds = float(Clock::Delta());
    if (meeting > 0) {
        // Stopping at zero makes the last step land exactly on At(1).
        meeting = std::max(0., meeting - double(seconds));
        now = At(1 - float(meeting / kMeets));
    } else {
        const Sight to = seesPerson ? At(distance) : OfLand();
        now.eye = SmoothDamp(now.eye, to.eye, velocity.eye, kSmoothTime, seconds);
        now.angles = SmoothDampAngles(now.angles, to.angles, velocity.angles, kSmoothTime, seconds);
        now.fieldOfView = SmoothDamp(now.fieldOfView, to.fieldOfView, velocity.fieldOfView, kSmoothTime, seconds);
    }
    Show();
}

void LobbyCamera::Show() {
    view->Owner()->SetWorld({now.eye, Quaternion::Euler(now.angles)});
    view->lens.fieldOfView = now.fieldOfView;
}
