/*
 * Checks how purchases count against their limits and how check-ins and passes build on time and
 * on those counts. The fixture fills the tables, sets the server's time to 23:00 and makes the
 * player character 100 of account 7 on server 1. The tests then feed records into the model, move
 * the clock across 5:00 and read the counts back, so the expected numbers depend on the hour and
 * on who bought as much as on how much was bought.
 */
#include "client/model/shop/BuyLimits.h"

#include <gtest/gtest.h>

#include "client/model/Heard.h"
#include "client/model/character/CharInfo.h"
#include "client/model/shop/Passes.h"
#include "client/requests/Ports.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/lookups/PlayerPorts.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"

using enum NetData::BuyLimitType;
using platform::DateTime;

namespace {

// Products 1 to 3 are limited to 8 for the account, the server and the character and reset daily at 5.
class BuyLimitsTest : public testing::Test {
protected:
    // Members are built in this order and destroyed in reverse, so the world outlives the tables
    // and the answers.
    platform::TestWorld world;
    gamedata::TestTables tables;
    Heard ports;

    BuyLimitsTest() {
        ports.Answer(::ports::RecentAccountId, [] { return uint64_t(7); });
        ports.Answer(::ports::LastLoginServerID, [] { return 1; });
        tables.Set("Config", R"([{"TID": 3001, "ConfigValue_1": "500"}, {"TID": 100102, "ConfigValue_1": "1"}])");
        tables.Set("Shop_Info", R"([
            {"TID": 1, "BuyLimitType": 1, "BuyLimitCount": 8, "BuyLimitCountResetType": 1},
            {"TID": 2, "BuyLimitType": 2, "BuyLimitCount": 8, "BuyLimitCountResetType": 1},
            {"TID": 3, "BuyLimitType": 3, "BuyLimitCount": 8, "BuyLimitCountResetType": 1}])");
        tables.Set(
            "Shop_ProductList",
            R"([{"TID": 1, "Group": 1}, {"TID": 2, "Group": 1}, {"TID": 3, "Group": 2}, {"TID": 4, "Group": 3}])");
        TimeEventAlarm::instance()->OnInitConfig();
        // The start lies six hours ahead of the reset at 5, so 6 * 3600 seconds lead exactly to
        // it.
        ServerTime::InitServerTime(DateTime(2024, 3, 5, 23).UnixMilliseconds());
        NetData::GetCharInfo().Cuid = 100;
    }
    ~BuyLimitsTest() { NetData::DestroyGameObject(); }

    static auto Bought(uint32_t product, uint32_t count, uint64_t character = 100, uint32_t server = 1) {
        auto record = protocol::New<razevazurov_urediv::ShopBuylimitInfo>();
        record->product_id = product;
        record->buy_cnt = count;
        record->unit_gsn = character;
        record->account_gsn = 7;
        record->server_id = server;
        record->last_buy_dt = ServerTime::NowMilliseconds();
        return record;
    }
    // The server counts what one character bought.
    static void Buy(uint32_t product, uint32_t units, uint32_t now, uint64_t character = 100) {
        // now is the character's own count with this purchase included, while units is what the
        // purchase alone adds to the totals.
        auto record = Bought(product, now, character);
        NetData::ShopBuylimitInfoDataAdd(record, true);
        NetData::SetShopBuylimitInfoDataAdd(*record, units);
    }
    // The product's number doubles as its limit type, as in the table above. A null answer becomes
    // -1, which keeps "nothing bought" apart from a count of 0 after a reset.
    static int Count(uint32_t product) {
        auto* found = NetData::GetShopBuylimitData(product, NetData::BuyLimitType(product));
        return found ? int((*found)->buy_cnt) : -1;
    }
};

}  // namespace

