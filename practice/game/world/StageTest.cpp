/*
 * Plays the practice world through a real client session and checks who stands on a stage, how
 * actors walk and steer, who is seen, and how entering survives faults. Each test starts in town
 * with the player's actor already placed, and then either sends client requests or calls the Stage
 * directly. Time passes inside practice.Until, so waits are written as a condition on the clock
 * whose result is ignored. Actors are looked up anew through MyActor, because leaving a stage or
 * travelling replaces them.
 */
#include <gmock/gmock.h>

#include "client/receive/Traffic.h"
#include "client/requests/World.h"
#include "gamedata/rows/Npc_InfoTable.h"
#include "gamedata/rows/Teleport_PointTable.h"
#include "gamedata/table/Table.h"
#include "practice/PlayTest.h"
#include "practice/game/world/Travel.h"
#include "startup/core/Ports.h"
#include "ui/panel/UIMgr.h"

using namespace practice;
using namespace projectvosk_messages;
using platform::Vector3;

namespace {

struct StageTest : PlayTest {
    // Reaching the town is not enough: the actor exists only once the server has handled the
    // client's ReqStageLoaded, and MyActor and Here dereference without a check.
    void SetUp() override {
        ASSERT_TRUE(practice.GoToTown());
        ASSERT_TRUE(practice.Until([this] { return ActorOf(Me()); }));
    }
    Actor& MyActor() { return *ActorOf(Me()); }
    Stage& Here() { return *StageOf(Me()); }
};

// Height is left out, so a target written with y 0 can be compared with an actor standing on a
// hill.
float Away(const Actor& actor, Vector3 place) {
    return std::hypot(actor.position.x - place.x, actor.position.z - place.z);
}

}  // namespace

TEST_F(StageTest, EverybodyHasAPlaceOnTheWays) {
    std::map<uint32_t, int> monsters;
    int people = 0, players = 0;
    for (const auto& [id, actor] : Here().All()) {
        const Vector3 ground = Here().OnGround(actor->position);
        EXPECT_LT(Away(*actor, ground), 0.6f) << actor->info.TableID;
        if (actor->Is(eActorType::Monster)) ++monsters[actor->info.TableID];
        people += actor->Is(eActorType::Npc);
        players += actor->Is(eActorType::Player);
    }
    EXPECT_EQ(people, std::ranges::count_if(gamedata::All<Npc_InfoTable>(),
                                            [](const auto* person) { return person->EntranceStage == 101; }));
    EXPECT_EQ(players, 7) << "six neighbours, and who plays";
    // Has to come before the next line, where operator[] would add a missing 1001 and so change
    // the size.
    EXPECT_EQ(monsters.size(), 14u);
    EXPECT_EQ(monsters[1001], 6);
    // The village's way leads to every place that players are sent to.
    for (const auto* point : gamedata::All<Teleport_PointTable>()) {
        Actor& me = MyActor();
        const Vector3 to{float(point->TeleportPoint[0]), 0, float(point->TeleportPoint[2])};
        // When WalkTo refuses, the way may be empty and back() must not be called; the distance is
        // then measured from where the actor stands.
        const Vector3 end = Here().WalkTo(me, to, 5) ? me.way.back() : me.position;
        EXPECT_LT(std::hypot(end.x - to.x, end.z - to.z), 3) << point->TID;
        Here().Stop(me);
    }
}

TEST_F(StageTest, WalksRoundAHouseAndStandsThereNextTime) {
    const Vector3 behind{13, 0, 18};
    MClient::ReqSetMovePosition(behind);
    ASSERT_TRUE(practice.Until([&] { return MyActor().IsMoving(); }));
    EXPECT_GT(MyActor().way.size(), 1u) << "a house stands in the straight way";
    ASSERT_TRUE(practice.Until([&] { return !MyActor().IsMoving(); }));
    EXPECT_LT(Away(MyActor(), behind), 1.5f);
    const Vector3 stood = MyActor().position;

    // Cutting the connection destroys the player's Presence, which takes the actor off the stage
    // and stores its place. The record is therefore read only after the player list is empty.
    practice.server->game.CutConnections();
    ASSERT_TRUE(practice.Until([&] { return practice.server->game.Players().empty(); }));
    EXPECT_EQ(Mine().position.x, stood.x);
    PressUntil("gameStartBtn", [&] { return !practice.server->game.Players().empty() && ActorOf(Me()); });
    EXPECT_LT(Away(MyActor(), stood), 0.5f);
}

