/*
 * Keeps a shopping list within what the player can carry, pay and still buy. Make turns a product
 * row into an entry with the weight of one purchase, Price and Weight sum the entries, and both
 * Add and MostThatFit measure a new request on top of those sums. Entries hold the address of the
 * product row, which therefore has to outlive the list and also serves as the product's identity.
 */
#include "features/shop/npc/ShoppingList.h"

#include <algorithm>
#include <limits>

#include "client/model/items/Inventory.h"
#include "client/model/items/Items.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "protocol/enum.h"
#include "rules/shop/Buying.h"

using namespace GameCoreGroupLowData;

static ShoppingList::Entry Make(const Shop_InfoTable& product) {
    // The weight of 1 stays when the goods or the item have no row.
    ShoppingList::Entry entry{.product = &product, .weight = 1};
    const Shop_ProductListTable* goods = GetShopProductTableByID(product.ProductListID);
    if (!goods) return entry;
    entry.itemTid = goods->ItemID;
    entry.itemCount = goods->ItemCount;
    if (const Item_InfoTable* item = GetItemInfoByTid(goods->ItemID))
        entry.weight = double(item->ItemWeight) * double(goods->ItemCount);
    return entry;
}

static bool IsSinglePiece(const ShoppingList::Entry& entry) {
    using enum projectvosk_enum::eItemCategory;
    const Item_InfoTable* item = GetItemInfoByTid(entry.itemTid);
    return item && item->ItemCategory != ItemCategory_NormalStack;
}

uint64_t ShoppingList::Price() const {
    uint64_t price = 0;
    for (const Entry& entry : entries) price += ShopHelper::PriceOf(*entry.product, entry.count).count;
    return price;
}

double ShoppingList::Weight() const {
    double weight = 0;
    for (const Entry& entry : entries) weight += entry.weight * entry.count;
    return weight;
}

// Cuts wanted down to what the money left after the list can pay, then halves the range between
// least, the most found to fit so far, and wanted. With 200 owned, a price of 5 and an empty list,
// 99 becomes 40. Purchase limits and places on the list are checked only in Add.
uint32_t ShoppingList::MostThatFit(const Shop_InfoTable& product, uint32_t wanted, double fullness) const {
    const Cost price = ShopHelper::PriceOf(product);
    const uint64_t owned = NetData::GetStackableItemCount(price.tid), spent = Price();
    if (price.count) wanted = uint32_t(std::min<uint64_t>(wanted, owned > spent ? (owned - spent) / price.count : 0));
    const double weight = Weight(), each = Make(product).weight;
    uint32_t least = 0;
    while (least < wanted) {  // the ratio only grows
        // Rounding up keeps middle above least, so each round narrows the range and middle - 1
        // can't wrap below 0.
        const uint32_t middle = wanted - (wanted - least) / 2;
        // Strictly below the limit here, while Add also accepts a bag exactly at it.
        if (NetData::inventoryShopWeightRatio(weight + each * middle) < fullness)
            least = middle;
        else
            wanted = middle - 1;
    }
    return least;
}

Refusal ShoppingList::Add(const Shop_InfoTable& product, uint32_t count, double fullness) {
    if (!count) return Refusal::Silent();
    Entry made = Make(product);
    const bool isSingle = IsSinglePiece(made);
    uint64_t listed = 0;
    for (const Entry& entry : entries) listed += entry.product == &product ? entry.count : 0;
    const uint64_t left = ShopHelper::UnitsLeft(product);
    // A stack is cut to the units left: with 5 left, 3 listed and 4 asked, 2 are added. Gear is
    // refused whole.
    if (left != ShopHelper::kUnlimited && listed + count > left) {
        if (isSingle || listed >= left) return Refusal::With("CommonUI_1572");
        count = uint32_t(left - listed);
    }
    if (NetData::inventoryShopWeightRatio(Weight() + made.weight * count) > fullness)
        return Refusal::With(said::BagFullOrHeavy);
    const Cost price = ShopHelper::PriceOf(product, count);
    if (NetData::GetStackableItemCount(price.tid) < Price() + price.count) return Refusal::With("ShopBuyItemCost_0001");

    const uint32_t atOnce = product.PurchasesAtOneTimeLimitCount;
    const uint32_t most = isSingle ? 1 : atOnce ? atOnce : std::numeric_limits<uint32_t>::max();
    while (count) {  // each entry is a purchase
        // Entries with room are filled before a new one opens; with a limit of 3 at one time, 4
        // units become entries of 3 and 1.
        const auto hasRoom = [&](const Entry& entry) { return entry.product == &product && entry.count < most; };
        auto entry = std::ranges::find_if(entries, hasRoom);
        if (entry == entries.end()) {
            if (entries.size() >= kMost) return Refusal::With(said::ListFull);
            made.count = 0;
            entry = entries.insert(entries.end(), made);
        }
        const uint32_t added = std::min(count, most - entry->count);
        entry->count += added;
        count -= added;
    }
    return {};
}
