#pragma once
#include <cstdint>

#include "protocol/enum.h"
#include "ui/panel/Doors.h"

// Gives a preset another name.
class PresetNameSetPanel;
template <>
struct OpenArgs<PresetNameSetPanel> : Takes<projectvosk_enum::ePresetType, uint32_t> {};  // the preset's index
