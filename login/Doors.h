#pragma once
#include <optional>
#include <string>

#include "core/EventListner.h"
#include "ui/panel/Doors.h"

// The panels of the lobby, for whoever opens them.
class UILoginPanel;
class UIAccountName;
class UITermsservice;
class UITermsservicePopUp;
class UICharacterSearch;
class UICertifyPanel;
class UICertifyClausePanel;
class NaverConfirmPopup2;
class UISkillInfoPanel;
class UIServerSelect;
class UIStandByPopup;
class UICharacterSelectPanel;
class UICharacterCreatePanel;
class UIUnitSelectPanel;

template <>
struct OpenArgs<UITermsservicePopUp> : Takes<bool, std::string> {};  // of the service, or of privacy; the text
template <>
struct OpenArgs<UIStandByPopup> : Takes<std::string> {};  // how many players are before us
template <>
struct OpenArgs<UISkillInfoPanel> : Takes<std::optional<int>, uint32_t> {};  // 0 to 2, or the class's own tab; its type
template <>
struct OpenArgs<UICertifyPanel> : Takes<bool> {};  // cancelling signs the player out, as on the title

namespace events {
inline const Event<std::string> StandByCount{"StandByCount"};  // the same, as the queue moves on
inline const Event<> ServerListUpdate{"ServerListUpdate"};     // the servers were asked again
inline const Event<> CertificationEnd{"CertificationEnd"};  // an attempt ended; NetData::CurCertificationStep says how
}  // namespace events
