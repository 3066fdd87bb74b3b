#pragma once
#include <cstdint>

#include "platform/base/Port.h"

// The main player's life and mana against their limits, and the levels at which the player wants them restored.
struct Vitals {
    uint32_t hp = 0, maxHp = 0, mp = 0, maxMp = 0;
};

namespace ports {
inline platform::Port<Vitals()> MainPlayerVitals{"CharacterMgr::MainPlayer"};  // all 0 without a main player
inline platform::Port<bool()> IsHpControlOn{"SettingDataSet::isHPControlOn"};
inline platform::Port<float()> HpAutoRecoveryValue{"SettingDataSet::hpAutoRecoveryValue"};  // of 1
}  // namespace ports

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
