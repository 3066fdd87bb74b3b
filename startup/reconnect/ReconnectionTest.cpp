/*
 * Plays whole reconnections through in a test world and checks what they ask of their ports, and
 * in which order. Fakes stand behind the ports, and those whose order matters add a word to one
 * shared string, so that a run reads as a sentence. The fixture starts with logins that succeed, a
 * living player, a loaded stage and a line that holds. A test changes what it needs of that,
 * starts the reconnection and lets time pass before it compares.
 */
#include <gmock/gmock.h>

#include "platform/base/TestBind.h"
#include "platform/scene/TestWorld.h"
#include "platform/storage/Folders.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/core/Ports.h"
#include "startup/reconnect/Events.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/FSM_SceneState.h"
#include "startup/scenes/Ports.h"

using platform::Bound;
using Phase = eGameReconnectionUpdateType;

namespace {

// Every word put in here ends with a blank, so the expected texts end with one too.
std::string said;
int accountErrors, worldErrors;
bool serverRefuses, isDead, hasStage, hasLine;

// Uses up one failure per call and stops at zero. With `errors` at 2 the answers are true, true,
// and then false for good.
bool FailsNow(int& errors) { return errors > 0 && errors--; }

class ReconnectionTest : public testing::Test {
protected:
    // The globals outlive a test, so they are set back here. `core` can be used already, because
    // members are built before the constructor's body runs.
    ReconnectionTest() {
        said.clear();
        accountErrors = worldErrors = 0;
        serverRefuses = isDead = false;
        hasStage = hasLine = true;
        GameCoreManager::isGameReconnectionUpdateType = Phase::None;
        platform::Scenes::Load("StartScene");
        EventListner::RegisterListner(events::ReConnectionSuccess, {core, [](int32_t) { said += "success "; }});
    }
    ~ReconnectionTest() override { GameCoreManager::isGameReconnectionUpdateType = Phase::None; }

    platform::TestWorld world;
    platform::TemporaryFolders folders;
    GameCoreManager* core = GameCoreManager::instance();

    // The stage is 7 both when the reconnection notes it and when ReturnToStage compares it. So
    // the player returns in place unless he is dead or no stage is loaded.
    platform::TestBind<uint32_t()> stage{ports::CurrentStageTid, [] { return 7u; }};
    platform::TestBind<bool()> autoMode{ports::IsAutoMode, [] { return true; }};
    platform::TestBind<bool()> loaded{ports::HasStage, [] { return hasStage; }};
    platform::TestBind<bool()> dead{ports::IsDead, [] { return isDead; }};
    // The answer comes inside the call, before the reconnection has begun to wait for it, so it
    // must be kept until then.
    platform::TestBind<void(Bound<void(bool)>)> account{ports::LoginAccount, [](Bound<void(bool)> answered) {
                                                            said += "account ";
                                                            answered(FailsNow(accountErrors));
                                                        }};
    platform::TestBind<void(Bound<void(bool)>)> servers{ports::GetServerInfo, [](Bound<void(bool)> answered) {
                                                            said += "servers ";
                                                            answered(false);
                                                        }};
    platform::TestBind<void()> model{ports::DestroyNetData, [] { said += "model "; }};
    platform::TestBind<void(int, Bound<void(bool, uint64_t)>)> game{
        ports::LoginLastGameServer, [](int restarts, Bound<void(bool, uint64_t)> answered) {
            // The number shows that the restarts given to ReConnectingStart reach the login
            // unchanged.
            said += "game" + std::to_string(restarts) + " ";
            // A refusal carries the 42 too. LoginGameServer has to go by `success` and drop the
            // id.
            answered(!serverRefuses, 42);
        }};
    platform::TestBind<void(uint64_t, Bound<void(bool)>)> character{ports::LoginCharacter,
                                                                    [](uint64_t cuid, Bound<void(bool)> answered) {
                                                                        said += std::to_string(cuid) + " ";
                                                                        answered(FailsNow(worldErrors));
                                                                    }};
    // EnterWorld asks this after a failed LoginCharacter, to choose between another try on the
    // same line and a whole new sign-in.
    platform::TestBind<bool()> line{ports::IsConnected, [] { return hasLine; }};
    platform::TestBind<void(ports::eGameInfoLoadStageType, Bound<void()>)> equal{
        ports::LoadStage, [](ports::eGameInfoLoadStageType, Bound<void()> done) {
            said += "equal ";
            done();
        }};
    platform::TestBind<void(bool)> resume{ports::SetAutoMode, [](bool on) { said += on ? "auto " : "by hand "; }};
    platform::TestBind<void(PopupRequest)> popup{ports::SetPopup, [](PopupRequest) { said += "popup "; }};
};

}  // namespace

TEST_F(ReconnectionTest, PutsThePlayerBackWhereHeStood) {
    core->ReConnectingStart(false, 0);
    // With answers that come at once, little more than the fixed waits remains: 0.5 seconds before
    // the sign-in and 1 second after the account's login.
    world.Play(5);
    EXPECT_EQ(said, "account servers model game0 42 equal auto success ");
    EXPECT_EQ(GameCoreManager::isGameReconnectionUpdateType, Phase::None);
}

