#pragma once
#include <string_view>

#include "platform/ui/Node.h"

namespace ui {

// The button for which the panel is there: golden, and the last in its row.
bool IsMainAction(const Node& button);
std::string_view ButtonLook(const Node& button);  // gold, blue or red
bool HoldsOnlyButtons(const Node& group);

}  // namespace ui
