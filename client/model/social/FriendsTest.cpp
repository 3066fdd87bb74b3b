/*
 * Checks the friend model against a simulated world: lookup by number and name, the limit on
 * friendships, and the daily count of removals. Each test fills the model through the fixture's
 * Add or the count function, sets the table rows it needs, and moves the clock by hand where time
 * matters.
 */
#include "client/model/social/Friends.h"

#include <gtest/gtest.h>

#include "client/model/Model.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"

using platform::DateTime;

namespace {

class FriendsTest : public testing::Test {
protected:
    platform::TestWorld world;
    gamedata::TestTables tables;
    // Runs before the members are destroyed, so the model is torn down while the world and the
    // tables still exist. It also keeps one test's friends out of the next.
    ~FriendsTest() { NetData::DestroyGameObject(); }

    void Add(uint64_t cuid, const char* name, uint32_t character = 1, uint32_t state = 0) {
        auto record = protocol::New<NetData::FriendDataMsgData>();
        record->Cuid = cuid;
        record->NickName = name;
        record->CharacterTid = character;
        record->StateType = state;
        NetData::AddFriendDataList(record);
    }
};

}  // namespace

TEST_F(FriendsTest, AreFoundByNumberAndByNameInUpperCase) {
    Add(1, "Mira");
    Add(2, "");
    EXPECT_EQ(NetData::GetFriendDataMsgByNickName("MIRA")->Cuid, 1u);
    EXPECT_FALSE(NetData::HaveFriendDataMsgs("Mira"));
    EXPECT_TRUE(NetData::IsFriendByCuid(2));
    EXPECT_EQ(NetData::GetFriendDataMsgs().size(), 1u);  // one without a name isn't listed

    ServerTime::InitServerTime(5000);
    EXPECT_EQ(NetData::RefreshFriendData(9, true), nullptr);
    // The server time set above, 5000, is stamped on the friend as the last connection.
    EXPECT_EQ(NetData::RefreshFriendData(1, true)->LastConnDT, 5000);
    EXPECT_EQ(NetData::GetGamePlayingFriendDataMsgs().size(), 1u);
}

// With a limit of 2, A counts and B in state 5 doesn't, which leaves 1. C is in state 0 and makes
// it 2, even though it has no character and so wouldn't be listed.
TEST_F(FriendsTest, OnlySettledFriendshipsCountForTheLimit) {
    tables.Set("Config", R"([{"TID": 90101, "ConfigValue_1": "2"}])");
    Add(1, "A");
    Add(2, "B", 1, 5);
    EXPECT_FALSE(NetData::IsFriendMaxCount());
    Add(3, "C", 0);
    EXPECT_TRUE(NetData::IsFriendMaxCount());
}

TEST_F(FriendsTest, TheDaysRemovalsAreForgottenAtTheReset) {
    tables.Set("Config", R"([{"TID": 3001, "ConfigValue_1": "500"}, {"TID": 100102, "ConfigValue_1": "1"}])");
    TimeEventAlarm::instance()->OnInitConfig();
    ServerTime::InitServerTime(DateTime(2024, 3, 5, 23).UnixMilliseconds());
    NetData::AddFriendCountInfoDataMsgDataTodayDeleteCnt(2);
    // From 23:00 this leads to 04:00 on the next date, where the count still stands: midnight
    // alone doesn't clear it. Two more hours, to 06:00, are past the reset.
    world.clock.Advance(5 * 3600);
    EXPECT_EQ(NetData::GetFriendTodayDeleteCnt(), 2u);
    world.clock.Advance(2 * 3600);
    EXPECT_EQ(NetData::GetFriendTodayDeleteCnt(), 0u);
}
