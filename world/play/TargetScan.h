#pragma once
#include <cstdint>

#include "platform/math/Vector.h"

class UnitBase;

// Whom the main player could attack, and how far everybody is.
namespace CharacterMgr {

constexpr float kNoDistance = 99999;  // without a main player, or a way
float GetTargetDistance_MainPlayer(platform::Vector3 to);
float GetTargetNavDistance_MainPlayer(platform::Vector3 to);  // on foot
float GetTargetNavDistance(platform::Vector3 from, platform::Vector3 to);

float GetMainPlayerAutoAttackDistance();
UnitBase* GetMainSearchTarget();
bool isAttackTargetRelease(uint64_t suid);  // not to be attacked now
void AddAttackTargetReleaseInfo(uint64_t suid, float seconds);
void AddMainPlayerAttackUnit(UnitBase* attacker);

int32_t GetScanUnitIndex(uint64_t suid);  // its number in the HUD's list; -1 when it isn't there
void ReturnCachedScanUnitData(uint64_t suid);

}  // namespace CharacterMgr
