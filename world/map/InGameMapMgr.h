#pragma once
#include "core/EventListner.h"
#include "platform/math/Vector.h"

class UnitBase;
struct Stage_AreaTable;

// The stage's areas and sounds, the way through a dungeon, and the scenery around the main player.
namespace InGameMapMgr {

void StartGame();
bool IsReady();  // what stands around the main player is there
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

// The main player came into another area; the same again for views that open later.
void OnCallStageAreaUpdateCheckEvent();

}  // namespace InGameMapMgr

namespace events {
inline const Event<> OnNpcCreateTalkEvent{"OnNpcCreateTalkEvent"};  // the game has started; people may talk
}
