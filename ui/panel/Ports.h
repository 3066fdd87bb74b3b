#pragma once
#include <cstdint>
#include <string_view>
#include <variant>

#include "platform/base/Port.h"
#include "startup/sound/SoundVolumes.h"  // IsGachaActive

// What the panel framework asks of features that stand above it or beside it.
namespace ports {

using platform::Port;

// UIHUDPanel
inline Port<void()> StopSleepModeTimeUpdate{"UIHUDPanel::StopSleepModeTimeUpdate"};
inline Port<void()> StartSleepModeTimeUpdate{"UIHUDPanel::StartSleepModeTimeUpdate"};
inline Port<void()> SwitchHudMenu{"UIHUDPanel::OnClickBtn_MenuList"};  // shows or hides it
inline Port<bool()> CloseHudMenu{"UIHUDPanel::CloseMenu"};             // answers whether it was open
inline Port<bool()> FoldLatestOnHud{"UIHUDPanel::FoldLatest"};         // the menu or a card; false: none is open

inline Port<void()> BeginJoyStickEvent{"UIHUDPanel::BeginJoyStickEvent"};
inline Port<void(float across, float up)> PhotoModeJoyStick{"UIHUDPanel::PhotoModeJoyStick"};
inline Port<void()> EndJoyStick{"UIHUDPanel::EndJoyStick"};

// TutorialMgr
inline Port<bool()> IsTutorialActive{"TutorialMgr::isActive"};
// What the player pressed, opened or picked: by its name, or an entry of a list by its id.
using TutorialInput = std::variant<std::string_view, uint64_t>;
inline Port<void(int32_t event, TutorialInput input)> CallTutorialInputData{"TutorialMgr::CallTutorialInputData"};
inline constexpr int32_t kTutorialButton = 1, kTutorialMessage = 2, kTutorialSelect = 3, kTutorialOpenPanel = 4;

// ---- taps on nothing of the user interface
inline Port<bool()> IsGachaPlaying{"GachaEventMgr::isPlaying"};
inline Port<void()> ClickGacha{"GachaEventMgr::ClickEvent"};
inline Port<void()> ClickWorld{"InGameInputMgr::ClickEvent"};  // where the pointer is

inline Port<bool()> IsStage{"FSM_SceneState::CheckStageStage"};
inline Port<void(uint32_t itemTid)> ShowGetItemContentsLinkPanel{"UIMgr::ShowGetItemContentsLinkPanel"};

}  // namespace ports
