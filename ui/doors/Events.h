#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

class UIEventPanel;
template <>
struct OpenArgs<UIEventPanel> : Takes<uint32_t> {};  // event; 0: the first
