/*
 * Turns pointer events into turning and zooming. Presses and releases keep a list of the fingers
 * that are down; a drag turns the model while that list holds at most one, and goes to Pinch with
 * more. Turning reaches the model, the owner's callback or both, whichever is set.
 */
#include "ui/kit/UICharacterDrag.h"

#include <algorithm>

#include "ui/kit/Kinds.h"

using ui::PointerAct;

UICharacterDrag::UICharacterDrag(Node* parent, const char* name) : Node(parent, name, ui::kEffect) {
    SetCatchesPointer(true);
}

bool UICharacterDrag::Hears(PointerAct act) const {
    return act == PointerAct::Down || act == PointerAct::Up || act == PointerAct::Drag ||
           (act == PointerAct::Wheel && zoomAction) || Node::Hears(act);
}

void UICharacterDrag::OnPointer(PointerAct act, const ui::PointerEvent& event) {
    Node::OnPointer(act, event);
    if (act == PointerAct::Wheel && zoomAction) return zoomAction(-event.wheel.y);
    if (act == PointerAct::Down || act == PointerAct::Up) {
        // Removed on a press too, so that a pointer is never listed twice.
        std::erase_if(fingers, [&](const Finger& finger) { return finger.pointer == event.pointer; });
        if (act == PointerAct::Down) fingers.push_back({event.pointer, event.position});
        // The first two may be others now, so the old distance no longer compares.
        apart = 0;
    }
    if (act != PointerAct::Drag) return;
    if (fingers.size() > 1) return Pinch(event);
    // A drag of 20 to the right gives -12 degrees.
    const float degrees = -event.delta.x / kUnit * rotationValue;
    if (deleAction) deleAction(degrees);
    if (modelTr) modelTr->SetRotation(platform::Quaternion::Euler({0, degrees, 0}) * modelTr->Rotation());
}

void UICharacterDrag::Pinch(const ui::PointerEvent& event) {
    constexpr float kFirst = 0.1f, kByUnit = 0.0025f;
    for (Finger& finger : fingers)
        if (finger.pointer == event.pointer) finger.at = event.position;
    const float before = std::exchange(apart, (fingers[0].at - fingers[1].at).Length());
    if (!zoomAction || before == apart) return;
    // Without an earlier distance, moving away from the middle of the two counts as spreading.
    const bool isSpreading =
        before > 0 ? apart > before : event.delta.x * (event.position.x - (fingers[0].at.x + fingers[1].at.x) / 2) > 0;
    // Going from 100 to 140 apart makes a step of 0.1, passed on as -0.1.
    const float step = before > 0 ? std::abs(apart - before) * kByUnit : kFirst;
    zoomAction(isSpreading ? -step : step);
}
