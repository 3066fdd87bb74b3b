/*
 * Turns the main player's current life and mana into parts of 1 and whole percents, then compares
 * these with the levels for automatic recovery. The values are fetched anew through ports on each
 * call.
 */
#include "client/model/character/Vitals.h"

#include "client/model/Model.h"
#include "client/model/presets/QuickSlots.h"
#include "client/requests/Ports.h"

namespace {

// A limit of 0 gives 0 instead of a division by zero.
float Part(uint32_t now, uint32_t most) { return most ? float(now) / float(most) : 0; }

// At 100 the player wants anything that is missing restored.
bool IsDue(int32_t gauge, int32_t ratio) { return gauge == 100 ? ratio < 100 : ratio <= gauge; }

}  // namespace

float NetData::CharacterHpFillAmount() {
    const ports::MainPlayer now = ports::GetMainPlayer();
    return Part(now.hp, now.maxHp);
}
float NetData::CharacterMpFillAmount() {
    const ports::MainPlayer now = ports::GetMainPlayer();
    return Part(now.mp, now.maxMp);
}
// Cuts off the fraction: 999 of 1000 gives 99, which is still due at a gauge of 100.
uint32_t NetData::HpRatio() { return uint32_t(CharacterHpFillAmount() * 100); }
uint32_t NetData::MpRatio() { return uint32_t(CharacterMpFillAmount() * 100); }

int32_t NetData::hpAutoRecoveryGauge() { return int32_t(ports::HpAutoRecoveryValue() * 100); }
bool NetData::CheckHpAutoRecoveryGauge() { return IsDue(hpAutoRecoveryGauge(), int32_t(HpRatio())); }
bool NetData::CheckMpAutoRecoveryGauge() { return IsDue(mpAutoRecoveryGauge, int32_t(MpRatio())); }
