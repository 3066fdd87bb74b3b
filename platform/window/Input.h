#pragma once
#include <span>
#include <string>

#include "platform/base/Bound.h"
#include "platform/math/Vector.h"
#include "platform/window/Key.h"

namespace platform {

// Something that the player or the system did.
struct InputEvent {
    enum class Kind : uint8_t {
        KeyDown,
        KeyUp,
        PointerDown,
        PointerMove,
        PointerUp,
        PointerLeave,  // a finger was lifted, the mouse left the window
        Wheel,
        Text,     // written characters
        Compose,  // what an input method is still making; empty when it gave up
        Focus,    // `on` tells which
        Pause,
        Resize,
        Quit,  // the window's close button
    };
    Kind kind{};
    Key key = Key::None;
    bool repeated = false;  // the key is held
    bool shift = false, control = false, alt = false;
    bool on = false;
    int pointer = 0;     // 0 is the mouse or the first finger
    int button = 0;      // 0 primary, 1 secondary, 2 middle
    Vector2 position{};  // pixels from the window's lower left corner; for Resize its size
    Vector2 wheel{};     // notches, up and right
    std::string text{};
};

// What came since the last frame. The window pushes events, and so can tests.
class Input {
public:
    static void Push(InputEvent event);

    // Each event in its order, at the start of the frame.
    static void Listen(Bound<void(const InputEvent&)> listener);

    // ---- the keyboard, for whoever asks once a frame
    static bool IsDown(Key key);
    static bool WentDown(Key key);  // in this frame
    static bool WentUp(Key key);
    static void UseUp(Key key);  // somebody took this frame's press: nobody else hears that it went down
    static bool HasFocus();

    // ---- the pointers that touch or hover, the mouse first when there is one
    struct Pointer {
        int pointer = 0;
        Vector2 position{}, delta{};  // delta: in this frame
        uint8_t buttons = 0;          // one bit each
    };
    static std::span<const Pointer> Pointers();
    static Vector2 MousePosition();

    static void Reset();  // nothing is held, nothing waits
};

}  // namespace platform
