#pragma once
#include "hud/panel/HudPart.h"
#include "ui/panel/UIMgr.h"

// The windows beside the world that make room for each other.
void CloseRightPanels();
void CloseLeftPanels();
void DisableHudPopup();  // all of them

// What unfolds over the world without being a window says so each time. Escape closes the latest that still shows.
void CountAsUnfolded(ui::Node& what, platform::Bound<void()> close);

void OpenOwnSkills();  // in a tutorial those that every beginner of the class has
void OpenCashShop();   // not for the dead

// One is in a party or in a raid, never in both.
void OpenParty();
void OpenGuildRaid();
