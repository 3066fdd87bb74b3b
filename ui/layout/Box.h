#pragma once
#include <span>
#include <string_view>
#include <vector>

#include "platform/ui/Node.h"

namespace ui {

// What the generator plans: a widget with its look, or a box with others in it. Build makes it stand on the screen.
struct Box {
    Node* widget = nullptr;
    std::string_view look = {};
    Layout layout;
    LayoutWish wish;
    std::vector<Box> boxes;
    bool scrolls = false;  // its boxes stand in a scroll area
    // Stands at a point of its parent instead of in its flow, with the same point of its own.
    bool anchored = false;
    Vector2 anchor, position;

    // What stands in a row keeps its height, but for boxes, which take the row's.
    static Box Row(float spacing = 0, std::string_view look = {}) {
        return Of(Flow::Row, spacing, look).Across(Align::Centre);
    }
    static Box Column(float spacing = 0, std::string_view look = {}) { return Of(Flow::Column, spacing, look); }
    static Box Grid(int columns, float spacing, std::string_view look = {}) {
        Box made = Of(Flow::Grid, spacing, look);
        made.layout.columns = columns;
        return made;
    }
    static Box Stack(std::string_view look = {}) { return Of(Flow::Stack, 0, look).Along(Align::Fill); }
    static Box Plain(std::string_view look) { return Of(Flow::None, 0, look); }
    static Box Space(float grow = 1) { return Box().Grow(grow); }
    static Box Gap(float size) { return Box().Size(size, size); }

    void Anchor(Vector2 at, Vector2 moved) {
        anchored = true;
        anchor = at;
        position = moved;
    }
    Box&& Pad(Padding padding) && { return layout.padding = padding, std::move(*this); }
    Box&& Grow(float share = 1) && { return wish.grow = share, std::move(*this); }
    Box&& Size(float width, float height) && { return wish.width = width, wish.height = height, std::move(*this); }
    Box&& Width(float width) && { return wish.width = width, std::move(*this); }
    Box&& Height(float height) && { return wish.height = height, std::move(*this); }
    Box&& AtLeast(float width) && { return wish.minWidth = width, std::move(*this); }
    Box&& AtMost(float width) && { return wish.maxWidth = width, std::move(*this); }
    Box&& Along(Align align) && { return layout.along = align, std::move(*this); }
    Box&& Across(Align align) && { return layout.across = align, std::move(*this); }
    Box&& Aligned(Align align) && { return wish.Aligned(align), std::move(*this); }

    Box& Add(Box box) { return boxes.push_back(std::move(box)), boxes.back(); }
    void Add(std::vector<Box> more) {
        for (Box& box : more) boxes.push_back(std::move(box));
    }
    bool IsEmpty() const { return boxes.empty(); }

private:
    static Box Of(Flow flow, float spacing, std::string_view look) {
        Box made;
        made.look = look;
        made.layout.flow = flow;
        made.layout.spacing = spacing;
        return made;
    }
};

// A widget in a look of the theme. The look counts at once, so that a rule can measure it.
Box Shown(Node* widget, std::string_view look);

// About what these boxes take one below the other, before they are built.
float HeightOf(std::span<const Box> boxes, float width, float spacing);

// Gives the parent these boxes in place of what a former plan put there. Groups that a former plan made are used again,
// so a plan that changed little changes little.
void Build(Node& parent, const std::vector<Box>& boxes);

// What plans let scroll shows its beginning again.
void ScrollToStart(Node& parent);

}  // namespace ui