// Of each product, character 100 buys 2 on server 1 and character 200 buys 4 on server 2. The
// account's limit adds them up to 6, while the server's and the character's see just the player's
// 2.
TEST_F(BuyLimitsTest, EachHoldsForItsBuyersUntilTheReset) {
    EXPECT_EQ(Count(1), -1);
    for (uint32_t product : {1, 2, 3}) {
        NetData::ShopBuylimitInfoDataAdd(Bought(product, 2, 100, 1), false);
        world.clock.Advance(1);
        NetData::ShopBuylimitInfoDataAdd(Bought(product, 4, 200, 2), false);
    }
    NetData::ShopBuylimitInfoDataSort();
    EXPECT_EQ(Count(1), 6);
    EXPECT_EQ(Count(2), 2);
    EXPECT_EQ(Count(3), 2);
    EXPECT_EQ(NetData::GetShopBuylimitData(1, NetData::BuyLimitType(4)), nullptr);
    // The loop has used up 3 seconds, so this stops at 04:59:59 and the next second is the reset.
    world.clock.Advance(6 * 3600 - 4);
    EXPECT_EQ(Count(3), 2);
    world.clock.Advance(1);
    for (uint32_t product : {1, 2, 3}) EXPECT_EQ(Count(product), 0) << product;
}

TEST_F(BuyLimitsTest, PurchasesOfAllCharactersAddUp) {
    Buy(1, 2, 2);
    Buy(1, 3, 3, 200);
    EXPECT_EQ(Count(1), 5);
    // A day from 23:00 crosses one reset, so the 5 from before drop out of the sum.
    world.clock.Advance(24 * 3600);
    Buy(1, 1, 1, 200);
    EXPECT_EQ(Count(1), 1) << "yesterday's don't count";
    Buy(1, 1, 1);
    EXPECT_EQ(Count(1), 2);
    Buy(3, 8, 8);
    EXPECT_EQ(Count(3), 8);
}

TEST_F(BuyLimitsTest, APassGivesWhatItsPointsReachedAndWhatWasBought) {
    tables.Set("Attend_Info", R"([{"TID": 5, "Pass": 9, "Shop": 3}])");
    tables.Set("Pass_Reward", R"([
        {"TID": 91, "Group": 9, "PassRewardType": 0, "PassStepTotalPoint": 10, "NormalReward": 1, "Order": 1},
        {"TID": 92, "Group": 9, "PassRewardType": 0, "PassStepTotalPoint": 20, "NormalReward": 1, "Order": 2},
        {"TID": 93, "Group": 9, "PassRewardType": 0, "PassStepTotalPoint": 30, "NormalReward": 1, "Order": 3},
        {"TID": 94, "Group": 9, "PassRewardType": 1, "PassStepTotalPoint": 10, "NormalReward": 1, "Order": 1}])");
    NetData::AccountAttendanceData attendance;
    attendance.AttendanceTid = 5;
    auto pass = protocol::New<NetData::ServerPassInfoData>();
    pass->pass_id = 9;
    pass->pass_progress = 20;
    EXPECT_TRUE(NetData::PassRewardTID(attendance).empty());
    NetData::ServerPassInfoDataAdd(pass);
    NetData::AddServerPassRewardId(91);
    // 20 points reach 91 and 92 but not 93, which needs 30, and 91 is already taken. 94 needs just
    // 10 points, but its type 1 waits for the purchase of product 3.
    EXPECT_EQ(NetData::PassRewardTID(attendance), std::vector<uint32_t>{92});
    Buy(3, 1, 1);
    EXPECT_EQ(NetData::PassRewardTID(attendance), (std::vector<uint32_t>{92, 94}));
}

TEST_F(BuyLimitsTest, AMonthOfCheckInsBeginsAnew) {
    for (uint32_t days : {29, 30}) {
        auto record = protocol::New<NetData::AccountAttendanceData>();
        record->AttendanceTid = record->AttendanceCnt = days;
        record->LastAttendsanceDt = ServerTime::NowMilliseconds();
        NetData::AddAccountAttendanceInfo(record);
    }
    EXPECT_EQ(NetData::GetNetAttendanceData(30)->AttendanceCnt, 30u);
    // One second past 5:00 on the next day, the count of 30 starts over while 29 stays as it was.
    world.clock.Advance(6 * 3600 + 1);
    EXPECT_EQ(NetData::GetNetAttendanceData(30)->AttendanceCnt, 0u);
    EXPECT_EQ(NetData::GetNetAttendanceData(29)->AttendanceCnt, 29u);
}
