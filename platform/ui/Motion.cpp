/*
 * Moves, turns, scales and fades nodes with tweens bound to the node's Life, and can tie such a
 * tween to the node being visible.
 */
#include "platform/ui/Motion.h"

namespace ui {

// The accessors are template arguments, so the callbacks carry just the node.
template <class T, auto get, auto set>
static Tween Change(Node* node, T to, double seconds) {
    return Tween::To(
        node->Life(), to, seconds, [node] { return (node->*get)(); }, [node](T value) { (node->*set)(value); });
}

Tween MoveTo(Node* node, Vector2 position, double seconds) {
    return Change<Vector2, &Node::Position, &Node::SetPosition>(node, position, seconds);
}

Tween RotateTo(Node* node, float degrees, double seconds) {
    return Change<float, &Node::Rotation, &Node::SetRotation>(node, degrees, seconds);
}

Tween ScaleTo(Node* node, Vector2 scale, double seconds) {
    // The cast picks the Vector2 form, as an `auto` template argument can't choose between
    // overloads.
    return Change<Vector2, &Node::Scale, static_cast<void (Node::*)(Vector2)>(&Node::SetScale)>(node, scale, seconds);
}

Tween FadeTo(Node* node, float alpha, double seconds) {
    return Change<float, &Node::Alpha, &Node::SetAlpha>(node, alpha, seconds);
}

void WhileShown(Node* node, Callback<Tween()> start) {
    // `shown` starts false, so a node already visible gets its movement at the first look.
    auto look = [node, start = std::move(start), shown = false, running = Tween()](float) mutable {
        if (node->IsVisible() == shown) return;
        shown = !shown;
        running.Stop();
        if (shown) running = start();
    };
    Tween::Start(node->Life(), 1, std::move(look)).Loop();
}

}  // namespace ui
