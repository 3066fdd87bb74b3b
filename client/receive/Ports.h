#pragma once
#include "platform/base/Port.h"

// What answers ask of those who stand above them, each under the name that it has there.
namespace ports {

using platform::Port;

inline Port<void()> CloseConnection{"ClientCore::Close"};
// In automatic play all targets of the main player go, otherwise the one it attacks.
inline Port<void()> ReleaseAttackTarget{"UnitBase::SetAttackTarget"};

// ---- the lobby
inline Port<void()> ForgetSettingsOwner{"SettingDataSet::Cuid"};
inline Port<void()> StartWithNewCharacter{
    "UICharacterCreatePanel::InGameStartAfterFadeOut"};  // the name's panel closes

}  // namespace ports
