#pragma once
#include <cstdint>
#include <vector>

#include "platform/base/Ref.h"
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

// Who is near, the most important first: what the HUD lists, and whom an attack by hand prefers once it is adopted.
struct Record_ScanUnit {
    int32_t Index = 0;  // from 1 on
    platform::Ref<UnitBase> Unit;
};
using ScanUnits = std::vector<Record_ScanUnit>;
constexpr int ScanMaxCount = 8;
ScanUnits GetScanTargets();
void AddCachedScanUnitInfos(ScanUnits units);  // none: the list was cleared
int32_t GetScanUnitIndex(uint64_t suid);  // its number in the HUD's list; -1 when it isn't there
void ReturnCachedScanUnitData(uint64_t suid);

void ForgetFights();  // of the stage before: who attacked, whom to spare, who was near

}  // namespace CharacterMgr
