#pragma once
#include "platform/math/Vector.h"

class QVCameraView;
namespace platform {
class CameraView;
class Object;
}  // namespace platform

// The camera of the field: it follows the main player, shakes when it is hit, and draws nothing behind a full panel.
namespace InGameCameraMgr {

void InitCamera();                               // made once, used by every later stage
void SetCamera();                                // onto the main player
void SetTargetCamera(platform::Object* target);  // to watch somebody else
void StartGame();
platform::CameraView* GetCurrentCamera();     // null before the first stage
QVCameraView* GetCurrentCameraView();         // for what stands over heads and grows with the distance
bool IsNearScreen(platform::Vector3 pixels);  // what the camera made of a place: in view, or a fifth beyond an edge
void Drop();                                  // back in the lobby

// 0 is the nearest. How many there are.
void SetCameraDistancePreset(int index);
int GetMaxCnt();
enum class CameraFilterType : uint8_t { TYPE_TAKEDAMAGE, TYPE_CRITICALTAKEDAMAGE };
void Shake(CameraFilterType how);

bool IsFullPanelOpen();  // effects that nobody would see needn't start

}  // namespace InGameCameraMgr
