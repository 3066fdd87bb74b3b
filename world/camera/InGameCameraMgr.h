#pragma once
#include "platform/math/Vector.h"

class QVCameraView;
class QVCameraViewAgent;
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
QVCameraViewAgent* GetViewAgent();            // null before the first stage
QVCameraView* GetCurrentCameraView();         // for what stands over heads and grows with the distance
bool IsNearScreen(platform::Vector3 pixels);  // what the camera made of a place: in view, or a fifth beyond an edge
void Drop();                                  // back in the lobby

// 0 is the nearest. How many there are.
void SetCameraDistancePreset(int index);
int GetMaxCnt();
// For a stage that wants shadows to reach so far, however near the camera is; 0: as the camera has it.
void SetShadowDistance(float metres);
enum class CameraFilterType : uint8_t { TYPE_TAKEDAMAGE, TYPE_CRITICALTAKEDAMAGE };
void Shake(CameraFilterType how);

bool IsFullPanelOpen();  // effects that nobody would see needn't start

}  // namespace InGameCameraMgr
