/*
 * Walks the widgets in order and offers each to the rules until one accepts it. A rule adds boxes
 * and may take further widgets, which the walk then skips. Afterwards AlignPairs goes over the
 * finished boxes and lines up neighbouring pair rows. Compose hands its boxes away, so a Body
 * serves for one call.
 */
#include "ui/layout/Body.h"

#include <algorithm>

#include "ui/theme/Looks.h"

namespace ui {

// The first that knows a widget takes it.
const Body::Rule Body::kRules[] = {
    &Body::Stepper, &Body::Pages,     &Body::TabButtons, &Body::Buttons,  &Body::SmallTabs, &Body::TableOrList,
    &Body::Control, &Body::Section,   &Body::SmallGroup, &Body::AnyGroup, &Body::Heading,   &Body::Bill,
    &Body::Pair,    &Body::Paragraph, &Body::Thing,      &Body::Price,    &Body::Sign,      &Body::Artwork,
};

Body::Body(const Shape& shape, const Node& group, Widgets shown)
    : shape(shape), group(group), widgets(std::move(shown)) {}

std::vector<Box> Body::Compose() {
    // Comes before the rules, as Stepper declines while count is unset.
    FindStepper();
    FindHeads();
    for (size_t at = 0; at < widgets.size(); ++at)
        for (Rule rule : kRules) {
            // Ends the search both for a widget that an earlier one took along and for one that
            // the last rule has just placed.
            if (IsTaken(widgets[at])) break;
            if ((this->*rule)(at)) Take(widgets[at]);
        }
    AlignPairs();
    return std::move(boxes);
}

bool Body::IsTaken(const Node* widget) const { return std::ranges::find(taken, widget) != taken.end(); }

bool Body::Take(Node* widget) {
    if (IsTaken(widget)) return false;
    taken.push_back(widget);
    return true;
}

// Rows of a caption and its value that follow one another: two or three share the width of the captions, more stand in
// a block of two columns.
void Body::AlignPairs() {
    auto isPair = [](const Box& box) { return box.look == look::kPairRow; };
    for (size_t from = 0; from < boxes.size(); ++from) {
        size_t to = from;
        while (to < boxes.size() && isPair(boxes[to])) ++to;
        size_t length = to - from;
        if (length < 2) continue;
        if (length >= 4) {
            Box block = Box::Grid(2, 10, look::kPairs).Pad({12, 10});
            for (size_t at = from; at < to; ++at) {
                Box cell = Box::Column();
                auto& parts = boxes[at].boxes;
                cell.Add(Shown(parts[0].widget, look::kSmallCaption));
                Box values = Box::Row(6);
                values.boxes.assign(parts.begin() + 1, parts.end());
                cell.Add(std::move(values));
                block.Add(std::move(cell));
            }
            // The block replaces the run: with from 2 and to 7, rows 3 to 6 go and row 2 becomes
            // the block.
            boxes.erase(boxes.begin() + from + 1, boxes.begin() + to);
            boxes[from] = std::move(block);
            continue;
        }
        float widest = 0;
        for (size_t at = from; at < to; ++at) widest = std::max(widest, boxes[at].boxes[0].widget->Preferred().x);
        for (size_t at = from; at < to; ++at) boxes[at].boxes[0].wish.width = widest;
        // The loop's increment then passes the box at `to`, which ended the run and so is no pair.
        from = to;
    }
}

}  // namespace ui
