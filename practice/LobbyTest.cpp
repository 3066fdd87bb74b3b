/*
 * Plays the way from the title through the character list into the town and back as a player
 * would, by pressing buttons, against practice servers whose accounts, queue and faults the tests
 * change directly. A test begins in the lobby; from there it either presses button by button or
 * lets the walker step until the town is reached. Waiting is done by polling: a helper looks for a
 * node or a state while the practice world plays on. Tests with faults repeat the same way for the
 * answers they name, so a round must first restore what the one before used up.
 */
#include "client/model/character/CharInfo.h"
#include "client/model/session/Account.h"
#include "gamedata/lookups/Character.h"
#include "login/characters/UICharacterCreatePanel.h"
#include "login/characters/UICharacterSelectPanel.h"
#include "login/flow/Account.h"
#include "login/flow/GameServerLogin.h"
#include "login/scene/LobbyScene.h"
#include "login/title/UICharacterSearch.h"
#include "platform/http/Http.h"
#include "practice/PlayTest.h"
#include "practice/game/lobby/Lobby.h"
#include "practice/login/Servers.h"
#include "rules/units/Sockets.h"
#include "startup/core/GameCoreManager.h"
#include "startup/sound/SoundMgr.h"
#include "ui/framework/panel/UIMgr.h"

namespace {

// From the first screen on.
class LobbyTest : public PlayTest {
protected:
    void SetUp() override {
        ASSERT_TRUE(practice.GoToLobby([this] { walker.Step(); }));
    }

    // The place of that character in the list; without a name the first free one.
    static ui::Node* Slot(std::string_view name) {
        // Null while the panel is missing, no row fits or the row's button is covered, so a caller
        // can ask again until it can be pressed.
        UICharacterSelectPanel* panel = UIMgr::GetPanel<UICharacterSelectPanel>();
        ui::Node* slot = nullptr;
        if (panel)
            panel->slotGrid.ForEachShown([&](UICharacterListSlot& row) {
                // An empty name fits the first free row; "Otter" fits only a taken row with just
                // that nickname. Once a slot is found, later rows are passed over.
                const bool isFree = row.emptyText.IsVisible();
                if (!slot && ui::test::CoverOf(row.btn).empty() &&
                    (name.empty() ? isFree : !isFree && row.nickName.Value() == name))
                    slot = &row.btn;
            });
        return slot;
    }
    void Choose(std::string_view name = {}) {
        ui::test::Press(Await(name, [&] { return Slot(name); }));
        // A frame passes, so that the next press meets the list with the new choice.
        practice.world.Frame();
    }
    // Begins where a class is chosen and ends in the town, as the new character; whoever wants a
    // second one has to go back first.
    void Create(std::string_view name) {
        Press("decisionButton");
        EXPECT_EQ(ui::Screen::Main()->Focused(), &Await("inputField")) << "whoever types, types a name";
        Type("inputField", name);
        Press("okButton");
        EXPECT_TRUE(Arrives(name));
    }
    // Until the list shows that somebody is to be deleted, or that nobody is.
    void AwaitDeletion(bool isPending) {
        // Compares both ways: with true it waits for the time to appear, with false for it to be
        // gone.
        EXPECT_TRUE(practice.Until([=] { return bool(Reach("deleteTimeText")) == isPending; }, kFrame));
    }
    static bool IsInTown() { return platform::Scenes::Active()->Name() == "Brookvale"; }
    bool Arrives(std::string_view name) {
        // The name is read only after the town is there, and tells whether the right character
        // came.
        return practice.Until(IsInTown, kFrame) && NetData::GetCharInfoNickName() == name;
    }
};

const Event<int> called{"LobbyTestCalled"};
// Counts what it hears, so a test can tell an ear that was lost from one that was registered
// twice.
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
    // Without a name this takes a free slot, which leads to creating the next character.
    Choose();
    Create("Heron");
    GoBack();
    Choose("Otter");
    Press("deleteBtn");
    Press("twoBtnYesComp");
    AwaitDeletion(true);
    Choose("Otter");
    // With a deletion pending, this button only asks; the yes takes the deletion back and the
    // player stays in the list. That is why the character is chosen and the button pressed once
    // more to enter.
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
                     // A round starts over with signing in, wherever the last one ended.
                     FSM_SceneState::instance()->ActionLoginState();
                     EXPECT_TRUE(practice.Until([] { return platform::Scenes::Active()->Name() == "GameLobby"; }));
                     // With the list emptied on the server, the walker has to create a character
                     // again, and the answer to that is asked for in this round too.
                     if (Account* account = practice.server->accounts.Find(kAccount)) account->characters.clear();

