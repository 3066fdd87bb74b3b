#pragma once
#include <cstdint>

#include "platform/base/Port.h"

// The player's sound settings, from 0 to 1 each.
struct SoundVolumes {
    float total = 1, music = 1, effects = 1, surroundings = 1;
};

namespace ports {
// A part that is switched off has the volume 0.
inline platform::Port<SoundVolumes()> GetSoundVolumes{"GetSoundVolumes"};
// The sound of putting an owned item on or off; 0 for none.
inline platform::Port<uint32_t(uint64_t gsn, bool isEquipOn)> EquipSoundOf{"EquipSoundOf"};
inline platform::Port<bool()> IsGachaActive{"IsGachaActive"};
}  // namespace ports
