/*
 * Drives the badge rule for restorations through the real model: losses are put into
 * RestorationData and the values that ReddotMgr then holds are compared. Main values stand for
 * losses not yet looked at, the sub value for a free restoration. StartCachingData marks the point
 * from which losses count as new, so its place among the calls decides what a test expects.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Restoration.h"
#include "client/reddot/ReddotMgr.h"
#include "client/time/ServerTime.h"
#include "features/restoration/RestoreValues.h"
#include "gamedata/table/TestTables.h"
#include "platform/scene/TestWorld.h"
#include "platform/text/Format.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr auto kBadges = eReddotContentsType::Restore;

struct RestoreBadgesTest : testing::Test {
    RestoreBadgesTest() {
        tables.Set("Level", R"([{"TID": 1, "Level": 1, "FreeRestoreCount": 1}])");
        Configure(1);
    }
    ~RestoreBadgesTest() override { NetData::DestroyGameObject(); }
    void Configure(int isOffered) {
        // The doubled braces are escapes for Format, so only {0} is filled in. Row 2403 switches
        // the restoration of experience on with 1 and off with 0.
        tables.Set("Config", platform::Format(R"([{{"TID": 2401, "ConfigValue_1": "60"}},
            {{"TID": 2403, "ConfigValue_1": "{0}"}}])",
                                              isOffered));
    }
    // Puts a loss of 50 experience into the slot as if the server had told of it, with the time of
    // death moved back by secondsAgo.
    static void Die(uint32_t slot, double secondsAgo = 0) {
        auto loss = protocol::New<razevazurov_urediv::RestoreExpInfo>();
        loss->SlotId = slot;
        loss->DeathLevel = 1;
        loss->ullLossExp = 50;
        loss->DeathDT = platform::Format("{0:yyyy-MM-dd HH:mm:ss}",
                                         ServerTime::Now() - platform::TimeSpan::FromSeconds(secondsAgo));
        NetData::GetRestorationData().SetRestoreExpSlotInfo(loss);
    }
    static const ReddotMgr::Ids& New() { return ReddotMgr::GetContenstUpdateValue(kBadges); }
    static const ReddotMgr::Ids& Free() { return ReddotMgr::GetContenstUpdateValueSub(kBadges); }

    platform::TestWorld world;
    gamedata::TestTables tables;
};

}  // namespace

TEST_F(RestoreBadgesTest, TellOfNewLossesUntilTheyAreSeenAndOfAFreeRestorationUntilItIsUsed) {
    Die(1);
    ReddotMgr::StartCachingData();
    EXPECT_THAT(New(), IsEmpty()) << "known from before";
    EXPECT_THAT(Free(), ElementsAre(kFreeRestore));
    Die(2, 30);
    EXPECT_THAT(New(), ElementsAre(2));
    ReddotMgr::RemoveReddotContentsValue(kBadges, 2);
    // The same slot arrives a second time after its badge was removed, and a repeated message must
    // not make it new again.
    Die(2, 30);  // told again
    EXPECT_THAT(New(), IsEmpty());

    auto restored = protocol::New<razevazurov_urediv::RestoreExpInfo>();
    restored->SlotId = 2;
    auto counts = protocol::New<razevazurov_urediv::RestoreExpCountInfo>();
    counts->FreeCnt = 1;
    counts->LastUpdateDT = platform::Format("{0:yyyy-MM-dd HH:mm:ss}", ServerTime::Now());
    NetData::GetRestorationData().SetRestoreExp(counts);
    NetData::GetRestorationData().SetRemoveExpInfo(restored);
    // Slot 1 still holds a loss, so the value goes because the single free restoration of level 1
    // is used up, not because the list is empty.
    EXPECT_THAT(Free(), IsEmpty());
}

TEST_F(RestoreBadgesTest, SayNothingWhereNothingIsGivenBack) {
    // Overrides what the fixture's constructor configured, and has to come before the loss so that
    // the rule already sees restoring switched off.
    Configure(0);
    ReddotMgr::StartCachingData();
    Die(1);
    EXPECT_THAT(New(), IsEmpty());
    EXPECT_THAT(Free(), IsEmpty());
}
