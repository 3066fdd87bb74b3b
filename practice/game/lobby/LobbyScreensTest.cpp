/*
 * Plays the screens between the title and the world: proof of identity, search over all servers,
 * making and choosing characters, and coming back after a lost connection. The tests press what a
 * player would press and compare the client with the server's accounts, which run in the same
 * process. Those that use ForEachFault spoil requests on the way and then press whatever is in
 * reach until the goal is met, so they fix where the player ends up and not by which path.
 */
#include "client/model/items/Gear.h"
#include "client/model/items/Items.h"
#include "client/model/session/Account.h"
#include "gamedata/lookups/Character.h"
#include "login/characters/UICharacterCreatePanel.h"
#include "login/scene/LobbyScene.h"
#include "login/title/UICharacterSearch.h"
#include "platform/http/Http.h"
#include "platform/models/ModelView.h"
#include "practice/game/Giving.h"
#include "practice/game/lobby/Lobby.h"
#include "practice/game/lobby/LobbyPlay.h"
#include "practice/login/Servers.h"
#include "rules/units/Sockets.h"
#include "startup/core/GameCoreManager.h"
#include "startup/scenes/FSM_SceneState.h"
#include "startup/sound/SoundMgr.h"

class LobbyScreensTest : public LobbyPlay {};

// The page that the browser would show, with its button pressed or not, and the way back to the game.
static void VisitPage(TestPractice& practice, bool isPressed) {
    // The game loses the focus as it would to a browser, and gets it back below, once the page is
    // done with.
    platform::FrameLoop::Focus(false);
    LoginServer& login = practice.server->login;
    // Loops over a copy, because the requests below run the world and may change the server's own
    // map.
    for (const auto& [transaction, isSigned] : std::map(login.certifications)) {
        const std::string page = "http://127.0.0.1:" + std::to_string(login.Port()) + "/certif";
        // The address ends in "certify/" for the page and in "certified/" for the press on its
        // button. Without a press the first request stands in for the second, so that the wait
        // below works for both.
        const auto shown = platform::Http::Get(page + "y/" + transaction);
        const auto pressed = isPressed ? platform::Http::Post(page + "ied/" + transaction, "") : shown;
        EXPECT_TRUE(practice.Until([&] { return shown.IsDone() && pressed.IsDone(); }));
        EXPECT_NE(shown.Reply().body.find("<button"), std::string::npos);
    }
    platform::FrameLoop::Focus(true);
}

TEST_F(LobbyScreensTest, AsksWhoOwesItForAProofOfIdentity) {
    practice.server->login.asksWhoNewPlayersAre = true;
    const auto hasAsked = [this] { return !practice.server->login.certifications.empty(); };
    Press("allConfirmBtn");
    Type("NameInput", "I");
    Press("ConfirmButton");
    Type("NameInput", "Isolde");
    Type("BirthInput", "19991231");
    Press("ConfirmButton");  // still without a number
    // Covers both tries above: neither the one-letter name nor the missing phone number may reach
    // the server.
    EXPECT_FALSE(hasAsked());
    Type("PhoneInput", "01012345678");
    Press("ConfirmButton");
    ASSERT_TRUE(practice.Until(hasAsked, kFrame));
    practice.world.Play(5);  // the browser is slow
    Press("onBtnComp");
    VisitPage(practice, false);
    Press("onBtnComp");  // not yet
    Press("ConfirmButton");
    // Confirming again begins a second proof beside the first, hence 2. VisitPage then presses the
    // button on both pages, whichever of them the client asks about.
    ASSERT_TRUE(practice.Until(
        [this] { return practice.server->login.certifications.size() == 2 && !platform::Http::IsUnderWay(); }, kFrame));
    practice.world.Play(0.2);  // until the browser opens
    VisitPage(practice, true);
    practice.world.Play(4);  // nothing covers the good news
    Press("onBtnComp");
    Press("screenTouchBtn");
    Create("Otter");
    EXPECT_EQ(practice.server->accounts.Find(kAccount)->certificationStep, kCertified);
}

TEST_F(LobbyScreensTest, SignsOutWhoDoesntProveIt) {
    practice.server->login.asksWhoNewPlayersAre = true;
    Press("allConfirmBtn");
    Press("CancelButton");
    Press("okButton");  // who plays?
    Press("CancelButton");
    Press("okButton");
    Await("CancelButton");
    // The proof is still owed after the panel is closed, so signing in from the title has to bring
    // the panel back.
    UIMgr::CloseLastPanel();
    Press("ReLoginBtn");
    Await("CancelButton");
}

