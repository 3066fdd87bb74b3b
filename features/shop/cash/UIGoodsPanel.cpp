/*
 * Fills a tabbed shop grid from the product table. Setting a category builds groups, one for each
 * tab; choosing a tab sets group and refills shown, the filtered rows from which the grid draws
 * its cells by index. Products does the filtering for the grid, for the red dots and for the
 * decision whether there is a recommended tab. A category has to be set before a product can be
 * shown or jumped to.
 */
#include "features/shop/cash/UIGoodsPanel.h"

#include <algorithm>

#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "rules/shop/Buying.h"
#include "rules/shop/ShopSteps.h"
#include "ui/layout/LayoutFile.h"

using namespace GameCoreGroupLowData;
using ShopHelper::kCashShop;

static const ui::LayoutFile layout{"UIGoodsPanel", R"(
    fill  0,0  column 14  purchaseItemTypeTab~tabs 0x44 shopGrid
)"};

std::vector<const Shop_InfoTable*> UIGoodsPanel::Products(uint32_t of) const {
    const auto rows = of == kRecommended ? GetShopRecommnendedProductList() : GetShopInfoByShopGroup(of);
    std::vector<const Shop_InfoTable*> products;
    for (const Shop_InfoTable* row : rows) {
        const bool isHidden = row->StepIconText.Get(0) && ShopHelper::ConditoinPrePurchasedProductData(*row);
        if (row->ShopType == kCashShop && row->ProductOnFlag && !isHidden &&
            IsOfferedHere(row->ServerApplyGroup, NoServers::Everywhere))
            products.push_back(row);
    }
    // Rows with units left come first, since false sorts before true; RecommendedProductNo and
    // then TID decide the rest. Numbers 2 and 3 with units left and 1 without give 2, 3, 1.
    if (of == kRecommended)
        std::ranges::stable_sort(products, {}, [](const Shop_InfoTable* row) {
            return std::tuple(!ShopHelper::UnitsLeft(*row), row->RecommendedProductNo, row->TID);
        });
    return products;
}

void UIGoodsPanel::SetMainCategoryDynamicTap(uint32_t category) {
    constexpr uint32_t kWithRecommended = 2;
    groups = GetMainCategoryShopGroupList(kCashShop, category);
    std::vector<std::string> names;
    if (category == kWithRecommended && !Products(kRecommended).empty()) {
        // Group and name go in front together, because a tab's index has to mean the same place in
        // both lists.
        groups.insert(groups.begin(), kRecommended);
        names.emplace_back(GetLocaleByTid("ShopSCName_50000000"));
    }
    for (const std::string_view key : GetSubCategoryNameList(kCashShop, category))
        names.emplace_back(GetLocaleByTid(key));
    purchaseItemTypeTab.OnInit(UIDynamicTab::CreateDynamicTapInfoList(names), [this](int tab) {
        if (size_t(tab) >= groups.size()) return;
        group = groups[size_t(tab)];
        SetDataList(true);
    });
    // Only gifts have dots, so each tab watches all that it shows.
    for (size_t tab = 0; tab < groups.size() && tab < names.size(); ++tab) {
        std::vector<uint64_t> gifts;
        for (const Shop_InfoTable* row : Products(groups[tab]))
            if (row->BuyType == ShopHelper::kFree) gifts.push_back(row->TID);
        UIMgr::CreateRedDotObjectsSub(&purchaseItemTypeTab[int(tab)], {eReddotContentsType::Shop}, std::move(gifts));
    }
}

void UIGoodsPanel::SetDataList(bool refill) {
    shown = Products(group);
    shopGrid.SetScrollItems(
        int(shown.size()), [this](int at, UIShopItemSlot& slot) { slot.SetData(*shown[size_t(at)]); }, refill);
}

void UIGoodsPanel::Refresh() {
    if (!groups.empty()) SetDataList(false);
}

void UIGoodsPanel::ShowProduct(uint32_t product, bool isToBuy) {
    const Shop_InfoTable* row = GetShopInfoTableByID(product);
    // The search is for the row's own group, so a recommended product opens under that group's
    // tab. An unknown id, or a group outside this category, ends here.
    const auto tab = row ? std::ranges::find(groups, row->ShopGroup) : groups.end();
    if (tab == groups.end()) return;
    purchaseItemTypeTab.SetTabSelectByIdx(int(tab - groups.begin()));
    // The tab's callback replaces shown, so it can be searched only after the tab is selected. A
    // product that Products left out is neither scrolled to nor bought.
    const auto place = std::ranges::find(shown, row);
    if (place == shown.end()) return;
    shopGrid.ScrollToCell(int(place - shown.begin()));
    if (!isToBuy) return;
    UIShopItemSlot slot;
    slot.SetData(*row);
    slot.OnClickBtn_Buy();
}
