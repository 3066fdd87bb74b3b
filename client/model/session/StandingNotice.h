#pragma once
#include <string>

#include "core/EventListner.h"

// What the server says holds until it says otherwise, such as that nothing is kept: it stands on the HUD, and whoever
// leaves the game reads it once more. Empty: there is none.
namespace NetData {
inline std::string standingNotice;
}
namespace events {
inline const Event<> StandingNoticeUpdate{"StandingNoticeUpdate"};
}
