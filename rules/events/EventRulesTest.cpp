/*
 * Tests check-ins and pass steps against small tables written out here. The fixture loads the
 * tables, its helpers put records into NetData as if the server had told them, and each test
 * changes those records step by step. Pass builds its steps anew on each call, so every
 * expectation sees the records as they are at that point.
 */
#include <gmock/gmock.h>

#include "client/model/shop/BuyLimits.h"
#include "client/model/shop/Passes.h"
#include "client/time/ServerTime.h"
#include "gamedata/lookups/Event.h"
#include "gamedata/rows/Attend_InfoTable.h"
#include "gamedata/table/TestTables.h"
#include "rules/events/Attendance.h"
#include "rules/events/PassSteps.h"

using enum ePassRewardSlotState;
using testing::ElementsAre;

namespace {

struct EventRulesTest : testing::Test {
    EventRulesTest() {
        // Row 1 is open, row 2 differs from it only by a BuyStateType of 0, and row 3 depends on
        // pass 9 and has no reward group.
        tables.Set("Attend_Info",
                   R"([{"TID": 1, "BuyStateType": 1, "RewardGroup": 1}, {"TID": 2, "BuyStateType": 0, "RewardGroup": 1},
                       {"TID": 3, "BuyStateType": 1, "BuyType": 2, "Pass": 9, "Shop": 5}])");
        tables.Set("Attend_Reward", R"([{"TID": 1, "Group": 1, "Order": 1}, {"TID": 2, "Group": 1, "Order": 2}])");
        tables.Set("Pass_Info", R"([{"TID": 9, "RewardGroup": 9, "Shop": 5}, {"TID": 8, "RewardGroup": 8}])");
        // Type 0 is the normal reward and type 1 the premium one. Order 1 lists its premium row
        // first, so pairs have to be formed by type, not by place. The rows of pass 8 have no
        // partner of the other type.
        tables.Set("Pass_Reward", R"([
            {"TID": 11, "Group": 9, "Order": 1, "PassRewardType": 1, "PassStepTotalPoint": 100, "NormalReward": 2},
            {"TID": 10, "Group": 9, "Order": 1, "PassRewardType": 0, "PassStepTotalPoint": 100, "NormalReward": 2},
            {"TID": 20, "Group": 9, "Order": 2, "PassRewardType": 0, "PassStepTotalPoint": 200, "NormalReward": 2},
            {"TID": 21, "Group": 9, "Order": 2, "PassRewardType": 1, "PassStepTotalPoint": 200, "NormalReward": 2},
            {"TID": 30, "Group": 9, "Order": 3, "PassRewardType": 0, "PassStepTotalPoint": 300, "NormalReward": 2},
            {"TID": 31, "Group": 9, "Order": 3, "PassRewardType": 1, "PassStepTotalPoint": 300, "NormalReward": 2},
            {"TID": 40, "Group": 8, "Order": 1}, {"TID": 41, "Group": 8, "Order": 2}])");
        tables.Set("Shop_Info", R"([{"TID": 5, "ProductListID": 5, "BuyLimitType": 1, "BuyLimitCount": 1}])");
        tables.Set("Shop_ProductList", R"([{"TID": 1, "Group": 5}])");
    }
    // NetData outlives a test, so its records would otherwise leak into the next one. The tables
    // are a member and still exist while this runs.
    ~EventRulesTest() override { NetData::DestroyGameObject(); }

    // The default is evaluated at each call and means today; a last of 0 lies long ago.
    static void Attend(uint32_t tid, uint32_t days, int64_t last = ServerTime::NowMilliseconds()) {
        auto record = protocol::New<NetData::AccountAttendanceData>();
        record->AttendanceTid = tid;
        record->AttendanceCnt = days;
        record->LastAttendsanceDt = last;
        NetData::AddAccountAttendanceInfo(record);
    }
    static void SetPoints(uint32_t points) {
        auto record = protocol::New<NetData::ServerPassInfoData>();
        record->pass_id = 9;
        record->pass_progress = points;
        NetData::ServerPassInfoDataAdd(record);
    }
    // One purchase reaches the BuyLimitCount of 1 for shop row 5, which pass 9 refers to.
    static void BuyPremium() {
        auto record = protocol::New<razevazurov_urediv::ShopBuylimitInfo>();
        record->product_id = 5;
        record->buy_cnt = 1;
        record->last_buy_dt = ServerTime::NowMilliseconds();
        NetData::ShopBuylimitInfoDataAdd(record, false);
    }
    static PassSteps Pass(uint32_t tid = 9) { return PassSteps(*GameCoreGroupLowData::GetPassInfoTableByTid(tid)); }

    gamedata::TestTables tables;
};

