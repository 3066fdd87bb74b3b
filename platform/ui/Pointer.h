#pragma once
#include <cstdint>

#include "platform/ui/Geometry.h"

namespace ui {

// What a pointer does to a node. Each goes to the topmost node that catches it, then up to the first that hears it.
enum class PointerAct : uint8_t { Down, Up, Click, BeginDrag, Drag, EndDrag, Wheel, Enter, Leave };

struct PointerEvent {
    int pointer = 0;   // 0 is the mouse or the first finger
    int button = 0;    // 0 primary, 1 secondary, 2 middle
    Vector2 position;  // canvas units from the lower left corner
    Vector2 delta;     // since the last event of this pointer
    Vector2 start;     // where it went down
    Vector2 wheel;     // notches, up and right
    double held = 0;   // seconds since it went down
};

}  // namespace ui
