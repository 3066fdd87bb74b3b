#pragma once
#include <cstdint>

#include "platform/base/Port.h"

// What the world tells the HUD, each under the name that it has there.
namespace ports {

using platform::Port;

inline Port<void()> SetUpStageHud{"UIMgr::CurrentStageLoadUI"};  // a stage was loaded, or the same one again
inline Port<void()> MainPlayerHpChanged{"UIHUDPanel::UIUpdataCharHP"};
inline Port<void()> MainPlayerMpChanged{"UIHUDPanel::UIUpdataCharMP"};
inline Port<void()> MainPlayerDies{"UISelectPlayerInfoPanel::OnClickBtn_Close"};   // what shows a target closes
inline Port<void(uint64_t suid)> ForgetUnit{"ShareTargetMgr::RemoveShareTarget"};  // and its place in the scan's list
inline Port<void()> ApplyCameraPreset{"UIHUDPanel::SetCameraPresetDataByCurrent"};
inline Port<void()> JoystickMoveRefused{"UIUpdate::JoystickMoveImpossibleUpdate"};  // a wall is in the way
inline Port<void(bool isReconnection)> EnteredStage{"GameInfoBase::SetFirstEnterData"};
inline Port<void()> GameStarted{"UIQuickSlotMgr::StartQuickSlotItemUse"};

}  // namespace ports
