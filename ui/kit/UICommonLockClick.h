#pragma once
#include "gamedata/lookups/Said.h"
#include "platform/ui/Button.h"
#include "ui/message/Messages.h"

// For a button that stands for something closed: a tap only says so.
inline void UICommonLockClick(ui::Button& button) {
    button.OnClick([] { UIMgr::Refuse(said::LevelTooLow); });
}
