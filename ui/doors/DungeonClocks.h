#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

// What counts down beside the minimap in a dungeon or a tower.
class UIDungeonHUDTime;
class UIProveHUD;
class UIMinimapDungeonTime;
template <>
struct OpenArgs<UIMinimapDungeonTime> : Takes<uint32_t> {};  // row of the dungeon, or else of the stage
