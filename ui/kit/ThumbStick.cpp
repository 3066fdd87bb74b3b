/*
 * Turns a finger on the stick into a direction of length at most 1. Pointer events set who holds
 * it and how far it is pushed; the Follow routine reads that once a frame, so the drag callback
 * also goes on while the finger rests off centre. The floating and trailing sticks differ only in
 * where they move the base.
 */
#include "ui/kit/ThumbStick.h"

#include <algorithm>

#include "platform/time/Clock.h"
#include "ui/kit/Kinds.h"
#include "ui/theme/Looks.h"

using ui::PointerAct;
using ui::Vector2;

// Only a layout file can place it.
QVUIThumbStick::QVUIThumbStick(Node* parent, const char* name) : Node(parent, name, ui::kEffect) {
    SetCatchesPointer(true);
    handlePlace.SetLook(ui::look::kStick);
    handle.SetLook(ui::look::kStickHandle);
    handle.SetAnchors({0.5f, 0.5f});
    handle.SetSizeDelta({50, 50});
}
// Follow uses this object's members, so it must not outlive them.
QVUIThumbStick::~QVUIThumbStick() { following.Stop(); }

void QVUIThumbStick::SetHandleCallback(platform::Callback<void(Vector2)> drag, Callback begin, Callback end) {
    inputDrag = std::move(drag);
    inputBegin = std::move(begin);
    inputEnd = std::move(end);
}

bool QVUIThumbStick::Hears(PointerAct act) const {
    return act == PointerAct::Down || act == PointerAct::Up || act == PointerAct::BeginDrag ||
           act == PointerAct::Drag || act == PointerAct::EndDrag || Node::Hears(act);
}

void QVUIThumbStick::OnPointer(PointerAct act, const ui::PointerEvent& event) {
    if (held && event.pointer != finger) return;  // another one that touches it changes nothing
    switch (act) {
        case PointerAct::Down:
            held = true;
            finger = event.pointer;
            // The push is taken before inputBegin runs, so that callback can already read it.
            OnPointerDown(event.position);
            if (inputBegin) inputBegin();
            // A fade from the last touch may still be running; that routine then carries on,
            // instead of a second one beside it.
            if (!following.IsRunning()) following = platform::Routines::Start(Follow());
            break;
        case PointerAct::BeginDrag:
        case PointerAct::Drag:
            Push(event.position);
            break;
        case PointerAct::Up:
            OnEndJoystickSetting();
            OnPointerUp();
            break;
        default:
            break;
    }
    Node::OnPointer(act, event);
}

// With a base of 100 by 100, a point at {80, 50} in it is {30, 0} from the middle, a push of {0.6,
// 0}. A point at {150, 50} is a push of 2, which HandleInput cuts to 1, so the handle stops at the
// rim.
void QVUIThumbStick::Push(Vector2 at) {
    if (!held) return;
    Vector2 half = handlePlace.Size() / 2;
    Vector2 from = handlePlace.FromCanvas(at) - half;
    HandleInput({from.x / half.x, from.y / half.y}, half);
    handle.SetPosition(inputLoc * half * handleRange);
}

void QVUIThumbStick::HandleInput(Vector2 push, Vector2) {
    float length = push.Length();
    inputLoc = length > 1 ? push / length : push;
}

void QVUIThumbStick::OnEndJoystickSetting() {
    inputLoc = {};
    handle.SetPosition({});
    // The exchange lets the end be told once per touch, even if the finger lifts after the stick
    // was let go by a call.
    if (std::exchange(held, false) && inputEnd) inputEnd();
}

void QVUIThumbStick::SetDissolveFactor(float to) {
    dissolveFactor = std::clamp(to, 0.f, 1.f);
    SetAlpha(std::max(dissolveAlpha, dissolveFactor));
}

// From the touch until it has faded again.
platform::Routine QVUIThumbStick::Follow() {
    // With a dissolveTime of 0.2 and frames of 0.02 seconds the factor falls by 0.1 a frame, so
    // the fade takes about ten.
    do {
        if (inputLoc.Length() > 0) {
            if (inputDrag) inputDrag(inputLoc);
            if (dissolveTime > 0) SetDissolveFactor(1);
        } else if (dissolveTime > 0)
            SetDissolveFactor(dissolveFactor - float(platform::Clock::Delta()) / dissolveTime);
        co_await platform::NextFrame();
    } while (held || (dissolveTime > 0 && dissolveFactor > 0));
}

void UIFloatingStick::OnPointerDown(Vector2 at) {
    // Push measures from the base, so the base has to move first.
    handlePlace.SetPosition(FromCanvas(at) - Size() / 2);
    SetDissolveFactor(1);
    Push(at);
}

void UIFloatingStick::OnPointerUp() {
    handlePlace.SetPosition({});
    SetDissolveFactor(0);
}

void UITraceStick::HandleInput(Vector2 push, Vector2 half) {
    // With a half of 50, a threshold of 1 and a push of {1.5, 0}, the base moves 25 to the right,
    // which puts the finger back on the rim.
    if (float length = push.Length(); length > moveThreshold)
        handlePlace.SetPosition(handlePlace.Position() + push / length * half * (length - moveThreshold));
    UIFloatingStick::HandleInput(push, half);
}
