/*
 * Walks a player from the title through the lobby into town and back by pressing buttons by name,
 * and checks on which screen or as which character he ends. The tests share the fixture LobbyPlay,
 * whose helpers press, wait, create and choose, while the practice server is changed directly in
 * between: queues, faults, deletion times. The presses depend on their order, since each one needs
 * the screen that the step before it left open. Faults are therefore set before the press that
 * runs into them, and where many are set they are cleared before the way goes on.
 */
#include <set>

#include "login/flow/Account.h"
#include "login/flow/GameServerLogin.h"
#include "login/title/UIAccountName.h"
#include "practice/game/guild/People.h"
#include "practice/game/lobby/LobbyPlay.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/KnownPlayers.h"
#include "startup/scenes/FSM_SceneState.h"

namespace {

class LobbyTest : public LobbyPlay {};

const Event<int> called{"LobbyTestCalled"};
// Adds up what the event carries instead of noting that it came. A listener lost on the way to the
// lobby would leave the sum at 1 in the second round, and one registered twice there would make it
// 3 instead of 2.
struct Porter : Immortal<Porter> {
    void Listen() override {
        EventListner::RegisterListner(called, {this, [this](int times) { calls += times; }});
    }
    int calls = 0;
};

}  // namespace

TEST_F(LobbyTest, LeadsIntoTheWorldAndBackByItsButtons) {
    Press("allConfirmBtn");
    Press("screenTouchBtn");
    Create("Otter");
    GoBack();
    Choose();
    Create("Heron");
    GoBack();
    Choose("Otter");
    Press("deleteBtn");
    Press("twoBtnYesComp");
    AwaitDeletion(true);
    Choose("Otter");
    // While the deletion is pending, this button asks whether to take it back instead of entering.
    // Only after that is confirmed and AwaitDeletion(false) has passed does the same button lead
    // into the world.
    Press("loginButton");
    Press("twoBtnYesComp");
    AwaitDeletion(false);
    Choose("Otter");
    Press("loginButton");
    EXPECT_TRUE(Arrives("Otter"));
}

// Each answer on the way goes wrong once, in every way.
TEST_F(LobbyTest, LeadsWhoeverPressesTheObviousIntoTownWhateverGoesWrong) {
    ForEachFault({"/login-third-party-sign", "/login/gameserver", "extension", "_sc_redirect", "_cs_redirect_connect",
                  "res_SelectContentsServer", "res_GameServerLogin", "res_CreateCharacter", "res_CharacterLogin",
                  "res_EnterWorld"},
                 [this] {
                     // Each fault starts from the login state again, so that it meets the whole
                     // way and not just what the round before left of it.
                     FSM_SceneState::instance()->ActionLoginState();
                     EXPECT_TRUE(practice.Until([] { return platform::Scenes::Active()->Name() == "GameLobby"; }));
                     // Without characters the walker has to create one, which brings the round
                     // past res_CreateCharacter again. Find gives null as long as the account is
                     // unknown, so the result is checked first.
                     if (Account* account = practice.server->accounts.Find(kAccount)) account->characters.clear();

                     const double start = platform::Clock::Time();
                     // The comma makes each poll take one step of the walker before it asks
                     // whether town is reached. The clock started after the return to the lobby,
                     // so only the way into town counts against the limit.
                     EXPECT_TRUE(practice.Until([this] { return walker.Step(), IsInTown(); }, kFrame));
                     EXPECT_LT(platform::Clock::Time() - start, 60);
                 });
}

TEST_F(LobbyTest, DeletesAndKeepsCharactersWhateverGoesWrong) {
    ASSERT_TRUE(practice.Until([this] { return walker.Step(), IsInTown(); }, kFrame));
    ForEachFault({"res_logout_character_select", "res_DeleteCharacter", "res_DeleteCharacterCancel"}, [this] {
        PressUntil("menuListExitBtn", [this] {
            // The exit button is behind the menu. The menu is opened only if that button can't be
            // reached yet, because a failed attempt may leave it either open or closed.
            if (!Reach("menuListExitBtn") && Reach("menuListBtn")) Press("menuListBtn");
            return Reach("deleteBtn");
        });
        // The three loops need the three answers in turn. A visible deleteTimeText means that the
        // deletion is pending, a reachable deleteBtn that it was taken back, and only then does
        // loginButton enter.
        PressUntil("deleteBtn", [] { return Reach("deleteTimeText"); });
        PressUntil("loginButton", [] { return Reach("deleteBtn"); });
        PressUntil("loginButton", IsInTown);
    });
}

