#pragma once
#include <string>
#include <vector>

#include "ui/layout/Role.h"

namespace ui {
class View;
}

namespace ui::test {

// For tests: what the player can't see or reach of a panel that shows. Widgets without a place, parts that stick out,
// buttons under something else, texts and pictures that are covered or cut off.
std::vector<std::string> FaultsIn(const View& panel, Form form);

}  // namespace ui::test
