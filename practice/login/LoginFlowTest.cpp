/*
 * Runs the client's login code against practice servers and checks where it ends when answers are
 * late, lost, damaged or refused. The fixture turns each request into a helper that waits for the
 * outcome and returns a bool; Walk strings these helpers into one long visit and goes back to
 * StartAnew when a step fails. Popups don't wait for anybody: questions are answered with yes, and
 * other texts land in told, which the tests compare. An empty told means that the player was not
 * bothered.
 */
#include <gmock/gmock.h>

#include <functional>

#include "client/model/character/CharInfo.h"
#include "client/model/character/Characters.h"
#include "client/model/items/InvenSlotData.h"
#include "client/model/presets/Presets.h"
#include "client/requests/Lobby.h"
#include "client/requests/Ports.h"
#include "core/GameCoreSetting.h"
#include "login/connection/NetClientCore.h"
#include "login/flow/Account.h"
#include "login/flow/EnterWorld.h"
#include "login/flow/GameServerLogin.h"
#include "login/flow/SignIn.h"
#include "login/server/LoginServer.h"
#include "platform/base/Log.h"
#include "platform/http/Http.h"
#include "practice/TestPractice.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/reconnect/Events.h"
#include "startup/scenes/FSM_SceneState.h"

using Networkapi::NetClientCore;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Walks the client's own road, from the lobby's scene into the world and back, against the practice servers.
class LoginFlowTest : public testing::Test, public platform::Entity {
protected:
    void SetUp() override {
        // The lambda captures nothing and can write to told only because that is static.
        before = ports::SetPopup.SetFunction([](PopupRequest popup) {
            if (popup.style == PopUpBtnStyle::YESNO)
                popup.ok();
            else
                told = popup.text;
        });
        // Being static, told outlives the fixture, and a text from an earlier test would spoil the
        // checks for an empty one.
        told.clear();
        ASSERT_TRUE(practice.GoToLobby());
    }
    void TearDown() override { ports::SetPopup.SetFunction(before); }

    bool SignIn() {
        const auto outcome = practice.Await(NetworkLogic::SignIn(player));
        return outcome && outcome->end == NetworkLogic::eSignInEnd::Ready;
    }
    // Up to the list of characters. False when it ends otherwise.
    bool EnterServer(int32_t serverId = 1) {
        // An optional that holds 0 still counts as a failure, because the return value asks
        // whether there is a number and not which. A refused server gives 0, giving up gives
        // kGivenUp. Without the reset, the failure of an earlier attempt would be taken for this
        // one's.
        failed.reset();
        NetworkLogic::LoginGameServer(serverId, false, {this, [this](bool, uint64_t cuid) { failed = cuid; }});
        return practice.Until([] { return !NetworkLogic::isTryingGameSeverLogin(); }) && !failed;
    }
    template <class Answer>
    bool Ask(const Sent<Answer>& sent) {
        // Wraps the request in a task that Await can run. It is handed over as a parameter because
        // parameters are kept in the coroutine's own frame, while captures live only as long as
        // the lambda.
        const auto reply =
            practice.Await([](Sent<Answer> sent) -> platform::Task<Reply<Answer>> { co_return co_await sent; }(sent));
        return reply && *reply;
    }
    bool Create(const char* name) {
        // A name that is already in the list counts as done. So a repeated step passes when the
        // server had created the character and only its answer was lost.
        return Cuid(name) || (Ask(MClient::OnReqCreateCharacter(201, name, 10, 0, 0, 0)) && Names().back() == name);
    }
    bool EnterWorld(uint64_t cuid) {
        platform::Answer<bool> isError;
        NetworkLogic::ReqLoginCharacter(cuid, false, {this, [isError](bool error) { isError.Give(error); }});
        // Two layers can be empty, the one from Await and the one from Wait, and each is turned
        // into an error. LogOut does the same with false, since there true means success.
        return !practice.Await(isError.Wait(1000)).value_or(std::nullopt).value_or(true) &&
               practice.Until(ports::IsInGameActive);
    }
    bool LogOut() {
        // With no character in the world there is nothing to leave, so a repeated step passes.
        if (!NetData::GetCharInfoCuid()) return true;
        platform::Answer<bool> done;
        NetworkLogic::OnReqCharacterLogout(false, {this, [done](const auto& reply) { done.Give(bool(reply)); }});
        return practice.Await(done.Wait(1000)).value_or(std::nullopt).value_or(false) &&
               practice.Until([] { return platform::Scenes::Active()->Name() == "GameLobby"; });
    }
    static std::vector<std::string> Names() {
        std::vector<std::string> names;
        for (auto* character : NetData::GetCharacterInfos()) names.push_back((*character)->NickName);
        return names;
    }
    static uint64_t Cuid(std::string_view name) {
        for (auto* character : NetData::GetCharacterInfos())
            if ((*character)->NickName == name) return (*character)->Cuid;
        return 0;
    }

