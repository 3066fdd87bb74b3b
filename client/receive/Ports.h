#pragma once
#include <cstdint>

#include "platform/base/Port.h"

// What answers ask of those who stand above them, each under the name that it has there.
namespace ports {

using platform::Port;

// In automatic play all targets of the main player go, otherwise the one it attacks.
inline Port<void()> ReleaseAttackTarget{"UnitBase::SetAttackTarget"};

// ---- the lobby
inline Port<void()> ForgetSettingsOwner{"SettingDataSet::Cuid"};
inline Port<void(uint64_t cuid)> StartWithNewCharacter{
    "UICharacterCreatePanel::InGameStartAfterFadeOut"};  // the name's panel closes

// ---- entering the world
inline Port<void()> LeaveStageView{"InGameHelper::isMyLoaded"};  // not loaded any more; the minimap closes
inline Port<void()> EndSummonShow{"GachaEventMgr::ForceGachaEventEnd"};
inline Port<void()> CheckTimeDungeon{"UILogic::CheckTimeDungeon"};

}  // namespace ports
