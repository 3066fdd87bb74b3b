/*
 * Holds the daily check-ins, the progress of the passes and the rewards already taken, and works
 * out from them what can be collected now. PassRewardTID brings these together: the attendance's
 * table row leads to a pass and a shop product, and the pass's steps are then sifted by points, by
 * rewards taken and by whether the product was bought. It only lists rewards;
 * AddServerPassRewardId marks them as taken.
 */
#include "client/model/shop/Passes.h"

#include "client/model/DailyCount.h"
#include "client/model/shop/BuyLimits.h"
#include "client/reddot/BadgeEvents.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/lookups/Shop.h"
#include "gamedata/rows/Attend_InfoTable.h"
#include "gamedata/rows/Pass_RewardTable.h"
#include "gamedata/rows/Shop_InfoTable.h"

namespace {

struct State {
    Records<&NetData::AccountAttendanceData::AttendanceTid> attendances;
    Records<&NetData::ServerPassInfoData::pass_id> passes;
    // The keys alone count: a reward that is in here was taken.
    platform::OrderedMap<uint32_t, bool> rewards;
    platform::OrderedMap<std::pair<uint32_t, uint8_t>, uint32_t> lastRewards;
};
ModelPart<State> model;

}  // namespace

void NetData::AddAccountAttendanceInfo(const protocol::Shared<AccountAttendanceData>& record) {
    if (record && model->attendances.Keep(record).isNew)
        Tell(events::DailyCheckUpdateByRedDot, eRedDotContentsUpdateType::Add, record->AttendanceTid);
}
NetData::AccountAttendanceData* NetData::GetAccountAttendanceInfo(uint32_t tid) { return model->attendances.Find(tid); }
RecordList<NetData::AccountAttendanceData> NetData::GetAccountAttendanceDatas() { return model->attendances.All(); }
// Resets the kept record itself, so later readers see the 0 as well. Both conditions must hold: a
// count of 30 stays visible for the rest of its day, and a lower count is never reset here.
NetData::AccountAttendanceData* NetData::GetNetAttendanceData(uint32_t tid) {
    AccountAttendanceData* attendance = GetAccountAttendanceInfo(tid);
    if (attendance && attendance->AttendanceCnt == 30 && IsFromEarlierDay(attendance->LastAttendsanceDt)) {
        attendance->AttendanceCnt = attendance->AttendanceStreakCnt = 0;
        attendance->LastAttendsanceDt = 0;
    }
    return attendance;
}

void NetData::ServerPassInfoDataAdd(const protocol::Shared<ServerPassInfoData>& record) {
    if (record) model->passes.Keep(record);
}
NetData::ServerPassInfoData* NetData::GetServerPassInfoData(uint32_t passId) { return model->passes.Find(passId); }
void NetData::AddServerPassRewardId(uint32_t rewardId) {
    model->rewards.Add(rewardId, true);
    const Pass_RewardTable* row = GameCoreGroupLowData::GetPassRewardByTid(rewardId);
    if (!row) return;
    uint32_t& last = model->lastRewards[{row->Group, row->PassRewardType}];
    const Pass_RewardTable* lastRow = GameCoreGroupLowData::GetPassRewardByTid(last);
    // A higher Order replaces the last reward, so the order in which rewards arrive doesn't
    // matter: 92 with Order 2 followed by 91 with Order 1 leaves 92.
    if (!lastRow || lastRow->Order < row->Order) last = rewardId;
}
bool NetData::GetServerPassRewardId(uint32_t rewardId) { return !model->rewards.Contains(rewardId); }
uint32_t NetData::GetEventServerPassRewardTid(uint32_t group, uint8_t passRewardType) {
    return model->lastRewards.Get({group, passRewardType});
}
std::vector<uint32_t> NetData::PassRewardTID(const AccountAttendanceData& attendance) {
    using namespace GameCoreGroupLowData;
    std::vector<uint32_t> rewards;
    const Attend_InfoTable* row = GetAttendInfo(attendance.AttendanceTid);
    const ServerPassInfoData* pass = row ? GetServerPassInfoData(row->Pass) : nullptr;
    if (!pass) return rewards;
    const Shop_InfoTable* product = GetShopInfoTableByID(row->Shop);
    // The limit's record stands for the purchase: it is null as long as nothing was bought, and
    // its count isn't looked at.
    const bool isBought = product && GetShopBuylimitData(row->Shop, BuyLimitType(product->BuyLimitType));
    // isBought is compared as 0 or 1, so the loop takes type 0 alone, or type 0 and then type 1
    // once the product was bought.
    for (uint8_t type = 0; type <= isBought; ++type)
        for (const Pass_RewardTable* step : GetPassRewardTypeByGroup(type, row->Pass))
            if (step->PassStepTotalPoint <= pass->pass_progress && step->NormalReward &&
                GetServerPassRewardId(step->TID))
                rewards.push_back(step->TID);
    return rewards;
}
