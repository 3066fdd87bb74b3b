#pragma once
#include "platform/ui/InputField.h"

namespace platform {
class DrawList;
}

namespace ui {

// The root of the tree: a canvas of at least 1280 by 720 units that fits any window. It lays out, sends the pointer and
// the keyboard where they belong, and draws.
class Screen : public Node {
public:
    static constexpr Vector2 kReference{1280, 720};

    Screen();
    ~Screen() override;
    static Screen* Main() { return main; }
    static Screen* Main(Screen* to) { return std::exchange(main, to); }

    // Lies below everything: hears what no widget took.
    Group world{this, "world"};

    void SetWindow(int width, int height);  // in pixels
    float PixelsPerUnit() const { return factor; }
    Vector2 ToPixels(Vector2 canvasPoint) const;  // both from the lower left corner
    Vector2 FromPixels(Vector2 pixels) const;

    // ---- pointer, in canvas units
    void PointerDown(int pointer, Vector2 at, int button = 0);
    void PointerMove(int pointer, Vector2 at);
    void PointerUp(int pointer, Vector2 at, int button = 0);
    void PointerLeave(int pointer);  // a finger was lifted, or the mouse left the window
    void PointerWheel(Vector2 at, Vector2 notches);
    void PointerCancel();         // the application lost the focus: nothing is clicked
    Node* Hit(Vector2 at) const;  // the topmost node that catches there
    bool IsPointerDown(int pointer = 0) const;

    // ---- keyboard
    InputField* Focused() const;
    void SetFocus(InputField* to);

    void Step(double seconds);  // scrolling, carets; the frame does it for the main screen
    // The whole tree in pixels. What didn't change since the last time isn't built again.
    const platform::DrawList& Draw();

private:
    struct Touch;
    struct Brush;
    static Node* HitBelow(Node* node, Vector2 at);
    Touch& Of(int pointer);
    void Hover(Touch& touch, Node* hit);
    void Let(Touch& touch, bool click);

    static inline Screen* main = nullptr;
    std::vector<Touch> touches;
    NodeRef focused;
    float factor = 1;
    std::unique_ptr<platform::DrawList> drawn;
    uint64_t drawnChanges = 0, hoveredChanges = 0;
    uint32_t drawnRound = 0;
    uint16_t paintRound = 0;
};

}  // namespace ui
