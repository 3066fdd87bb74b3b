#pragma once
#include "platform/tween/Tween.h"
#include "platform/ui/Node.h"

namespace ui {

using platform::Ease;
using platform::Sequence;
using platform::Tween;

// They end with the node, and begin from wherever it then is.
Tween MoveTo(Node* node, Vector2 position, double seconds);  // from its anchors
Tween RotateTo(Node* node, float degrees, double seconds);
Tween ScaleTo(Node* node, Vector2 scale, double seconds);
Tween FadeTo(Node* node, float alpha, double seconds);

// Starts a movement each time the node comes into view, and stops it when the node goes:
//
//     ui::WhileShown(&alarmIcon, [this] { return ui::FadeTo(&alarmIcon, 0.3f, 0.5).PingPong(); });
void WhileShown(Node* node, Callback<Tween()> start);

}  // namespace ui
