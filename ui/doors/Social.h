#pragma once
#include <cstdint>
#include <string>

#include "ui/panel/Doors.h"

class UIChatPanel;
template <>
struct OpenArgs<UIChatPanel> : Takes<bool, std::string> {};  // to the whole world, or to this player alone

// Parties: the list on the HUD, finding or founding one, and one's own.
class UIPartyPanel;
class UIPartyMakePopup;
class UIPartyInfoPopupPanel;
class UIPartyInvitePanel;
class UIPartyAddPopupPanel;

template <>
struct OpenArgs<UIPartyMakePopup> : Takes<uint32_t> {};  // the goal that it begins with; 0: no particular one