                     const double start = platform::Clock::Time();
                     // The walker takes a step at each look; only whether the town is there
                     // decides the end.
                     EXPECT_TRUE(practice.Until([this] { return walker.Step(), IsInTown(); }, kFrame));
                     // Coming through in the end isn't enough: a fault may not hold the player up
                     // for a minute.
                     EXPECT_LT(platform::Clock::Time() - start, 60);
                 });
}

TEST_F(LobbyTest, DeletesAndKeepsCharactersWhateverGoesWrong) {
    // The walker provides the character that the rounds delete and keep; they begin and end in the
    // town.
    ASSERT_TRUE(practice.Until([this] { return walker.Step(), IsInTown(); }, kFrame));
    ForEachFault({"res_logout_character_select", "res_DeleteCharacter", "res_DeleteCharacterCancel"}, [this] {
        // The condition does some work of its own: when the menu is closed, it opens it, since the
        // exit button can only be pressed there.
        PressUntil("menuListExitBtn", [this] {
            if (!Reach("menuListExitBtn") && Reach("menuListBtn")) Press("menuListBtn");
            return Reach("deleteBtn");
        });
        PressUntil("deleteBtn", [] { return Reach("deleteTimeText"); });
        // The same button serves twice: first it takes the deletion back, until deleteBtn can be
        // reached again, then it leads into the town.
        PressUntil("loginButton", [] { return Reach("deleteBtn"); });
        PressUntil("loginButton", IsInTown);
    });
}

TEST_F(LobbyTest, LeavesManagersTheirEars) {
    Porter* porter = Porter::instance();
    // One event is sent in each round, so the count must be 1 and then 2. An ear lost on the way
    // through the lobby would leave it at 1, a second registration would make it 3.
    for (int times : {1, 2}) {
        ASSERT_TRUE(practice.Until([this] { return walker.Step(), IsInTown() && ports::IsInGameActive(); }, kFrame));
        EventListner::TriggerEvent(called, 1);
        EXPECT_EQ(porter->calls, times);
        // The walker needs the lobby again for the second round.
        GoBack();
        Await("loginButton");
    }
}

TEST_F(LobbyTest, ComesBackToTheTitleFromAQueueAndFromSilentServers) {
    Press("allConfirmBtn");
    // Long enough that the player is still waiting when the panel is closed.
    practice.server->login.queue = 1000;
    Press("screenTouchBtn");
    Await("closeBtn");
    UIMgr::CloseLastPanel();  // as the back key does
    Await("screenTouchBtn");

    practice.server->login.queue = 0;
    // Three failures use up the client's tries and bring a message. The plan is then spent, so the
    // next press of screenTouchBtn gets through.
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
    // Lets the attempt begin; otherwise the wait below could find nothing under way and end at
    // once.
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
    // Gives back the name that stood in the field before typing, which is that of the player
    // before.
    const auto signInAs = [this](std::string_view player) {
        Press("LogoutBtn");
        auto& field = static_cast<ui::InputField&>(Await("inputField"));
        const std::string last = field.Value();
        ui::test::Type(field, player);
        Press("okButton");
        Await("screenTouchBtn");
        return last;
    };
    // The first call finds the first player's name and signs Anna in; the second finds "Anna" and
    // returns to the first player. Two names make two accounts, kAccount and kAccount + 1, and the
    // return must not make a third.
    const std::string first = signInAs("Anna");
    EXPECT_EQ(signInAs(first), "Anna");
    EXPECT_TRUE(practice.server->accounts.Find(kAccount + 1));
    EXPECT_FALSE(practice.server->accounts.Find(kAccount + 2)) << "the first player is known";

    Press("LogoutBtn");
    // Calling the question off leaves nobody signed in, so the title offers ReLoginBtn.
    Press("cancleButton");
    Press("ReLoginBtn");  // which asks again
    Press("okButton");
    Await("screenTouchBtn");
}

TEST_F(LobbyTest, LetsGoOfTheOnlyCharacterWhenItsTimeIsOver) {
    ASSERT_TRUE(practice.Until([this] { return walker.Step(), IsInTown(); }, kFrame));
    GoBack();
    Press("deleteBtn");
    Press("twoBtnYesComp");
    AwaitDeletion(true);
    // Brings the end near on the server only. The client learns of it by going out to the title
    // and loading the list again.
    practice.server->accounts.Find(kAccount)->characters[0]->deleteDT = Accounts::Now() + 30'000;
    Press("exitIcon");
    Press("screenTouchBtn");
    AwaitDeletion(true);

    // Nobody presses anything here: the message comes by itself when the time runs out.
    Await("onBtnComp");
    UIMgr::CloseLastPanel();
    Press("createButton");
    Create("Heron");
}

