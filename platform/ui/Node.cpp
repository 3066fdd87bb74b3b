/*
 * Keeps the tree of widgets, their rectangles and what has to be worked out again. Setters change
 * a field and leave marks on the node and up through its parents; nothing is laid out until
 * something calls SettleNow, which settles the whole tree from its top through Arranger. Size,
 * Bounds and the canvas conversions do so before they read results. Positions and anchors count y
 * upwards, while laid-out rectangles and transforms count it downwards, so several methods flip
 * it. A parent deletes just the children it adopted; the others are merely let go.
 */
#include "platform/ui/Node.h"

#include <algorithm>
#include <string>
#include <unordered_set>

#include "platform/draw/DrawList.h"
#include "platform/ui/Arranger.h"
#include "platform/ui/Names.h"
#include "platform/ui/Screen.h"
#include "platform/ui/Theme.h"

namespace ui {

const char* Lasting(std::string_view name) {
    // Never freed, so the pointers hold until the program ends. The set's elements don't move when
    // it grows, and equal names share one pointer.
    static auto& names = *new std::unordered_set<std::string>;
    return name.empty() ? "" : names.emplace(name).first->c_str();
}

// What few nodes have.
struct Node::Rare {
    // Indexed by PointerAct; an act declared after Leave would fall outside.
    Event<const PointerEvent&> listeners[int(PointerAct::Leave) + 1];
    NodeRef hole;
};

// Makes the block on first use. Those that only read test `rare` instead, so asking costs no
// memory.
Node::Rare& Node::Rarely() {
    if (!rare) rare = std::make_unique<Rare>();
    return *rare;
}

Node::Node(Kind kind) : kind(kind) {}

Node::Node(Node* parent, const char* name, Kind kind) : kind(kind), name(name) {
    if (!parent) return;
    // This tie is separate from the parent: it stays when the node is moved elsewhere in the tree.
    declaredIn = parent;
    parent->declared.push_back(this);
    SetParent(parent);
}

Node::~Node() {
    while (!children.empty()) {
        Node* child = children.back();
        children.pop_back();
        // The child is off the list and has no parent before it is deleted, so its own destructor
        // doesn't touch the list being emptied.
        child->parent = nullptr;
        if (child->owned) delete child;
    }
    for (Node* widget : declared) widget->declaredIn = nullptr;
    if (declaredIn) {
        auto& list = declaredIn->declared;
        // Searched from the back, where member widgets are found at once, since they are destroyed
        // in reverse order. The base() - 1 turns the reverse iterator into a forward one to the
        // same element.
        list.erase(std::find(list.rbegin(), list.rend(), this).base() - 1);
    }
    Leave();
}

void Node::SetName(std::string_view to) { name = Lasting(to); }

// ---- tree

void Node::Leave() {
    if (!parent) return;
    auto& list = parent->children;
    list.erase(std::find(list.rbegin(), list.rend(), this).base() - 1);
    if (switchedOn) parent->MarkArrange();
    parent = nullptr;
}

void Node::SetParent(Node* to, int index) {
    // Refuses to hang a node below itself, which would make the upward walks endless.
    if (to && (to == this || to->IsBelow(this))) return;
    Leave();
    parent = to;
    if (!to) return;
    // Counted after leaving the old place: with three children, moving one of them to index 5
    // makes it 2, the last.
    index = std::clamp(index, 0, int(to->children.size()));
    to->children.insert(to->children.begin() + index, this);
    if (switchedOn) to->MarkArrange();
    MarkPlace();
}

void Node::Adopt(Node* made) {
    // From here on the parent's destructor deletes it, unless Remove does so earlier.
    made->owned = true;
    made->SetParent(this);
}

void Node::Remove(Node* owned) {
    // Nodes that weren't adopted are left alone, as they belong to whoever declared them.
    if (owned && owned->owned) delete owned;
}

int Node::SiblingIndex() const {
    if (!parent) return 0;
    return int(std::find(parent->children.begin(), parent->children.end(), this) - parent->children.begin());
}

void Node::SetSiblingIndex(int index) {
    if (!parent) return;
    auto& list = parent->children;
    int from = SiblingIndex(), to = std::clamp(index, 0, int(list.size()) - 1);
    if (from == to) return;
    // The others keep their order: in A B C D, moving 0 to 2 gives B C A D, and moving 3 to 1
    // gives A D B C.
    if (from < to)
        std::rotate(list.begin() + from, list.begin() + from + 1, list.begin() + to + 1);
    else
        std::rotate(list.begin() + to, list.begin() + from, list.begin() + from + 1);
    parent->MarkArrange();
}

Node* Node::Find(std::string_view wanted) {
    if (name == wanted) return this;
    for (Node* child : children)
        if (Node* found = child->Find(wanted)) return found;
    return nullptr;
}

bool Node::IsBelow(const Node* other) const {
    for (const Node* at = parent; at; at = at->parent)
        if (at == other) return true;
    return false;
}

Screen* Node::GetScreen() const {
    const Node* top = this;
    while (top->parent) top = top->parent;
    // Null when the top of the tree is no Screen, as with a node not yet hung into one.
    return dynamic_cast<Screen*>(const_cast<Node*>(top));
}

platform::Entity* Node::Life() const {
    if (!life) life = std::make_unique<platform::Entity>();
    return life.get();
}

// ---- what has to be looked at again

void Node::MarkAbove() {
    // Stops at the first ancestor already marked, which relies on the ones above it being marked
    // too. Clearing a mark higher up while one below stays would cut off later changes.
    for (Node* at = parent; at && !at->belowStale; at = at->parent) at->belowStale = true;
}

void Node::MarkPlace() {
    Changed();
    placeStale = true;
    MarkAbove();
}

// The children's places, and through this node's preferred size perhaps those of its parents' children.
void Node::MarkArrange() {
    Changed();
    for (Node* at = this; at; at = at->parent) {
        // A node marked and not measured since has passed its mark on already. One measured since
        // then may have given its size to a parent, so the mark has to climb again.
        if (at->arrangeStale && !at->measured) break;
        at->arrangeStale = true;
        at->measured = 0;
        // A hidden node takes no room and a parent without a layout doesn't ask for sizes, so
        // nothing further up depends on this one.
        if (!at->switchedOn || !at->parent || !at->parent->layout) break;
    }
    belowStale = true;
    MarkAbove();
}

void Node::Repaint() {
    paintStale = true;
    Changed();
}

void Node::ContentChanged() {
    Repaint();
    MarkArrange();
}

void Node::AskLayout() {
    hearsLayout = asksLayout = true;
    MarkPlace();
}

void Node::Renew() {
    Changed();
    measured = 0;
    placeStale = arrangeStale = belowStale = paintStale = true;
    for (Node* child : children) child->Renew();
    MarkAbove();
}

// ---- visibility

bool Node::IsVisible() const {
    for (const Node* at = this; at; at = at->parent)
        if (!at->switchedOn) return false;
    return true;
}

void Node::SetActive(bool on) {
    if (switchedOn == on) return;
    switchedOn = on;
    if (parent) parent->MarkArrange();
    if (on) MarkPlace();
}

void Node::SetAlpha(float to) {
    to = platform::Clamp01(to);
    if (std::exchange(alpha, to) != to) Changed();
}

void Node::SetGrey(bool on) {
    if (std::exchange(grey, on) != on) Repaint();
}

// ---- rectangle

void Node::SetAnchors(Vector2 min, Vector2 max) {
    // Kept apart from the next exchange: joined by ||, a changed minimum would leave the new
    // maximum unstored.
    bool other = std::exchange(anchorMin, min) != min;
    if (std::exchange(anchorMax, max) != max || other) MarkPlace();
}

void Node::SetPivot(Vector2 to) {
    if (std::exchange(pivot, to) != to) MarkPlace();
}

void Node::SetPosition(Vector2 to) {
    if (std::exchange(position, to) != to) MarkPlace();
}

void Node::SetSizeDelta(Vector2 to) {
    if (std::exchange(sizeDelta, to) != to) MarkPlace();
}

void Node::SetScale(Vector2 to) {
    if (std::exchange(scale, to) != to) MarkPlace();
}

void Node::SetRotation(float degrees) {
    if (std::exchange(rotation, degrees) != degrees) MarkPlace();
}

// Takes a rectangle measured from the parent's upper left corner with y down, and sets the pivot's
// position from it with y up. With pivot 0.5, a box at 10, 20 of 100 by 40 gets position 60, -40.
void Node::Place(const Rect& inParent) {
    SetAnchors({0, 1});
    SetSizeDelta({inParent.width, inParent.height});
    SetPosition({inParent.x + pivot.x * inParent.width, -inParent.y - (1 - pivot.y) * inParent.height});
}

void Node::Fill(float inset) {
    SetAnchors({0, 0}, {1, 1});
    SetSizeDelta({-2 * inset, -2 * inset});
    // Offsets the pivot so that the margin is equal on all sides: for inset 10 a pivot of 0 moves
    // by 10, one of 0.5 not at all.
    SetPosition({(2 * pivot.x - 1) * -inset, (2 * pivot.y - 1) * -inset});
}

Vector2 Node::Size() const {
    SettleNow();
    return size;
}

// Where the widgets of a group stand that a layout has put into boxes of its own.
static Rect BoundsOfWidgets(const Node& group) {
    Rect all;
    for (const Node* widget : group.Declared()) {
        // Leaves out hidden widgets and those standing in no tree, unless they are themselves
        // groups with widgets to look into.
        if (!widget->IsSwitchedOn() || (!widget->Parent() && widget->Declared().empty())) continue;
        const Rect one = widget->Bounds();
        if (one.IsEmpty()) continue;
        // The first box replaces the empty one, or the origin would be counted in.
        if (all.IsEmpty()) all = one;
        const float x = std::min(all.x, one.x), y = std::min(all.y, one.y);
        all = {x, y, std::max(all.Right(), one.Right()) - x, std::max(all.Bottom(), one.Bottom()) - y};
    }
    return all;
}

Rect Node::Bounds() const {
    // Such a group has no place of its own, as its widgets hang elsewhere.
    if (!parent && children.empty() && !declared.empty()) return BoundsOfWidgets(*this);
    SettleNow();
    Vector2 least{1e9f, 1e9f}, most{-1e9f, -1e9f};
    for (int corner = 0; corner < 4; ++corner) {
        // Bit 0 picks the right side and bit 1 the bottom. All four corners are needed because a
        // turned node may have any of them outermost.
        Vector2 at = transform.Apply(corner & 1 ? size.x : 0, corner & 2 ? size.y : 0);
        least = {std::min(least.x, at.x), std::min(least.y, at.y)};
        most = {std::max(most.x, at.x), std::max(most.y, at.y)};
    }
    return {least.x, least.y, most.x - least.x, most.y - least.y};
}

Rect Node::InParent() const {
    SettleNow();
    if (!parent) return {0, 0, size.x, size.y};
    // The reverse of Place, without scale or rotation: in a parent 200 high, position -40 from the
    // top is 160 up, and a box 40 high with pivot 0.5 starts at 200 - 160 - 20 = 20.
    Vector2 anchored = (anchorMin + (anchorMax - anchorMin) * pivot) * parent->size + position;
    return {anchored.x - pivot.x * size.x, parent->size.y - anchored.y - (1 - pivot.y) * size.y, size.x, size.y};
}

static float CanvasHeight(const Node* node) {
    while (node->Parent()) node = node->Parent();
    return node->Size().y;
}

Vector2 Node::ToCanvas(Vector2 fromLowerLeft) const {
    // Comes first because it settles the tree, which brings `transform` and `size` up to date.
    float height = CanvasHeight(this);
    Vector2 at = transform.Apply(fromLowerLeft.x, size.y - fromLowerLeft.y);
    return {at.x, height - at.y};
}

Vector2 Node::FromCanvas(Vector2 canvasPoint) const {
    float height = CanvasHeight(this);
    Vector2 at = transform.Undo(canvasPoint.x, height - canvasPoint.y);
    return {at.x, size.y - at.y};
}

bool Node::Contains(Vector2 canvasPoint) const {
    float height = CanvasHeight(this);
    return Covers({canvasPoint.x, height - canvasPoint.y});
}

// With y down, as laid out.
bool Node::Covers(Vector2 at) const {
    at = transform.Undo(at.x, at.y);
    // The far edges are excluded, so of two boxes that touch only one covers the shared edge.
    return at.x >= 0 && at.y >= 0 && at.x < size.x && at.y < size.y;
}

// ---- layout

void Node::SetLayout(const Layout& to) {
    // Fitting to the content needs the Layout even when no flow places the children.
    if (to.flow == Flow::None && !to.fitWidth && !to.fitHeight)
        layout.reset();
    else
        layout = std::make_unique<Layout>(to);
    arrangeStale = false;  // so that the mark goes all the way up
    MarkArrange();
    MarkPlace();
}

void Node::SetWish(const LayoutWish& to) {
    wish = to;
    if (parent) parent->MarkArrange();
}

Vector2 Node::Preferred(float maxWidth) const {
    // The last two widths asked for are remembered, the newest first; a third pushes out the
    // older. MarkArrange and Renew forget both by setting `measured` to 0.
    for (int i = 0; i < measured; ++i)
        if (measurements[i].forWidth == maxWidth) return measurements[i].size;
    Vector2 found = layout && layout->flow != Flow::None ? Arranger::Measure(*this, maxWidth) : Measure(maxWidth);
    measurements[1] = measurements[0];
    measurements[0] = {maxWidth, found};
    measured = uint8_t(std::min(2, measured + 1));
    return found;
}

Vector2 Node::Measure(float) const {
    // A plain group without a look asks for no room, and Paint likewise draws nothing for it.
    return *look || kind != Kind::Group ? Theme::Current().LeastSize(*this) : Vector2{};
}

void Node::Paint(platform::Canvas& canvas) const {
    if (*look || kind != Kind::Group) Theme::Current().Paint(*this, canvas);
}

void Node::SettleNow() const {
    // Begins at the top, because a node's place depends on those above it.
    Node* top = const_cast<Node*>(this);
    while (top->parent) top = top->parent;
    Arranger::Settle(*top);
}

// ---- look and clipping

void Node::SetLook(std::string_view to) {
    if (look == to) return;
    look = Lasting(to);
    ContentChanged();
}

void Node::SetClips(bool to) {
    clips = to;
    Changed();
}

void Node::SetMask(Mask to, bool shown) {
    mask = to;
    maskShown = shown;
    Changed();
}

void Node::SetHole(Node* shape) {
    // Taking a hole away from a node that has no Rare doesn't make one.
    if (shape || rare) Rarely().hole = shape;
    Changed();
}

Node* Node::Hole() const {
    Node* hole = rare ? rare->hole.Get() : nullptr;
    // A hidden shape counts as no hole.
    return hole && hole->IsVisible() ? hole : nullptr;
}

// ---- pointer

void Node::Listen(PointerAct act, Callback<void(const PointerEvent&)> listener) {
    Rarely().listeners[int(act)].Add(std::move(listener));
    catches = true;
}

bool Node::Hears(PointerAct act) const { return rare && !rare->listeners[int(act)].IsEmpty(); }

void Node::OnPointer(PointerAct act, const PointerEvent& event) {
    if (rare) rare->listeners[int(act)](event);
}

}  // namespace ui
