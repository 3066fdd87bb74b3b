#include "rules/shop/ShopSteps.h"

#include <algorithm>
#include <iterator>

#include "client/model/shop/BuyLimits.h"
#include "client/model/shop/Passes.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Server.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Attend_InfoTable.h"
#include "gamedata/rows/Shop_InfoTable.h"

namespace {

const NetData::ShopBuylimitData* Bought(const Shop_InfoTable& product) {
    return NetData::GetShopBuylimitData(product.TID, NetData::BuyLimitType(product.BuyLimitType));
}

// The check-ins that the daily panel lists. Those of some conditions count only once the account has begun them.
bool IsListed(const Attend_InfoTable& row) {
    constexpr uint8_t kNotHere = 4, kBegun[] = {2, 3, 5};
    if (!row.UIHide || row.AttendConditionType == kNotHere) return false;
    return std::ranges::find(kBegun, row.AttendConditionType) == std::end(kBegun) ||
           NetData::HaveAccountAttendanceInfos(row.TID);
}

}  // namespace

bool ShopHelper::ConditoinPrePurchasedProductData(const Shop_InfoTable& product) {
    if (!product.StepGroup) return product.BuyCompleteListOff;
    const uint32_t before = product.ConditoinPrePurchasedProduct;
    const auto* own = Bought(product);
    if (own && (*own)->buy_cnt >= product.BuyLimitCount && product.BuyCompleteListOff) return true;

    const Shop_InfoTable* step = before ? GameCoreGroupLowData::GetShopInfoTableByID(before) : &product;
    if (!step) return true;
    const auto* bought = Bought(*step);
    if (!bought) return own || before || !product.BuyCompleteListOff;
    return (*bought)->buy_cnt < step->BuyLimitCount && (*bought)->buy_cnt < product.ConditionPrePurchasedProductCount;
}

bool ShopHelper::DailyCheckData() {
    constexpr uint8_t kWithPass = 2;
    return std::ranges::any_of(GameCoreGroupLowData::GetAttendInfoList(), [](const Attend_InfoTable* row) {
        using namespace GameCoreGroupLowData;
        const auto* attendance = IsOfferedHere(row->ServerApplyGroup, NoServers::Everywhere) && IsListed(*row)
                                     ? NetData::GetNetAttendanceData(row->TID)
                                     : nullptr;
        if (!attendance) return false;
        return !attendance->AttendanceCnt || !ServerTime::IsTodayByResetTime(attendance->LastAttendsanceDt) ||
               (row->BuyType == kWithPass && !NetData::PassRewardTID(*attendance).empty());
    });
}
