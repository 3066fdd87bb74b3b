#pragma once
#include "ui/framework/kit/UIPlaceMemorySlot.h"
#include "ui/framework/panel/Doors.h"

// The places that one can return to.
class UIPlaceMemoryPanel;
template <>
struct OpenArgs<UIPlaceMemoryPanel> : Takes<eLocalPlaceTab> {};  // one's own without it
