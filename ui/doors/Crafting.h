#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

class UIMakingPanel;
template <>
struct OpenArgs<UIMakingPanel> : Takes<uint32_t> {};  // something that can be made; 0: none
