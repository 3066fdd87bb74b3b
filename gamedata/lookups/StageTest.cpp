/*
 * Checks the stage lookups together with those for dungeons, towers, bosses and the Hall of God.
 * Each test fills tables from JSON and compares the TIDs that come back, often in order. The test
 * for opening days also replaces the server clock, so that it doesn't depend on the day it runs.
 */
#include "gamedata/lookups/Stage.h"

#include <gmock/gmock.h>

#include "core/ServerNow.h"
#include "gamedata/lookups/Dungeon.h"
#include "gamedata/lookups/HallOfGod.h"
#include "gamedata/lookups/Npc.h"
#include "gamedata/rows/Boss_InfoTable.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/rows/Stage_DirectionTable.h"
#include "gamedata/rows/Stage_InfoTable.h"
#include "gamedata/rows/Stage_InstantResourceTable.h"
#include "gamedata/table/TestTables.h"
#include "platform/base/TestBind.h"

using namespace GameCoreGroupLowData;
using gamedata::Tids;
using testing::ElementsAre;

// One set of tables serves all the checks here. Stages 3 and 4 are both in dungeon groups, but
// only the group of stage 3 has rows of DungeonType 1.
TEST(StageTest, TheWorldMapListsFields) {
    gamedata::TestTables tables;
    tables
        .Set("Stage_Info",
             R"([{"TID": 1, "StageType": 101, "WorldMapList": 2}, {"TID": 2, "StageType": 101, "WorldMapList": 1},
                                 {"TID": 10000, "StageType": 101}, {"TID": 3, "StageType": 102, "UseDungeonGroup": 50},
                                 {"TID": 4, "StageType": 102, "UseDungeonGroup": 60, "TowerInfoTID": 2},
                                 {"TID": 5, "StageType": 101, "WorldMapList": 1}])")
        .Set("Stage_Dungeon", R"([{"TID": 1, "DungeonType": 1, "DungeonGroup": 40}, {"TID": 2, "DungeonGroup": 60},
                                  {"TID": 3, "DungeonType": 1, "DungeonGroup": 50}, {"TID": 4, "DungeonType": 1, "DungeonGroup": 50}])")
        .Set(
            "Stage_Area",
            R"([{"TID": 1, "StageTID": 9, "WorldMapNum": 2}, {"TID": 2, "StageTID": 9}, {"TID": 3, "StageTID": 9, "WorldMapNum": 1},
                               {"TID": 4, "StageTID": 9, "WorldMapNum": 2, "AppearNPCList": "7;8"}])")
        .Set("Stage_Direction",
             R"([{"TID": 30, "DirectionGroup": 1, "SoundOrder": 5}, {"TID": 10, "DirectionGroup": 1, "SoundOrder": 9},
                                    {"TID": 20, "DirectionGroup": 1, "SoundOrder": 5}])")
        .Set("Teleport_Point", R"([{"TID": 1, "TeleportPoint": "120;35;-40"}, {"TID": 2, "TeleportPoint": "5"}])");
    // Stages 2 and 5 tie on WorldMapList 1 and keep their table order, then comes 1. Stage 10000
    // is just past the limit, and 3 and 4 belong to dungeons.
    EXPECT_THAT(Tids(GetStageInfoWorldStages()), ElementsAre(2, 5, 1));
    EXPECT_THAT(Tids(GetStageInfoTowers()), ElementsAre(4));
    // The timed rows have groups 40, 50, 50, so stage 3 is at place 1 and counts as field despite
    // its type. Stage 4 is neither timed nor a field. Stage 99 doesn't exist and still counts as
    // field.
    for (auto [stage, place, isField] : {std::tuple(1, -1, true), {3, 1, true}, {4, -1, false}, {99, -1, true}}) {
        EXPECT_EQ(CheckEnterStageTidIsTimeDungeon(stage), place) << stage;
        EXPECT_EQ(CheckNowStageIsInFieldByTid(stage), isField) << stage;
    }
    EXPECT_TRUE(CheckDungeonGroupByStageInfoTid(3, 50));
    // The group is right, but it is not a timed one, and that alone makes the answer false.
    EXPECT_FALSE(CheckDungeonGroupByStageInfoTid(4, 60));
    // Section 2 is named first and so brings 1 and 4 before 3, which is in section 1. Area 2 is in
    // no section.
    EXPECT_THAT(Tids(GetStageAreaInfos(9)), ElementsAre(1, 4, 3));
    EXPECT_EQ(GetStageAreaTidByAppearNpc(8), 4u);
    // The two with SoundOrder 5 are ordered by TID, although 30 stands first in the table.
    EXPECT_THAT(Tids(GetStageDirectionByGroup(1)), ElementsAre(10, 20, 30));
    EXPECT_EQ(GetTeleportPointPosByTid(1), (platform::Vector3{120, 0, -40}));
    // A point with a single number has 0 for the rest.
    EXPECT_EQ(GetTeleportPointPosByTid(2), (platform::Vector3{5, 0, 0}));
}

