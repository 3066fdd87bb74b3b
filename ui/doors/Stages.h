#pragma once
#include <cstdint>

#include "platform/time/DateTime.h"
#include "ui/panel/Doors.h"

// The name of the place that the main player walks into.
class TitleDongunePanel;
template <>
struct OpenArgs<TitleDongunePanel> : Takes<uint32_t, uint32_t> {};  // stage, area

// What counts down to the start of a round, and its last seconds.
class CountGroupPanel;
template <>
struct OpenArgs<CountGroupPanel> : Takes<float> {};  // seconds in which nobody may attack
class CountStartPanel;
class CountDownGroupPanel;
class CountDownGroupPanel_Last;
template <>
struct OpenArgs<CountDownGroupPanel_Last> : Takes<platform::DateTime> {};  // the end, by the server's clock

// What shows in place of the field's HUD while players fight for a win.
class UIBattleInGameHudPanel;