TEST_F(EventRulesTest, ADayIsTakenOnceAndAfterTheLastNothingWaits) {
    const auto canCheckIn = [](uint32_t tid) {
        return Attendance::CanCheckIn(*GameCoreGroupLowData::GetAttendInfo(tid));
    };
    EXPECT_FALSE(canCheckIn(1)) << "takes no part";
    // The date is today, but with a count of 0 no day has been taken.
    Attend(1, 0);
    Attend(2, 0);
    EXPECT_TRUE(canCheckIn(1));
    EXPECT_FALSE(canCheckIn(2)) << "isn't open";
    Attend(1, 1);
    EXPECT_FALSE(canCheckIn(1)) << "was today";
    // The count is the same as before and only the date differs, so the refusal above came from
    // the date.
    Attend(1, 1, 0);
    EXPECT_TRUE(canCheckIn(1));
    Attend(1, 2, 0);
    EXPECT_FALSE(canCheckIn(1)) << "no days are left";

    // Twelve days are more than any reward group here has, yet without points the first step of
    // the pass is still ahead.
    Attend(3, 12, 0);
    EXPECT_TRUE(canCheckIn(3)) << "a pass needs points, not days";
    // The last step needs 300 points, so no next one remains.
    SetPoints(300);
    EXPECT_FALSE(canCheckIn(3));
}

TEST_F(EventRulesTest, PassStepsOpenWithPointsAndForThePremiumAfterwards) {
    EXPECT_TRUE(Pass(8).steps.empty()) << "rows without a partner";
    // 230 points lie between the second step at 200 and the third at 300.
    SetPoints(230);
    // Row 10, the normal reward of the first step, counts as already taken.
    NetData::AddServerPassRewardId(10);
    const auto states = [](const PassSteps& pass) {
        std::vector<ePassRewardSlotState> all;
        for (const auto& step : pass.steps) {
            all.push_back(step.NormalSlotRecord.RewardState);
            all.push_back(step.PremiumSlotRecord.RewardState);
        }
        return all;
    };
    // The states come in pairs of normal and premium, one pair per step. Before the purchase the
    // premium side is locked even where the points suffice.
    EXPECT_THAT(states(Pass()), ElementsAre(Clear, PremiumLock, Possible, PremiumLock, NotPossible, PremiumLock));
    EXPECT_THAT(Pass().possible, ElementsAre(20));
    BuyPremium();
    // The purchase lifts the lock, but the third step still lacks points on both sides.
    EXPECT_THAT(states(Pass()), ElementsAre(Clear, Possible, Possible, Possible, NotPossible, NotPossible));
    EXPECT_THAT(Pass().possible, ElementsAre(11, 20, 21));

    const PassSteps pass = Pass();
    // An assertion, since the lines below dereference the result.
    ASSERT_TRUE(pass.Next());
    EXPECT_EQ(pass.Next()->Order, 3u);
    // The third step needs 300, and 300 - 230 = 70.
    EXPECT_EQ(pass.PointsMissing(*pass.Next()), 70u);
    SetPoints(300);
    EXPECT_FALSE(Pass().Next());
    EXPECT_EQ(Pass().StepOf(300)->Order, 3u) << "reached, but not passed";
}

}  // namespace
