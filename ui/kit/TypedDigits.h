#pragma once
#include "platform/ui/Button.h"

namespace ui {

// The keyboard's digits and Backspace press the keys of a pad, whenever a hand could.
void HearDigits(Many<Button, 9>& digits, Button& zero, Button& erase);

}  // namespace ui
