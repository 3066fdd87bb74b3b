#pragma once
#include <string>

#include "platform/window/Key.h"

// A key as players know it: "T", "1", "Esc", "Keypad 5"; a text of its own for none.
std::string GetKeyCodeStr(platform::Key key);
