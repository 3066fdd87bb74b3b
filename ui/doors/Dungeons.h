#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

// What counts down beside the minimap in a dungeon or a tower.
class UIMinimapDungeonTime;
class UIDungeonHUDTime;
class UIProveHUD;
class UIDungeonTimeChargePopup;

class UIProveFloorSelectPopup;

template <>
struct OpenArgs<UIProveFloorSelectPopup> : Takes<uint32_t> {};  // the floor that it begins with
template <>
struct OpenArgs<UIMinimapDungeonTime> : Takes<uint32_t> {};  // row of the dungeon, or else of the stage
template <>
struct OpenArgs<UIDungeonTimeChargePopup> : Takes<uint32_t, uint32_t> {};  // an item that gives more time, seconds

// Dungeons with a time of their own, of which a kind may be asked for, and the two towers.
enum class eDungeonTab : int32_t { Time, InfiniteTower, TowerOfProof };
class UIDungeonPanel;
template <>
struct OpenArgs<UIDungeonPanel> : Takes<eDungeonTab, uint32_t> {};  // the kind by its content; 0: the first

// A boss of the field, or that of a dungeon's step: what it can do, and what it leaves.
struct BossView {
    uint32_t monster = 0;
    uint32_t step = 0, contents = 0;
};
class UIDungeonCommonBossInfoPopup;
template <>
struct OpenArgs<UIDungeonCommonBossInfoPopup> : Takes<BossView> {};
