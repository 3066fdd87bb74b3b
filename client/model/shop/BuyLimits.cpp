/*
 * Keeps what was bought of the shop's products and which limited offers are open, and works out
 * how much of a purchase still counts after a reset. A product with a limit has one entry for each
 * buyer, and the limit's type decides whose entries hold for the player. ShopBuylimitInfoDataAdd
 * files the entries, SetShopBuylimitInfoDataAdd carries a new purchase into their shared total,
 * and GetShopBuylimitData picks the player's entry. That last one writes as well as reads: it puts
 * the count to show into the record.
 */
#include "client/model/shop/BuyLimits.h"

#include "client/model/character/CharInfo.h"
#include "client/reddot/BadgeEvents.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Pass_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "gamedata/rows/Shop_LimitProductTable.h"

using namespace GameCoreGroupLowData;
using namespace NetData;
using razevazurov_urediv::ShopBuylimitInfo;

namespace {

struct State {
    Records<&ShopBuyData::product_id> bought;
    platform::OrderedMap<uint32_t, std::vector<ShopBuylimitData>> limited;  // one for each buyer
    Records<&ShopLimitProductData::Tid> offers;
};
ModelPart<State> model;

// An account limit takes in the account's characters on every server, a server limit all buyers on
// this server, and a character limit needs all three ids to match. Any other type matches nobody,
// which the callers use to stop when a product has no row.
bool IsOwn(const ShopBuylimitInfo& bought, BuyLimitType type) {
    const bool isAccount = bought.account_gsn == GetAccountId();
    const bool isServer = bought.server_id == uint32_t(ports::LastLoginServerID());
    switch (type) {
        case BuyLimitType::Account:
            return isAccount;
        case BuyLimitType::Server:
            return isServer;
        case BuyLimitType::Character:
            return isAccount && isServer && bought.unit_gsn == GetCharInfoCuid();
        default:
            return false;
    }
}
// The first of those whom the limit holds for. One who bought since the last reset goes before the others.
ShopBuylimitData* FindOwn(std::vector<ShopBuylimitData>& buyers, BuyLimitType type) {
    // The result points into the vector, so it holds only until an entry is added.
    ShopBuylimitData* first = nullptr;
    for (ShopBuylimitData& buyer : buyers) {
        if (!IsOwn(*buyer.info, type)) continue;
        if (TimeRestCount(buyer->product_id, buyer)) return &buyer;
        if (!first) first = &buyer;
    }
    return first;
}

// The product's row, when it delivers anything.
const Shop_InfoTable* LimitOf(uint32_t product) {
    return GetShopProductListTablesByGroup(product).empty() ? nullptr : GetShopInfoTableByID(product);
}

// Gives the count until the reset that belongs to the last purchase, and 0 from that moment on.
// With 3 bought and a reset due at midnight, it is 3 just before and 0 at midnight itself. A
// product without a row, or with a period outside Day to Month, has no reset and keeps its count.
uint32_t CountNow(uint32_t product, uint32_t count, int64_t lastBuyDt) {
    const Shop_InfoTable* row = GetShopInfoTableByID(product);
    const auto period = row ? eResetTimeType(row->BuyLimitCountResetType) : eResetTimeType::None;
    if (period < eResetTimeType::Day || period > eResetTimeType::Month) return count;
    const auto reset = TimeEventAlarm::instance()->GetResetDay(period, ServerTime::ToDatatime(lastBuyDt));
    return reset <= ServerTime::Now() ? 0 : count;
}

}  // namespace

uint32_t NetData::TimeRestCount(uint32_t shopInfoTid, const ShopBuyData& bought) {
    return CountNow(shopInfoTid, bought.total_buy_cnt, bought.last_buy_dt);
}
uint32_t NetData::TimeRestCount(uint32_t shopInfoTid, const ShopBuylimitData& bought) {
    return CountNow(shopInfoTid, bought->buy_cnt, bought->last_buy_dt);
}

void NetData::ShopBuyInfoDataAdd(const protocol::Shared<ShopBuyData>& record) {
    // A record whose count has already been reset isn't stored, and what was held for the product
    // stays.
    if (record && TimeRestCount(record->product_id, *record)) model->bought.Keep(record);
}
ShopBuyData* NetData::GetShopBuyData(uint32_t product_id) { return model->bought.Find(product_id); }

void NetData::ShopBuylimitInfoDataAdd(const protocol::Shared<ShopBuylimitInfo>& record, bool isCheck) {
    const Shop_InfoTable* row = record ? LimitOf(record->product_id) : nullptr;
    // Left out are products that deliver nothing and purchases from before the last reset.
    if (!row || !TimeRestCount(row->TID, ShopBuylimitData{record})) return;
    auto& buyers = model->limited[row->TID];
    // The total goes on from the last purchase, unless the product was reset since.
    const ShopBuylimitData* last = FindOwn(buyers, BuyLimitType(row->BuyLimitType));
    // Taken before the push_back below, which may move the entries and leave the pointer dangling.
    const uint32_t total = last && TimeRestCount(row->TID, *last) ? last->buy_totcnt : 0;

    // One entry stands for one character of one account on one server, so all three ids have to
    // agree.
    auto held = std::ranges::find_if(buyers, [&](auto& buyer) {
        return buyer->account_gsn == record->account_gsn && buyer->unit_gsn == record->unit_gsn &&
               buyer->server_id == record->server_id;
    });
    // A known buyer's record is overwritten in place instead of exchanged, so whoever shares it
    // sees the new numbers.
    if (held == buyers.end())
        buyers.push_back({record});
    else
        *held->info = *record;
    // The total is written to each entry, so it is the same whichever one FindOwn picks later.
    for (ShopBuylimitData& buyer : buyers) buyer.buy_totcnt = total;
    // The badge is told only when the caller asks for it and the product belongs to a pass.
    if (const Pass_InfoTable* pass = isCheck ? GetPassInfoTableByShop(row->TID) : nullptr)
        Tell(events::DailyCheckUpdateByRedDot, eRedDotContentsUpdateType::Add, pass->PassAttend);
}

