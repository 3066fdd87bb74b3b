#pragma once
#include <cstdint>

#include "platform/base/Port.h"

namespace ports {
inline platform::Port<bool()> IsHpControlOn{"IsHpControlOn"};
inline platform::Port<float()> HpAutoRecoveryValue{"HpAutoRecoveryValue"};  // of 1
}  // namespace ports

// The main player's life and mana against their limits, and the levels at which the player wants them restored.
namespace NetData {

float CharacterHpFillAmount();  // of 1
float CharacterMpFillAmount();
uint32_t HpRatio();  // in percent
uint32_t MpRatio();

inline bool IsHpAutoRecovery() { return ports::IsHpControlOn(); }
int32_t hpAutoRecoveryGauge();  // in percent
bool CheckHpAutoRecoveryGauge();
bool CheckMpAutoRecoveryGauge();

}  // namespace NetData
