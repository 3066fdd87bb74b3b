#pragma once
#include <string_view>

#include "platform/base/Callback.h"

namespace platform {

// Shows a web page in the player's browser, or tells that there is none. Anything but http and https is refused.
void OpenAddress(std::string_view address, Callback<void()> failed = {});

}  // namespace platform