TEST_F(StageTest, WhoIsHaltedOnAHillWalksOn) {
    const Vector3 beyond = Here().OnGround({20, 0, -130});
    MyActor().position = Here().OnGround({125, 0, -110});
    // From the start to the goal is about 107 metres in a straight line. Each round walks for half
    // a second at speed 10, about 5 metres, so some 22 rounds would do on a straight way; 100
    // leaves room for detours and still ends a walk that is stuck.
    for (int halts = 0; Away(MyActor(), beyond) > 2; ++halts) {
        ASSERT_LT(halts, 100);
        ASSERT_TRUE(Here().WalkTo(MyActor(), beyond, 10)) << MyActor().position.x << ", " << MyActor().position.z;
        practice.Until([&, end = platform::Clock::Time() + 0.5] { return platform::Clock::Time() > end; }, 0.1);
        Here().Halt(MyActor());
    }
}

TEST_F(StageTest, GoesWhereTheStickPointsUntilSomethingStands) {
    MyActor().position = {0, 0, 0};
    const auto steer = [&](Vector3 direction) { Here().Steer(MyActor(), MyActor().position, direction, 5); };
    steer({1, 0, 0});
    // One second at speed 5 gives about 5 metres; the tolerance of 1 takes up the 0.1 second
    // steps.
    practice.Until([&, end = platform::Clock::Time() + 1] { return platform::Clock::Time() > end; });
    EXPECT_NEAR(MyActor().position.x, 5, 1);
    // A zero direction is the stick let go: the actor must stop at once, without waiting for a
    // step.
    steer({});
    EXPECT_FALSE(MyActor().IsMoving());
    EXPECT_EQ(MyActor().state, eActorState::eIdle);
    // Ten pushes of two seconds at speed 5 could carry it 100 metres or so over open ground, so
    // staying within 30 shows that something stopped it.
    for (int i = 0; i < 10; ++i) {
        steer({1, 0, 1});
        practice.Until([&, end = platform::Clock::Time() + 2] { return platform::Clock::Time() > end; }, 0.1);
    }
    EXPECT_LT(Away(MyActor(), {}), 30) << "houses stand in that way";
}

TEST_F(StageTest, TellsEachPlayerWhoComesAndGoes) {
    std::set<uint64_t> seen;
    const auto& sees = MyActor().sees;
    practice.Until([&, end = platform::Clock::Time() + 30] { return platform::Clock::Time() > end; }, 0.1);
    // Sight is 60 metres (Stage::kSight); the bound leaves ten metres of slack.
    for (uint64_t id : sees) EXPECT_LT(Away(*Here().Find(id), MyActor().position), 70);
    // Copied now, because `sees` refers into the actor that Travel takes off the stage.
    const size_t near = sees.size();
    Travel(Me(), 101, {-130, 0, -130});
    EXPECT_EQ(ActorOf(Me()), nullptr);
    ASSERT_TRUE(practice.Until([&] { return ActorOf(Me()); }));
    EXPECT_GT(near, 8u);
    for (uint64_t id : MyActor().sees)
        EXPECT_FALSE(Here().Find(id)->Is(eActorType::Npc)) << "people live in the village";
}

TEST_F(StageTest, WhoCantEnterComesBackHoweverHeClosesTheMessage) {
    GoBack();
    practice.server->game.faults.Misbehave("res_StageLoaded", Fault::Fail, 5);
    Press("loginButton");
    Await("onBtnComp");
    UIMgr::CloseLastPanel();  // as the back key does
    Press("loginButton");
    EXPECT_TRUE(practice.Until([] { return ports::IsInGameActive(); }, kFrame));
}

TEST_F(StageTest, WhoIsMovedWhileItStillArrivesGetsThere) {
    GoBack();
    practice.server->game.faults.Misbehave("res_StageLoaded", Fault::Delay);
    Press("loginButton");
    // Waits for the moment between the two sides: the server has already placed the actor, while
    // the client, whose answer is delayed, still shows its loading panel. Travel has to work from
    // there.
    ASSERT_TRUE(practice.Until(
        [this] { return ports::IsLoadingPanelOpen() && !practice.server->game.Players().empty() && ActorOf(Me()); }));
    Travel(Me(), 101, {80, 0, 20});
    EXPECT_TRUE(practice.Until([] { return ports::IsInGameActive(); }, kFrame));
    EXPECT_FALSE(ports::IsLoadingPanelOpen());
}
