#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

// The world map: where the player is, at an area, or at a person of a stage.
//
//     UIMgr::OpenPanel<UIWorldMapPanel>(areaTid);
//     UIMgr::OpenPanel<UIWorldMapPanel>(stageTid, npcTid);
class UIWorldMapPanel;
template <>
struct OpenArgs<UIWorldMapPanel> : Takes<uint32_t, uint32_t> {};

// Who lives in the village that is chosen on the world map; a person to begin with.
class UIPopUpWorldMapLand;
template <>
struct OpenArgs<UIPopUpWorldMapLand> : Takes<uint32_t> {};

// The monsters of a dungeon, by one of its stages, and the floor to begin with.
class UIPopUPDungeonInfo;
template <>
struct OpenArgs<UIPopUPDungeonInfo> : Takes<uint32_t, uint32_t> {};