    // Sign in, create a character, enter, log out, create a second, delete the first, restore it, enter again. Who
    // fails signs in again and repeats it.
    void Walk(const char* account, const char* first, const char* second, int patience = 1) {
        player = account;
        const std::function<bool()> steps[] = {
            [&] { return StartAnew(); },  // also from the world, where the last walk ended
            [&] { return Create(first); },
            [&] { return EnterWorld(Cuid(first)); },
            [&] { return LogOut(); },
            [&] { return Create(second); },
            [&] { return Ask(MClient::ReqDelCharacter(Cuid(first))) && IsLeaving(first); },
            [&] { return Ask(MClient::ReqDelCharacterCancel(Cuid(first))) && !IsLeaving(first); },
            [&] { return EnterWorld(Cuid(first)); },
        };
        for (const auto& step : steps) {
            // Tries are counted for each step by itself. With a patience of 2, the first failure
            // raises tries to 2, StartAnew leads back to the list of characters and the same step
            // runs again; a second failure makes it 3 and ends the walk. With 1, the first failure
            // ends it. The steps look up the Cuid when they run, so they use the list as it is
            // after the new sign-in.
            int tries = 1;
            while (!step()) {
                ASSERT_LE(++tries, patience) << "step " << &step - steps;
                ASSERT_TRUE(StartAnew());
            }
        }
    }
    bool StartAnew() {
        // The world connects again by itself; who signs in anew doesn't wait for it.
        GameCoreManager::instance()->StopRoutine("ReConnectionUpdate");
        GameCoreManager::isGameReconnectionUpdateType = eGameReconnectionUpdateType::None;
        FSM_SceneState::instance()->ActionLoginState();
        practice.Until(
            [] { return FSM_SceneState::instance()->Current_State() == _STATE::LOGIN && !ports::IsInGameActive(); });
        return SignIn() && EnterServer();
    }
    static bool IsLeaving(std::string_view name) {
        auto* character = NetData::GetCharSelectionInfo(Cuid(name));
        return character && character->unityStateType == UnitStateType::DELETESTANDBY;
    }

    static inline std::string told;
    std::string player = "7";
    std::optional<uint64_t> failed;
    decltype(ports::SetPopup)::Function before;
    TestPractice practice;
};

}  // namespace

TEST_F(LoginFlowTest, LeadsIntoTheWorldAndBackInBothEditions) {
    Walk("korean", "Otter", "Heron");
    const auto weapon = NetData::GetPresetItem(0, projectvosk_enum::eEquipSlotType(1), 0);
    EXPECT_TRUE(weapon && weapon->GetEquipTableData()) << "beginners wear what they are given";
    GameCoreSetting::instance()->CountryType = eCountryType::Tw;
    Walk("taiwanese", "Lynx", "Pike");
    EXPECT_TRUE(NetClientData::ServerInfoResult) << "asked for by the lobby";
    NetClientCore::instance()->Close();
    // Gives a message about the closed connection the time to appear before told is read.
    practice.world.Play(1);
    EXPECT_EQ(told, "") << "a connection that the player left isn't lost";
}

