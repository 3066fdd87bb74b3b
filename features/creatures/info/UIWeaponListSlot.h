#pragma once
#include "rules/texts/IconNames.h"
#include "ui/kit/Item.h"

// A kind of weapon to press, which tells its place in the list.
class UIWeaponListSlot : public ui::Item {
public:
    using Item::Item;
    void SetData(int index, uint32_t itemKind) {
        slotIndex = index;
        Set({.sprite = ResourcesLoader::GetItemKindSprite(itemKind)});
    }
    void SetButtonEvent(ui::Callback<void(int index)> action) {
        OnClick(ui::Sound::Select, [this, action = std::move(action)] {
            if (action) action(slotIndex);
        });
    }

private:
    int slotIndex = 0;
};