TEST_F(LobbyTest, AGuildKeepsItsMasterUntilHeLeaves) {
    ASSERT_TRUE(practice.Until([this] { return walker.Step(), IsInTown(); }, kFrame));
    practice::Guild& guild = *practice::Guilds::Of(*practice.server).FindByName("Lantern Watch");
    practice::Admit(*practice.server, guild, {&Mine()});
    GoBack();
    // The character is in the guild by now, so the confirmed deletion must not begin. That shows
    // in the single loginButton below, which enters at once without a twoBtnYesComp to take
    // anything back.
    Press("deleteBtn");
    Press("twoBtnYesComp");
    Press("loginButton");
    EXPECT_TRUE(Arrives(Mine().Info().NickName)) << "nothing has to be taken back";
}

TEST_F(LobbyTest, LeavesManagersTheirEars) {
    Porter* porter = Porter::instance();
    for (int times : {1, 2}) {
        ASSERT_TRUE(practice.Until([this] { return walker.Step(), IsInTown() && ports::IsInGameActive(); }, kFrame));
        EventListner::TriggerEvent(called, 1);
        EXPECT_EQ(porter->calls, times);
        GoBack();
        // The next round starts walking from the lobby, so the way out has to be finished first.
        Await("loginButton");
    }
}

TEST_F(LobbyTest, ComesBackToTheTitleFromAQueueAndFromSilentServers) {
    Press("allConfirmBtn");
    // Has to be set before the touch, which starts the login that is to wait in the queue.
    practice.server->login.queue = 1000;
    Press("screenTouchBtn");
    Await("closeBtn");
    UIMgr::CloseLastPanel();  // as the back key does
    Await("screenTouchBtn");

    practice.server->login.queue = 0;
    // Nothing clears these faults later, unlike where 100 are set. The failed attempt has to use
    // them up, or the touch after the message would fail as well.
    practice.server->login.faults.Misbehave("/login/gameserver", Fault::Fail, 3);
    Press("serverBtn");
    Press("connetServerBtn");
    Await("onBtnComp");
    UIMgr::CloseLastPanel();
    Press("screenTouchBtn");
    Create("Otter");
}

TEST_F(LobbyTest, SignsInAnewAfterALogOutThatFollowsAnUnreachableServer) {
    Press("allConfirmBtn");
    Press("serverBtn");
    Press("slotSelectBtn");  // the last that shows, which has no door
    Press("connetServerBtn");
    // The press needs a frame to take effect. Without it the wait below could end at once, on the
    // state from before the attempt.
    practice.world.Frame();
    ASSERT_TRUE(practice.Until([] { return !NetworkLogic::isTryingGameSeverLogin(); }, kFrame));
    UIMgr::CloseLastPanel();

    Press("LogoutBtn");
    Press("okButton");  // the same player again
    Press("screenTouchBtn");
    Create("Otter");
}

TEST_F(LobbyTest, AsksAfterALogOutWhoPlays) {
    Press("allConfirmBtn");
    // Returns the name that the field offered before typing, which should be that of the player
    // who was signed in last.
    const auto signInAs = [this](std::string_view player) {
        Press("LogoutBtn");
        auto& field = static_cast<ui::InputField&>(Await("inputField"));
        const std::string last = field.Value();
        ui::test::Type(field, player);
        Press("okButton");
        Await("screenTouchBtn");
        return last;
    };
    // The first name isn't known to the test, so it is read from the field and typed again later.
    // Anna gets the account kAccount + 1, and the return to the first player must not open a third
    // one.
    const std::string first = signInAs("Anna");
    EXPECT_EQ(signInAs(first), "Anna");
    EXPECT_TRUE(practice.server->accounts.Find(kAccount + 1));
    EXPECT_FALSE(practice.server->accounts.Find(kAccount + 2)) << "the first player is known";

    Press("LogoutBtn");
    Press("cancleButton");
    Press("ReLoginBtn");  // which asks again
    Press("okButton");
    Await("screenTouchBtn");
}

