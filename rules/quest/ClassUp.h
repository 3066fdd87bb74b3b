#pragma once
#include "client/reddot/Seen.h"

// The quest window points at the change of class once a day, until the window of that change was opened.
inline SeenToday ClassUpNotice{"ClassUpRedDotInfo_"};
