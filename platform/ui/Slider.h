/*
 * Holds a share for display and, built on it, a value that the player can drag. In a Slider the
 * value leads and the share follows from it, so code that wants another share has to go through
 * the value. Pointer input and SetValue tell the listeners; SetRange and SetValueSilent don't.
 */
#pragma once
#include "platform/ui/Node.h"

namespace ui {

// Shows a share from 0 to 1.
class Gauge : public Node {
public:
    Gauge(Node* parent, const char* name) : Gauge(parent, name, Kind::Gauge) {}
    Gauge(Node& parent, const char* name) : Gauge(&parent, name) {}
    virtual void Set(float share);
    // A most of zero or less shows an empty gauge instead of dividing by it; 30 of 120 gives 0.25.
    void Set(double value, double most) { Set(most > 0 ? float(value / most) : 0); }
    float Share() const { return share; }

protected:
    Gauge(Node* parent, const char* name, Kind kind) : Node(parent, name, kind) {}
    float share = 0;
};

class Slider : public Gauge {
public:
    Slider(Node* parent, const char* name);
    Slider(Node& parent, const char* name) : Slider(&parent, name) {}

    void SetRange(float least, float most, bool wholeNumbers = false);
    float Least() const { return least; }
    float Most() const { return most; }
    float Value() const { return value; }
    void SetValue(float to);        // tells the listeners when it changes
    void SetValueSilent(float to);  // tells nobody
    // A share of 0.25 in a range of 10 to 50 sets 20 and tells the listeners. Overriding Set also
    // hides the Gauge overload with two numbers when called on a Slider.
    void Set(float share) override { SetValue(least + share * (most - least)); }
    void OnChange(Callback<void(float value)> action) { changed.Set(std::move(action)); }
    void AddChange(Callback<void(float value)> action) { changed.Add(std::move(action)); }
    void SetInteractable(bool on);
    bool IsInteractable() const { return interactable; }

    LookState State() const override;
    bool Hears(PointerAct act) const override;
    void OnPointer(PointerAct act, const PointerEvent& event) override;
    bool TakesDrag(Vector2 way) const override;  // along it; across, a list around it scrolls

private:
    // Answers whether the value differs after rounding and clamping.
    bool Change(float to);
    float least = 0, most = 1, value = 0;
    bool whole = false, interactable = true, hover = false, pressed = false;
    Event<float> changed;
};

}  // namespace ui
