#pragma once
#include <cstdint>

#include "platform/window/Key.h"

namespace platform {

// From the window library's two numbers for a key: the character that it writes, and its place on the keyboard.
Key KeyOf(int32_t character, int32_t place);

}  // namespace platform
