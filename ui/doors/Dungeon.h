#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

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

class UIDungeonTimeChargePopup;
template <>
struct OpenArgs<UIDungeonTimeChargePopup> : Takes<uint32_t, uint32_t> {};  // an item that gives more time, seconds

class UIProveFloorSelectPopup;
template <>
struct OpenArgs<UIProveFloorSelectPopup> : Takes<uint32_t> {};  // the floor that it begins with

class UIBossPanel;
template <>
struct OpenArgs<UIBossPanel> : Takes<uint32_t, uint32_t> {};  // kind of content, and dungeon; 0: the first
