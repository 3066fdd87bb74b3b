#pragma once
#include "features/shop/products/UIShopItemSlot.h"
#include "ui/kit/RondoRect.h"
#include "ui/kit/UIDynamicTab.h"

// The products of one main category, a tab for each of its groups; the first category also has what is recommended.
class UIGoodsPanel : public ui::View {
public:
    UIGoodsPanel(Node& parent, const char* name) : View(&parent, name) {}

    void SetMainCategoryDynamicTap(uint32_t category);
    void ShowProduct(uint32_t product, bool isToBuy);
    void Refresh();  // keeps the player's place

    UIDynamicTab purchaseItemTypeTab{this, "purchaseItemTypeTab"};
    RondoHorizontalRect<UIShopItemSlot> shopGrid{this, "shopGrid"};

private:
    std::vector<const Shop_InfoTable*> Products(uint32_t group) const;
    void SetDataList(bool refill);

    static constexpr uint32_t kRecommended = ~0u;  // in place of a group
    std::vector<uint32_t> groups;                  // of the tabs
    std::vector<const Shop_InfoTable*> shown;
    uint32_t group = 0;
};
