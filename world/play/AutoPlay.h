#pragma once
#include <string>

#include "platform/math/Vector.h"

class UnitBase;

// What the main player does by itself.
namespace CharacterMgr {

bool AutoMode();
void SetAutoMode(bool on);
inline platform::Vector3 m_AutoModeStartPos;  // where it was switched on; zero for anywhere

bool isAutoMove();                             // on the way to somewhere
bool StartAutoMove(platform::Vector3 target);  // false when one stands there already
void FinishAutoMove();

bool isMainPlayerClassType(uint32_t classes);  // is among them
bool isMainPlayerInTown();
bool isMainPlayerEndTaunt();
std::string GetCameraPresetName();  // in the stored settings

bool isMainPlayerTargets(const UnitBase& unit);  // one of both
bool isSelectTargetUnit(uint64_t suid);          // the same of somebody who may be gone
bool isMainPlayerAttackTarget(uint64_t suid);
bool isMainPlayerTarget(uint64_t suid);
void OnMainPlayerTargetClearSetting(uint64_t suid);
void MainPlayerShowWINMessage(bool hasWon);
void ShowMainPlayerDamageMsg();

// Of the stage: set as a game starts.
inline bool isMainPlayerInstanceDungeon = false;
inline bool isMainPlayerUnlimitedDist = false;
inline bool isMainPlayerBossExceptArea = true;
inline double AutoAttackClickPosibleTime = 0;  // until then the attack button does nothing; real time

}  // namespace CharacterMgr
