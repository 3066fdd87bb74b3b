#pragma once
#include "features/shop/npc/NpcProduct.h"

struct UINpcShopItemSlot;

// What such a cell shows, and the count that is bought each time. It belongs to whoever has the list.
struct NpcShopItemData {
    int32_t slotIndex = 0;
    uint32_t shopitemTid = 0;
    bool isSelect = false, isSetting = false;
    uint32_t autoCount = 0;
    uint32_t buyCostItem = 0, buyCostItemCnt = 0;
    platform::Callback<void(UINpcShopItemSlot&)> deleAction{};  // a press, unless the count is being set
};

// A village's product for a list that keeps its counts itself.
struct UINpcShopItemSlot : ui::View {
    UINpcShopItemSlot();
    void ScrollCellContent(int index, NpcShopItemData* data);
    const NpcShopItemData* Data() const { return data; }

    ui::Effect selectObj{this, "selectObj"};
    ui::Button btn{this, "btnCliCk"};
    NpcProduct product{this, "product"};
    BoughtEachTime eachTime{this, "eachTime"};

private:
    NpcShopItemData* data = nullptr;
};
