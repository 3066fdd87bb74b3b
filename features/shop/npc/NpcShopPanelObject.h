#pragma once
#include "features/shop/npc/NpcProduct.h"

// A product in a village's shop, with its price, or while the player sets up what is bought each time, with that count.
struct NpcShopPanelObject : ui::View {
    NpcShopPanelObject();
    void Init(const Shop_InfoTable& product, bool isSelected, bool isSetting);
    bool IsBarred() const { return product.IsBarred(); }  // and says why

    ui::Effect selectObj{this, "selectObj"};
    ui::Button btnCliCk{this, "btnCliCk"};
    NpcProduct product{this, "product"};
    BoughtEachTime eachTime{this, "eachTime"};
};
