/*
 * Works out a size and a transform for the nodes of a tree from their anchors, pivots and layouts.
 * Settle runs Visit from the top until no mark is left or the rounds run out, and calls the layout
 * listeners after each round. Visit fixes a node's own size first, then has Arrange place the
 * children, then goes down to them. Plan holds the arithmetic that both directions share: Measure
 * uses it to learn what a node would like, Arrange to divide what it has got.
 */
#include "platform/ui/Arranger.h"

#include <algorithm>
#include <cmath>

namespace ui {

using platform::Transform2D;

// Who wants to hear is told after the layout, when the tree may be changed again.
static std::vector<NodeRef> toldNodes;
// Set while Visit walks the tree. A Settle called from inside that walk returns at once, instead
// of starting another pass over nodes that are half placed.
static bool visiting = false;

void Arranger::Settle(Node& top) {
    if (visiting) return;
    // A list that makes rows for its new size needs a second round; more than a few would never end.
    for (int round = 0; round < 8 && (top.placeStale || top.arrangeStale || top.belowStale); ++round) {
        visiting = true;
        Visit(top, {}, {}, false);
        visiting = false;
        // Moved out before anyone is told, since a listener may call Settle itself and fill
        // toldNodes again during this loop. A node destroyed by an earlier listener comes back as
        // null and is passed over.
        auto told = std::move(toldNodes);
        toldNodes.clear();
        for (const NodeRef& node : told)
            if (Node* alive = node.Get()) alive->OnLaidOut();
    }
}

void Arranger::Visit(Node& node, const Transform2D& parent, Vector2 parentSize, bool force) {
    // The return comes before the marks are cleared, so a hidden node keeps them. The top is
    // visited even when it is off.
    if (!node.switchedOn && node.parent) return;  // looked at when it shows again
    bool resized = false, moved = false;
    // A stale arrangement counts here too: with fitWidth or fitHeight the node's own size depends
    // on its children.
    if (force || node.placeStale || (node.arrangeStale && node.layout)) {
        // Anchors are shares of the parent. Equal ones give a span of 0, and sizeDelta is then the
        // whole size; anchors 0 and 1 in a parent 400 wide with a sizeDelta of -20 give 380.
        Vector2 low = node.anchorMin * parentSize, span = (node.anchorMax - node.anchorMin) * parentSize;
        Vector2 size = span + node.sizeDelta;
        if (const Layout* layout = node.layout.get()) {
            // Width goes first, because the height is asked for at the width that results.
            if (layout->fitWidth) size.x = node.Preferred(0).x;
            if (layout->fitHeight) size.y = node.Preferred(size.x).y;
        }
        Vector2 at = low + span * node.pivot + node.position;
        // Anchors and positions count y upwards, transforms count it downwards. In a parent 100
        // high, a pivot point at y 30 lands at 70; with size 20 x 10 and the pivot in the middle,
        // back is (-10, -5) and the node's upper edge is at 65.
        Transform2D place{1, 0, 0, 1, at.x, parentSize.y - at.y};
        Vector2 back{-node.pivot.x * size.x, -(1 - node.pivot.y) * size.y};
        // Without turning or scaling the product comes down to two additions.
        if (node.rotation == 0 && node.scale == Vector2{1, 1}) {
            place.x += back.x;
            place.y += back.y;
        } else {
            float angle = node.rotation * platform::kDegreesToRadians, c = std::cos(angle), s = std::sin(angle);
            // Read from the right: bring the pivot to the origin, scale and turn about it, then
            // move it to its place in the parent.
            place = place * Transform2D{c * node.scale.x, s * node.scale.y, -s * node.scale.x, c * node.scale.y, 0, 0} *
                    Transform2D{1, 0, 0, 1, back.x, back.y};
        }
        place = node.parent ? parent * place : Transform2D{};  // the top is the canvas
        moved = !(place == node.transform);
        resized = !(size == node.size);
        node.transform = place;
        node.size = size;
    }
    // A mere move doesn't make the node's painting stale.
    if (resized) node.paintStale = true;
    if (node.hearsLayout && (resized || node.asksLayout)) {
        node.asksLayout = false;
        toldNodes.emplace_back(&node);
    }
    // Arranging again is needed when the room changed or the children's wishes did, not when the
    // node only moved.
    bool arrange = node.layout && node.layout->flow != Flow::None && (resized || node.arrangeStale);
    bool below = node.belowStale || arrange;
    node.placeStale = node.arrangeStale = false;
    node.belowStale = true;  // until the end, so that placing the children marks nobody further up
    if (arrange) Arrange(node);
    // Children are forced when this node moved or changed size, as their transforms and anchors
    // build on it. Otherwise each child's own marks decide.
    if (moved || resized || below)
        for (Node* child : node.children) Visit(*child, node.transform, node.size, moved || resized);
    node.belowStale = false;
}

// ---- measuring

Vector2 Arranger::Ask(const Node& child, float width) {
    const LayoutWish& wish = child.wish;
    Vector2 size{wish.width, wish.height};
    if (size.x <= 0 || size.y <= 0) {
        // The child is measured at its own wished width if it has one, else at the width offered,
        // and maxWidth caps either. With no limit (0) and a maxWidth of 200, text is measured at
        // 200.
        float limit = wish.width > 0 ? wish.width : width;
        if (wish.maxWidth > 0 && (limit <= 0 || limit > wish.maxWidth)) limit = wish.maxWidth;
        Vector2 preferred = child.Preferred(limit);
        if (size.x <= 0) size.x = preferred.x;
        if (size.y <= 0) size.y = preferred.y;
    }
    return {std::max(size.x, wish.minWidth), std::max(size.y, wish.minHeight)};
}

static bool TakesRoom(const Node& child) { return child.IsSwitchedOn() && !child.Wish().ignored; }

static Align AcrossOf(const Node& child, const Layout& layout) {
    return child.Wish().align >= 0 ? Align(child.Wish().align) : layout.across;
}

Vector2 Arranger::PlanGrid(const Node& node, float width, std::vector<Child>& children, int& columns) {
    const Layout& layout = *node.layout;
    float gap = layout.spacing, lineGap = layout.lineSpacing >= 0 ? layout.lineSpacing : gap;
    float cellWidth = layout.cell.x;
    columns = layout.columns;
    // The widest child sets the cell width unless the layout names one or it can be divided out of
    // the width below.
    if (cellWidth <= 0 && (columns <= 0 || width <= 0))
        for (Child& child : children) cellWidth = std::max(cellWidth, Ask(*child.node, 0).x);
    if (columns <= 0)
        columns = width > 0 ? std::max(1, int((width + gap + 0.01f) / std::max(1.f, cellWidth + gap)))
                            : std::max(1, int(children.size()));
    // Cells without a fixed width fill the line: (400 - 3 * 10) / 4 = 92.5.
    if (layout.cell.x <= 0 && width > 0) cellWidth = (width - gap * float(columns - 1)) / float(columns);

    Vector2 total{cellWidth * float(columns) + gap * float(columns - 1), 0};
    for (size_t line = 0; line < children.size(); line += size_t(columns)) {
        size_t end = std::min(children.size(), line + size_t(columns));
        float height = layout.cell.y;
        if (height <= 0)
            for (size_t i = line; i < end; ++i) height = std::max(height, Ask(*children[i].node, cellWidth).y);
        for (size_t i = line; i < end; ++i) children[i].size = {cellWidth, height};
        total.y += height + (line ? lineGap : 0);
    }
    return total;
}

Vector2 Arranger::Plan(const Node& node, float width, std::vector<Child>& children) {
    const Layout& layout = *node.layout;
    for (Node* child : node.children)
        if (TakesRoom(*child)) children.push_back({child, {}, child->wish.grow});
    // Also keeps size() - 1 below from wrapping round at zero.
    if (children.empty()) return {};
    float gaps = layout.spacing * float(children.size() - 1);
    Vector2 total;

    if (layout.flow == Flow::Grid) {
        int columns;
        return PlanGrid(node, width, children, columns);
    }
    if (layout.flow == Flow::Row) {
        // Growing children get their minimum set aside first, the others then take what they ask
        // for, and the remainder is split by grow. In 400 with a gap of 8, a child of 80 leaves
        // 312 to a single growing one. Without a width nothing can be shared, so all are measured
        // alike.
        float left = width - gaps, grow = 0;
        for (Child& child : children)
            if (child.grow > 0) {
                grow += child.grow;
                left -= child.node->wish.minWidth;
            }
        for (Child& child : children)
            if (child.grow <= 0 || width <= 0) {
                // At least 1, because 0 would mean no limit.
                child.size = Ask(*child.node, width > 0 ? std::max(1.f, left) : 0);
                left -= child.size.x;
            }
        for (Child& child : children) {
            if (child.grow > 0 && width > 0) {
                float share = child.node->wish.minWidth + std::max(0.f, left) * child.grow / grow;
                // The height has to be asked after the share is known, as it may depend on the
                // width.
                child.size = {share, Ask(*child.node, std::max(1.f, share)).y};
            }
            total = {total.x + child.size.x, std::max(total.y, child.size.y)};
        }
        total.x += gaps;
        return total;
    }
    for (Child& child : children) {
        child.size = Ask(*child.node, width);
        total.x = std::max(total.x, child.size.x);
        total.y = layout.flow == Flow::Column ? total.y + child.size.y : std::max(total.y, child.size.y);
    }
    if (layout.flow == Flow::Column) total.y += gaps;
    return total;
}

Vector2 Arranger::Measure(const Node& node, float maxWidth) {
    const Padding& padding = node.layout->padding;
    float across = padding.left + padding.right;
    std::vector<Child> children;
    Vector2 inner = Plan(node, maxWidth > 0 ? std::max(1.f, maxWidth - across) : 0, children);
    return {inner.x + across, inner.y + padding.top + padding.bottom};
}

// ---- placing

// Where a child of that length stands, and how long it becomes.
static void Stand(Align align, bool fixed, float from, float room, float& at, float& length) {
    // A wished length wins over Fill, and the child then stands at the start.
    if (align == Align::Fill && !fixed) length = room;
    length = std::min(length, std::max(room, 0.f));
    at = from + (align == Align::Centre ? (room - length) / 2 : align == Align::End ? room - length : 0);
}

void Arranger::Arrange(Node& node) {
    const Layout& layout = *node.layout;
    const Padding& padding = layout.padding;
    Rect in{padding.left, padding.top, node.size.x - padding.left - padding.right,
            node.size.y - padding.top - padding.bottom};
    std::vector<Child> children;
    Vector2 total = Plan(node, std::max(1.f, in.width), children);
    if (children.empty()) return;

    if (layout.flow == Flow::Grid) {
        int columns;
        // Plan keeps the column count to itself, so the grid is planned once more; the sizes are
        // simply written again.
        total = PlanGrid(node, std::max(1.f, in.width), children, columns);
        float lineGap = layout.lineSpacing >= 0 ? layout.lineSpacing : layout.spacing;
        float start = layout.along == Align::Centre ? (in.width - total.x) / 2
                      : layout.along == Align::End  ? in.width - total.x
                                                    : 0;
        float y = in.y;
        for (size_t i = 0; i < children.size(); ++i) {
            float x = in.x + start + float(i % size_t(columns)) * (children[i].size.x + layout.spacing);
            children[i].node->Place({x, y, children[i].size.x, children[i].size.y});
            if (int(i) % columns == columns - 1) y += children[i].size.y + lineGap;
        }
        return;
    }
    if (layout.flow == Flow::Stack) {
        for (Child& child : children) {
            const LayoutWish& wish = child.node->wish;
            Rect to{0, 0, child.size.x, child.size.y};
            Stand(AcrossOf(*child.node, layout), wish.width > 0, in.x, in.width, to.x, to.width);
            // A stack has no direction of its own: along places its children vertically, and grow
            // stretches one that would stand at the top.
            Stand(layout.along == Align::Start && wish.grow > 0 ? Align::Fill : layout.along, wish.height > 0, in.y,
                  in.height, to.y, to.height);
            child.node->Place(to);
        }
        return;
    }

    bool row = layout.flow == Flow::Row;
    float grow = 0, rest = (row ? in.width : in.height) - layout.spacing * float(children.size() - 1);
    for (Child& child : children) {
        grow += child.grow;
        // Plan measured growing children in full. In a column they start again from their minimum,
        // so that the rest is split by grow and not by content.
        if (!row && child.grow > 0) child.size.y = child.node->wish.minHeight;
        rest -= row ? child.size.x : child.size.y;
    }
    rest = std::max(0.f, rest);
    float at = row ? in.x : in.y;
    // Once somebody grows, the rest is used up and there is nothing to centre.
    if (grow <= 0) at += layout.along == Align::Centre ? rest / 2 : layout.along == Align::End ? rest : 0;
    for (Child& child : children) {
        const LayoutWish& wish = child.node->wish;
        // Both coordinates start at the running position; Stand overwrites the one across the
        // flow.
        Rect to{at, at, child.size.x, child.size.y};
        if (row) {
            Stand(AcrossOf(*child.node, layout), wish.height > 0, in.y, in.height, to.y, to.height);
        } else {
            if (child.grow > 0) to.height += rest * child.grow / grow;
            Stand(AcrossOf(*child.node, layout), wish.width > 0, in.x, in.width, to.x, to.width);
        }
        child.node->Place(to);
        at += (row ? to.width : to.height) + layout.spacing;
    }
}

}  // namespace ui
