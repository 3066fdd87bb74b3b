#pragma once
#include <memory>
#include <span>
#include <string_view>
#include <vector>

#include "platform/base/Ref.h"
#include "platform/ui/Event.h"
#include "platform/ui/Geometry.h"
#include "platform/ui/Layout.h"
#include "platform/ui/Pointer.h"

namespace platform {
class Canvas;
class DrawList;
}  // namespace platform

namespace ui {

using platform::Callback;

class Screen;

// What a theme and a layout generator tell widgets apart by. Kits add their own from Custom on.
enum class Kind : uint8_t {
    Group,
    Text,
    Picture,
    Button,
    Toggle,
    InputField,
    Slider,
    Gauge,
    Scroll,
    ScrollBar,
    List,
    Custom
};

// What a control is going through; a theme draws each look in all of them.
struct LookState {
    bool hover = false, pressed = false, disabled = false, selected = false, focused = false;
    constexpr bool operator==(const LookState&) const = default;
};

// Anything on the screen: a rectangle in its parent, with children that are drawn above it, later ones on top.
// Widgets are nodes. As members they belong to the panel that declares them:
//
//     ui::Text titleText{this, "titleText"};
//
// and what a layout makes in between belongs to the tree: parent->Add<ui::Group>("box"). A member may hang anywhere;
// Declared() keeps what was declared where.
class Node {
public:
    explicit Node(Kind kind = Kind::Group);
    Node(Node* parent, const char* name, Kind kind = Kind::Group);
    Node(const Node&) = delete;
    Node& operator=(const Node&) = delete;
    virtual ~Node();

    Kind GetKind() const { return kind; }
    const char* Name() const { return name; }
    void SetName(std::string_view to);

    // ---- tree
    Node* Parent() const { return parent; }
    std::span<Node* const> Children() const { return children; }
    std::span<Node* const> Declared() const { return declared; }  // its member widgets, in the order of their lines
    Node* DeclaredIn() const { return declaredIn; }               // whose member it is
    void SetParent(Node* to, int index = 1 << 30);
    int SiblingIndex() const;
    void SetSiblingIndex(int index);
    void SetFirstSibling() { SetSiblingIndex(0); }
    void SetLastSibling() { SetSiblingIndex(1 << 30); }
    Node* Find(std::string_view name);  // itself or below, hidden ones too
    bool IsBelow(const Node* other) const;

    // Makes a child that belongs to this node: Add<ui::Text>("note").
    template <class T>
    T* Add(const char* name) {
        T* made = new T(nullptr, name);
        Adopt(made);
        return made;
    }
    void Adopt(Node* made);  // made with new; destroyed with this node or by Remove
    static void Remove(Node* owned);

    // ---- visibility
    bool IsSwitchedOn() const { return switchedOn; }
    bool IsVisible() const;  // with all its parents
    void SetActive(bool on);
    float Alpha() const { return alpha; }
    void SetAlpha(float to);  // of the whole group
    void SetGrey(bool on);    // of the whole group
    bool IsGrey() const { return grey; }

    // ---- rectangle. It starts out filling its parent.
    Vector2 Pivot() const { return pivot; }
    Vector2 Position() const { return position; }  // of the pivot, from the anchors
    Vector2 SizeDelta() const { return sizeDelta; }
    Vector2 Scale() const { return scale; }
    float Rotation() const { return rotation; }  // degrees, counter-clockwise
    void SetAnchors(Vector2 min, Vector2 max);
    void SetAnchors(Vector2 both) { SetAnchors(both, both); }
    void SetPivot(Vector2 to);
    void SetPosition(Vector2 to);
    void SetSizeDelta(Vector2 to);
    void SetScale(Vector2 to);
    void SetScale(float to) { SetScale({to, to}); }
    void SetRotation(float degrees);
    void Place(const Rect& inParent);  // from the parent's upper left corner
    void Fill(float inset = 0);        // the whole parent

    // These settle the layout first, so they always hold.
    Vector2 Size() const;
    Rect Bounds() const;  // on the canvas
    Rect InParent() const;
    Vector2 ToCanvas(Vector2 fromLowerLeft) const;
    Vector2 FromCanvas(Vector2 canvasPoint) const;
    bool Contains(Vector2 canvasPoint) const;

    // ---- layout
    void SetLayout(const Layout& to);
    const Layout* GetLayout() const { return layout.get(); }
    void SetWish(const LayoutWish& to);
    const LayoutWish& Wish() const { return wish; }
    Vector2 Preferred(float maxWidth = 0) const;  // maxWidth 0: as wide as it likes
    void SettleNow() const;                       // lays out the whole tree as far as something changed

    // ---- look
    const char* Look() const { return look; }
    void SetLook(std::string_view name);
    virtual LookState State() const { return {}; }
    // What a layout generator is told of it, when its name and kind say too little. The numbers are the generator's.
    uint8_t GetRole() const { return role; }
    template <class Role>
    void SetRole(Role to) {
        role = uint8_t(to);
    }

