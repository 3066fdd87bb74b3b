/*
 * Slides a content node under a clipping view and keeps two bars in step with it. Changes of the
 * offset go through Move, which places the content, asks for a layout and calls the listeners;
 * OnLaidOut then refreshes the bars. A drag puts the area into movingAreas, where StepAll measures
 * its speed, lets it glide after the release and pulls it back from beyond an edge. Offsets grow
 * leftwards and upwards, so a pointer's x counts against them and its y for them.
 */
#include "platform/ui/ScrollArea.h"

#include <algorithm>
#include <cmath>

namespace ui {

static constexpr float kWheelStep = 60;     // units a notch
static constexpr double kFlickTime = 0.1;   // seconds that a flick takes at most
static constexpr float kElasticity = 0.1f;  // seconds to come back to the edge
static constexpr float kSlowing = 0.135f;   // what a second leaves of the speed
static constexpr float kBarWidth = 6, kLeastThumb = 24;

// An area stands here once while its moving flag is set; a destroyed one leaves a null reference,
// which StepAll drops.
static std::vector<NodeRef> movingAreas;

ScrollArea::ScrollArea(Node* parent, const char* name, Kind kind) : Node(parent, name, kind) {
    SetCatchesPointer(true);
    SetClips(true);
    HearLayout();
    content.SetParent(this);
    for (int i = 0; i < 2; ++i) {
        ScrollBar& bar = bars[i];
        bar.SetParent(this);
        bar.SetLook("scrollbar");
        bar.SetCatchesPointer(true);
        bar.SetActive(false);
        bar.vertical = i == 1;
        bar.SetPivot({1, 0});
        bar.SetAnchors(i == 1 ? Vector2{1, 0} : Vector2{0, 0}, i == 1 ? Vector2{1, 1} : Vector2{1, 0});
        bar.SetSizeDelta(i == 1 ? Vector2{kBarWidth, 0} : Vector2{0, kBarWidth});
    }
    PlaceContent();
}

// A new content size changes Most, so the area is laid out again to clamp its offset and resize
// the bars.
void ScrollArea::Content::OnLaidOut() { static_cast<ScrollArea*>(Parent())->AskLayout(); }

void ScrollArea::SetContentLayout(Layout to) {
    to.fitWidth = horizontal;
    to.fitHeight = vertical;
    content.SetLayout(to);
}

void ScrollArea::SetDirections(bool toHorizontal, bool toVertical) {
    horizontal = toHorizontal;
    vertical = toVertical;
    // The fit flags follow the directions, so a layout set earlier is set again once both are
    // stored.
    if (const Layout* layout = content.GetLayout()) SetContentLayout(Layout(*layout));
    PlaceContent();
    AskLayout();
}

// The content fills the view across the scrolling, and has its own length along it.
void ScrollArea::PlaceContent() {
    // Vertical scrolling alone gives the anchors (0, 1) and (1, 1): full width, hanging from the
    // top. An offset of 30 then puts the content's top 30 units above the view's.
    content.SetAnchors({0, vertical ? 1.f : 0.f}, {horizontal ? 0.f : 1.f, 1});
    content.SetPivot({0, 1});
    content.SetPosition({-offset.x, offset.y});
}

Vector2 ScrollArea::Most() const {
    Vector2 free = content.Size() - Size();
    return {horizontal ? std::max(0.f, free.x) : 0, vertical ? std::max(0.f, free.y) : 0};
}

bool ScrollArea::NeedsScrolling() const {
    Vector2 most = Most();
    return most.x > 0.5f || most.y > 0.5f;
}

void ScrollArea::OnLaidOut() {
    Vector2 most = Most();
    // Only at rest: clamping during a drag or a glide back would cut off the stretch beyond the
    // edge at once.
    if (!dragging && !moving) Move({std::clamp(offset.x, 0.f, most.x), std::clamp(offset.y, 0.f, most.y)});
    SetCatchesPointer(NeedsScrolling());  // otherwise what lies under it can be reached
    // The whole is never less than the view, so a content that is too short gives a full-length
    // thumb. Views without a size return before the divisions.
    Vector2 view = Size(), whole = most + view;
    if (view.x <= 0 || view.y <= 0) return;
    bars[0].SetActive(most.x > 0.5f);
    bars[1].SetActive(most.y > 0.5f);
    bars[0].Follow(offset.x / whole.x, view.x / whole.x);
    bars[1].Follow(offset.y / whole.y, view.y / whole.y);
}

void ScrollArea::Move(Vector2 to) {
    // Nothing is clamped here, since a drag may pass the edges. The return on an equal offset ends
    // the circle of Move, layout and OnLaidOut.
    if (offset == to) return;
    offset = to;
    PlaceContent();
    AskLayout();
    scrolled();
}

void ScrollArea::SetOffset(Vector2 to) {
    StopMovement();
    Vector2 most = Most();
    Move({std::clamp(to.x, 0.f, most.x), std::clamp(to.y, 0.f, most.y)});
}

void ScrollArea::SetNormalizedPosition(Vector2 to) { SetOffset(to * Most()); }

void ScrollArea::CentreOn(const Node& item) {
    Rect at = item.Bounds(), all = content.Bounds();
    // Takes a distance in Bounds back to the content's own units: if a content 400 wide has bounds
    // 200 wide, 50 from the corner counts as 100.
    float scale = all.width > 0 ? content.Size().x / all.width : 1;
    SetOffset((at.Centre() - Vector2{all.x, all.y}) * scale - Size() / 2);
}

void ScrollArea::SetLocked(bool to) {
    locked = to;
    if (!to) return;
    // Further Drag acts are now ignored. The moving flag stays, so StepAll still brings back a
    // content held beyond its edge.
    dragging = false;
    StopMovement();
}

// ---- the player's hand

bool ScrollArea::Hears(PointerAct act) const {
    switch (act) {
        case PointerAct::BeginDrag:
        case PointerAct::Drag:
        case PointerAct::EndDrag:
        case PointerAct::Wheel:
            return !locked && NeedsScrolling();
        default:
            return Node::Hears(act);
    }
}

bool ScrollArea::TakesDrag(Vector2 direction) const {
    Vector2 most = Most();
    return std::abs(direction.x) > std::abs(direction.y) ? most.x > 0 : most.y > 0;
}

// Beyond its edges the content follows less and less.
float ScrollArea::Stretched(float at, float most, float view) const {
    if (at >= 0 && at <= most) return at;
    float over = at < 0 ? -at : at - most;
    // In a view of 400, 100 units too far show as about 48, and the result stays below one view
    // however far the pointer goes.
    over = (1 - 1 / (over * 0.55f / std::max(view, 1.f) + 1)) * view;
    return at < 0 ? -over : most + over;
}

void ScrollArea::OnPointer(PointerAct act, const PointerEvent& event) {
    // Move and SetOffset call listeners, which may destroy this area; the base class is called
    // only if it still exists.
    NodeRef self(this);
    Vector2 most = Most(), view = Size();
    auto dragged = [&] {
        return Vector2{horizontal ? Stretched(drag.x, most.x, view.x) : 0,
                       vertical ? Stretched(drag.y, most.y, view.y) : 0};
    };
    switch (act) {
        case PointerAct::BeginDrag:
            if (event.button != 0 || dragging) break;
            dragging = true;
            dragger = event.pointer;
            dragBegan = event.held;
            drag = before = offset;
            velocity = {};
            StartMoving();
            break;
        case PointerAct::Drag:
            if (!dragging || event.pointer != dragger) break;
            if (offset != dragged()) drag = before = offset;  // it was scrolled to somewhere else meanwhile
            if (horizontal) drag.x -= event.delta.x;
            if (vertical) drag.y += event.delta.y;
            Move(dragged());
            break;
        case PointerAct::EndDrag:
            if (!dragging || event.pointer != dragger) break;
            // A quick drag throws at the set speed whatever its length: with flick 1000, a way of
            // (0, 50) gives (0, 1000). Slower ones keep the speed that Step measured.
            if (flick > 0 && event.held - dragBegan < kFlickTime) {
                Vector2 way = event.position - event.start;
                float length = std::max(way.Length(), 0.001f);
                velocity = {horizontal ? -way.x / length * flick : 0, vertical ? way.y / length * flick : 0};
            }
            dragging = false;
            break;
        case PointerAct::Wheel:
            SetOffset(offset + (vertical && most.y > 0 ? Vector2{event.wheel.x, -event.wheel.y}
                                                       : Vector2{event.wheel.x - event.wheel.y, 0}) *
                                   kWheelStep);
            break;
        default:
            break;
    }
    if (self) Node::OnPointer(act, event);
}

// ---- movement

void ScrollArea::StartMoving() {
    if (moving) return;
    moving = true;
    movingAreas.emplace_back(this);
}

void ScrollArea::StepAll(double seconds) {
    // A listener called from Step may destroy the area, hence the second look at its reference.
    // Entries are erased after the loop, so the indices hold.
    for (size_t i = 0; i < movingAreas.size(); ++i) {
        auto* area = static_cast<ScrollArea*>(movingAreas[i].Get());
        if (area && !area->Step(seconds) && movingAreas[i]) area->moving = false;
    }
    std::erase_if(movingAreas, [](const NodeRef& node) {
        auto* area = static_cast<ScrollArea*>(node.Get());
        return !area || !area->moving;
    });
}

bool ScrollArea::Step(double seconds) {
    if (seconds <= 0) return true;
    float dt = float(seconds);
    if (dragging) {
        // At 60 steps a second a sixth of the newest speed goes in each time, so a single jerk
        // counts little and a resting finger lets the speed die down.
        velocity = Lerp(velocity, (offset - before) / dt, dt * 10);
        before = offset;
        return true;
    }
    Vector2 most = Most(), to = offset;
    bool moves = false;
    // Handles one axis. Beyond an edge the speed is dropped and the overshoot decays with time: of
    // 100 units about 77 are left after a sixtieth of a second and 10 after 0.15. Less than half a
    // unit snaps to the edge.
    auto glide = [&](float& at, float& speed, float most) {
        if (at < 0 || at > most) {
            float rest = at - (at < 0 ? 0 : most);
            speed = 0;
            rest *= std::exp(-dt * 2.3f / kElasticity / 1.5f);
            at = std::abs(rest) < 0.5f ? (at < 0 ? 0 : most) : (at < 0 ? rest : most + rest);
        } else if (speed != 0) {
            speed *= std::pow(kSlowing, dt);
            if (std::abs(speed) < 5) speed = 0;
            at += speed * dt;
        }
        moves |= speed != 0 || at < 0 || at > most;
    };
    glide(to.x, velocity.x, most.x);
    glide(to.y, velocity.y, most.y);
    Move(to);
    return moves;
}

// ---- bars

void ScrollBar::Follow(float toStart, float toLength) {
    if (start == toStart && length == toLength) return;
    start = toStart;
    length = toLength;
    Repaint();
}

Rect ScrollBar::Thumb() const {
    Vector2 size = LaidSize();
    float along = vertical ? size.y : size.x;
    float thumb = std::min(along, std::max(kLeastThumb, along * length));
    // Within the edges start is at most 1 - length, so the quotient is the share of the free
    // track. On a track of 400, start 0.3 and length 0.4 make a thumb of 160 at 0.5 * 240 = 120.
    float at = std::clamp(length < 1 ? start / (1 - length) : 0.f, 0.f, 1.f) * (along - thumb);
    return vertical ? Rect{0, at, size.x, thumb} : Rect{at, 0, thumb, size.y};
}

void ScrollBar::OnPointer(PointerAct act, const PointerEvent& event) {
    if (act == PointerAct::Enter || act == PointerAct::Leave) hover = act == PointerAct::Enter;
    if (act == PointerAct::Down || act == PointerAct::Up) pressed = act == PointerAct::Down;
    Repaint();
    if (act == PointerAct::Drag) {
        auto& area = *static_cast<ScrollArea*>(Parent());
        Vector2 size = Size(), most = area.Most(), to = area.Offset();
        Rect thumb = Thumb();
        float free = vertical ? size.y - thumb.height : size.x - thumb.width;
        // The free track stands for the whole way: with 240 free and 600 to scroll, 10 units of
        // the pointer move the content by 25.
        if (free > 0) (vertical ? to.y : to.x) += (vertical ? -event.delta.y * most.y : event.delta.x * most.x) / free;
        // This comes last because a listener may destroy the area, and this bar with it.
        area.SetOffset(to);
    }
}

}  // namespace ui
