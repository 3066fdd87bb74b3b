#pragma once
#include "platform/ui/Text.h"

namespace ui {

// How widgets look. A widget carries the name of its look and a state; the theme measures and paints it. What it paints
// is kept until the widget's size, state or content changes.
class Theme {
public:
    virtual ~Theme() = default;

    virtual TextStyle StyleOf(const Text& text) const = 0;
    // What the look needs around a caption, and the least size of the whole.
    virtual Padding PaddingOf(const Node& node) const { return {}; }
    virtual Vector2 LeastSize(const Node& node) const { return {}; }
    // Everything of the node but its text, which comes above it. In the node's own Rect, from 0, 0 to its size.
    virtual void Paint(const Node& node, platform::Canvas& canvas) const = 0;
    // A picture that is known by its name, or what stands for it.
    virtual void PaintSprite(const char* name, const Rect& rect, Color tint, platform::Canvas& canvas) const = 0;

    static Theme& Current();
    static Theme* Use(Theme* to);              // null brings back the plain one; answers the one before
    static uint32_t Round() { return round; }  // of the looks: another one when a theme comes

private:
    static inline uint32_t round = 1;
};

}  // namespace ui
