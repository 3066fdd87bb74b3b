#pragma once
#include "ui/kit/QuickSlotRoom.h"
#include "views/items/ItemWindow.h"

// What is worn, beside the item that might replace it.
class UIItemInfoSubPanel : public ItemWindow {
public:
    UIItemInfoSubPanel()
        : ItemWindow({.form = Form::Window, .width = 376, .height = ui::kAboveQuickSlots, .dock = ui::Dock::Left}) {}
    void AwakeInit() override;
    void LateInit(ItemView view);
    void Refresh() override;

    ui::Button closeBtn{this, "closeBtn"};
};
template <>
struct OpenArgs<UIItemInfoSubPanel> : Takes<ItemView> {};
