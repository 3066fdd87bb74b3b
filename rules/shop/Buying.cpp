/*
 * Decides whether a product can be bought, how many of it and at what price. A purchase limit is
 * counted on the row that SoldAs finds, so products that sell the same share it, while price,
 * bounds and the cap for one purchase come from the product itself. MayBuy gathers the reasons
 * against it and gives the most specific one first; room in the bag and the means to pay are asked
 * separately. All of it reads the current character, guild, bag and records and changes none of
 * them.
 */
#include "rules/shop/Buying.h"

#include <algorithm>

#include "client/model/character/CharInfo.h"
#include "client/model/items/Inventory.h"
#include "client/model/items/Items.h"
#include "client/model/shop/BuyLimits.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Item.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/Item_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_ProductListTable.h"
#include "rules/guild/MyGuild.h"
#include "rules/shop/ShopSteps.h"

using namespace GameCoreGroupLowData;

namespace {

constexpr const char* kNotNow = "CommonUI_1140";

// A bound of 0 is none. The texts are for too high, too low, and outside of both.
Refusal Outside(gamedata::List<uint8_t> bounds, uint32_t level, const char* const (&texts)[3]) {
    // With bounds 10 and 20, level 5 is refused with the third text and both numbers. With 10 and
    // 0 only the lower bound can fail, with 0 and 10 only the upper one, so the text names just
    // that number.
    const uint32_t least = bounds.Get(0), most = bounds.Get(1);
    if (level >= least && (!most || level <= most)) return {};
    if (!least) return Refusal::With(texts[0], most);
    if (!most) return Refusal::With(texts[1], least);
    Refusal refusal = Refusal::With(texts[2], least);
    refusal.second = most;
    return refusal;
}

Refusal NotForPosition(uint32_t allowed) {
    // The position is a bit number. A mask of 6 allows positions 1 and 2, and 14 allows 1 to 3.
    const uint32_t mine = 1u << uint32_t(UIGuildManager::MyGuildPosition());
    if (allowed & mine) return {};
    switch (allowed) {
        case 2:
            return Refusal::With("ShopBuyLimitPlayerType_0001");
        case 4:
            return Refusal::With("ShopBuyLimitPlayerType_0002");
        case 6:
            return Refusal::With("ShopBuyLimitPlayerType_0003");
        case 8:
            return Refusal::With("ShopBuyLimitPlayerType_0004");
        case 14:
            return Refusal::With("ShopBuyLimitPlayerType_0005");
        default:
            // A mask of 0 sets no condition and ends here.
            return {};
    }
}

}  // namespace

const Shop_InfoTable& ShopHelper::SoldAs(const Shop_InfoTable& product) {
    // ProductListID is read as the TID of another shop row. Product 2 with list 1 therefore counts
    // on row 1; without such a row the product counts for itself.
    const Shop_InfoTable* row = GetShopInfoTableByID(product.ProductListID);
    return row ? *row : product;
}

uint32_t ShopHelper::UnitsLeft(const Shop_InfoTable& product) {
    const Shop_InfoTable& row = SoldAs(product);
    if (!row.BuyLimitCount) return kUnlimited;
    const auto* bought = NetData::GetShopBuylimitData(row.TID, NetData::BuyLimitType(row.BuyLimitType));
    // The count is capped before the subtraction, which is unsigned: 6 bought of 5 has to leave 0,
    // not a huge number.
    return row.BuyLimitCount - (bought ? std::min<uint32_t>((*bought)->buy_cnt, row.BuyLimitCount) : 0);
}

std::string ShopHelper::LimitText(const Shop_InfoTable& product) {
    constexpr const char* kWhose[] = {"", "CommonUI_0612", "CommonUI_0613", "CommonUI_0614"};
    const Shop_InfoTable& row = SoldAs(product);
    // BuyLimitType is the index into kWhose, so it must be checked against its size before use.
    // Its entry 0 means no limit and is never shown.
    if (!row.BuyLimitType || row.BuyLimitType >= std::size(kWhose) || !row.BuyLimitCount) return {};
    // Stays empty for a limit that has none of the three periods.
    std::string period;
    if (row.BuyLimitCountResetType == 1) period = GetLocaleByTid("CommonUI_0609");
    if (row.BuyLimitCountResetType == 2)
        period = std::string(GetLocaleByTid("CommonUI_0610")) + std::string(GetLocaleByTid("ShopReset_0001"));
    if (row.BuyLimitCountResetType == 3)
        period = std::string(GetLocaleByTid("CommonUI_0611")) + std::string(GetLocaleByTid("ShopReset_0002"));
    const std::string text =
        GetLocaleFormatByTid("CommonUI_1126", GetLocaleByTid(kWhose[row.BuyLimitType]), period, UnitsLeft(product),
                             row.BuyLimitCount, GetLocaleByTid("CommonUI_0764"));
    // An empty period can leave a space in front. If nothing but spaces were found, the position
    // would be npos, and min turns that into an empty text.
    return text.substr(std::min(text.size(), text.find_first_not_of(' ')));  // without a period
}

