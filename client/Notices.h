#pragma once
#include <string_view>

#include "platform/base/Port.h"

// What the player is told of what others did. Toasts stand in core/Toast.h.
namespace ports {
// With the filter, words that don't belong into a chat are covered.
inline platform::Port<void(std::string_view text, bool filter)> AddSystemChatting{"AddSystemChatting"};
inline platform::Port<void(std::string_view panelClass)> ClosePanel{"ClosePanel"};
}  // namespace ports
