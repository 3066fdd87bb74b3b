#pragma once
#include "client/settings/ControlKeySetData.h"
#include "platform/base/Port.h"
#include "protocol/enum.h"

// What keys do to the HUD and to panels.
namespace ports {

using platform::Port;

inline Port<bool()> IsPhotoSettingOpen{"IsPhotoSettingOpen"};
inline Port<bool()> IsMainPlayerInstanceDungeon{"IsMainPlayerInstanceDungeon"};
inline Port<void()> TellActivity{"TellActivity"};  // the player isn't idle

// The panel of an action: is it open, and open or close it.
inline Port<bool(eControlKeySet)> IsKeyPanelOpen{"IsKeyPanelOpen"};
inline Port<void(eControlKeySet, bool open)> ShowKeyPanel{"ShowKeyPanel"};
// The HUD's button for an action. In contests between players there is another HUD.
inline Port<bool()> HasFieldHud{"HasFieldHud"};
inline Port<void(eControlKeySet)> PressHudButton{"PressHudButton"};
inline Port<void(projectvosk_enum::ePresetType, uint32_t index, bool showMessage)> PrestChangeStatic{
    "PrestChangeStatic"};
inline Port<void()> SkipTalk{"SkipTalk"};

}  // namespace ports
