#pragma once
#include <string_view>

namespace platform {

// Shows a web page in the player's browser. Anything but http and https is refused.
void OpenAddress(std::string_view address);

}  // namespace platform
