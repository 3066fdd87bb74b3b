#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

class UIDailyCheckRewardInfoPopup;  // all days of an attendance
template <>
struct OpenArgs<UIDailyCheckRewardInfoPopup> : Takes<uint32_t> {};
