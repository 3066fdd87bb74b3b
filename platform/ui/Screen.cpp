/*
 * Turns pointer input into events for nodes, keeps the keyboard focus and draws the tree. Each
 * pointer has a Touch that remembers what it pressed, hovers and drags from one call to the next.
 * Handlers may destroy nodes or add touches, so nodes are held as NodeRef and touches are looked
 * up again after a handler ran. Step() runs once a frame for the main screen and renews the hover
 * when something changed; Draw() settles the layout and rebuilds its list only when the change
 * counter or the atlas round moved on.
 */
#include "platform/ui/Screen.h"

#include <algorithm>
#include <cmath>

#include "platform/draw/Atlas.h"
#include "platform/draw/Canvas.h"
#include "platform/scene/FrameLoop.h"
#include "platform/time/Clock.h"
#include "platform/ui/Clicked.h"
#include "platform/ui/ScrollArea.h"

namespace ui {

using platform::Transform2D;

// A pointer has to move so far before a press becomes a drag.
static constexpr float kDragDistance = 8;

// Set only while a Click is being told, and empty again if the node dies in its own handler.
static NodeRef clicking;
Node* ClickedNow() { return clicking.Get(); }

struct Screen::Touch {
    explicit Touch(int pointer) : pointer(pointer) {}
    int pointer, button = 0;
    bool here = false, down = false, dragging = false;
    Vector2 at, start;
    double since = 0;
    NodeRef hit, hovered;
    NodeRef from;              // what lay under it when it went down
    NodeRef clicked, dragged;  // who hears of a click or drag
    bool upTold = false;

