#pragma once
#include <cstdint>
#include <string_view>
#include <vector>

// What a product of the shop can give, a line for each thing.
struct Record_ShopDetailItem {
    uint32_t ResultTid = 0;
    uint8_t SortType = 0;  // 1: equipment, 2: items, 3: creatures
    uint32_t ItemTid = 0, StarGrade = 0, Grade = 0, itemKind = 0;
    uint8_t EnchantGrade = 0;
    uint64_t ItemCount = 0;
    uint8_t ComponentType = 0;
    uint32_t powerSelectGroupId = 0;

    // Below 0 when this one stands first: the best of each sort leads.
    int CompareTo(const Record_ShopDetailItem& other) const;
};

struct Item_NormalTable;
struct Shop_InfoTable;

// What is in boxes and products, best first.
namespace UIShopHelper {

// What a box is: all of it comes, one may be chosen, or chance decides.
struct Contents {
    uint8_t ComponentType = 0;
    std::vector<Record_ShopDetailItem> items;
};
Contents ContentsOf(const Item_NormalTable& box);
// Of a product that is a single box, what is in that.
Contents ContentsOf(const Shop_InfoTable& product);

std::string_view GetComponentTypeDestLocale(uint8_t componentType);
std::string_view GetItemTabLocale(uint8_t componentType);

}  // namespace UIShopHelper
