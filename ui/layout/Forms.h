#pragma once
#include "ui/layout/Box.h"
#include "ui/layout/Generator.h"

namespace ui {

// The frame of a panel with its header, tabs, body and footer.
Box FormOf(View& panel, const Frame& frame);

// Puts the frame that was built where its form stands on the screen.
void StandUp(View& panel, const Frame& frame);

}  // namespace ui
