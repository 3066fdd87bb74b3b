#pragma once
#include "client/model/Model.h"
#include "client/model/Records.h"
#include "protocol/record_contents.h"
#include "protocol/record_item.h"

// How often products were bought, against their limits. A limit holds for the account, for its server or for one
// character, and counts anew after each of the product's resets.
namespace NetData {

using ShopBuyData = razevazurov_urediv::ShopBuyInfo;
struct ShopBuylimitData {
    protocol::Shared<razevazurov_urediv::ShopBuylimitInfo> info;
    uint32_t buy_totcnt = 0;  // of all whom the limit holds for

    razevazurov_urediv::ShopBuylimitInfo* operator->() const { return info.Get(); }
};

enum class BuyLimitType : uint8_t { None, Account, Server, Character };

void ShopBuyInfoDataAdd(const protocol::Shared<ShopBuyData>& record);
ShopBuyData* GetShopBuyData(uint32_t product_id);

void ShopBuylimitInfoDataAdd(const protocol::Shared<razevazurov_urediv::ShopBuylimitInfo>& record, bool isCheck);
void ShopBuylimitInfoDataSort();  // counts the totals after the login's records have come
// Adds so many units to the totals after a purchase, whose record came before.
void SetShopBuylimitInfoDataAdd(const razevazurov_urediv::ShopBuylimitInfo& bought, uint32_t count);
// What counts against that limit now is in buy_cnt; null when nothing was bought.
ShopBuylimitData* GetShopBuylimitData(uint32_t product_id, BuyLimitType type);

// The count, or 0 when the product was reset since.
uint32_t TimeRestCount(uint32_t shopInfoTid, const ShopBuyData& bought);
uint32_t TimeRestCount(uint32_t shopInfoTid, const ShopBuylimitData& bought);

inline ModelValue<uint64_t> buyCount;  // of the purchase that is under way
inline ModelValue<uint32_t> LastShopBuyProductId;

// ---- offers for a limited time
using ShopLimitProductData = razevazurov_urediv::LimitProduct;

void ShopLimitProductDataAdd(const protocol::Shared<ShopLimitProductData>& record);
ShopLimitProductData* GetLimitProductData(uint32_t product_id);
bool isGetShopLimitProductCount();
RecordList<ShopLimitProductData> GetIndexShopLimitProductList();  // the next to end first
ShopLimitProductData* GetIndexShopLimitProduct(int count);
void LimitProductRemove(const razevazurov_urediv::ShopBuylimitInfo& bought);  // if that was the last
void LimitProductRemoveTid(uint32_t tid);

}  // namespace NetData

namespace events {
inline const Event<NetData::ShopBuyData> ShopRefresh{"ShopRefresh"};  // what was bought
inline const Event<> limitedGoods{"limitedGoods"};                    // an offer for a limited time has come
}  // namespace events
