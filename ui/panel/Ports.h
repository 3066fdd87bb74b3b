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
inline Port<void()> StopSleepModeTimeUpdate{"StopSleepModeTimeUpdate"};
inline Port<void()> StartSleepModeTimeUpdate{"StartSleepModeTimeUpdate"};
inline Port<void()> SwitchHudMenu{"SwitchHudMenu"};      // shows or hides it
inline Port<bool()> CloseHudMenu{"CloseHudMenu"};        // answers whether it was open
inline Port<bool()> FoldLatestOnHud{"FoldLatestOnHud"};  // the menu or a card; false: none is open

inline Port<void()> BeginJoyStickEvent{"BeginJoyStickEvent"};
inline Port<void(float across, float up)> PhotoModeJoyStick{"PhotoModeJoyStick"};
inline Port<void()> EndJoyStick{"EndJoyStick"};

// TutorialMgr
inline Port<bool()> IsTutorialActive{"IsTutorialActive"};
// What the player pressed, opened or picked: by its name, or an entry of a list by its id.
using TutorialInput = std::variant<std::string_view, uint64_t>;
inline Port<void(int32_t event, TutorialInput input)> CallTutorialInputData{"CallTutorialInputData"};
inline constexpr int32_t kTutorialButton = 1, kTutorialMessage = 2, kTutorialSelect = 3, kTutorialOpenPanel = 4;

// ---- taps on nothing of the user interface
inline Port<bool()> IsGachaPlaying{"IsGachaPlaying"};
inline Port<void()> ClickGacha{"ClickGacha"};
inline Port<void()> ClickWorld{"ClickWorld"};  // where the pointer is

inline Port<bool()> IsStage{"IsStage"};
inline Port<void(uint32_t itemTid)> ShowGetItemContentsLinkPanel{"ShowGetItemContentsLinkPanel"};

}  // namespace ports
