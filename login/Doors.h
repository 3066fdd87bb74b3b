#pragma once
#include <string>

#include "core/EventListner.h"
#include "ui/framework/panel/Doors.h"

// The panels of the lobby, for whoever opens them.
class UILoginPanel;
class UITermsservice;
class UICertifyPanel;
class UIServerSelect;
class UIStandByPopup;
class UICharacterSelectPanel;
class UICharacterCreatePanel;

template <>
struct OpenArgs<UIStandByPopup> : Takes<std::string> {};  // how many players are before us

namespace events {
inline const Event<std::string> StandByCount{"StandByCount"};  // the same, as the queue moves on
inline const Event<> ServerListUpdate{"ServerListUpdate"};     // the servers were asked again
}
