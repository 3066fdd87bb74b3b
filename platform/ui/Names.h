#pragma once
#include <string_view>

namespace ui {

// One lasting copy of each name, so that widgets keep a pointer.
const char* Lasting(std::string_view name);

}  // namespace ui
