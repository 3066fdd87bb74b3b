#pragma once
#include <cstdint>

#include "platform/base/Bound.h"
#include "platform/base/Port.h"

// What the scene states ask of those who stand above them, each under the name that it has there.
namespace ports {

using platform::Bound;
using platform::Port;

// ---- the window and the UI root
inline Port<void(int perSecond)> SetTargetFrameRate{"SetTargetFrameRate"};
inline Port<void()> InitUi{"InitUi"};  // with its panels' paths
inline Port<void(bool on)> AddJoystickInputEvent{"AddJoystickInputEvent"};
inline Port<void()> DestroyAllPanels{"DestroyAllPanels"};
inline Port<void()> AllClearPopupPanelReady{"AllClearPopupPanelReady"};
inline Port<void()> ClearToastMessage{"ClearToastMessage"};
inline Port<void()> DropMessages{"DropMessages"};  // the character's news
inline Port<void()> DropChatBubbles{"DropChatBubbles"};
inline Port<void()> FindStageID{"FindStageID"};  // the loading panel shows the stage being entered

// ---- the intro: each view tells when it has finished
inline Port<void(bool show)> ShowRatingNotice{"ShowRatingNotice"};
inline Port<void(Bound<void()> finished)> OpenLogo{"OpenLogo"};

// ---- the player's state
inline Port<uint32_t()> CurrentStageTid{"CurrentStageTid"};
inline Port<uint32_t()> PvpContentsType{"PvpContentsType"};  // 0 outside of PvP
inline Port<bool()> TakeLogOutFlag{"TakeLogOutFlag"};        // answers it and clears it
inline Port<uint32_t()> SelectedServerId{"SelectedServerId"};
inline Port<void()> DestroyNetData{"DestroyNetData"};

// ---- the lobby
inline Port<void()> BuildLobbyScene{"BuildLobbyScene"};
inline Port<void()> ClearLoginInProgress{"ClearLoginInProgress"};
inline Port<void()> OpenLoginPanel{"OpenLoginPanel"};
inline Port<void()> OpenTermsPanel{"OpenTermsPanel"};  // over a still loading panel
inline Port<void()> OpenCharacterSelectPanel{"OpenCharacterSelectPanel"};

// ---- the world
inline Port<void()> StopAutoScan{"StopAutoScan"};
inline Port<void()> ExitMap{"ExitMap"};  // then its ClearEmptyScene
inline Port<void()> ClearUnits{"ClearUnits"};
inline Port<void()> RemoveMainPlayer{"RemoveMainPlayer"};
inline Port<void()> RestartEffects{"RestartEffects"};
inline Port<void()> DestroyWorldManagers{"DestroyWorldManagers"};
inline Port<void()> WakePhotoMode{"WakePhotoMode"};
inline Port<void()> StartUnitTestScene{"StartUnitTestScene"};  // its camera; the loading panel goes
// In place, after a reconnection or a death, or in the scene that has just been loaded.
enum class eGameInfoLoadStageType : uint8_t { EqualStage, EqualStageDied, ChangeStage };
inline Port<void(eGameInfoLoadStageType, Bound<void()> done)> LoadStage{"LoadStage"};
inline Port<void()> EndStage{"EndStage"};

// ---- features
enum class eGraphicQAChangeType : uint8_t { None, OutGame, InGame, PolymorphPanel, PetPanel, ChangeClass };
inline Port<void(eGraphicQAChangeType)> GraphicQualityChange{"GraphicQualityChange"};
inline Port<void()> ReleaseSettings{"ReleaseSettings"};
inline Port<void()> EndTutorial{"EndTutorial"};
inline Port<void()> DropRedDots{"DropRedDots"};
inline Port<void()> StopBossRedDotUpdate{"StopBossRedDotUpdate"};

}  // namespace ports