bool ShopHelper::IsOffered(const Shop_InfoTable& product) {
    const CharacterTable* character = GetCharacterByTid(NetData::GetCharInfoCharacterTid());
    // BuyClass is a set of bits, and 0 is for everyone. A character that is not in the table is
    // not held back by class.
    const bool isForClass = !product.BuyClass || !character || (product.BuyClass & character->ClassType);
    return isForClass && IsOfferedHere(product.ServerApplyGroup, NoServers::Everywhere);
}

// The first reason found is the one told: level, then guild level, then position.
Refusal ShopHelper::BarredFrom(const Shop_InfoTable& product) {
    const Refusal byLevel = Outside(product.BuyLimitPlayerLevel, NetData::GetCharInfoCurrentLevel(),
                                    {"CommonUI_1441", "CommonUI_1442", "CommonUI_1443"});
    if (byLevel.IsRefused()) return byLevel;
    const bool isInGuild = UIGuildManager::IsGuildSpecified();
    // Without a guild the level counts as 0. A lower bound then refuses by itself, but an upper
    // bound alone lets 0 pass, which is why the cash shop needs the extra check below.
    const Refusal byGuild = Outside(product.BuyLimitGuildLevel, isInGuild ? NetData::GetGuildDataLevel() : 0,
                                    {"CommonUI_1444", "CommonUI_1445", "CommonUI_1446"});
    if (byGuild.IsRefused()) return byGuild;
    // The shop's own goods for small guilds are for guilds all the same.
    const uint32_t most = product.BuyLimitGuildLevel.Get(1);
    if (product.ShopType == kCashShop && most && !isInGuild) return Refusal::With("CommonUI_1444", most);
    return NotForPosition(product.BuyLimitPlayerType);
}

Refusal ShopHelper::MayBuy(const Shop_InfoTable& product) {
    if (const Refusal barred = BarredFrom(product); barred.IsRefused()) return barred;
    // Earlier steps are asked about only for products that belong to a StepGroup.
    const bool isClosed = product.StepGroup && ConditoinPrePurchasedProductData(product);
    // These three reasons share one text, so they come after those that can say what is missing.
    return isClosed || !IsOffered(product) || !UnitsLeft(product) ? Refusal::With(kNotNow) : Refusal();
}

Refusal ShopHelper::FitsBag(const Shop_InfoTable& product, uint64_t count) {
    double weight = 0;
    // Here the same ProductListID is the group of contents. Weight is per piece: 2 pieces of
    // weight 3, bought 4 times, add 24.
    for (const Shop_ProductListTable* row : GetShopProductListTablesByGroup(product.ProductListID))
        if (const Item_InfoTable* item = GetItemInfoByTid(row->ItemID))
            weight += double(item->ItemWeight) * double(row->ItemCount) * double(count);
    // A free slot is required even if the goods could join a stack, and reaching the weight limit
    // exactly is already too much.
    const bool isFull = !NetData::GetRemainItemSlotCnt() || NetData::inventoryShopWeightRatio(weight) >= 1;
    return isFull ? Refusal::With(said::BagFullOrHeavy) : Refusal();
}

Cost ShopHelper::PriceOf(const Shop_InfoTable& product, uint64_t count) {
    // A free product keeps the item of its price, so callers must look at the count to see that it
    // costs nothing.
    return {product.BuyCostItem.Get(0), product.BuyType == kFree ? 0 : product.BuyCostItemCnt.Get(0) * count};
}

uint32_t ShopHelper::MostAtOnce(const Shop_InfoTable& product) {
    const uint32_t most = std::min(UnitsLeft(product), product.PurchasesAtOneTimeLimitCount);
    const Cost price = PriceOf(product);
    // Also keeps the division below from dividing by 0.
    if (!price.tid || !price.count) return most;
    const uint64_t payable = NetData::GetStackableItemCount(price.tid) / price.count;
    // With 250 in hand and a price of 100 the answer is 2; with 50 it is 1, so that the price can
    // still be shown for one. When nothing is left, min keeps it at 0.
    return uint32_t(std::min<uint64_t>(most, std::max<uint64_t>(payable, 1)));
}
