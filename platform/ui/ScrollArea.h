#pragma once
#include "platform/ui/Node.h"

namespace ui {

// Shows where the view stands in the content, and moves it when it is dragged. Hidden while all fits.
class ScrollBar : public Node {
public:
    ScrollBar() : Node(nullptr, "scrollBar", Kind::ScrollBar) {}
    bool IsVertical() const { return vertical; }
    Rect Thumb() const;  // in its own Rect
    LookState State() const override { return {.hover = hover, .pressed = pressed}; }
    bool Hears(PointerAct act) const override { return act != PointerAct::Wheel; }
    void OnPointer(PointerAct act, const PointerEvent& event) override;

private:
    friend class ScrollArea;
    void Follow(float start, float length);
    float start = 0, length = 1;  // shares of the content
    bool vertical = true, hover = false, pressed = false;
};

// Shows a part of its content, which the player drags, flicks or turns the wheel over.
class ScrollArea : public Node {
public:
    ScrollArea(Node* parent, const char* name) : ScrollArea(parent, name, Kind::Scroll) {}
    ScrollArea(Node& parent, const char* name) : ScrollArea(&parent, name) {}

    // Put the children here. It takes the size of its layout; without one, give it a size.
    struct Content : Group {
        Content() : Group(nullptr, "content") { HearLayout(); }
        void OnLaidOut() override;
    };
    Content content;
    void SetContentLayout(Layout to);

    void SetDirections(bool horizontal, bool vertical);
    bool IsHorizontal() const { return horizontal; }
    bool IsVertical() const { return vertical; }
    void SetFlick(float speed) { flick = speed; }  // units a second that a short, quick drag gives; 0: its own speed
    void SetLocked(bool to);                       // dragging and the wheel do nothing; taps still work
    bool IsLocked() const { return locked; }

    // How far the content is moved left and up, in units.
    Vector2 Offset() const { return offset; }
    void SetOffset(Vector2 to);
    // 0 is the start (left, top), 1 the end.
    void SetNormalizedPosition(Vector2 to);
    void CentreOn(const Node& item);  // as far as the edges allow
    bool NeedsScrolling() const;
    bool IsDragging() const { return dragging; }
    void StopMovement() { velocity = {}; }
    Vector2 Velocity() const { return velocity; }
    void OnScroll(Callback<void()> action) { scrolled.Set(std::move(action)); }
    static void StepAll(double seconds);  // inertia and elastic edges

    bool Hears(PointerAct act) const override;
    void OnPointer(PointerAct act, const PointerEvent& event) override;
    bool TakesDrag(Vector2 direction) const override;
    void OnTouched() override { StopMovement(); }

protected:
    ScrollArea(Node* parent, const char* name, Kind kind);
    void OnLaidOut() override;
    Vector2 Most() const;  // the largest offset
    void Move(Vector2 to);

    Vector2 offset;

private:
    friend class ScrollBar;
    void PlaceContent();
    void StartMoving();
    bool Step(double seconds);  // whether it still moves
    float Stretched(float at, float most, float view) const;

    Vector2 velocity, drag, before;  // drag: where the pointer alone would have it
    bool horizontal = false, vertical = true, locked = false, dragging = false, moving = false;
    int dragger = 0;  // which pointer
    float flick = 0;
    double dragBegan = 0;
    Event<> scrolled;
    ScrollBar bars[2];  // below, and at the right
};

}  // namespace ui
