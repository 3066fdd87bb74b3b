#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

// Parties: the list on the HUD, finding or founding one, and one's own.
class UIPartyPanel;
class UIPartyMakePopup;
class UIPartyInfoPopupPanel;
class UIPartyInvitePanel;
class UIPartyAddPopupPanel;

template <>
struct OpenArgs<UIPartyMakePopup> : Takes<uint32_t> {};  // the goal that it begins with; 0: no particular one
