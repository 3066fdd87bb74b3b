#pragma once
#include "platform/ui/Node.h"

namespace ui {

// Measures and places what has a Layout, and keeps every node's size and transform.
struct Arranger {
    static void Settle(Node& top);
    static Vector2 Measure(const Node& node, float maxWidth);

private:
    struct Child {
        Node* node;
        Vector2 size;
        float grow;
    };
    // The children's sizes in so much room, and what they take together. A width of 0 is without limit.
    static Vector2 Plan(const Node& node, float width, std::vector<Child>& children);
    static Vector2 PlanGrid(const Node& node, float width, std::vector<Child>& children, int& columns);
    static Vector2 Ask(const Node& child, float width);
    static void Arrange(Node& node);
    static void Visit(Node& node, const platform::Transform2D& parent, Vector2 parentSize, bool force);
};

}  // namespace ui