// Nobody was ever told the first player's name.
TEST_F(LobbyTest, ShowsHisCharactersToWhoeverComesBackAfterQuitting) {
    Press("allConfirmBtn");
    Press("screenTouchBtn");
    Create("Otter");
    PlayAs("Anna");
    // Kept in a string of its own, for the game is quit and started again before it is compared.
    const std::string second(NetData::GetPlayerNickname());
    Press("menuListBtn");
    Press("menuQuitBtn");
    Press("twoBtnYesComp");
    Wait();
    practice.StartAgainAfter(0);
    ASSERT_TRUE(practice.GoToLobby());

    Await("playBtn");
    UIAccountName& panel = *UIMgr::GetPanel<UIAccountName>();
    ASSERT_EQ(panel.playerGrid.Count(), 2);
    EXPECT_EQ(panel.playerGrid.At(0)->characterName.Value(), "Lv.1 " + second) << "who played last";
    EXPECT_EQ(panel.playerGrid.At(1)->characterName.Value(), "Lv.1 Otter");
    ui::test::Press(panel.playerGrid.At(1)->playBtn);
    Press("screenTouchBtn");
    Choose("Otter");

    // His name leads back, too, and so does that of his character.
    for (const char* name : {"player1", "otter"}) {
        // Both names are typed in lower case, although they are known as Player1 and Otter, so
        // case must not matter in finding the player.
        Press("exitIcon");
        Press("LogoutBtn");
        ui::test::Type(static_cast<ui::InputField&>(Await("inputField")), name);
        Press("okButton");
        Press("screenTouchBtn");
        Choose("Otter");
    }
}

TEST_F(LobbyTest, ShowsNobodyTheCharactersOfWhoeverPlayedBefore) {
    Press("allConfirmBtn");
    Press("screenTouchBtn");
    Create("Otter");
    GoBack();
    Press("exitIcon");
    for (const char* player : {"Anna", "Bert", "Carl"}) {
        // With a string_view the texts are compared; two plain pointers would compare addresses.
        const bool isRefused = player == std::string_view("Bert");
        Press("LogoutBtn");
        ui::test::Type(static_cast<ui::InputField&>(Await("inputField")), player);
        // Nobody who signs in here creates a character, and Bert isn't even let in, so the list
        // has to stay at Player1 alone in each round.
        ASSERT_EQ(KnownPlayers().size(), 1u) << "before " << player;
        EXPECT_EQ(KnownPlayers()[0].name, "Player1");
        if (isRefused) practice.server->login.faults.Misbehave("/login-third-party-sign", Fault::Fail, 100);
        Press("okButton");
        if (isRefused) Press("onBtnComp");
        // Runs for each player, so that Bert's refusals don't reach Carl.
        practice.server->login.faults.Clear();
        Await("LogoutBtn");
    }
}

// Until then it can be taken back, and the list in the lobby has it, too.
TEST_F(LobbyTest, ForgetsACharacterOnceItIsGone) {
    Press("allConfirmBtn");
    Press("screenTouchBtn");
    Create("Otter");
    AddTwin("Heron");
    AddTwin("Lynx");
    GoBack();
    Press("exitIcon");
    Press("screenTouchBtn");  // the sign-in has listed all of them
    for (const char* name : {"Otter", "Lynx"}) {
        Choose(name);
        Press("deleteBtn");
        Press("twoBtnYesComp");
        AwaitDeletion(true);
    }
    // Gathers the names of all known players' characters into a set, so the checks don't depend on
    // their order.
    const auto names = [] {
        std::set<std::string> all;
        for (const KnownPlayer& player : KnownPlayers())
            for (const KnownCharacter& character : player.characters) all.insert(character.name);
        return all;
    };

    // One goes while another plays.
    for (const auto& character : practice.server->accounts.Find(kAccount)->characters)
        if (character->Info().NickName == "Otter") character->deleteDT = Accounts::Now();
    // The second visit goes through the lobby again, after Otter's time has run out, while Heron
    // plays both times.
    for (int visit = 0; visit < 2; ++visit) {
        if (visit) GoBack();
        Choose("Heron");
        Press("loginButton");
        ASSERT_TRUE(Arrives("Heron"));
    }
    for (const char* button : {"menuListBtn", "menuQuitBtn", "twoBtnYesComp"}) Press(button);
    // Otter is gone, but Lynx is still named, because its deletion has been asked for and isn't
    // due yet.
    EXPECT_TRUE(Comes([&] { return names() == std::set<std::string>{"Heron", "Lynx"}; }));
    // By this start Lynx's time is over as well, which leaves Heron.
    practice.StartAgainAfter(1);
    EXPECT_EQ(names(), std::set<std::string>{"Heron"});
}