    // ---- pointer
    // A node that catches is hit within its rectangle, and covers what lies under it.
    bool CatchesPointer() const { return catches; }
    void SetCatchesPointer(bool to) { catches = to; }
    void SetPointerBlocked(bool whole) { blocked = whole; }  // the whole group lets everything through
    void Listen(PointerAct act, Callback<void(const PointerEvent&)> listener);
    virtual bool Hears(PointerAct act) const;
    virtual void OnPointer(PointerAct act, const PointerEvent& event);
    virtual void OnTouched() {}  // something went down on it or on anything below it
    // Whether a drag that began that way is for it; otherwise a parent may have it.
    virtual bool TakesDrag(Vector2 direction) const { return true; }

    // ---- clipping
    void SetClips(bool to);  // children end at this node's edge, for the eye and for the pointer
    bool Clips() const { return clips; }
    // Its own picture cuts the children to its shape, or to what lies around it. Masks nest.
    enum class Mask : uint8_t { None, Inside, Outside };
    void SetMask(Mask to, bool shown = true);
    // The whole group is left out where that node stands, and lets the pointer through there, unless the node itself
    // catches it.
    void SetHole(Node* shape);
    Node* Hole() const;  // while it shows

    // Its own picture changed.
    void Repaint();
    // Everything is measured and painted again: another theme, another language.
    void Renew();

    Screen* GetScreen() const;
    // Lives as long as the node: the owner for whoever keeps a callback about it.
    platform::Entity* Life() const;

protected:
    friend class Screen;
    friend struct Arranger;

    virtual Vector2 Measure(float maxWidth) const;       // what the content prefers; without a layout only
    virtual void Paint(platform::Canvas& canvas) const;  // itself, in its own Rect; asked again after Repaint
    virtual void OnLaidOut() {
    }  // after a layout that gave it another size, or that it asked for; it may change the tree

    Vector2 LaidSize() const { return size; }  // without settling, for painting
    void HearLayout() { hearsLayout = true; }
    void AskLayout();                     // when it shows
    static void Changed() { ++changes; }  // something may look different
    void ContentChanged();                // its picture and perhaps its preferred size

private:
    static inline uint64_t changes = 0;
    struct Rare;
    Rare& Rarely();
    bool Covers(Vector2 at) const;
    void Leave();
    void MarkPlace();
    void MarkAbove();
    void MarkArrange();

    Kind kind;
    bool switchedOn = true, catches = false, blocked = false, clips = false, grey = false, owned = false;
    bool hearsLayout = false, asksLayout = false;
    uint8_t role = 0;
    // What the next layout has to look at: the rectangle, the children's places, anything further down.
    bool placeStale = true, arrangeStale = true, belowStale = true, paintStale = true;
    mutable uint8_t measured = 0;  // how many of the last measurements are known
    Mask mask = Mask::None;
    bool maskShown = true;
    uint16_t painted = 0;  // for which size of the window
    const char* name = "";
    const char* look = "";
    Node* parent = nullptr;
    Node* declaredIn = nullptr;
    std::vector<Node*> children, declared;
    Vector2 anchorMin, anchorMax{1, 1}, pivot{0.5f, 0.5f}, position, sizeDelta, scale{1, 1};
    float rotation = 0, alpha = 1;
    Vector2 size;                     // as laid out
    platform::Transform2D transform;  // from its own Rect coordinates to the canvas, y down
    LayoutWish wish;
    std::unique_ptr<Layout> layout;
    struct Measured {
        float forWidth;
        Vector2 size;
    };
    mutable Measured measurements[2];
    mutable std::unique_ptr<platform::DrawList> picture;
    std::unique_ptr<Rare> rare;
    mutable std::unique_ptr<platform::Entity> life;
};

// What declares widgets: a panel, a tab, a row. Also a plain group.
class View : public Node {
public:
    View() = default;
    View(Node* parent, const char* name) : Node(parent, name) {}
    View(Node& parent, const char* name) : Node(&parent, name) {}
};
using Group = View;

// Reads as none once the node is gone.
class NodeRef {
public:
    NodeRef() = default;
    NodeRef(Node* to) : node(to), life(to ? to->Life() : nullptr) {}
    Node* Get() const { return life ? node : nullptr; }
    explicit operator bool() const { return bool(life); }
    Node* operator->() const { return Get(); }
    bool operator==(const Node* other) const { return Get() == other; }

private:
    Node* node = nullptr;
    platform::Ref<platform::Entity> life;
};

// Several widgets of one kind: ui::Many<ui::Toggle, 7> autoTargetToggles{this, "autoTargetToggles"};
template <class W, int N>
class Many {
public:
    Many(Node* parent, const char* name) : Many(parent, name, std::make_index_sequence<N>{}) {}
    Many(Node& parent, const char* name) : Many(&parent, name) {}
    W& operator[](int index) { return items[index]; }
    static constexpr int size() { return N; }
    W* begin() { return items; }
    W* end() { return items + N; }

private:
    template <std::size_t... I>
    Many(Node* parent, const char* name, std::index_sequence<I...>) : items{((void)I, W(parent, name))...} {}
    W items[N];
};

}  // namespace ui