TEST_F(ReconnectionTest, LoadsTheStageAnewForTheDead) {
    isDead = true;
    core->ReConnectingStart(true, 1);
    world.Play(5);
    // Just the beginning is compared, since the scene change that was asked for goes on and may
    // add words of its own.
    EXPECT_THAT(said, testing::StartsWith("account servers model game1 42 success "));
    EXPECT_EQ(FSM_SceneState::instance()->GetNextAction(), _ACTION::GO_STAGE);
}

TEST_F(ReconnectionTest, LetsThePlayerGoWhileTheServerStaysSilent) {
    static Bound<void()> leave;
    // Takes the place of the fixture's fake and drops the answer. The first login would time out
    // after 60 seconds, so all that follows happens while it is still being waited for.
    const platform::TestBind silent{ports::LoginAccount, [](Bound<void(bool)>) {}};
    const platform::TestBind offer{ports::OfferWayOut, [](std::string_view, std::string_view, Bound<void()> wayOut) {
                                       leave = std::move(wayOut);
                                   }};
    static bool isClosed = false;
    const platform::TestBind close{ports::CloseConnection, [] { isClosed = true; }};
    core->ReConnectingStart(false, 0);
    world.Play(9);
    EXPECT_FALSE(leave.IsAlive());
    world.Play(3);
    ASSERT_TRUE(leave.IsAlive());
    // Moved out before it is called: what is offered during the call is written to `leave`, and
    // mustn't replace the function that is running.
    const Bound<void()> pressed = std::move(leave);
    pressed();
    EXPECT_FALSE(leave.IsAlive()) << "it is taken back";
    // The sign-in never got as far as LoginGameServer, which closes the line as well, so this
    // comes from the way to the title.
    EXPECT_TRUE(isClosed) << "nothing that is still on its way leads out of the title";
    EXPECT_EQ(FSM_SceneState::instance()->GetNextAction(), _ACTION::GO_LOGIN);
    EXPECT_EQ(GameCoreManager::isGameReconnectionUpdateType, Phase::None);
}

TEST_F(ReconnectionTest, EndsWithTheWayToTheTitle) {
    // A stage that never reports back holds the reconnection in ReturnToStage for up to 60
    // seconds, so after five it is still in its last phase.
    const platform::TestBind endless{ports::LoadStage, [](ports::eGameInfoLoadStageType, Bound<void()>) {}};
    core->ReConnectingStart(false, 0);
    world.Play(5);
    ASSERT_EQ(GameCoreManager::isGameReconnectionUpdateType, Phase::InGameEnter);
    FSM_SceneState::instance()->ActionLoginState();
    // No time is played after ActionLoginState: the routine must have stopped, and its guard must
    // have reset the phase, by the time that call returns.
    EXPECT_FALSE(core->IsReconnecting());
    EXPECT_EQ(GameCoreManager::isGameReconnectionUpdateType, Phase::None) << "the next sign-in enters the world";
}

TEST_F(ReconnectionTest, LoadsTheStageAnewWhereNoneIsLeft) {
    hasStage = false;
    core->ReConnectingStart(true, 0);
    world.Play(5);
    EXPECT_THAT(said, testing::StartsWith("account servers model game0 42 success "));
    EXPECT_EQ(FSM_SceneState::instance()->GetNextAction(), _ACTION::GO_STAGE);

    // Nothing of that keeps a later one from its place.
    hasStage = true;
    said.clear();
    // A retry keeps the stage noted earlier, but the success before has emptied it. So stage and
    // auto mode are noted afresh, and the player returns in place.
    core->ReConnectingStart(true, 0);
    world.Play(5);
    EXPECT_EQ(said, "account servers model game0 42 equal auto success ");
}

TEST_F(ReconnectionTest, SignsInAnewWhenTheLineIsLostAtTheDoor) {
    hasLine = false;
    // One failure is enough. The dead line leads to a second sign-in from the account onwards, and
    // the second entry with its new id succeeds.
    worldErrors = 1;
    core->ReConnectingStart(false, 0);
    world.Play(10);
    EXPECT_EQ(said, "account servers model game0 42 account servers model game0 42 equal auto success ");
}

TEST_F(ReconnectionTest, TriesAgainAndEndsInAMessage) {
    // Two failures make three tries of each login. The line holds, so the world is asked again
    // with the same 42 and without a new sign-in.
    accountErrors = worldErrors = 2;
    core->ReConnectingStart(false, 0);
    world.Play(20);
    EXPECT_EQ(said, "account account account servers model game0 42 42 42 equal auto success ");

    said.clear();
    // More failures than can be used up: a try takes at least 1.5 seconds, so the 20 minutes of
    // patience hold about 800. The message must be missing after 15 minutes and there after 21.
    accountErrors = 1000;
    core->ReConnectingStart(false, 0);
    world.Play(15 * 60, 0.3);
    EXPECT_FALSE(said.ends_with("popup "));
    world.Play(6 * 60, 0.3);
    EXPECT_TRUE(said.ends_with("account popup ")) << said;

    // A server that refuses ends it: nobody enters the world without a character.
    said.clear();
    // Failures are left over from the part before, and would keep the sign-in from getting as far
    // as the game server.
    accountErrors = 0;
    serverRefuses = true;
    core->ReConnectingStart(false, 0);
    world.Play(10);
    EXPECT_EQ(said, "account servers model game0 popup ");

    said.clear();
    // ReConnectingStart returns at its first line then, before it asks anything of a port.
    core->isNotReconnection = true;
    core->ReConnectingStart(false, 0);
    world.Play(10);
    EXPECT_EQ(said, "");
}