TEST_F(LobbyTest, ConnectsAgainWhenTheLineIsCutOnTheWayOut) {
    ASSERT_TRUE(practice.Until([this] { return walker.Step(), IsInTown() && ports::IsInGameActive(); }, kFrame));
    for (Fault fault : {Fault::Cut, Fault::Drop}) {
        // Planned for one answer, so the second way back isn't disturbed by it.
        practice.server->game.faults.Misbehave("res_logout_character_select", fault);
        const double start = platform::Clock::Time();
        GoBack();
        GoBack();
        // The limit holds for both ways back together.
        EXPECT_LT(platform::Clock::Time() - start, 30);
        Press("loginButton");
        // The scene alone isn't enough: the game has to be active before the next round leaves it
        // again.
        EXPECT_TRUE(practice.Until([] { return IsInTown() && ports::IsInGameActive(); }, kFrame));
    }
}

TEST_F(LobbyTest, LetsTestersNameTheAccount) {
    // More failures than the client has tries, so signing in surely fails; what is left of them is
    // cleared once the message is there.
    practice.server->login.faults.Misbehave("/login-third-party-sign", Fault::Fail, 100);
    Press("allConfirmBtn");
    Press("onBtnComp");  // of the message that there was no signing in
    practice.server->login.faults.Clear();
    GameCoreManager::isTestMode = true;
    Press("ReLoginBtn");
    // The flag is static and would stay on for later tests. It is needed only while the button is
    // pressed.
    GameCoreManager::isTestMode = false;
    auto& field = static_cast<ui::InputField&>(Await("inputField"));
    field.Set("");
    ui::test::Type(field, "Tester 9!");
    Press("okButton");
    Await("screenTouchBtn");
    // The blank and the exclamation mark are dropped from "Tester 9!"; letters and digits stay.
    EXPECT_EQ(NetworkLogic::LastLoginAccountID(), "Tester9");
}

// The page that the browser would show, with its button pressed or not, and the way back to the game.
static void VisitPage(TestPractice& practice, bool isPressed) {
    // The game is out of focus while the browser is in front and gets the focus back at the end,
    // as when a player returns to it.
    platform::FrameLoop::Focus(false);
    LoginServer& login = practice.server->login;
    // Goes through a copy, so the loop doesn't depend on what the requests change in the server's
    // map.
    for (const auto& [transaction, isSigned] : std::map(login.certifications)) {
        // The common start of two paths: with "y/" it becomes /certify/, the page itself, and with
        // "ied/" it becomes /certified/, where its button leads.
        const std::string page = "http://127.0.0.1:" + std::to_string(login.Port()) + "/certif";
        const auto shown = platform::Http::Get(page + "y/" + transaction);
        // Without a press this is the first request again, so the wait below fits both cases.
        const auto pressed = isPressed ? platform::Http::Post(page + "ied/" + transaction, "") : shown;
        EXPECT_TRUE(practice.Until([&] { return shown.IsDone() && pressed.IsDone(); }));
        EXPECT_NE(shown.Reply().body.find("<button"), std::string::npos);
    }
    platform::FrameLoop::Focus(true);
}

TEST_F(LobbyTest, AsksWhoOwesItForAProofOfIdentity) {
    practice.server->login.asksWhoNewPlayersAre = true;
    // An entry on the server shows that a request came through; a form that is refused leaves
    // none.
    const auto hasAsked = [this] { return !practice.server->login.certifications.empty(); };
    Press("allConfirmBtn");
    Type("NameInput", "I");
    Press("ConfirmButton");
    Type("NameInput", "Isolde");
    Type("BirthInput", "19991231");
    Press("ConfirmButton");  // still without a number
    EXPECT_FALSE(hasAsked());
    Type("PhoneInput", "01012345678");
    Press("ConfirmButton");
    ASSERT_TRUE(practice.Until(hasAsked, kFrame));
    practice.world.Play(5);  // the browser is slow
    Press("onBtnComp");
    // The page is looked at but not confirmed, so the return to the game brings a message and the
    // form stays open.
    VisitPage(practice, false);
    Press("onBtnComp");  // not yet
    Press("ConfirmButton");
    // The first request stays on the server's list, so the second makes two. The client must have
    // its answer as well, before the page is visited.
    ASSERT_TRUE(practice.Until(
        [this] { return practice.server->login.certifications.size() == 2 && !platform::Http::IsUnderWay(); }, kFrame));
    practice.world.Play(0.2);  // until the browser opens
    VisitPage(practice, true);
    Press("onBtnComp");
    Press("screenTouchBtn");
    Create("Otter");
    EXPECT_EQ(practice.server->accounts.Find(kAccount)->certificationStep, kCertified);
}

