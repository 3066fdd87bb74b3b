#pragma once

namespace ui {

// The height of a window from which things are put into the quick slots of the HUD: it ends above them.
//
//     UIBasePanel({.form = Form::Window, .width = 440, .height = ui::kAboveQuickSlots})
constexpr float kAboveQuickSlots = 596;

}  // namespace ui
