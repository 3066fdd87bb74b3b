#pragma once
#include "rules/shop/ShopDetailItem.h"
#include "ui/kit/FontColor.h"
#include "ui/kit/InvenObject.h"
#include "ui/kit/Stars.h"

// A line of what is in a product or a box, or may come out of it: an item, or a creature with its stars.
struct UIGetItemListInfoSlot : ui::View {
    void ScrollCellContent(int index, const Record_ShopDetailItem& record);

    InvenObject InvenSlot{this, "item"};
    FontColor UnitNameText{this, "nameText"};
    ui::Stars stars{this, "stars"};
    ui::Button DetailButton{this, "detailBtn", "CommonUI_1823"};  // of a box in the box

private:
    void SetItemInfoUI(uint32_t tid, uint32_t enchant, uint64_t count, uint32_t powerGroup);
    void ShowCreature(uint32_t resultTid);
};
