#pragma once
#include <cstdint>

#include "platform/base/Port.h"

// The alerts that a player can ask for in the settings: a sound, a shaken device, or both, every ten seconds at most.
// Whoever changes what one is about calls it; it looks itself whether it is time.
namespace SettingPanelFunction {

void HPPotionCountAlarmNotice(uint64_t hpPotionCount);
void HPAlarmNotice();
void DamageAlarmNotice();  // another player hit this one
void InvenAlarmNotice();

void VibrationNotice();

}  // namespace SettingPanelFunction

namespace ports {
inline platform::Port<void()> TrembleScreen{"TrembleScreen"};
}
