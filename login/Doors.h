#pragma once
#include <string>

#include "core/EventListner.h"
#include "ui/framework/panel/Doors.h"

// The panels of the lobby, for whoever opens them.
class UILoginPanel;
class UIAccountName;
class UITermsservice;
class UITermsservicePopUp;
class UICertifyPanel;
class UIServerSelect;
class UIStandByPopup;
class UICharacterSelectPanel;
class UICharacterCreatePanel;
class UIUnitSelectPanel;

template <>
struct OpenArgs<UITermsservicePopUp> : Takes<bool, std::string> {};  // of the service, or of privacy; the text
template <>
struct OpenArgs<UIStandByPopup> : Takes<std::string> {};  // how many players are before us

namespace events {
inline const Event<std::string> StandByCount{"StandByCount"};  // the same, as the queue moves on
inline const Event<> ServerListUpdate{"ServerListUpdate"};     // the servers were asked again
}  // namespace events