// Each answer on the way to the characters goes wrong once, in every way.
TEST_F(LoginFlowTest, ComesToTheCharactersWhateverGoesWrong) {
    platform::Log::SetLevel(platform::LogLevel::Off);
    for (const char* answer : {"/login/gameserver", "extension", "_sc_redirect", "_cs_redirect_connect",
                               "res_SelectContentsServer", "res_GameServerLogin"}) {
        for (Fault fault :
             {Fault::Delay, Fault::Drop, Fault::Double, Fault::Reorder, Fault::Damage, Fault::Fail, Fault::Cut}) {
            SCOPED_TRACE(std::string(answer) + " fault " + std::to_string(int(fault)));
            ASSERT_TRUE(SignIn());
            // Addresses that start with a slash are answered over HTTP by the login server, the
            // other names are messages of the game server, and each server keeps its own faults.
            auto& faults = answer[0] == '/' ? practice.server->login.faults : practice.server->game.faults;
            faults.Misbehave(answer, fault);
            ASSERT_TRUE(EnterServer());
            EXPECT_EQ(told, "");
            // A fault that wasn't used up would otherwise strike in the next round, under the
            // wrong trace.
            faults.Clear();
        }
    }
    platform::Log::SetLevel(platform::LogLevel::Info);
}

// The same for what is asked from there on. A player needs no more than one new sign-in.
TEST_F(LoginFlowTest, GoesOnAfterEveryDisturbance) {
    platform::Log::SetLevel(platform::LogLevel::Off);
    int walk = 0;
    for (const char* answer : {"res_CreateCharacter", "res_CharacterLogin", "res_EnterWorld",
                               "res_logout_character_select", "res_DeleteCharacter", "res_DeleteCharacterCancel"}) {
        for (Fault fault :
             {Fault::Delay, Fault::Drop, Fault::Double, Fault::Reorder, Fault::Damage, Fault::Fail, Fault::Cut}) {
            SCOPED_TRACE(std::string(answer) + " fault " + std::to_string(int(fault)));
            practice.server->game.faults.Misbehave(answer, fault);
            // Each of the 42 walks gets its own account and names, such as Otter1 and Heron1. With
            // a name used before, Create would find the character and never ask for the answer
            // that is to be disturbed.
            const std::string number = std::to_string(++walk);
            Walk(number.c_str(), ("Otter" + number).c_str(), ("Heron" + number).c_str(), 2);
            // A failed ASSERT in Walk leaves only Walk, so the test has to stop by itself.
            if (HasFatalFailure()) return;
            practice.server->game.faults.Clear();
        }
    }
    platform::Log::SetLevel(platform::LogLevel::Info);
}

TEST_F(LoginFlowTest, LogsNoKeyOfADamagedAnswer) {
    static std::string logged;
    const auto before =
        platform::Log::SetListener([](platform::LogLevel, const char*, std::string_view text) { logged += text; });
    // The damaged text ends 20 characters after the start of cert_key. The rest of the name's
    // quotes and the colon take it to 11, which leaves 9 characters of the key: enough for the 8
    // that are searched for below.
    practice.server->login.faults.Misbehave("/login", Fault::Damage);
    EXPECT_FALSE(SignIn());
    platform::Log::SetListener(before);
    // Shows that the listener heard the error at all; with an empty log the last check would prove
    // nothing.
    EXPECT_THAT(logged, HasSubstr("an answer can't be read"));
    const std::string key = practice.server->accounts.SignIn(5, "7").certKey;
    ASSERT_GT(key.size(), 8u);
    EXPECT_THAT(logged, testing::Not(HasSubstr(key.substr(0, 8))));
}

TEST_F(LoginFlowTest, ProvesAnIdentity) {
    practice.server->login.asksWhoNewPlayersAre = true;
    const auto outcome = practice.Await(NetworkLogic::SignIn("7"));
    EXPECT_EQ(outcome->end, NetworkLogic::eSignInEnd::NeedsCertification);
    const auto nobody = practice.Await(CertifyLogic::NaverSign({}));
    EXPECT_TRUE(nobody->isAnswered);
    EXPECT_EQ(nobody->answer->error_code, CertifyLogic::kUserUnknown);
    const auto sign = practice.Await(CertifyLogic::NaverSign({.name = "Isolde"}));
    const auto isSigned = [&] {
        return practice.Await(CertifyLogic::NaverSignResult({"7", sign->answer->result->txId}))
            ->answer->result->sign_result;
    };
    // Asking before the press gives false and leaves the transaction open, so the same one can be
    // asked for again below.
    EXPECT_FALSE(isSigned());
    std::string page = sign->answer->result->naverAppSchemeUrl;
    // Presses the button without a browser: the 7 letters of certify in the address become
    // certified, which is where the page's form is sent.
    const auto button = platform::Http::Post(page.replace(page.find("certify"), 7, "certified"), "");
    EXPECT_TRUE(practice.Until([&] { return button.IsDone(); }));
    EXPECT_TRUE(isSigned());
    EXPECT_TRUE(SignIn());
}

