#pragma once
#include "platform/ui/Text.h"

namespace ui {

// How widgets look. A widget carries the name of its look and a state; the theme measures and paints it. What it paints
// is kept until the widget's size, state or content changes.
class Theme {
public:
    virtual ~Theme() = default;

    virtual TextStyle StyleOf(const Text& text) const = 0;
    // What the look needs around a caption or content, and the least size of the whole.
    virtual Padding PaddingOf(const Node& node) const { return {}; }
    virtual Vector2 LeastSize(const Node& node) const { return {}; }
    // Everything of the node but its text, which comes above it.
    virtual void Paint(const Node& node, Painter& painter) const = 0;

    static Theme& Current();
    static Theme* Use(Theme* to);  // null brings back the plain one; answers the one before
};

}  // namespace ui