    PointerEvent Event(Vector2 delta = {}) const {
        // The time held counts only while the pointer is down, so an event for a release has to be
        // made from a Touch that still says so.
        return {pointer, button, at, delta, start, {}, down ? platform::Clock::RealSeconds() - since : 0};
    }
};

static Node* WhoHears(Node* from, PointerAct act) {
    while (from && !from->Hears(act)) from = from->Parent();
    return from;
}

static void Tell(const NodeRef& node, PointerAct act, const PointerEvent& event) {
    if (Node* alive = node.Get()) alive->OnPointer(act, event);
}

Screen::Screen() : drawn(std::make_unique<platform::DrawList>()) {
    SetSizeDelta(kReference);
    world.SetCatchesPointer(true);
}

Screen::~Screen() {
    if (main == this) main = nullptr;
}

void Screen::SetWindow(int width, int height) {
    if (width <= 0 || height <= 0) return;
    // The smaller ratio wins, so the whole reference area fits and the canvas gets longer on the
    // other axis. A window twice as wide and three times as high as the reference gives factor 2
    // and a canvas 1.5 times the reference height.
    factor = std::min(float(width) / kReference.x, float(height) / kReference.y);
    SetSizeDelta({float(width) / factor, float(height) / factor});
    ++paintRound;  // everything is drawn for the new size of a unit
    Changed();
}

Vector2 Screen::ToPixels(Vector2 canvasPoint) const { return canvasPoint * factor; }

Vector2 Screen::FromPixels(Vector2 pixels) const { return pixels / factor; }

// ---- pointer

// With y down. What is cut off isn't hit either.
Node* Screen::HitBelow(Node* node, Vector2 at) {
    if (!node->switchedOn || node->blocked) return nullptr;
    bool inside = node->Covers(at);
    if (node->clips && !inside) return nullptr;
    // Within the hole the whole group is passed over, children included; only the shape itself can
    // be hit there.
    if (Node* hole = node->Hole(); hole && hole->Covers(at)) return hole->catches ? hole : nullptr;
    // Children are hit only on the side of the mask where they show. They are tried from last to
    // first, as later ones lie on top, and before the node itself.
    if (node->mask == Mask::None || inside == (node->mask == Mask::Inside))
        for (size_t i = node->children.size(); i-- > 0;)
            if (Node* hit = HitBelow(node->children[i], at)) return hit;
    return inside && node->catches ? node : nullptr;
}

Node* Screen::Hit(Vector2 at) const {
    float height = Size().y;
    // Size() settles the layout, so the transforms are current. The point comes with y up and is
    // turned over: 20 on a canvas 720 high becomes 700.
    return HitBelow(const_cast<Screen*>(this), {at.x, height - at.y});
}

Screen::Touch& Screen::Of(int pointer) {
    for (Touch& touch : touches)
        if (touch.pointer == pointer) return touch;
    return touches.emplace_back(pointer);
}

bool Screen::IsPointerDown(int pointer) const {
    for (const Touch& touch : touches)
        if (touch.pointer == pointer) return touch.down;
    return false;
}

void Screen::Hover(Touch& touch, Node* hit) {
    touch.here = hit;
    touch.hit = hit;
    const NodeRef now = WhoHears(hit, PointerAct::Enter);  // which the one that is left may take away
    if (touch.hovered == now.Get()) return;
    // The new node is stored before anyone is told, and the event is made beforehand, so the touch
    // isn't needed once handlers run.
    NodeRef before = std::exchange(touch.hovered, now);
    PointerEvent event = touch.Event();
    Tell(before, PointerAct::Leave, event);
    Tell(now, PointerAct::Enter, event);
}

void Screen::PointerDown(int pointer, Vector2 at, int button) {
    if (Of(pointer).down) return;  // a second button of the same mouse
    Node* hit = Hit(at);
    {
        Touch& touch = Of(pointer);
        touch.at = touch.start = at;
        touch.button = button;
        touch.down = true;
        touch.dragging = false;
        touch.since = platform::Clock::RealSeconds();
        touch.from = hit;
        touch.upTold = false;
        // Who gets the click is decided at the press; the release only checks that the pointer is
        // still over it.
        touch.clicked = WhoHears(hit, PointerAct::Click);
        touch.dragged = {};
    }
    Hover(Of(pointer), hit);
    // Focus goes before the handlers of this press run, so one of them may set it anew.
    if (InputField* field = Focused(); field && field != hit) SetFocus(nullptr);
    for (Node* at = Of(pointer).from.Get(); at; at = at->Parent()) at->OnTouched();
    Touch& touch = Of(pointer);
    Tell(WhoHears(touch.from.Get(), PointerAct::Down), PointerAct::Down, touch.Event());
}

void Screen::PointerMove(int pointer, Vector2 at) {
    Node* hit = Hit(at);
    Vector2 delta = at - Of(pointer).at;
    Of(pointer).at = at;
    Hover(Of(pointer), hit);
    Touch& touch = Of(pointer);
    if (!touch.down || (delta.x == 0 && delta.y == 0)) return;
    if (!touch.dragging) {
        Vector2 way = at - touch.start;
        // From (100, 100) to (105, 105) is about 7.1 and still a press; to (106, 106) is about 8.5
        // and becomes a drag.
        if (way.Length() < kDragDistance) return;
        // Who was pressed and its parents; first the one that goes that way.
        Node* first = WhoHears(touch.from.Get(), PointerAct::Drag);
        Node* target = first;
        while (target && !target->TakesDrag(way)) target = WhoHears(target->Parent(), PointerAct::Drag);
        // If nobody wants that direction, the nearest node that hears drags gets it after all.
        if (!target) target = first;
        if (!target) return;
        touch.dragging = true;
        touch.dragged = target;
        // The first Drag carries the whole way since the press, so the distance spent on the
        // threshold isn't lost.
        delta = way;
        // When another node takes the drag over, the pressed one is released at once; upTold keeps
        // Let() from telling it a second time.
        if (Node* pressed = WhoHears(touch.from.Get(), PointerAct::Up); pressed && pressed != target) {
            touch.upTold = true;
            Tell(pressed, PointerAct::Up, touch.Event());
        }
        Tell(Of(pointer).dragged, PointerAct::BeginDrag, Of(pointer).Event());
    }
    Tell(Of(pointer).dragged, PointerAct::Drag, Of(pointer).Event(delta));
}

void Screen::Let(Touch& touch, bool click) {
    // Works on a copy and clears the touch first, so a handler already finds the pointer up. The
    // order is EndDrag, Up, Click, and a drag never ends in a click.
    Touch was = touch;
    touch.down = touch.dragging = false;
    touch.from = touch.clicked = touch.dragged = {};
    PointerEvent event = was.Event();
    if (was.dragging) Tell(was.dragged, PointerAct::EndDrag, event);
    if (!was.upTold) Tell(WhoHears(was.from.Get(), PointerAct::Up), PointerAct::Up, event);
    Node* target = was.clicked.Get();
    Node* hit = was.hit.Get();
    if (!click || was.dragging || !target || !hit || !(hit == target || hit->IsBelow(target))) return;
    // Puts the former node back afterwards, so a click told from within another click leaves the
    // outer one in place.
    struct Telling {
        explicit Telling(Node* target) : before(std::exchange(clicking, target)) {}
        ~Telling() { clicking = before; }
        NodeRef before;
    } telling(target);
    target->OnPointer(PointerAct::Click, event);
}

void Screen::PointerUp(int pointer, Vector2 at, int button) {
    if (!Of(pointer).down || Of(pointer).button != button) return;
    // Brings the hit up to date, and makes a last jump beyond the drag distance a drag instead of
    // a click.
    PointerMove(pointer, at);
    Let(Of(pointer), true);
}

void Screen::PointerLeave(int pointer) {
    // Ends the drag and the press without a click.
    if (Of(pointer).down) Let(Of(pointer), false);
    Hover(Of(pointer), nullptr);
}

void Screen::PointerCancel() {
    // Goes by index because handlers may add touches on the way.
    for (size_t i = 0; i < touches.size(); ++i) PointerLeave(touches[i].pointer);
}

void Screen::PointerWheel(Vector2 at, Vector2 notches) {
    Node* target = WhoHears(Hit(at), PointerAct::Wheel);
    if (!target) return;
    PointerEvent event;
    event.position = event.start = at;
    event.wheel = notches;
    target->OnPointer(PointerAct::Wheel, event);
}

// ---- keyboard

InputField* Screen::Focused() const { return static_cast<InputField*>(focused.Get()); }

void Screen::SetFocus(InputField* to) {
    InputField* before = Focused();
    if (before == to) return;
    focused = to;
    if (before) before->LoseFocus();
    // LoseFocus() may have moved the focus on; then this field no longer gains it.
    if (to && focused == to) to->GainFocus();
}

// ---- frame

static platform::FrameHook stepMain{platform::Phase::Layout, "ui", [] {
                                        if (Screen* screen = Screen::Main()) screen->Step(platform::Clock::Delta());
                                    }};

void Screen::Step(double seconds) {
    // A field that was hidden or disabled loses the focus before it can blink.
    if (InputField* field = Focused(); field && !(field->IsVisible() && field->IsInteractable())) SetFocus(nullptr);
    if (InputField* field = Focused()) field->Blink(seconds);
    ScrollArea::StepAll(seconds);
    // What moved or went away under a resting pointer.
    if (hoveredChanges == changes) return;
    for (size_t i = 0; i < touches.size(); ++i)
        if (touches[i].here) Hover(touches[i], Hit(touches[i].at));
    hoveredChanges = changes;
}

// ---- drawing

struct Screen::Brush {
    platform::DrawList& list;
    float scale;
    uint16_t round;

