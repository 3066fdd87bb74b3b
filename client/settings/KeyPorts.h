#pragma once
#include "client/settings/ControlKeySetData.h"
#include "platform/base/Port.h"
#include "protocol/enum.h"

// What keys do to the HUD and to panels.
namespace ports {

using platform::Port;

inline Port<bool()> IsPhotoSettingOpen{"PhotoModeMgr::isAwakePhotoSetting"};
inline Port<bool()> IsMainPlayerInstanceDungeon{"CharacterMgr::isMainPlayerInstanceDungeon"};
inline Port<void()> TellActivity{"ClientKickObserver::UpdateTime"};  // the player isn't idle

// The panel of an action: is it open, and open or close it.
inline Port<bool(eControlKeySet)> IsKeyPanelOpen{"UIMgr::isOpenPanel"};
inline Port<void(eControlKeySet, bool open)> ShowKeyPanel{"UIMgr::OpenPanel"};
// The HUD's button for an action. In contests between players there is another HUD.
inline Port<bool()> HasFieldHud{"UIMgr::HUDPanel"};
inline Port<void(eControlKeySet)> PressHudButton{"UIHUDPanel"};
inline Port<void(projectvosk_enum::ePresetType, uint32_t index, bool showMessage)> PrestChangeStatic{
    "UICommonPreset::PrestChangeStatic"};
inline Port<void()> SkipTalk{"UIQuestDialog::OnClickScreen"};

}  // namespace ports
