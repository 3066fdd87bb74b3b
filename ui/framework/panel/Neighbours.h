#pragma once
#include <cstdint>
#include <string_view>

#include "platform/base/Port.h"

// What the panel framework asks of features that stand above it or beside it.
namespace neighbours {

using platform::Port;

// UIHUDPanel
inline Port<void()> StopSleepModeTimeUpdate{"UIHUDPanel::StopSleepModeTimeUpdate"};
inline Port<void()> StartSleepModeTimeUpdate{"UIHUDPanel::StartSleepModeTimeUpdate"};
inline Port<bool()> CloseHudMenu{"UIHUDPanel::CloseMenu"};  // answers whether it was open

// TutorialMgr
inline Port<bool()> IsTutorialActive{"TutorialMgr::isActive"};
inline Port<void(int32_t event, std::string_view name)> CallTutorialInputData{"TutorialMgr::CallTutorialInputData"};
inline constexpr int32_t kTutorialButton = 1, kTutorialOpenPanel = 4;

inline Port<bool()> IsStageActive{"GameInfoBase::InGameActive"};
inline Port<bool()> IsSingleContents{"NetData::isSoloMode or isPVPMode"};

inline Port<bool()> IsGachaActive{"GachaEventMgr::isActive"};
inline Port<void(bool covered)> CoverInGameSound{"SoundMgr::CoverInGameSound"};  // under a full panel
inline Port<void(bool possible)> SetPossibleInputKey{"ControlKeySetData::isPossibleInputKey"};

}  // namespace neighbours
