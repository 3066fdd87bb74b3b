/*
 * Tests the register through the same calls the panels use, with a small tip table and a clock
 * moved by hand. Two flags stand in for the conditions of two guild tips. After moves the clock,
 * sends one event and runs one frame, so that the gathered change is asked about before a test
 * looks at the list or the dots.
 */
#include "hud/tips/TipRegister.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/time/ServerTime.h"
#include "client/time/TimeEventAlarm.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"

using testing::ElementsAre;
using testing::IsEmpty;
using Tip = eContentsTipType;
using platform::DateTime;

namespace {

bool canAttend, canDonate;
TipRule attendance{Tip::CanGuildAttendance, [] { return canAttend; }};
TipRule donation{Tip::CanGuildDonation, [] { return canDonate; }};

// What was looked at stays listed for 60 seconds, and is news again after 600. Days begin at 05:00.
struct TipRegisterTest : testing::Test {
    TipRegisterTest() {
        // The third tip leads to a window that the game doesn't have here, which the second test
        // relies on. The first two name no window and differ in SortOrder.
        tables.Set("ContentsTipAlert", R"([{"TID": 1, "TipType": 3401, "SortOrder": 2},
                                           {"TID": 2, "TipType": 3402, "SortOrder": 1},
                                           {"TID": 3, "TipType": 101, "OpenUIPanelType": 154}])");
        tables.Set("Config", R"([{"TID": 3001, "ConfigValue_1": "500"}, {"TID": 100102, "ConfigValue_1": "1"},
                                 {"TID": 110001, "ConfigValue_1": "60"}, {"TID": 110002, "ConfigValue_1": "600"}])");
        ServerTime::InitServerTime(DateTime(2024, 3, 5, 12).UnixMilliseconds());
        TimeEventAlarm::instance()->OnInitConfig();
        canAttend = canDonate = false;
        ReddotMgr::StartCachingData();
        // The first round runs while both flags are false, so each test starts without tips of its
        // own.
        world.Frame();
    }
    ~TipRegisterTest() override {
        // Dropped while the tables and the world still stand, since members are destroyed after
        // this body. The next test then gets a fresh register.
        ReddotMgr::Drop();
        TipRegister::Drop();
        TimeEventAlarm::Drop();
    }

    void After(double seconds, eEventType event = eEventType::GuildAttendance) {
        // The clock moves first, because the round in this frame stamps tips with the new time.
        ServerTime::InitServerTime(ServerTime::NowMilliseconds() + int64_t(seconds * 1000));
        ReddotMgr::CallEvent({event});
        world.Frame();
    }
    static size_t Badges() { return ReddotMgr::GetContenstUpdateValue(eReddotContentsType::ContentsUseAlarm).size(); }

    platform::TestWorld world;
    gamedata::TestTables tables;
};

TEST_F(TipRegisterTest, TheNewestComesFirstAndWhatNoLongerHoldsGoes) {
    canAttend = true;
    After(0);
    EXPECT_THAT(tips::Listed(), ElementsAre(Tip::CanGuildAttendance));
    canDonate = true;
    After(5, eEventType::GuildDonation);
    EXPECT_THAT(tips::Listed(), ElementsAre(Tip::CanGuildDonation, Tip::CanGuildAttendance));
    EXPECT_EQ(Badges(), 2u);
    canDonate = canAttend = false;
    After(5, eEventType::GuildDonation);
    EXPECT_THAT(tips::Listed(), ElementsAre(Tip::CanGuildAttendance)) << "that event doesn't concern it";
    After(5);
    EXPECT_THAT(tips::Listed(), IsEmpty());
    EXPECT_EQ(Badges(), 0u);
}

TEST_F(TipRegisterTest, NothingIsAdvisedThatHasNoWindowYet) {
    NetData::SetCharInfoStatPoint(3);
    canAttend = true;
    ReddotMgr::CallEvent({eEventType::CharacterStatUpdate});
    After(0);
    EXPECT_THAT(tips::Listed(), ElementsAre(Tip::CanGuildAttendance));
    // The character's data isn't part of the fixture, so the points are put back for the tests
    // that follow.
    NetData::SetCharInfoStatPoint(0);
}

TEST_F(TipRegisterTest, WhatWasSeenFadesUntilItIsNewsAgain) {
    canAttend = true;
    After(0);
    // One second lies between registering and seeing, because a tip seen at the very moment it was
    // registered still counts as new.
    After(1);
    tips::MarkSeen();
    world.Frame();
    EXPECT_EQ(Badges(), 0u);
    // The tip was seen at second 1, so it stays until 61. This looks at second 60, and the next
    // step at 62.
    After(59);
    EXPECT_THAT(tips::Listed(), ElementsAre(Tip::CanGuildAttendance));
    After(2);
    EXPECT_THAT(tips::Listed(), IsEmpty());
    After(600, eEventType::TimeUpdate);
    EXPECT_THAT(tips::Listed(), IsEmpty()) << "time alone is no news";
    // At second 663 the tip is older than 600 seconds and its own event confirms it, so it is
    // registered anew.
    After(1);
    EXPECT_THAT(tips::Listed(), ElementsAre(Tip::CanGuildAttendance));
    EXPECT_EQ(Badges(), 1u);
}

TEST_F(TipRegisterTest, DismissedMeansUntilTheNextDay) {
    canAttend = canDonate = true;
    After(0, eEventType::GuildJoin);
    tips::Dismiss(Tip::CanGuildDonation);
    EXPECT_THAT(tips::Listed(), ElementsAre(Tip::CanGuildAttendance));
    tips::DismissAll();
    // Sixteen hours after noon is 04:00, still the same game day. Both tips are registered anew by
    // then, yet stay dismissed.
    After(16 * 3600, eEventType::GuildJoin);
    EXPECT_THAT(tips::Listed(), IsEmpty());
    EventListner::TriggerEvent(events::NewDay);
    After(3600 + 1, eEventType::GuildJoin);
    // Both were registered anew in the same frame, so SortOrder decides: 1 for the donation comes
    // before 2 for the attendance.
    EXPECT_THAT(tips::Listed(), ElementsAre(Tip::CanGuildDonation, Tip::CanGuildAttendance));
}

}  // namespace