TEST_F(LoginFlowTest, WaitsInTheQueue) {
    ASSERT_TRUE(SignIn());
    practice.server->login.queue = 3;
    const double start = platform::Clock::Time();
    EXPECT_TRUE(EnterServer());
    EXPECT_GE(platform::Clock::Time() - start, 15);

    // So long a queue that the login is still waiting when LeaveQueue is called, with the server
    // answering or failing.
    practice.server->login.queue = 1000;
    for (const int errors : {0, 3}) {
        practice.server->login.faults.Misbehave("/login/gameserver", Fault::Fail, errors);
        NetworkLogic::LoginGameServer(1, false, {this, [this](bool, uint64_t cuid) { failed = cuid; }});
        EXPECT_FALSE(NetworkLogic::LoginGameServer(1)) << "one at a time";
        NetworkLogic::LeaveQueue();
        EXPECT_TRUE(practice.Until([] { return !NetworkLogic::isTryingGameSeverLogin(); }));
        EXPECT_EQ(failed, 0u);
        EXPECT_EQ(told, "");
    }
}

// Three in a row of one step are too many, two of each aren't.
TEST_F(LoginFlowTest, CountsTheErrorsOfEachStepByItself) {
    ASSERT_TRUE(SignIn());
    // Two errors at each of four places make eight on one road. Were they added up, the login
    // would give up, as it does after three failures of one step in SaysWhyThePlayerCantEnter.
    practice.server->login.faults.Misbehave("/login/gameserver", Fault::Fail, 2);
    auto& faults = practice.server->game.faults;
    faults.Misbehave("extension", Fault::Cut, 2);
    for (const char* answer : {"res_SelectContentsServer", "res_GameServerLogin"})
        faults.Misbehave(answer, Fault::Fail, 2);
    EXPECT_TRUE(EnterServer());
    // Without this the test would also pass if the faults had never struck.
    EXPECT_TRUE(practice.server->login.faults.AreOver() && faults.AreOver());
    EXPECT_EQ(told, "");
}

TEST_F(LoginFlowTest, SaysWhyThePlayerCantEnter) {
    ASSERT_TRUE(SignIn());
    for (int32_t server : {-1, 3, 12}) {  // none, one that is closed to newcomers, one that is down
        EXPECT_FALSE(EnterServer(server));
        EXPECT_EQ(failed, 0u) << server;
    }
    practice.server->login.faults.Misbehave("/login/gameserver", Fault::Fail, 3);
    EXPECT_FALSE(EnterServer());
    EXPECT_EQ(failed, NetworkLogic::kGivenUp);
    EXPECT_THAT(told, HasSubstr("doesn't answer"));

    told.clear();
    // Changes the key in the server's own account, so the one that the client still holds no
    // longer fits. The sign-in further down fetches the new one.
    practice.server->accounts.SignIn(5, "7").certKey = "another";  // somebody signed in elsewhere
    EXPECT_FALSE(EnterServer());
    EXPECT_EQ(failed, NetworkLogic::kGivenUp);

    ASSERT_TRUE(SignIn());
    ASSERT_TRUE(EnterServer());
    practice.server->game.CutConnections();
    EXPECT_TRUE(practice.Until([] { return told.find("lost") != told.npos; }));
    EXPECT_FALSE(Ask(MClient::ReqDelCharacter(1))) << "it says so instead of waiting";
}

TEST_F(LoginFlowTest, ComesBackIntoTheWorldByItself) {
    Walk("7", "Otter", "Heron");
    ASSERT_TRUE(practice.Until(ports::IsInGameActive));
    int returns = 0;
    EventListner::RegisterListner(events::ReConnectionSuccess, {this, [&](int32_t) { ++returns; }});
    practice.server->game.CutConnections();
    EXPECT_TRUE(practice.Until([&] { return returns == 1; }));
    EXPECT_TRUE(NetClientCore::instance()->ContentsSessionConnct());
    EXPECT_EQ(NetData::GetCharInfoNickName(), "Otter");
    EXPECT_EQ(told, "");
}
