#pragma once
#include <cstdint>

#include "ui/panel/Doors.h"

class UIItemCollectionPanel;
template <>
struct OpenArgs<UIItemCollectionPanel> : Takes<uint32_t> {};  // an item, whose collections it shows; 0: none