void NetData::ShopBuylimitInfoDataSort() {
    for (auto& [product, buyers] : model->limited) {
        const Shop_InfoTable* row = LimitOf(product);
        const auto type = row ? BuyLimitType(row->BuyLimitType) : BuyLimitType::None;
        // A product without a row has the type None and is passed over here, so the row can be
        // used below.
        if (type != BuyLimitType::Account && type != BuyLimitType::Server) continue;
        for (ShopBuylimitData& buyer : buyers) {
            uint32_t sum = 0;
            for (const ShopBuylimitData& other : buyers)
                if (IsOwn(*other.info, BuyLimitType::Account) && IsOwn(*other.info, type)) sum += other->buy_cnt;
            if (type == BuyLimitType::Account) buyer->buy_cnt = sum;
            buyer.buy_totcnt = std::min<uint32_t>(row->BuyLimitCount, sum);
        }
    }
}

void NetData::SetShopBuylimitInfoDataAdd(const ShopBuylimitInfo& bought, uint32_t count) {
    auto* buyers = model->limited.Find(bought.product_id);
    const Shop_InfoTable* row = buyers ? LimitOf(bought.product_id) : nullptr;
    const auto type = row ? BuyLimitType(row->BuyLimitType) : BuyLimitType::None;
    // Also the guard for what follows: an unknown product or a missing row gives the type None,
    // which nobody owns, so buyers and row are set from here on.
    if (!IsOwn(bought, type)) return;
    const uint32_t limit = row->BuyLimitCount;
    // For a character the total only tells whether the limit is reached: with a limit of 5, a
    // count of 5 gives 5 and a count of 4 gives 0. For the other types the purchase is added and
    // capped: 4 held and 2 more give 5. Without an entry of the player's own it stays 0.
    uint32_t total = 0;
    if (type == BuyLimitType::Character)
        total = bought.buy_cnt == limit ? limit : 0;
    else if (const ShopBuylimitData* own = FindOwn(*buyers, type))
        total = std::min(limit, own->buy_totcnt + count);
    for (ShopBuylimitData& buyer : *buyers) buyer.buy_totcnt = total;
}

ShopBuylimitData* NetData::GetShopBuylimitData(uint32_t product_id, BuyLimitType type) {
    auto* buyers = model->limited.Find(product_id);
    ShopBuylimitData* found = buyers ? FindOwn(*buyers, type) : nullptr;
    if (!found) return nullptr;
    // Has to be reckoned first, since it reads the buy_cnt that is overwritten below.
    const uint32_t count = TimeRestCount(product_id, *found);
    if (type != BuyLimitType::Character && !count) found->buy_totcnt = 0;
    // A character's limit shows the entry's own count, the others the shared total. With a count
    // of 2 and a total of 7, an account limit shows 7, and 0 after a reset.
    found->info->buy_cnt = type == BuyLimitType::Character ? count : found->buy_totcnt;
    return found;
}

void NetData::ShopLimitProductDataAdd(const protocol::Shared<ShopLimitProductData>& record) {
    if (record) model->offers.Keep(record);
}
ShopLimitProductData* NetData::GetLimitProductData(uint32_t product_id) { return model->offers.Find(product_id); }
bool NetData::isGetShopLimitProductCount() { return !model->offers.IsEmpty(); }
// A sorted copy, the offer that expires first in front; those that expire together keep their
// order.
RecordList<ShopLimitProductData> NetData::GetIndexShopLimitProductList() {
    auto list = model->offers.All();
    std::ranges::stable_sort(list, {}, [](auto& offer) { return offer->ExpireDt; });
    return list;
}
// Here count is a place in that order, from 0; a negative one or one past the end gives null. The
// pointer outlives the local list because the model still holds the record.
ShopLimitProductData* NetData::GetIndexShopLimitProduct(int count) {
    const auto list = GetIndexShopLimitProductList();
    return count >= 0 && count < int(list.size()) ? list[count].Get() : nullptr;
}
// The purchase names the shop's product, but offers are kept by the TID of their own table row, so
// the row is looked up first. The offer goes once the count reaches the limit: with a limit of 2,
// the second purchase removes it. It stays when either row is missing.
void NetData::LimitProductRemove(const ShopBuylimitInfo& bought) {
    const Shop_LimitProductTable* offer = GetShopLimitProductByLimitProduct(bought.product_id);
    const Shop_InfoTable* row = offer ? GetShopInfoTableByID(bought.product_id) : nullptr;
    if (row && bought.buy_cnt >= row->BuyLimitCount) LimitProductRemoveTid(offer->TID);
}
void NetData::LimitProductRemoveTid(uint32_t tid) { model->offers.Remove(tid); }
