#pragma once
#include <string_view>
#include <vector>

namespace platform {

// Only for this folder.
// The drawing of a sign that no font has, on a grid of 64 x 64, y down: M, L, Q, C, Z with absolute coordinates.
// Null for an unknown name.
const char* SignOutline(std::string_view name);
std::vector<std::string_view> AllSigns();  // that names lead to

}  // namespace platform
