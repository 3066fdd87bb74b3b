/*
 * Tests the cool-downs through GameCoreManager, which inherits them. The server's clock is a
 * variable that the test moves by hand, skill 9 alone has a timer, and a listener notes each group
 * that is announced. Locks run in real time, so their test lets the world play on instead.
 */
#include <gtest/gtest.h>

#include "core/ServerNow.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "startup/core/CoolTimePorts.h"
#include "startup/core/GameCoreManager.h"

using platform::DateTime;
using platform::TimeSpan;

namespace {

class CoolTimesTest : public testing::Test, protected platform::TestBinds {
protected:
    CoolTimesTest() {
        Answer(ports::ServerNow, [] { return now; });
        Answer(ports::SkillTimers, [] { return std::vector<ports::SkillTimer>{{9, TimeSpan::FromSeconds(90)}}; });
        EventListner::RegisterListner(events::CoolTimeUpdate,
                                      {core, [this](uint32_t group) { told.push_back(group); }});
    }

    // Being static, it keeps its value from one test to the next, so the tests count only from the
    // current value.
    static inline DateTime now{2024, 3, 1};
    platform::TestWorld world;
    gamedata::TestTables tables;
    GameCoreManager* core = GameCoreManager::instance();
    std::vector<uint32_t> told;
};

}  // namespace

TEST_F(CoolTimesTest, RunInServerTime) {
    core->AddCoolTime(5, now.AddSeconds(-9), now.AddSeconds(-1));  // over before it was known
    EXPECT_TRUE(told.empty());
    core->AddCoolTimeByAddMilliSeconds(5, 1500);
    EXPECT_TRUE(core->HasCoolTime(5));
    EXPECT_FALSE(core->HasCoolTime(6));
    // 2 seconds are more than the 1500 milliseconds set above.
    now = now.AddSeconds(2);
    EXPECT_FALSE(core->HasCoolTime(5));
    core->AddCoolTime(5, now, now);  // a known group takes any time
    EXPECT_EQ(core->GetCoolTimeData(5).EndDT, now);
    // The first call was dropped unannounced; the other two each told of group 5.
    EXPECT_EQ(told, (std::vector<uint32_t>{5, 5}));

    core->AddSkillTimerCoolTime(9, now);
    core->AddSkillTimerCoolTime(8, now);
    EXPECT_TRUE(core->HasSkillTimerCoolTime(9));
    EXPECT_FALSE(core->HasSkillTimerCoolTime(8));
    core->ClearIngameData();
    EXPECT_FALSE(core->HasSkillTimerCoolTime(9));
    // A cleared group answers with default data, whose tid is 0.
    EXPECT_EQ(core->GetCoolTimeData(5).tid, 0u);
}

TEST_F(CoolTimesTest, AnUnansweredItemIsLockedForASecond) {
    tables.Set("Item_Normal", R"([{"TID": 100, "CoolTimeGroup": 3}, {"TID": 101, "CoolTimeGroup": 3}])");
    core->AddCoolTimeLock(100, true);
    // Item 101 was never locked itself, but shares group 3 with item 100.
    EXPECT_TRUE(core->isCoolTimeLock(101));
    EXPECT_FALSE(core->isCoolTimeLock(999));
    // Just past the one second that a lock lasts.
    world.Play(1.1);
    EXPECT_FALSE(core->isCoolTimeLock(100));
    core->AddCoolTimeLock(100, true);
    core->AddCoolTimeLock(100, false);
    EXPECT_FALSE(core->isCoolTimeLock(100));
}
