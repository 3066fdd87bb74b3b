/*
 * Checks how the map code finds the player's area, tells of a change, puts landmarks in the way,
 * counts path steps and divides the ground into cells. The fixture fills global tables and the net
 * data by hand, has CharacterMgr make the main player and then starts InGameMapMgr. The fixture's
 * tests then move the player or call the manager, let world time pass where the answer depends on
 * it, and compare what comes back.
 */
#include <gmock/gmock.h>

#include "client/model/Heard.h"
#include "client/model/character/ActorInfo.h"
#include "client/model/character/CharInfo.h"
#include "gamedata/lookups/MapData.h"
#include "gamedata/rows/Stage_AreaTable.h"
#include "gamedata/table/TestTables.h"
#include "platform/models/Landscape.h"
#include "platform/scene/HitShape.h"
#include "platform/scene/TestWorld.h"
#include "startup/core/GameCoreManager.h"
#include "world/map/InGameMapMgr.h"
#include "world/map/MapLoadSetting.h"
#include "world/stage/Layers.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using platform::Vector3;
using testing::ElementsAre;

namespace {

// A town in a wood, a hunting ground beside it, and the way through a dungeon.
struct MapTest : testing::Test {
    static constexpr uint32_t kStage = 9, kTown = 1, kWood = 2, kHunt = 3;

    MapTest() {
        tables.Set("Stage_Area", R"([{"TID": 1, "AreaType": 1}, {"TID": 2, "AreaType": 2}, {"TID": 3, "AreaType": 2}])")
            .Set("Character", R"([{"TID": 101, "BaseMoveSpeed": 500, "ClassType": 1}])");
        // Wood and town share the middle 0, and the wood stands first in the list, so the town
        // can't win by its place there.
        GameCoreGroupLowData::MapAreaDataDic(kStage) = {{.AreaTID = kWood, .Radius = 50},
                                                        {.AreaTID = kTown, .Radius = 10},
                                                        {.AreaTID = kHunt, .Radius = 20, .CenterPos_X = 40}};
        NetData::m_CurrentStageTid = kStage;
        // The character info and the actor record carry the same id, and both are in place before
        // Init asks for a main player.
        NetData::GetCharInfo().Cuid = 70;
        auto info = protocol::New<projectvosk_messages::ActorBaseInfo>();
        info->ActorOID = info->cuid = 70;
        info->ActorType = 2;
        info->TableID = 101;
        info->HpInfo.Ensure().CurHp = 10;
        info->Position.Ensure();
        info->Direction.Ensure();
        NetData::SetActorBaseInfo(info);
        CharacterMgr::Init({GameCoreManager::instance(), [] {}});
        world.Frame();
        world.Frame();
        InGameMapMgr::StartGame();
    }
    // What the constructor filled is global and outlives the fixture, so it is emptied here for
    // the next test.
    ~MapTest() override {
        InGameMapMgr::Drop();
        CharacterMgr::ClearEmptyScene();
        CharacterMgr::Drop();
        GameCoreGroupLowData::MapAreaDataDic(kStage).clear();
        NetData::DestroyGameObject();
    }
    // Moves the player along the line through the areas' middles in one jump, touching nothing in
    // between, and then lets the world run.
    void Go(float x, double seconds = 0.6) {
        CharacterMgr::m_MainPlayer->Owner()->SetPosition({x, 0, 0});
        world.Play(seconds);
    }
    // No row has TID 0, so 0 can stand for "in no area" in the expected values.
    static uint32_t Tid(const Stage_AreaTable* area) { return area ? area->TID : 0; }

    // Both members are there before the constructor's body runs and go after the destructor's
    // body, so setup and teardown can rely on them.
    platform::TestWorld world;
    gamedata::TestTables tables;
};

}  // namespace

