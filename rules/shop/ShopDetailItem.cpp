/*
 * Turns a shop product or a box into a list of records that say what it can give. A product that
 * is a single box is opened one level deep; otherwise its own list rows are used. The box's
 * component type decides whether its groups are read as product lists or as draw results, and the
 * records carry that type along. Where the kind of reward is known, a record also gets a sort
 * type, which later picks the rule by which CompareTo orders the box's contents.
 */
#include "rules/shop/ShopDetailItem.h"

#include <algorithm>
#include <set>
#include <tuple>

#include "gamedata/lookups/Gacha.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Pet.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Gacha_ResultGroupTable.h"
#include "gamedata/rows/Gacha_ResultTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Item_NormalTable.h"
#include "gamedata/rows/Pet_InfoTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "protocol/enum.h"

using namespace GameCoreGroupLowData;

// Builds one key for either side by calling the lambda twice with the arguments swapped. With gear
// of grades 4 and 3, the first one's key opens with 3 and the second one's with 4, so the better
// piece is smaller and the result is -1.
int Record_ShopDetailItem::CompareTo(const Record_ShopDetailItem& other) const {
    // Where more comes first, the sides change places.
    const auto order = [](const Record_ShopDetailItem& here, const Record_ShopDetailItem& there) {
        using Key = std::tuple<uint32_t, uint32_t, uint32_t, uint64_t, uint32_t>;
        switch (here.SortType) {
            case 1:
                return Key(there.Grade, there.EnchantGrade, 0, 0, here.ItemTid);
            case 2:
                // The kind ranks above the count and rises: 10 pieces of kind 1 stand before 99 of
                // kind 3.
                return Key(there.Grade, here.itemKind, 0, there.ItemCount, here.ItemTid);
            case 3:
                return Key(there.Grade, there.StarGrade, 0, 0, here.ItemTid);
            // A record whose item row wasn't found keeps sort type 0, so it lands here and stands
            // ahead of the gear.
            default:
                return Key(0, 0, 0, 0, here.ItemTid);
        }
    };
    // Must come before the keys, whose layout depends on the left side's type alone.
    if (SortType != other.SortType) return int(SortType) - int(other.SortType);
    const auto mine = order(*this, other), its = order(other, *this);
    return mine < its ? -1 : mine > its ? 1 : 0;
}

namespace {

constexpr uint8_t kGear = 1, kGoods = 2, kCreatures = 3;  // SortType

void AddItemRow(Record_ShopDetailItem& record) {
    const Item_InfoTable* item = GetItemInfoByTid(record.ItemTid);
    if (!item) return;
    const bool isGear = item->ItemCategory == projectvosk_enum::eItemCategory::ItemCategory_Equip;
    record.SortType = isGear ? kGear : kGoods;
    record.itemKind = uint32_t(item->ItemKind);
    record.Grade = item->ItemGrade;
}

void AddProducts(UIShopHelper::Contents& to, uint32_t group) {
    for (const Shop_ProductListTable* product : GetShopProductListTablesByGroup(group)) {
        Record_ShopDetailItem& record = to.items.emplace_back();
        record.ComponentType = to.ComponentType;
        record.ItemTid = product->ItemID;
        record.EnchantGrade = product->EnchanteGrade;
        record.ItemCount = product->ItemCount;
        record.powerSelectGroupId = product->PowerSelectGroup;
        AddItemRow(record);
    }
}

void AddDraws(UIShopHelper::Contents& to, uint32_t group) {
    enum Reward : uint32_t { kItem = 1, kPolymorph, kPet };
    for (const Gacha_ResultGroupTable* results : GetGachaResultGroupListByGroup(group))
        for (const Gacha_ResultTable* result : GetGachaResultListByGroup(results->GachaResult)) {
            Record_ShopDetailItem& record = to.items.emplace_back();
            record.ComponentType = to.ComponentType;
            record.ResultTid = result->TID;
            record.ItemTid = result->RewardID;
            record.StarGrade = result->StarGrade;
            record.EnchantGrade = uint8_t(result->EnchantGrade);
            // Polymorph and pet rows are different types that both have a Grade, hence the generic
            // parameter. Without a row the record still counts as a creature, at grade 0.
            const auto take = [&](const auto* creature) {
                record.SortType = kCreatures;
                if (creature) record.Grade = creature->Grade;
            };
            if (result->RewardType == kItem) AddItemRow(record);
            if (result->RewardType == kPolymorph) take(GetPolymorphInfoByTid(result->RewardID));
            if (result->RewardType == kPet) take(GetPetInfoByTid(result->RewardID));
        }
}

constexpr uint8_t kMostTypes = 7;
constexpr const char* kNotes[kMostTypes] = {"CommonUI_0694", "CommonUI_0694", "CommonUI_0695", "CommonUI_0696",
                                            "CommonUI_0697", "CommonUI_0758", "CommonUI_0763"};
constexpr const char* kTabs[kMostTypes] = {"ShopUI_019", "ShopUI_019", "ShopUI_020", "ShopUI_021",
                                           "ShopUI_022", "ShopUI_023", "ShopUI_024"};
std::string_view TextOf(const char* const (&keys)[kMostTypes], uint8_t type) {
    return type < kMostTypes ? GetLocaleByTid(keys[type]) : std::string_view();
}

}  // namespace

UIShopHelper::Contents UIShopHelper::ContentsOf(const Item_NormalTable& box) {
    // Types 1 and 2 list products, 3 to 6 list draws. With 0 or anything above 6 the loop stops at
    // once and the contents stay empty.
    constexpr uint8_t kLastList = 2, kLastDraw = 6;
    Contents contents{box.ComponentType, {}};
    // A draw group named twice would repeat the same chances, so it is listed once. A repeated
    // product group is listed again, as it is given again.
    std::set<uint32_t> drawn;
    for (const uint32_t group : box.ItemFunctionValue) {
        if (!box.ComponentType || box.ComponentType > kLastDraw) break;
        if (box.ComponentType <= kLastList)
            AddProducts(contents, group);
        else if (drawn.insert(group).second)
            AddDraws(contents, group);
    }
    std::ranges::sort(contents.items, [](const auto& a, const auto& b) { return a.CompareTo(b) < 0; });
    return contents;
}

UIShopHelper::Contents UIShopHelper::ContentsOf(const Shop_InfoTable& product) {
    const auto rows = GetShopProductListTablesByGroup(product.ProductListID);
    // The size is checked first, since a list of several rows is shown as it is, even with boxes
    // among them.
    const Item_NormalTable* box = rows.size() == 1 ? GetItemNormalByTid(rows.First()->ItemID) : nullptr;
    if (box && box->ComponentType) return ContentsOf(*box);
    Contents contents;
    AddProducts(contents, product.ProductListID);
    return contents;
}

std::string_view UIShopHelper::GetComponentTypeDestLocale(uint8_t type) { return TextOf(kNotes, type); }
std::string_view UIShopHelper::GetItemTabLocale(uint8_t type) { return TextOf(kTabs, type); }
