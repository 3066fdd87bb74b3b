/*
 * Decides whether a step product is still held back, from the purchase counts kept for it and for
 * the product before it, and whether a check-in reward waits.
 */
#include "rules/shop/ShopSteps.h"

#include <algorithm>

#include "client/model/shop/BuyLimits.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Attend_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"
#include "rules/events/Attendance.h"

namespace {

const NetData::ShopBuylimitData* Bought(const Shop_InfoTable& product) {
    return NetData::GetShopBuylimitData(product.TID, NetData::BuyLimitType(product.BuyLimitType));
}

}  // namespace

bool ShopHelper::ConditoinPrePurchasedProductData(const Shop_InfoTable& product) {
    if (!product.StepGroup) return product.BuyCompleteListOff;
    const uint32_t before = product.ConditoinPrePurchasedProduct;
    const auto* own = Bought(product);
    if (own && (*own)->buy_cnt >= product.BuyLimitCount && product.BuyCompleteListOff) return true;

    const Shop_InfoTable* step = before ? GameCoreGroupLowData::GetShopInfoTableByID(before) : &product;
    // A named predecessor without a row can't be bought, so the product stays blocked.
    if (!step) return true;
    const auto* bought = Bought(*step);
    if (!bought) return own || before || !product.BuyCompleteListOff;
    // Reaching either number opens the step. With a limit of 5 and 3 required, two purchases block
    // and three don't; with a limit of 2, two would do.
    return (*bought)->buy_cnt < step->BuyLimitCount && (*bought)->buy_cnt < product.ConditionPrePurchasedProductCount;
}

bool ShopHelper::DailyCheckData() {
    return std::ranges::any_of(GameCoreGroupLowData::GetAttendInfoList(), [](const Attend_InfoTable* row) {
        return Attendance::IsListed(*row) && Attendance::CanTake(*row);
    });
}
