#pragma once
#include "platform/ui/Node.h"

namespace ui {

// Shows a part of its content, which the player drags, flicks or turns the wheel over.
class ScrollArea : public Node {
public:
    enum class Edge : uint8_t { Elastic, Clamped, Free };

    ScrollArea(Node* parent, const char* name) : ScrollArea(parent, name, Kind::Scroll) {}
    ScrollArea(Node& parent, const char* name) : ScrollArea(&parent, name) {}

    Group content{nullptr, "content"};  // put the children here

    void SetDirections(bool horizontal, bool vertical);
    bool IsHorizontal() const { return horizontal; }
    bool IsVertical() const { return vertical; }
    void SetEdge(Edge to) { edge = to; }
    void SetInertia(bool on) { inertia = on; }
    void SetLocked(bool to);  // dragging and the wheel do nothing; taps still work
    bool IsLocked() const { return locked; }

    // How far the content is moved left and up, in units.
    Vector2 Offset() const { return offset; }
    void SetOffset(Vector2 to);
    // 0 is the start (left, top), 1 the end.
    Vector2 NormalizedPosition() const;
    void SetNormalizedPosition(Vector2 to);
    void CentreOn(const Node& item);  // as far as the edges allow
    bool NeedsScrolling() const;
    void StopMovement() { velocity = {}; }
    Vector2 Velocity() const { return velocity; }
    void OnScroll(Callback<void()> action) { scrolled.Set(std::move(action)); }
    void AddScroll(Callback<void()> action) { scrolled.Add(std::move(action)); }

    void Step(double seconds);  // inertia and elastic edges; the screen calls it each frame while something moves

    bool Hears(PointerAct act) const override;
    void OnPointer(PointerAct act, const PointerEvent& event) override;

protected:
    ScrollArea(Node* parent, const char* name, Kind kind);
    virtual Vector2 ContentSize() const;
    virtual void OnOffset() {}
    void OnResized() override;
    Vector2 Most() const;  // the largest offset

    Vector2 offset;

private:
    void Move(Vector2 to);

    Vector2 velocity, dragged;
    bool horizontal = false, vertical = true, inertia = true, locked = false, dragging = false;
    Edge edge = Edge::Elastic;
    Event<> scrolled;
};

}  // namespace ui