TEST_F(MapTest, TellsTheAreaWhoseMiddleIsNearestAndTheTownBeforeAll) {
    // The rim belongs to an area: 10 is still town, -50 still wood. At 32 the hunting ground's
    // middle is 8 away and the wood's 32. At 61 the hunting ground's is 21 away, past its radius
    // of 20, and the wood ended at 50, so no area is left.
    const struct {
        float x;
        uint32_t area;
    } cases[] = {{0, kTown},  {10, kTown}, {11, kWood},  {21, kWood}, {32, kHunt},
                 {55, kHunt}, {61, 0},     {-50, kWood}, {3, kTown}};
    for (const auto& [x, area] : cases) {
        Go(x, 0.04);
        EXPECT_EQ(Tid(InGameMapMgr::GetStageAreaInfoByMainPlayer()), area) << x;
        // The height of 7 must not count: at x = 10 the slanted distance would be about 12.2,
        // outside the town's 10.
        EXPECT_EQ(Tid(InGameMapMgr::GetStageAreaInfo(kStage, {x, 7, 0})), area) << x;
    }
    // The last case left the player at x = 3, so the town is the answer as soon as areas count
    // again.
    InGameMapMgr::SetAreaActive(false);
    world.Frame();
    EXPECT_EQ(InGameMapMgr::GetStageAreaInfoByMainPlayer(), nullptr);
    InGameMapMgr::SetAreaActive(true);
    world.Frame();
    EXPECT_EQ(Tid(InGameMapMgr::GetStageAreaInfoByMainPlayer()), kTown) << "noticed anew";
    CharacterMgr::Init({GameCoreManager::instance(), [] {}});  // after a lost connection
    world.Frame();
    EXPECT_EQ(Tid(InGameMapMgr::GetStageAreaInfoByMainPlayer()), kTown) << "another unit";
}

TEST_F(MapTest, SaysOnceWhenThePlayerComesIntoAnotherArea) {
    std::vector<uint32_t> told;
    platform::Entity listener;
    EventListner::RegisterListner(events::StageAreaUpdateCheck,
                                  {&listener, [&](uint32_t area) { told.push_back(area); }});
    // The jump from 5 to 30 passes over the wood without a word of it, and 61 to 70 stays outside
    // all areas, so the seven moves give three entries.
    for (float x : {0.f, 0.9f, -0.9f, 5.f, 30.f, 61.f, 70.f}) Go(x);
    EXPECT_THAT(told, ElementsAre(kTown, kHunt, 0));
    Go(2);
    // Calling by hand repeats the present area though nothing changed, hence the second town at
    // the end.
    InGameMapMgr::OnCallStageAreaUpdateCheckEvent();
    EXPECT_THAT(told, ElementsAre(kTown, kHunt, 0, kTown, kTown));
}

TEST_F(MapTest, LetsLandmarksStandInTheWay) {
    auto* land = platform::Object::Create("land")->Add<platform::Landscape>(
        20, [](float, float) { return 0.f; }, [](float, float) { return platform::Color(); });
    platform::Object* tower = land->Place(platform::Prop::Tower, {});
    // The fixture's own StartGame ran before there was a landscape, so it is called again for the
    // tower to get its shape.
    InGameMapMgr::StartGame();
    const auto hits = platform::HitShape::Along({{0, 1, -9}, Vector3::Forward()}, 18, MaskOf(Layer::MapObject));
    ASSERT_EQ(hits.size(), 1u);
    EXPECT_EQ(hits[0].object.Get(), tower);
}

TEST_F(MapTest, LeadsOnFromTheFurthestStepReached) {
    // The cases build on each other: after 5 the next step is 6, and reporting 2 afterwards
    // doesn't lead back to 3.
    for (auto [reached, next] : {std::pair{0, 1}, {5, 6}, {2, 6}}) {
        InGameMapMgr::SetNextPathIndex(reached);
        EXPECT_EQ(InGameMapMgr::CurrentPathIndex, next);
    }
    EXPECT_EQ(InGameMapMgr::GetNextPathPos(), Vector3());
}

TEST(MapCells, MeetAroundAWideMiddle) {
    // Cell 0 reaches from above -30 to below 30, twice the size given, as when x / 30 is cut
    // towards zero: -29 gives 0, 60 gives 2.
    for (auto [x, cell] : {std::pair{-30.f, -1}, {-29.f, 0}, {29.f, 0}, {30.f, 1}, {60.f, 2}})
        EXPECT_EQ(MapLoadSetting::CellOf({x, 0, 0}, 30).x, cell) << x;
    EXPECT_EQ((MapLoadSetting::Cell{3, -2}).Key(), "3_-2");
}
