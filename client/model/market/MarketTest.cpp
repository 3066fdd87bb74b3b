/*
 * Checks how listings change with the clock, which of them the filters let through, and which
 * bookmark strings are accepted at login. The fixture starts server time at 1'000'000 ms, moves it
 * through the clock of the test world, and resets the model after each test.
 */
#include "client/model/market/Market.h"

#include <gtest/gtest.h>

#include "client/time/ServerTime.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "protocol/message_character.h"

using enum projectvosk_enum::eTradeType;
using enum projectvosk_enum::eTradeAddfareType;

namespace {

struct MarketTest : testing::Test {
    platform::TestWorld world;
    gamedata::TestTables tables;
    MarketTest() { ServerTime::InitServerTime(1'000'000); }
    ~MarketTest() { NetData::DestroyGameObject(); }

    // Leaves state_type as a new record has it; the filter tests below count on that being
    // TradeState_Enable.
    static void List(uint64_t gsn, projectvosk_enum::eTradeType type, int64_t opens = 0,
                     projectvosk_enum::eTradeAddfareType settled = TradeAddfareType_NotSell) {
        auto listing = protocol::New<NetData::TradeMarketData>();
        listing->trade_market_gsn = gsn;
        listing->trade_type = type;
        listing->trade_possible_dt = opens;
        listing->addfare_type = settled;
        NetData::AddTradeMarketInfo(listing);
    }
};

}  // namespace

TEST_F(MarketTest, AListingOpensInTimeAndIsOverAfterItsLife) {
    tables.Set("Config", R"([{"TID": 89909, "ConfigValue_1": "100"}])");
    List(1, TradeType_Ready, 1'001'000);
    EXPECT_EQ(NetData::GetTradeMarketInfo(1)->trade_type, TradeType_Ready);
    // The clock counts in seconds: now it is 1'001'000, exactly the opening time, which already
    // counts as on sale.
    world.clock.Advance(1);
    EXPECT_EQ(NetData::GetTradeMarketInfo(1)->trade_type, TradeType_Sell);
    // 99'000 ms after the opening, one second short of the 100 that the config row grants.
    world.clock.Advance(99);
    EXPECT_FALSE(NetData::IsSellRegTimeOver(*NetData::GetTradeMarketInfo(1)));
    world.clock.Advance(1);
    EXPECT_TRUE(NetData::IsSellRegTimeOver(*NetData::GetTradeMarketInfo(1)));
}

TEST_F(MarketTest, WhatIsSoldOrTakenBackIsNoLongerOnSale) {
    // Its opening time is 0, long past, so it is read as on sale although it was added as Ready.
    List(1, TradeType_Ready);
    List(2, TradeType_Cancle);
    List(3, TradeType_SellComplete, 0, TradeAddfareType_Selled);
    List(4, TradeType_SellComplete, 0, TradeAddfareType_Complete);
    ASSERT_EQ(NetData::GetValidTradeMarketSellInfos().size(), 1u);
    EXPECT_EQ(NetData::GetValidTradeMarketSellInfos()[0]->trade_market_gsn, 1u);
    ASSERT_EQ(NetData::GetTradeMarketChargeInfos().size(), 1u);
    EXPECT_EQ(NetData::GetTradeMarketChargeInfos()[0]->trade_market_gsn, 3u);
    EXPECT_EQ(NetData::GetTradeMarketInfo(2)->trade_type, TradeType_Cancle);
}

TEST_F(MarketTest, OnlyAListOfItemsBecomesTheBookmarks) {
    // A value to start from shows that a damaged string leaves the list alone instead of emptying
    // it.
    const std::vector<uint32_t> before{7};
    NetData::bookMarkTidList = before;
    projectvosk_messages::ResCharacterLogin answer;
    // One is null, one has a negative number, one breaks off and one is an object, so each fails a
    // different part of the check.
    for (const char* damaged : {"", "null", "[1, -2]", "[3", R"({"a": 1})"}) {
        answer.strTradeBookMark = damaged;
        NetData::SetExchangeMarketData(answer);
        EXPECT_EQ(*NetData::bookMarkTidList, before) << damaged;
    }
    answer.strTradeBookMark = "[3,1]";
    NetData::SetExchangeMarketData(answer);
    EXPECT_EQ(*NetData::bookMarkTidList, (std::vector<uint32_t>{3, 1}));
}