TEST_F(LobbyTest, LetsGoOfTheOnlyCharacterWhenItsTimeIsOver) {
    ASSERT_TRUE(practice.Until([this] { return walker.Step(), IsInTown(); }, kFrame));
    GoBack();
    Press("deleteBtn");
    Press("twoBtnYesComp");
    AwaitDeletion(true);
    // Now() counts milliseconds, so 30 seconds are left: enough to come back to the lobby and
    // still see the deletion pending, and short enough to wait for its end.
    practice.server->accounts.Find(kAccount)->characters[0]->deleteDT = Accounts::Now() + 30'000;
    Press("exitIcon");
    Press("screenTouchBtn");
    AwaitDeletion(true);

    Await("onBtnComp");
    UIMgr::CloseLastPanel();
    Press("createButton");
    Create("Heron");
}

TEST_F(LobbyTest, ConnectsAgainWhenTheLineIsCutOnTheWayOut) {
    ASSERT_TRUE(practice.Until([this] { return walker.Step(), IsInTown() && ports::IsInGameActive(); }, kFrame));
    for (Fault fault : {Fault::Cut, Fault::Drop}) {
        practice.server->game.faults.Misbehave("res_logout_character_select", fault);
        const double start = platform::Clock::Time();
        // The first attempt runs into the fault and the second has to reach the lobby. Both
        // together, with connecting again, must stay below the limit.
        GoBack();
        GoBack();
        EXPECT_LT(platform::Clock::Time() - start, 30);
        Press("loginButton");
        EXPECT_TRUE(practice.Until([] { return IsInTown() && ports::IsInGameActive(); }, kFrame));
    }

    // The server has let the character go by then.
    auto& game = practice.server->game;
    game.faults.Misbehave("res_logout_character_select", Fault::Damage);
    GoBack();
    // Waits until the fault has struck. Otherwise the next check could be met by the player who
    // hasn't left the world yet.
    ASSERT_TRUE(Comes([&] { return game.faults.AreOver(); }));
    // Me() is asked only when the game server has a player again, for the list may be empty
    // between the two connections.
    EXPECT_TRUE(Comes([&] { return !game.Players().empty() && Me().step == Step::InWorld; }));
}

TEST_F(LobbyTest, LetsTestersNameTheAccount) {
    practice.server->login.faults.Misbehave("/login-third-party-sign", Fault::Fail, 100);
    Press("allConfirmBtn");
    Press("onBtnComp");  // of the message that there was no signing in
    practice.server->login.faults.Clear();
    // The flag is static and outlives the test, so it is on only for the press that reads it.
    GameCoreManager::isTestMode = true;
    Press("ReLoginBtn");
    GameCoreManager::isTestMode = false;
    auto& field = static_cast<ui::InputField&>(Await("inputField"));
    field.Set("");
    // The account ID keeps letters and digits only as far as this shows: the space and the
    // exclamation mark are dropped, which gives Tester9.
    ui::test::Type(field, "Tester 9!");
    Press("okButton");
    Await("screenTouchBtn");
    EXPECT_EQ(NetworkLogic::LastLoginAccountID(), "Tester9");
}

TEST_F(LobbyTest, LetsTwoPlayersTakeTurns) {
    ASSERT_TRUE(practice.WalkIntoTown());
    const uint64_t first = Mine().Cuid();
    // PlayAs returns the name of whoever played before, which is what leads back to the first
    // character below.
    const std::string player = PlayAs("Anna");
    EXPECT_NE(Mine().Cuid(), first);
    EXPECT_EQ(Me().character->Cuid(), Mine().Cuid());
    PlayAs(player);
    EXPECT_EQ(Mine().Cuid(), first);
}
