/*
 * Turns a test's wish to touch a widget into pointer events on its screen. Each touch passes
 * through Aim, which first asks WhyNot, throws Missed if the touch wouldn't arrive, and otherwise
 * moves pointer 0 there. The place and the screen stay in two statics, so that Release can end
 * what Hold began without being given a widget.
 */
#include "platform/ui/Hand.h"

namespace ui::test {

static Vector2 pointer;
static NodeRef touched;  // the screen

static Screen& ScreenOf(const Node& widget) {
    if (Screen* screen = widget.GetScreen()) return *screen;
    throw Missed(PathOf(&widget) + " hangs in no screen");
}

std::string PathOf(const Node* node) {
    if (!node) return "nothing";
    std::string path = *node->Name() ? node->Name() : "(unnamed)";
    // Unnamed ancestors are left out, and so is the root, which has no parent.
    for (const Node* at = node->Parent(); at && at->Parent(); at = at->Parent())
        if (*at->Name()) path = std::string(at->Name()) + " > " + path;
    return path;
}

// Why a touch at that place doesn't reach the widget, if so.
static std::string WhyNot(const Node& widget, Vector2 at) {
    Screen& screen = ScreenOf(widget);
    std::string name = PathOf(&widget);
    for (const Node* node = &widget; node; node = node->Parent())
        if (!node->IsSwitchedOn())
            return name + " doesn't show" + (node == &widget ? "" : ": " + PathOf(node) + " is hidden");
    Vector2 size = widget.Size();
    if (size.x <= 0 || size.y <= 0) return name + " has no size";
    const Node* hit = screen.Hit(at);
    // A label or picture on a button lets it through to the button.
    for (const Node* node = &widget; node; node = node->Parent()) {
        // Climbs from the widget to the first node that catches the pointer; a hit on any node of
        // that way, or below one, counts as arriving. Only when the hit is the world itself did
        // nothing catch it.
        if (hit && (hit == node || hit->IsBelow(node))) return hit == &screen.world ? name + " catches nothing" : "";
        if (node->CatchesPointer()) break;
    }
    Rect all = widget.Bounds();
    std::string place = " at " + std::to_string(int(all.x)) + ", " + std::to_string(int(all.y)) + " (" +
                        std::to_string(int(all.width)) + " x " + std::to_string(int(all.height)) + ")";
    if (!hit) return name + place + " lies outside the screen or is cut off there";
    return PathOf(hit) + " covers " + name + place;
}

static Vector2 MiddleOf(const Node& widget) { return widget.ToCanvas(widget.Size() / 2); }

std::string CoverOf(const Node& widget) { return WhyNot(widget, MiddleOf(widget)); }

static Screen& Aim(const Node& widget, Vector2 at) {
    std::string why = WhyNot(widget, at);
    if (!why.empty()) throw Missed(why);
    pointer = at;
    Screen& screen = ScreenOf(widget);
    touched = &screen;
    screen.PointerMove(0, at);
    return screen;
}

void Press(const Node& widget) { Press(widget, widget.Size() / 2); }

void Press(const Node& widget, Vector2 fromLowerLeft) {
    Screen& screen = Aim(widget, widget.ToCanvas(fromLowerLeft));
    screen.PointerDown(0, pointer);
    screen.PointerUp(0, pointer);
}

void Hold(const Node& widget) { Aim(widget, MiddleOf(widget)).PointerDown(0, pointer); }

void Release() {
    // Nothing happens when no screen was touched yet or the reference has become empty. The cast
    // holds because Aim stores only a Screen here.
    if (Node* screen = touched.Get()) static_cast<Screen*>(screen)->PointerUp(0, pointer);
}

void Hover(const Node& widget) { Aim(widget, MiddleOf(widget)); }

void Drag(const Node& widget, Vector2 by, int steps) {
    Screen& screen = Aim(widget, MiddleOf(widget));
    Vector2 from = pointer;
    screen.PointerDown(0, from);
    // By 100 in 5 steps moves to 20, 40, 60, 80 and 100 from the start. The release below lands on
    // the full distance whatever the steps.
    for (int i = 1; i <= steps; ++i) screen.PointerMove(0, from + by * (float(i) / float(steps)));
    pointer = from + by;
    screen.PointerUp(0, pointer);
}

void Wheel(const Node& widget, float notches) { Aim(widget, MiddleOf(widget)).PointerWheel(pointer, {0, notches}); }

void Type(InputField& field, std::string_view text) {
    Press(field);
    if (!field.IsFocused()) throw Missed(PathOf(&field) + " takes no text");
    // Selecting all first makes the typed text replace the old value instead of joining it.
    field.Press(EditKey::SelectAll);
    field.Type(text);
}

}  // namespace ui::test
