/*
 * Follows one player through the scene of bare markers, on the client's side and on the server's
 * at once. The client's view is NetActorMgr with the state of the player's own marker; the
 * server's is the Actor and Stage reached through Me(). Tests act on the server directly, by a
 * death, a cut connection or a kick, and then wait until the markers and the message window show
 * it.
 */
#include "gamedata/lookups/Locale.h"
#include "platform/scene/FrameLoop.h"
#include "practice/Pictures.h"
#include "practice/PlayTest.h"
#include "practice/game/world/Combat.h"
#include "practice/game/world/Travel.h"
#include "tools/scenes/ToolScene.h"
#include "tools/scenes/netactors/NetActor.h"
#include "world/units/Units.h"

using enum projectvosk_enum::eActorState;

// A player without a world, from the sign-in to the end of its connection.
class NetActorsTest : public PlayTest {
protected:
    void SetUp() override {
        ASSERT_TRUE(ToolScene::Open("NetActors"));
        // Step runs first at each look to carry the sign-in forward; the pointer from Own() is
        // what the wait goes by.
        ASSERT_TRUE(Comes([this] { return walker.Step(), Own(); }));
    }
    static NetActor* Own() { return NetActorMgr::GetActor(NetActorMgr::MyActorOID); }
    static bool Is(projectvosk_enum::eActorState state) { return Own() && Own()->GetStateID() == state; }
    practice::Stage& Stage() { return *practice::StageOf(Me()); }
    practice::Actor& Actor() { return *practice::ActorOf(Me()); }
    Pictures pictures{practice.world};
};

TEST_F(NetActorsTest, GoesWhereMonstersAreAttacksDiesRisesAndEnds) {
    EXPECT_TRUE(Comes([] { return Is(eAttack); }));
    pictures.Take("netactors-attacks");
    EXPECT_TRUE(Comes([this] { return Actor().fighting.target; }));

    // Done on the server alone, so the marker's eDeath has to come over the connection.
    practice::Die(Stage(), Actor(), 0);
    EXPECT_TRUE(Comes([] { return Is(eDeath); }));
    pictures.Take("netactors-dead");
    // ActorOf is asked first because Actor() dereferences it unchecked, and there may be none
    // between death and return.
    EXPECT_TRUE(Comes([this] { return practice::ActorOf(Me()) && !Actor().IsDead() && Is(eIdle); }));
    // Markers are those whom the server shows now, none from before.
    EXPECT_TRUE(Comes([this] { return NetActorMgr::GetAllActors().size() == Actor().sees.size(); }));
    EXPECT_TRUE(CharacterMgr::GetUnitList().empty());

    practice.server->game.CutConnections();
    EXPECT_TRUE(Comes([] { return NetActorMgr::GetAllActors().empty(); }));
    Await("onBtnComp");
    pictures.Take("netactors-lost", 1);
    Press("onBtnComp");
    EXPECT_TRUE(platform::FrameLoop::IsAskedToQuit());
    // The server too must let go of the player, not just the client.
    EXPECT_TRUE(Comes([this] { return practice.server->game.Players().empty(); }));
}

TEST_F(NetActorsTest, TellsWhyItWasThrownOut) {
    Me().Kick(projectvosk_enum::eKickType(2));
    EXPECT_TRUE(Comes([] { return NetActorMgr::GetAllActors().empty(); }));
    EXPECT_EQ(static_cast<ui::Text&>(Await("titleText")).Value(), GameCoreGroupLowData::GetLocaleByTid("UserBan_0102"));
    Press("onBtnComp");
    EXPECT_TRUE(platform::FrameLoop::IsAskedToQuit());
}
