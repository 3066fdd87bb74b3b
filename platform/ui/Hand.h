#pragma once
#include <stdexcept>

#include "platform/ui/Screen.h"

// A player's hand, for tests. All goes through the real hit test: a touch that misses its widget throws and says what
// covers it. Widgets must hang in the main screen, or in one that they were given.
namespace ui::test {

struct Missed : std::runtime_error {
    using std::runtime_error::runtime_error;
};

void Press(const Node& widget);  // down and up at its middle
void Press(const Node& widget, Vector2 fromLowerLeft);
void Hold(const Node& widget);  // down only
void Release();                 // wherever the pointer is
void Hover(const Node& widget);
void Drag(const Node& widget, Vector2 by, int steps = 5);  // down at its middle, on the way, up
void Wheel(const Node& widget, float notches);             // up is above 0
void Type(InputField& field, std::string_view text);       // presses it first, then replaces what it holds

// What lies above the widget's middle, or nothing when it can be pressed.
std::string CoverOf(const Node& widget);
// Panel > okBtn
std::string PathOf(const Node* node);

}  // namespace ui::test