    Transform2D ToPixels(const Transform2D& to) const {
        // Only the offset is scaled here. Lengths get the scale from the Canvas a picture is
        // painted on, or in PushClip(). An offset of 10.3 at scale 1.5 is 15.45 and rounds to 15.
        Transform2D pixels{to.xx, to.xy, to.yx, to.yy, to.x * scale, to.y * scale};
        if (to.IsPlain()) {  // so that texts and thin lines stay sharp
            pixels.x = std::round(pixels.x);
            pixels.y = std::round(pixels.y);
        }
        return pixels;
    }
    void PaintPicture(Node& node) const {
        if (!node.paintStale && node.painted == round) return;
        node.paintStale = false;
        node.painted = round;
        if (node.picture) node.picture->Clear();
        // Shared by nodes without a picture of their own, so one that paints nothing allocates
        // none. It must be empty again before the next node uses it.
        static platform::DrawList fresh;
        platform::DrawList& into = node.picture ? *node.picture : fresh;
        platform::Canvas canvas(into, scale);
        node.Paint(canvas);
        if (!node.picture && !fresh.IsEmpty()) {
            node.picture = std::make_unique<platform::DrawList>(fresh);
            fresh.Clear();
        }
    }
    void DrawPicture(Node& node, float alpha, bool grey) const {
        PaintPicture(node);
        // Alpha and grey are applied on appending, so fading a group doesn't paint its pictures
        // again.
        if (node.picture && !node.picture->IsEmpty()) list.Append(*node.picture, ToPixels(node.transform), alpha, grey);
    }
    void DrawRectangle(const Node& node) const {
        platform::DrawList whole;
        platform::Canvas(whole, scale).Fill({0, 0, node.size.x, node.size.y}, Color());
        list.Append(whole, ToPixels(node.transform));
    }
    // The shape of a mask: what the node shows, or its rectangle.
    void DrawShape(Node& node) const {
        PaintPicture(node);
        if (node.picture && !node.picture->IsEmpty())
            list.Append(*node.picture, ToPixels(node.transform));
        else
            DrawRectangle(node);
    }
    // Answers whether anything can be seen within.
    bool PushClip(const Node& node) const {
        Transform2D to = ToPixels(node.transform);
        if (to.xy != 0 || to.yx != 0) {  // a turned rectangle is cut by the graphics card
            list.BeginMask();
            DrawRectangle(node);
            list.UseMask();
            return true;
        }
        float width = node.size.x * to.xx * scale, height = node.size.y * to.yy * scale;
        // A negative scale gives a negative width: from 200 with -50 the clip starts at 150 and is
        // 50 wide.
        list.PushClip({std::min(to.x, to.x + width), std::min(to.y, to.y + height), std::abs(width), std::abs(height)});
        return !list.Clip()->IsEmpty();
    }
    void PopClip(const Node& node) const {
        // Must choose the same way as PushClip(); ToPixels() leaves xy and yx alone, so both tests
        // agree.
        if (node.transform.xy != 0 || node.transform.yx != 0)
            list.EndMask();
        else
            list.PopClip();
    }
    void Draw(Node& node, float alpha, bool grey) const {
        if (!node.switchedOn) return;
        alpha *= node.alpha;
        grey |= node.grey;
        if (alpha <= 0) return;
        Node* hole = node.Hole();
        if (hole) {
            list.BeginMask();
            DrawShape(*hole);
            list.UseMask(true);
        }
        // Drawn before its own mask begins, so the mask cuts only the children.
        if (node.mask == Node::Mask::None || node.maskShown) DrawPicture(node, alpha, grey);
        if (node.mask != Node::Mask::None) {
            list.BeginMask();
            DrawShape(node);
            list.UseMask(node.mask == Node::Mask::Outside);
        }
        if (!node.clips || PushClip(node))
            for (Node* child : node.children) Draw(*child, alpha, grey);
        // PushClip() has pushed even when it answers false, so this runs either way. Clip, mask
        // and hole are closed in the reverse of their opening.
        if (node.clips) PopClip(node);
        if (node.mask != Node::Mask::None) list.EndMask();
        if (hole) list.EndMask();
    }
};

const platform::DrawList& Screen::Draw() {
    SettleNow();
    // Read before painting, so if painting moves the atlas on, the next Draw() sees another round
    // and paints every visible picture again.
    uint32_t round = platform::Atlas::Main().Round();
    if (drawnChanges == changes && drawnRound == round) return *drawn;
    if (drawnRound != round) {
        drawnRound = round;
        ++paintRound;
    }
    drawn->Clear();
    Brush{*drawn, factor, paintRound}.Draw(*this, 1, false);
    drawnChanges = changes;
    return *drawn;
}

}  // namespace ui
