#pragma once
#include "ui/kit/UIPlaceMemorySlot.h"
#include "ui/panel/Doors.h"

// The places that one can return to.
class UIPlaceMemoryPanel;
template <>
struct OpenArgs<UIPlaceMemoryPanel> : Takes<eLocalPlaceTab> {};  // one's own without it
