#pragma once

namespace ui {

class Node;

// The widget that is being told of a click, for what follows from it; null at other times.
Node* ClickedNow();

}  // namespace ui
