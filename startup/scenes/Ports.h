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
inline Port<void()> InitUi{"UIMgr::Init"};  // with its panels' paths
inline Port<void(bool on)> AddJoystickInputEvent{"UIUpdate::AddJoystickInputEvent"};
inline Port<void()> DestroyAllPanels{"UIMgr::DestroyAllPanels"};
inline Port<void()> AllClearPopupPanelReady{"UIMgr::AllClearPopupPanelReady"};
inline Port<void()> ClearToastMessage{"UIMgr::ClearToastMessage"};
inline Port<void()> DropMessages{"UIUpdate::OnCharactorLogout"};  // the character's news
inline Port<void()> DropChatBubbles{"UIMgr::GetUIUnitChatListParent"};
inline Port<void()> FindStageID{"UILoadingPanel::FindStageID"};  // the loading panel shows the stage being entered

// ---- the intro: each view tells when it has finished
inline Port<void(bool show)> ShowRatingNotice{"LoadingDeliberationPanel"};
inline Port<void(Bound<void()> finished)> OpenLogo{"UILogoPanel"};

// ---- the player's state
inline Port<uint32_t()> CurrentStageTid{"NetData::m_CurrentStageTid"};
inline Port<uint32_t()> PvpContentsType{"NetData::gameModeType"};  // 0 outside of PvP
inline Port<bool()> TakeLogOutFlag{"NetClientData::logOut"};       // answers it and clears it
inline Port<uint32_t()> SelectedServerId{"NetClientData::selectServerID"};
inline Port<void()> DestroyNetData{"NetData::DestroyGameObject"};

// ---- the lobby
inline Port<void()> BuildLobbyScene{"GameLobby"};
inline Port<void()> ClearLoginInProgress{"NetworkLogic::isTryingGameSeverLogin"};
inline Port<void()> OpenLoginPanel{"UILoginPanel"};
inline Port<void()> OpenTermsPanel{"UITermsservice"};  // over a still loading panel
inline Port<void()> OpenCharacterSelectPanel{"UICharacterSelectPanel"};

// ---- the world
inline Port<void()> StopAutoScan{"InGameAutoScanMgr::StopAutoScan"};
inline Port<void()> ExitMap{"InGameMapMgr::ExitGame"};  // then its ClearEmptyScene
inline Port<void()> ClearUnits{"CharacterMgr::ClearEmptyScene"};
inline Port<void()> RemoveMainPlayer{"CharacterMgr::DeleteUnit"};
inline Port<void()> RestartEffects{"EffectManager::ClearAndReStartEmptyState"};
inline Port<void()> DestroyWorldManagers{"CharacterMgr, InGameMapMgr, InGameCameraMgr"};
inline Port<void()> WakePhotoMode{"PhotoModeMgr"};
inline Port<void()> StartUnitTestScene{"UnitCreateTestState::OnSceneLoaded"};  // its camera; the loading panel goes
// In place, after a reconnection or a death, or in the scene that has just been loaded.
enum class eGameInfoLoadStageType : uint8_t { EqualStage, EqualStageDied, ChangeStage };
inline Port<void(eGameInfoLoadStageType, Bound<void()> done)> LoadStage{"GameInfoBase::OnLoadStartStageStatic"};
inline Port<void()> EndStage{"GameInfoBase::ExitGameInfo"};

// ---- features
enum class eGraphicQAChangeType : uint8_t { None, OutGame, InGame, PolymorphPanel, PetPanel, ChangeClass };
inline Port<void(eGraphicQAChangeType)> GraphicQualityChange{"InGameEnvironmentMgr::GraphicQualityChange"};
inline Port<void()> ReleaseSettings{"SettingDataSet::ReleaseData"};
inline Port<void()> EndTutorial{"TutorialMgr::EndTutorial"};
inline Port<void()> DropRedDots{"ReddotMgr"};
inline Port<void()> StopBossRedDotUpdate{"UIBossPanel::StopBossRedDotUpdate"};

}  // namespace ports