TEST(StageTest, DungeonsOpenOnTheirDays) {
    // Static, so that the lambda below can read it without a capture and sees each change the loop
    // makes.
    static platform::DateTime now;
    platform::TestBind before{ports::ServerNow, [] { return now; }};
    gamedata::TestTables tables;
    // DayWeek has a bit for each weekday, with Sunday as bit 0. 65 is 64 + 1, so dungeon 3 opens
    // on days 0 and 6, and 2 is bit 1, so dungeon 4 opens on day 1. Dungeon 1 sets no days and is
    // open on all of them.
    tables.Set("Stage_Dungeon",
               R"([{"TID": 1}, {"TID": 2, "DayWeek": 62}, {"TID": 3, "DayWeek": 65}, {"TID": 4, "DayWeek": 2}])");
    const bool open[7][4] = {{1, 1, 1, 0}, {1, 1, 0, 1}, {1, 1, 0, 0}, {1, 1, 0, 0},
                             {1, 1, 0, 0}, {1, 1, 0, 0}, {1, 1, 1, 0}};
    for (int day = 0; day < 7; ++day) {
        now = platform::DateTime(2024, 3, 3 + day);  // a Sunday
        for (int tid = 1; tid <= 4; ++tid)
            EXPECT_EQ(CheckStageDungeonInfoTodayUse(tid), open[day][tid - 1]) << day << " " << tid;
    }
    // A dungeon without a row is closed.
    EXPECT_FALSE(CheckStageDungeonInfoTodayUse(5));
}

// The TIDs don't follow the floors, and the top floor is locked, so neither the last row nor the
// highest floor is the right answer.
TEST(StageTest, LockedFloorsAreLeftOut) {
    gamedata::TestTables tables;
    tables
        .Set("Stage_Tower", R"([{"TID": 1, "ContentsType": 37, "Floor": 1}, {"TID": 2, "ContentsType": 37, "Floor": 3},
                                  {"TID": 3, "ContentsType": 37, "Floor": 2}, {"TID": 4, "ContentsType": 37, "Floor": 4, "DungeonLock": 1}])")
        .Set("Stage_InstantResource",
             R"([{"TID": 1, "AccrueCnt": 5}, {"TID": 2, "AccrueCnt": 1}, {"TID": 3, "AccrueCnt": 10}])");
    // Floor 4 is locked, which leaves floor 3, the row with TID 2.
    EXPECT_EQ(GetStageTowerInfoByLastFloor(37), 2u);
    EXPECT_EQ(GetStageTowerInfoByLastFloor(38), 0u);
    EXPECT_EQ(GetStageTowerInfoByFloor(37, 4), nullptr);
    // Only the search by floor hides a locked one; by TID it is still found.
    EXPECT_NE(GetStageTowerInfoByTid(4), nullptr);
    // 0 is below the smallest AccrueCnt, so no row is reached yet.
    EXPECT_EQ(GetStageInstantResourceByaccrueCnt(0), nullptr);
    // The row with the highest AccrueCnt that the count reaches is taken: 9 passes 5 but not 10,
    // and 255 is past them all.
    for (auto [count, tid] : {std::pair(1, 2), {9, 1}, {255, 3}})
        EXPECT_EQ(GetStageInstantResourceByaccrueCnt(count)->TID, uint32_t(tid)) << count;
}

TEST(StageTest, BossesAndRelicsAreGrouped) {
    gamedata::TestTables tables;
    // Without rows there is no level that allows a lock, hence the largest number. Asking before
    // Set also makes sure that this answer isn't kept once the rows are there.
    EXPECT_EQ(GetHallOfGodCanLockMinPrayLv(), UINT32_MAX);
    tables
        .Set("Boss_Info", R"([{"TID": 1, "TabListTaxis": 3, "CategoryTaxis": 2}, {"TID": 2, "TabListTaxis": 1},
                                {"TID": 3, "TabListTaxis": 3, "CategoryTaxis": 1}, {"TID": 4, "TabListTaxis": 3, "CategoryTaxis": 2}])")
        .Set("HallOfGod_Info",
             R"([{"TID": 1, "PrayLevel": 5, "MaxRelicLockCnt": 1}, {"TID": 2, "PrayLevel": 3, "MaxRelicCashLockCnt": 1},
                                   {"TID": 3, "PrayLevel": 1}])");
    auto tabs = GetBossCachedAllTabDic();
    ASSERT_EQ(tabs.size(), 2u);
    // Tabs are ordered by TabListTaxis, so tabs[1] is tab 3. It has one boss for each category: 3
    // for the first, and for the second 4, which comes after 1 and replaces it.
    EXPECT_THAT(Tids(tabs[1]), ElementsAre(3, 4));
    EXPECT_EQ(GetBossInfoBySubTab(3, 2)->TID, 4u);
    // Levels 5 and 3 each allow a lock, one through the cash count, and the lower counts. Level 1
    // allows none.
    EXPECT_EQ(GetHallOfGodCanLockMinPrayLv(), 3u);
}