TEST_F(LobbyScreensTest, CertifiesWhateverGoesWrong) {
    Press("allConfirmBtn");
    Await("screenTouchBtn");
    ForEachFault({"/naver-sign", "/naver-sign-result"}, [this] {
        LoginServer& login = practice.server->login;
        // An earlier round may have left the account certified, and then nothing would be asked in
        // this one.
        login.certifications.clear();
        practice.server->accounts.Find(kAccount)->certificationStep = kOwesCertification;
        FSM_SceneState::instance()->ActionLoginState();
        Type("NameInput", "Isolde");
        Type("BirthInput", "19991231");
        Type("PhoneInput", "01012345678");
        // With 0 the first pass acts at once; after that there are two seconds between presses,
        // which gives an answer time to arrive.
        double next = 0;
        EXPECT_TRUE(practice.Until(
            [&] {
                if (Reach("screenTouchBtn")) return true;
                if (platform::Clock::Time() < next) return false;
                next = platform::Clock::Time() + 2;
                // The order is that of urgency: a message is closed first, then a lost sign-in is
                // repeated, and only then is the form sent. The comma presses the button and
                // returns false, so the polling goes on.
                for (const char* button : {"onBtnComp", "ReLoginBtn", "ConfirmButton"})
                    if (Reach(button)) return Press(button), false;
                // Comes into play when none of the buttons can be reached, and waits for running
                // requests, so that the page is opened for a proof the server knows.
                if (!platform::Http::IsUnderWay()) VisitPage(practice, true);
                return false;
            },
            kFrame));
    });
}

// The row of that character in the search, to press.
static ui::Node* SearchRow(std::string_view name) {
    ui::Node* button = nullptr;
    if (UICharacterSearch* panel = UIMgr::GetPanel<UICharacterSearch>())
        panel->serverGrid.ForEachShown([&](UICharacterSearchSlot& row) {
            // Compares the end, so a row may show something ahead of the name. A covered row
            // doesn't count, and of several that fit the last one is taken.
            if (row.characterName.Value().ends_with(name) && ui::test::CoverOf(row.button).empty())
                button = &row.button;
        });
    return button;
}

TEST_F(LobbyScreensTest, FindsAllCharactersAndEntersTheWorldWithOne) {
    Press("allConfirmBtn");
    Press("screenTouchBtn");
    Create("Otter");
    Accounts& accounts = practice.server->accounts;
    Account& account = *accounts.Find(kAccount);
    const auto add = [&](const char* name, int32_t server) {
        auto character = std::make_unique<Character>();
        character->server = server;
        character->state.CharInfo.Ensure().NickName = name;
        FillNewCharacter(*practice.server, *character, account, *GameCoreGroupLowData::GetCharacterByTid(201));
        accounts.AddCharacter(account, std::move(character));
    };
    // Leaves out the server where Otter lives. The name tells what to expect of a row: Heron can
    // be entered, Bittern stands on a closed server.
    for (const ServerState& server : ServerStates(*practice.server))
        if (server.id != account.characters[0]->server) add(server.isOpen ? "Heron" : "Bittern", server.id);
    FSM_SceneState::instance()->ActionLoginState();

    const auto enter = [this](std::string_view name) { ui::test::Press(Await(name, [&] { return SearchRow(name); })); };
    Await("screenTouchBtn");
    Press("CharacterSearch");
    // Twice, to see that a refusal leaves the search fit for another try.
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
        // The last round ended in town, where IsInTown would be true at once and the fault would
        // go untested.
        EXPECT_TRUE(practice.Until([] { return platform::Scenes::Active()->Name() == "GameLobby"; }));
        double next = 0;
        EXPECT_TRUE(practice.Until(
            [&] {
                if (IsInTown()) return true;
                if (platform::Clock::Time() < next) return false;
                next = platform::Clock::Time() + 1;
                ui::Node* row = SearchRow("Heron");
                // A message goes before the row, and if there is neither, row becomes null. In
                // that case the next line opens the search from the title, and a later pass finds
                // Heron in it.
                if (ui::Node* message = Reach("onBtnComp"); message || !row) row = message;
                if (!row && Reach("screenTouchBtn")) row = Reach("CharacterSearch");
                if (row) ui::test::Press(*row);
                return false;
            },
            kFrame));
    });
}

TEST_F(LobbyScreensTest, ANewConnectionBringsThePlayerBackWhateverGoesWrongOnTheWay) {
    Press("allConfirmBtn");
    Press("screenTouchBtn");
    Create("Otter");
    Await("menuListBtn");
    // Both are needed: the menu might be in reach while the client is still connecting, and the
    // end of connecting doesn't say that the world is there.
    const auto isBack = [] { return !GameCoreManager::instance()->IsReconnecting() && Reach("menuListBtn"); };
    ForEachFault({"res_CharacterLogin", "res_EnterWorld"}, [&, this] {
        GameCoreManager::instance()->ReConnectingStart(false, 0);
        EXPECT_TRUE(Comes(isBack));
    });

    // On a line that is new again, the server has to be chosen again, too.
    auto& faults = practice.server->game.faults;
    faults.Misbehave("res_GameServerLogin", Fault::Cut);
    GameCoreManager::instance()->ReConnectingStart(false, 0);
    // The second fault waits until the first has struck, so that it meets the choice of server on
    // the new line and not one before it.
    ASSERT_TRUE(Comes([&] { return faults.AreOver(); }));
    faults.Misbehave("res_SelectContentsServer", Fault::Fail);
    EXPECT_TRUE(Comes(isBack));
}

