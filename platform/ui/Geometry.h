#pragma once
#include "platform/math/Color.h"
#include "platform/math/Rect.h"

namespace ui {

// Two kinds of places, and each has one direction:
// - points and offsets (Vector2: anchored positions, pivots, the pointer) have y up, like the world;
// - a Rect has its upper left corner and y down, like the text that is drawn into it.
using platform::Color;
using platform::Rect;
using platform::Vector2;

}  // namespace ui
