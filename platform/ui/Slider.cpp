/*
 * Turns pointer positions and given numbers into one value within a range, and draws it as a
 * share. New values pass through Change, which rounds, clamps and hands the share to Gauge::Set;
 * SetValue alone calls the listeners. Gauge::Set is named in full because Slider's own Set leads
 * back to SetValue.
 */
#include "platform/ui/Slider.h"

#include <algorithm>
#include <cmath>

namespace ui {

void Gauge::Set(float to) {
    to = platform::Clamp01(to);
    if (std::exchange(share, to) != to) Repaint();
}

Slider::Slider(Node* parent, const char* name) : Gauge(parent, name, Kind::Slider) { SetCatchesPointer(true); }

void Slider::SetRange(float toLeast, float toMost, bool wholeNumbers) {
    least = toLeast;
    most = std::max(toLeast, toMost);
    whole = wholeNumbers;
    Change(value);
    // Change stops early when the value stays, yet the share depends on the range too: 5 is 0.5 of
    // 0 to 10 but 0.25 of 0 to 20.
    Gauge::Set(most > least ? (value - least) / (most - least) : 0);
}

bool Slider::Change(float to) {
    to = std::clamp(whole ? std::round(to) : to, least, most);
    if (value == to) return false;
    value = to;
    Gauge::Set(most > least ? (value - least) / (most - least) : 0);
    return true;
}

void Slider::SetValueSilent(float to) { Change(to); }

void Slider::SetValue(float to) {
    if (Change(to)) changed(value);
}

void Slider::SetInteractable(bool on) {
    if (std::exchange(interactable, on) != on) Repaint();
}

LookState Slider::State() const {
    return {.hover = hover && interactable, .pressed = pressed && interactable, .disabled = !interactable};
}

bool Slider::Hears(PointerAct act) const { return act != PointerAct::Wheel || Node::Hears(act); }

bool Slider::TakesDrag(Vector2 way) const { return std::abs(way.x) >= std::abs(way.y); }

void Slider::OnPointer(PointerAct act, const PointerEvent& event) {
    LookState before = State();
    if (act == PointerAct::Enter || act == PointerAct::Leave) hover = act == PointerAct::Enter;
    if (act == PointerAct::Down || act == PointerAct::Up || act == PointerAct::EndDrag)
        pressed = act == PointerAct::Down;
    if (!(before == State())) Repaint();
    if (!interactable) return;
    // A listener of SetValue may destroy the slider.
    NodeRef self(this);
    if (act == PointerAct::Down || act == PointerAct::Drag) {
        constexpr float kHalfKnob = 9;  // the theme keeps room for it at both ends; its middle follows the pointer
        // The knob's middle travels the width less 18: at width 218, x = 59 gives 50 / 200 = 0.25,
        // which is 20 in a range of 0 to 80.
        float along = (FromCanvas(event.position).x - kHalfKnob) / std::max(1.f, Size().x - 2 * kHalfKnob);
        SetValue(least + platform::Clamp01(along) * (most - least));
    }
    if (self) Node::OnPointer(act, event);
}

}  // namespace ui
