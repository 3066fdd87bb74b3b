/*
 * Lets a caller open the mission window on a chosen tab.
 */
#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

enum class eMissionTab : int32_t { Daily, Week, Month, Max };

class UIMissionPanel;
template <>
struct OpenArgs<UIMissionPanel> : Takes<eMissionTab> {};
