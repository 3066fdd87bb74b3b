#pragma once
#include <cstdint>
#include <vector>

#include "gamedata/Types.h"
#include "ui/panel/Doors.h"

// New contents, and new power.
class UIContentsOpenPanel;
template <>
struct OpenArgs<UIContentsOpenPanel> : Takes<std::vector<eContentsType>> {};

class UIHudBattlePower;
template <>
struct OpenArgs<UIHudBattlePower> : Takes<int64_t, int64_t> {};  // combat power before and now