TEST_F(LobbyScreensTest, ARefusedEntryLeavesNothingToTheNextCharacter) {
    constexpr uint32_t kPotion = 220101;
    Press("allConfirmBtn");
    Press("screenTouchBtn");
    Create("Otter");
    Character& heron = AddTwin("Heron");
    // Gives Otter far more potions than a beginner would have, so that any left over in the client
    // would show in Heron's count.
    practice::GiveStack({*practice.server, Mine()}, kPotion, 700);
    GoBack();
    // Set after the way back, so that it strikes Otter's next entry and no earlier one.
    practice.server->game.faults.Misbehave("res_EnterWorld", Fault::Fail);
    Choose("Otter");
    Press("loginButton");
    ASSERT_TRUE(practice.Until([this] { return practice.server->game.faults.AreOver(); }, kFrame));
    PressWhatUntil([] { return Reach("onBtnComp"); }, [] { return Slot("Heron"); });
    Choose("Heron");
    Press("loginButton");
    ASSERT_TRUE(Arrives("Heron"));
    // Compared with the server's count rather than 0, since Heron may own some from the start.
    EXPECT_EQ(NetData::GetStackableItemCount(kPotion), practice::CountOf(heron, kPotion));
    EXPECT_EQ(NetData::GetEquipmentInfos().size(), heron.state.EquipmentInfos.size());
}

TEST_F(LobbyScreensTest, PresentsEachClassWithItsVoice) {
    constexpr uint32_t kVoices = 102;  // their channel
    const auto calls = [] { return SoundMgr::instance()->isPlaying(kVoices); };
    Press("allConfirmBtn");
    Press("screenTouchBtn");
    Await("decisionButton");
    const auto* panel = static_cast<UICharacterCreatePanel*>(UIMgr::GetPanel<UICharacterCreatePanel>());
    const auto* camera = platform::Scenes::FindComponent<LobbyCamera>();
    EXPECT_TRUE(practice.Until(calls, kFrame));
    ui::test::Press(panel->classSelectSlotList.At(1)->btn);
    // Checked without a frame in between: the press itself has to stop the voice.
    EXPECT_FALSE(calls()) << "the one before falls silent";
    ui::test::Wheel(panel->characterDragBox, 1);
    EXPECT_EQ(camera->Distance(), 1) << "it still glides back";

    EXPECT_TRUE(practice.Until(calls, kFrame));
    // The same turn of the wheel, but over the list, so the camera must stay at 1.
    ui::test::Wheel(panel->classSelectSlotList, 1);
    EXPECT_EQ(camera->Distance(), 1) << "that scrolls the list";
    // Half a turn takes the distance from 1 to 0.5.
    ui::test::Wheel(panel->characterDragBox, 0.5f);
    EXPECT_EQ(camera->Distance(), 0.5f);
    Press("backBtn");
    EXPECT_FALSE(calls());
}

TEST_F(LobbyScreensTest, ShowsEachCharacterWithItsOwnWeapon) {
    Press("allConfirmBtn");
    Press("screenTouchBtn");
    Create("Otter");
    for (uint32_t weapon : {101001u, 102001u})
        for (const auto& item : AddTwin("Twin " + std::to_string(weapon)).state.EquipmentInfos)
            if (item->Tid / 10000 == 10) item->Tid = weapon;
    GoBack();
    Await("loginButton");
    std::vector<std::string> held;
    for (platform::Object* person : LobbyScene::Find()->Owner()->Children())
        if (const platform::Object* hand = Sockets::Find(*person, "Weapon_R"))
            for (const platform::Object* weapon : hand->Children()) held.emplace_back(weapon->Name());
    // Sorted because unique drops only equal neighbours.
    std::ranges::sort(held);
    EXPECT_EQ(held.size(), 3u);
    // What unique returns is the rest behind the distinct names: of A, A, B one is left over, so
    // three hands hold two kinds of weapon.
    EXPECT_EQ(std::ranges::unique(held).size(), 1u) << "two of them hold swords";

    // The chosen figure stands at x = 0, the others beside it.
    const auto isFrontTaken = [] {
        return std::ranges::any_of(LobbyScene::Find()->Owner()->Children(), [](const platform::Object* object) {
            return object->GetBelow<platform::ModelView>() && object->Name().starts_with("PC_") &&
                   object->Local().position.x == 0;
        });
    };
    EXPECT_TRUE(isFrontTaken());
    ui::test::Press(UIMgr::GetPanel<UICharacterSelectPanel>()->slotGrid.At(4)->btn);
    EXPECT_FALSE(isFrontTaken()) << "nobody belongs to a locked place";
}