// Calling off the proof leads to the question who plays, and the same player is asked for the
// proof again. Closing the panel leads to the title, where ReLoginBtn comes back to the same
// demand.
TEST_F(LobbyTest, SignsOutWhoDoesntProveIt) {
    practice.server->login.asksWhoNewPlayersAre = true;
    Press("allConfirmBtn");
    Press("CancelButton");
    Press("okButton");  // who plays?
    Press("CancelButton");
    Press("okButton");
    Await("CancelButton");
    UIMgr::CloseLastPanel();
    Press("ReLoginBtn");
    Await("CancelButton");
}

TEST_F(LobbyTest, CertifiesWhateverGoesWrong) {
    Press("allConfirmBtn");
    // The account has to exist before the rounds change it.
    Await("screenTouchBtn");
    ForEachFault({"/naver-sign", "/naver-sign-result"}, [this] {
        LoginServer& login = practice.server->login;
        // Leaves VisitPage only the requests of this round. The account owes the proof again, or
        // signing in wouldn't ask for it.
        login.certifications.clear();
        practice.server->accounts.Find(kAccount)->certificationStep = kOwesCertification;
        FSM_SceneState::instance()->ActionLoginState();
        Type("NameInput", "Isolde");
        Type("BirthInput", "19991231");
        Type("PhoneInput", "01012345678");
        double next = 0;
        EXPECT_TRUE(practice.Until(
            [&] {
                // The title can be touched only after the proof is accepted.
                if (Reach("screenTouchBtn")) return true;
                if (platform::Clock::Time() < next) return false;
                // Acts at most once in two seconds, so that a press can take effect before the
                // next.
                next = platform::Clock::Time() + 2;
                // A message goes first, then the form. With neither in reach and no request under
                // way, it is the browser's turn.
                if (Reach("onBtnComp"))
                    Press("onBtnComp");
                else if (Reach("ConfirmButton"))
                    Press("ConfirmButton");
                else if (!platform::Http::IsUnderWay())
                    VisitPage(practice, true);
                return false;
            },
            kFrame));
    });
}

// The row of that character in the search, to press.
static ui::Node* SearchRow(std::string_view name) {
    // Null while the row is missing or covered. When several rows fit, the last one counts.
    ui::Node* button = nullptr;
    if (UICharacterSearch* panel = UIMgr::GetPanel<UICharacterSearch>())
        panel->serverGrid.ForEachShown([&](UICharacterSearchSlot& row) {
            // The row's text may have something in front of the name, so only its end is compared.
            if (row.characterName.Value().ends_with(name) && ui::test::CoverOf(row.button).empty())
                button = &row.button;
        });
    return button;
}

