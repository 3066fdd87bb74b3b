#pragma once
#include "login/characters/CharacterSlots.h"
#include "platform/ui/Button.h"
#include "platform/ui/Text.h"
#include "ui/kit/Icon.h"

// A place in the lobby's list of characters, with its character, or with what can be done there.
struct UICharacterListSlot : ui::View {
    UICharacterListSlot();
    void SetSlot(const CharacterSlot& slot, bool isSelected);

    ui::Icon classIcon{this, "classIcon"};
    ui::Text nickName{this, "nickName"};
    ui::Text levelNumberText{this, "levelNumberText"};
    ui::Text deleteTimeText{this, "deleteTimeText"};
    ui::Text emptyText{this, "emptyText", "PCCreationUI_0002"};
    ui::Text lockText{this, "lockText", "PCCreationUI_0003"};
    ui::Text createLimitLocaleText{this, "createLimitLocaleText", "PCCreationUI_0029"};
    ui::Group selectEffect{this, "selectEffect"};
    ui::Button btn{this, "btn"};
};
