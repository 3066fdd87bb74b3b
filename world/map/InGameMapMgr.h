#pragma once
#include "core/EventListner.h"
#include "platform/math/Vector.h"

class InGameMapArea;
class InGameMapSoundArea;
class MapChenageObject;
class UnitBase;
enum class MapChenageObjectType : uint8_t;
struct Stage_AreaTable;

// The stage's areas and sounds, the way through a dungeon, and the scenery around the main player.
namespace InGameMapMgr {

void StartGame();
bool IsReady();  // what stands around the main player is there
void ExitGame();
void ClearEmptyScene();
void Drop();                  // back in the lobby
void SetAreaActive(bool on);  // off and on again, the areas notice the player anew

// The area's row; null outside of all. A safe area counts before any other, then the one whose middle is nearest.
const Stage_AreaTable* GetStageAreaInfoByMainPlayer();
const Stage_AreaTable* GetStageAreaInfo(uint32_t stageTid, platform::Vector3 at);
void ClearCurrentStageAreaDic();  // the main player is gone

void OnCreateNpcGrid(UnitBase& unit);  // where it talks to who comes near

inline int32_t CurrentPathIndex = 0;  // the step of a dungeon's way that comes next
platform::Vector3 GetNextPathPos();   // zero at its end
void SetNextPathIndex(int32_t reached);

// The main player came into another area; the same again for views that open later.
void OnCallStageAreaUpdateCheckEvent();

// ---- told by the volumes themselves
void EnterArea(InGameMapArea& area);
void ExitArea(InGameMapArea& area);
void EnterSoundArea(InGameMapSoundArea& area);
void ExitSoundArea(InGameMapSoundArea& area);

// ---- pieces of a scene that stand for one another
void AddMapChenageObject(MapChenageObject& piece);
void MapObjectChange(MapChenageObjectType type);

}  // namespace InGameMapMgr

namespace events {
inline const Event<> OnNpcCreateTalkEvent{"OnNpcCreateTalkEvent"};  // the game has started; people may talk
}
