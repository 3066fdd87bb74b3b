#pragma once
#include <string_view>

#include "platform/base/Port.h"

// A text that shows for a moment.
namespace ports {

inline platform::Port<void(bool isError, std::string_view text)> ShowToastMessage{"ShowToastMessage"};
inline void ShowToast(std::string_view text) { ShowToastMessage(false, text); }
inline void ShowErrorToast(std::string_view text) { ShowToastMessage(true, text); }

}  // namespace ports
