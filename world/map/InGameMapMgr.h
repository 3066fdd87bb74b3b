#pragma once
#include "platform/math/Vector.h"

class UnitBase;
struct Stage_AreaTable;

// The stage's areas and sounds, the way through a dungeon, and the scenery around the main player.
namespace InGameMapMgr {

void StartGame();
void ExitGame();
void ClearEmptyScene();
void SetAreaActive(bool on);

// The area's row; null outside of all.
const Stage_AreaTable* GetStageAreaInfoByMainPlayer();
const Stage_AreaTable* GetStageAreaInfo(uint32_t stageTid, platform::Vector3 at);
void ClearCurrentStageAreaDic();  // the main player is gone

void OnCreateNpcGrid(UnitBase& unit);  // where it talks to who comes near

inline int CurrentPathIndex = 0;
platform::Vector3 GetNextPathPos();  // of the dungeon's way; zero at its end

}  // namespace InGameMapMgr