TEST_F(LobbyTest, FindsAllCharactersAndEntersTheWorldWithOne) {
    Press("allConfirmBtn");
    Press("screenTouchBtn");
    Create("Otter");
    Accounts& accounts = practice.server->accounts;
    Account& account = *accounts.Find(kAccount);
    // Puts a character straight into the account on the server, past the client, which can't
    // create one on a closed server.
    const auto add = [&](const char* name, int32_t server) {
        auto character = std::make_unique<Character>();
        character->server = server;
        character->state.CharInfo.Ensure().NickName = name;
        FillNewCharacter(*practice.server, *character, account, *GameCoreGroupLowData::GetCharacterByTid(201));
        accounts.AddCharacter(account, std::move(character));
    };
    // Otter's own server is left out. Each other one gets one character, whose name tells whether
    // it is open: Heron, or Bittern when it is closed.
    for (const ServerState& server : ServerStates(*practice.server))
        if (server.id != account.characters[0]->server) add(server.isOpen ? "Heron" : "Bittern", server.id);
    // Signs in again, since the client doesn't know yet of the characters added on the server.
    FSM_SceneState::instance()->ActionLoginState();

    const auto enter = [this](std::string_view name) { ui::test::Press(Await(name, [&] { return SearchRow(name); })); };
    Await("screenTouchBtn");
    Press("CharacterSearch");
    // Twice, because a refusal must leave the search ready for another try.
    for (int time = 0; time < 2; ++time) {
        enter("Bittern");  // whose server is closed
        Await("connetServerBtn");
        UIMgr::CloseLastPanel();
    }
    EXPECT_FALSE(NetData::lobbyPass);
    enter("Heron");
    EXPECT_TRUE(Arrives("Heron"));

    ForEachFault({"/login/gameserver", "res_GameServerLogin", "res_CharacterLogin"}, [this] {
        FSM_SceneState::instance()->ActionLoginState();
        EXPECT_TRUE(practice.Until([] { return platform::Scenes::Active()->Name() == "GameLobby"; }));
        double next = 0;
        EXPECT_TRUE(practice.Until(
            [&] {
                if (IsInTown()) return true;
                if (platform::Clock::Time() < next) return false;
                // One press a second, to give the last one time to work.
                next = platform::Clock::Time() + 1;
                ui::Node* row = SearchRow("Heron");
                // A message goes before the row. With neither, the search is opened from the
                // title, and the row can be pressed a second later.
                if (ui::Node* message = Reach("onBtnComp"); message || !row) row = message;
                if (!row && Reach("screenTouchBtn")) row = Reach("CharacterSearch");
                if (row) ui::test::Press(*row);
                return false;
            },
            kFrame));
    });
}

TEST_F(LobbyTest, PresentsEachClassWithItsVoice) {
    constexpr uint32_t kVoices = 102;  // their channel
    const auto calls = [] { return SoundMgr::instance()->isPlaying(kVoices); };
    Press("allConfirmBtn");
    Press("screenTouchBtn");
    Await("decisionButton");
    const auto* panel = static_cast<UICharacterCreatePanel*>(UIMgr::GetPanel<UICharacterCreatePanel>());
    const auto* camera = platform::Scenes::FindComponent<LobbyCamera>();
    EXPECT_TRUE(practice.Until(calls, kFrame));
    // No frame is played between this press and the check, so the old voice must stop at once.
    ui::test::Press(panel->classSelectSlotList.At(1)->btn);
    EXPECT_FALSE(calls()) << "the one before falls silent";
    ui::test::Wheel(panel->characterDragBox, 1);
    EXPECT_EQ(camera->Distance(), 1) << "it still glides back";

    // By the time the second class speaks, the camera has come to rest and follows the wheel
    // again.
    EXPECT_TRUE(practice.Until(calls, kFrame));
    ui::test::Wheel(panel->classSelectSlotList, 1);
    EXPECT_EQ(camera->Distance(), 1) << "that scrolls the list";
    // From 1, half a turn leads to 0.5.
    ui::test::Wheel(panel->characterDragBox, 0.5f);
    EXPECT_EQ(camera->Distance(), 0.5f);
    Press("backBtn");
    EXPECT_FALSE(calls());
}

TEST_F(LobbyTest, ShowsEachCharacterWithItsOwnWeapon) {
    Press("allConfirmBtn");
    Press("screenTouchBtn");
    Create("Otter");
    Account& account = *practice.server->accounts.Find(kAccount);
    for (uint32_t weapon : {101001u, 102001u}) {
        auto twin = std::make_unique<Character>();
        twin->server = account.characters[0]->server;
        twin->state.CharInfo.Ensure().NickName = "Twin " + std::to_string(weapon);
        FillNewCharacter(*practice.server, *twin, account, *GameCoreGroupLowData::GetCharacterByTid(201));
        // Whole division finds the weapon among the equipment: 101001 / 10000 and 102001 / 10000
        // both give 10. Other pieces keep their number.
        for (const auto& item : twin->state.EquipmentInfos)
            if (item->Tid / 10000 == 10) item->Tid = weapon;
        practice.server->accounts.AddCharacter(account, std::move(twin));
    }
    Press("backBtn");
    Await("loginButton");
    std::vector<std::string> held;
    for (platform::Object* person : LobbyScene::Find()->Owner()->Children())
        if (const platform::Object* hand = Sockets::Find(*person, "Weapon_R"))
            for (const platform::Object* weapon : hand->Children()) held.emplace_back(weapon->Name());
    // Sorted first, since unique compares only neighbours.
    std::ranges::sort(held);
    EXPECT_EQ(held.size(), 3u);
    // What unique cuts off are the repeats: names like A, A, B leave one, three different ones
    // none, three equal ones two.
    EXPECT_EQ(std::ranges::unique(held).size(), 1u) << "two of them hold swords";
}
