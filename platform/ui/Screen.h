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
    void PointerWheel(Vector2 at, Vector2 notches);
    void PointerCancel();  // the application lost the focus: nothing is clicked
    Node* Hit(Vector2 at) const;
    bool IsPointerDown(int pointer = 0) const;

    // ---- keyboard
    InputField* Focused() const;
    void SetFocus(InputField* to);

    void Step(double seconds);  // scrolling, carets; once a frame
    void Draw(platform::DrawList& into);

private:
    struct Input;
    static inline Screen* main = nullptr;
    std::unique_ptr<Input> input;
    float factor = 1;
};

}  // namespace ui
