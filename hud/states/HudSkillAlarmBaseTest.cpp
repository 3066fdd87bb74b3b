/*
 * Feeds states into the alarm in mixed order and checks the order of the records, then that one
 * ends on time and one can be removed by key.
 */
#include "hud/states/HudSkillAlarmBase.h"

#include "hud/panel/TestHud.h"

// What costs life goes before what holds, and that before the rest; of equals the first.
TEST_F(TestHud, AlarmsOfTheWorstStatesStandFirst) {
    enum : uint32_t { kSlow = 1, kSleep, kStun, kBurn, kTeleport, kUnseen };
    // The kinds are the bits that PriorityOf groups: 8388608 is 1 << 23, slow. 4096 is in no
    // group, and the last row lacks HUDNotiView.
    tables.Set("Skill_Ability", R"([{"TID": 1, "AbilityKind": 8388608, "HUDNotiView": true},
                                    {"TID": 2, "AbilityKind": 2097152, "HUDNotiView": true},
                                    {"TID": 3, "AbilityKind": 131072, "HUDNotiView": true},
                                    {"TID": 4, "AbilityKind": 16777216, "HUDNotiView": true},
                                    {"TID": 5, "AbilityKind": 4096, "HUDNotiView": true},
                                    {"TID": 6, "AbilityKind": 131072}])");
    HudSkillAlarmBase& alarm = Open().HudSkillAlarm;
    const auto shown = [&] {
        std::vector<uint64_t> keys;
        for (const auto& record : alarm.Records()) keys.push_back(record.key);
        return keys;
    };
    alarm.OnAddData(10, kTeleport, 60, true);
    alarm.OnAddData(11, kSlow, 60, true);
    alarm.OnAddData(13, kStun, 5, true);
    alarm.OnAddData(12, kSleep, 60, true);
    alarm.OnAddData(14, kBurn, 60, true);
    alarm.OnAddData(15, kUnseen, 60, true);
    // Burn has rank 0; sleep and stun share rank 1, where key 12 beats 13 although it came later.
    // Slow has 4, teleport 6, and 15 was never taken in.
    EXPECT_THAT(shown(), testing::ElementsAre(14, 12, 13, 11, 10));
    // Without isNew the 60 seconds are ignored and the first 5 still count, so it is over after
    // the 6.1 played below.
    alarm.OnAddData(13, kStun, 60, false);  // the same one, told again
    world.Play(0.1);
    screen.Draw();  // what shows counts down
    world.Play(6);
    EXPECT_THAT(shown(), testing::ElementsAre(14, 12, 11, 10)) << "it ended when it was to end";
    alarm.OnRemoveData(14);
    EXPECT_THAT(shown(), testing::ElementsAre(12, 11, 10));
}
