/*
 * Makes nodes on the screen out of planned boxes, and measures boxes before that. Build goes
 * through the boxes in order, finds or makes a node for each, applies look and layout, does the
 * same for the boxes inside, and then clears away what is left over. Groups are known as made by a
 * plan only by their name, on which both reuse and removal rest.
 */
#include "ui/layout/Box.h"

#include <algorithm>
#include <cstring>

#include "platform/ui/ScrollArea.h"
#include "platform/ui/Text.h"
#include "ui/kit/Kinds.h"

namespace ui {
namespace {

// A widget of a panel mustn't have this name, or Build would remove it as a leftover.
constexpr const char* kMade = "box";  // the name of groups that plans make

bool IsMade(const Node& node) { return !std::strcmp(node.Name(), kMade); }

// The next node of that kind that a former plan made here, at or after the index.
Node* NextMade(const Node& parent, int index, Kind kind) {
    // Nodes before the index already belong to earlier boxes of this plan. Starting at the index
    // keeps one group from serving two boxes.
    auto children = parent.Children();
    for (size_t at = size_t(index); at < children.size(); ++at)
        if (IsMade(*children[at]) && children[at]->GetKind() == kind) return children[at];
    return nullptr;
}

Node* Make(Node& parent, const Box& box, int index) {
    // The kind has to match for reuse, since Apply and Build cast the node of a scrolling box to
    // ScrollArea.
    Kind kind = box.scrolls ? Kind::Scroll : Kind::Group;
    if (Node* again = NextMade(parent, index, kind)) return again;
    return box.scrolls ? static_cast<Node*>(parent.Add<ScrollArea>(kMade)) : parent.Add<Group>(kMade);
}

void Apply(const Box& box, Node& to) {
    if (to.Look() != box.look) to.SetLook(box.look);
    Layout layout = box.layout;
    LayoutWish wish = box.wish;
    if (box.anchored) {
        wish.ignored = true;
        to.SetAnchors(box.anchor);
        to.SetPivot(box.anchor);
        to.SetPosition(box.position);
        // Without a flow nothing inside gives a size, so the preferred one fills in for what isn't
        // wished. With a flow, a wish of 200 by 0 keeps the width at 200 and fits the height to
        // the content.
        Vector2 content = layout.flow == Flow::None ? to.Preferred() : Vector2{};
        to.SetSizeDelta({wish.width > 0 ? wish.width : content.x, wish.height > 0 ? wish.height : content.y});
        layout.fitWidth = wish.width == 0;
        layout.fitHeight = wish.height == 0;
    }
    // Reads the parent's layout, so the parent has to be applied before its children, as Build
    // does.
    bool inRow = to.Parent()->GetLayout() && to.Parent()->GetLayout()->flow == Flow::Row;
    if (inRow && wish.align < 0 && layout.flow != Flow::None) wish.Aligned(Align::Fill);
    to.SetWish(wish);
    if (layout.flow == Flow::None) return;
    if (box.scrolls)
        static_cast<ScrollArea&>(to).SetContentLayout(layout);
    else
        to.SetLayout(layout);
}

}  // namespace

Box Shown(Node* widget, std::string_view look) {
    if (widget->Look() != look) {
        widget->SetLook(look);
        if (widget->GetKind() == kTabs || widget->GetKind() == kChoice)  // each tab is styled by its strip
            for (Node* tab : widget->Children())
                if (auto* text = dynamic_cast<Text*>(tab)) text->ResetStyle();
    }
    Box box;
    box.widget = widget;
    box.look = look;
    return box;
}

namespace {

float HeightOf(const Box& box, float width) {
    // A wished height is final, with no padding added to it.
    if (box.wish.height > 0) return box.wish.height;
    const Padding& padding = box.layout.padding;
    float inner = width - padding.left - padding.right, height = 0;
    if (box.widget && box.boxes.empty()) return box.widget->Preferred(inner).y;
    switch (box.layout.flow) {
        case Flow::Column:
            height = ui::HeightOf(box.boxes, inner, box.layout.spacing);
            break;
        case Flow::Grid: {
            int columns = box.layout.columns > 0 ? box.layout.columns : 1;
            // The first box stands for its whole row. Five boxes in three columns add the heights
            // of boxes 0 and 3 and one spacing.
            for (size_t at = 0; at < box.boxes.size(); at += size_t(columns))
                height += HeightOf(box.boxes[at], inner / float(columns)) + (at ? box.layout.spacing : 0);
            break;
        }
        default:
            for (const Box& inside : box.boxes) height = std::max(height, HeightOf(inside, inner));
    }
    return height + padding.top + padding.bottom;
}

}  // namespace

float HeightOf(std::span<const Box> boxes, float width, float spacing) {
    // The test for empty keeps size() - 1 from wrapping round to a huge number.
    float height = boxes.empty() ? 0 : spacing * float(boxes.size() - 1);
    for (const Box& box : boxes) height += HeightOf(box, width);
    return height;
}

void Build(Node& parent, const std::vector<Box>& boxes) {
    int index = 0;
    for (const Box& box : boxes) {
        Node* node = box.widget ? box.widget : Make(parent, box, index);
        // Moves a node only if it isn't in its place yet, so an unchanged plan leaves the order
        // alone.
        if (node->Parent() != &parent || node->SiblingIndex() != index) node->SetParent(&parent, index);
        Apply(box, *node);
        if (box.scrolls)
            Build(static_cast<ScrollArea*>(node)->content, box.boxes);
        else if (!box.widget || !box.boxes.empty())
            Build(*node, box.boxes);
        ++index;
    }
    auto children = parent.Children();
    // Goes from the back, so that removing a node doesn't shift those still to be looked at.
    // Widgets left in a parent that no plan made stay where they are.
    for (size_t at = children.size(); at-- > size_t(index);)
        if (Node* left = parent.Children()[at]; IsMade(*left))
            Node::Remove(left);
        else if (IsMade(parent))
            left->SetParent(nullptr);  // it stood here when the box was for something else, and has no place now
}

void ScrollToStart(Node& parent) {
    // Only scroll areas made by a plan go back to the start; any other keeps its offset.
    if (IsMade(parent) && parent.GetKind() == Kind::Scroll) static_cast<ScrollArea&>(parent).SetOffset({});
    for (Node* child : parent.Children()) ScrollToStart(*child);
}

}  // namespace ui
