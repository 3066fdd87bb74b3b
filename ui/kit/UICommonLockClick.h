#pragma once
#include "gamedata/lookups/Locale.h"
#include "platform/ui/Button.h"
#include "ui/message/Messages.h"

// For a button that stands for something closed: a tap only says so.
inline void UICommonLockClick(ui::Button& button) {
    button.OnClick([] {
        UIMgr::ShowToastMessage(eToastType::Type_Error, GameCoreGroupLowData::GetLocaleByTid("CommonSMG_0079"));
    });
}
