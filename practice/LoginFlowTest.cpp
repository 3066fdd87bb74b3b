/*
 * Takes the same way as the lobby's buttons, but by calling the client's requests directly and
 * waiting for their results. The helpers turn a callback or an awaited answer into a plain yes or
 * no, while the practice world plays on until it comes. They build on each other: signing in comes
 * before entering a server, and that before creating, entering or deleting a character. Popups are
 * caught as well: questions are answered with yes, and the last other text is kept for the tests
 * to compare.
 */
#include <gmock/gmock.h>

#include "client/model/character/Characters.h"
#include "client/requests/Lobby.h"
#include "login/connection/NetClientCore.h"
#include "login/flow/SignIn.h"
#include "login/flow/EnterWorld.h"
#include "login/flow/GameServerLogin.h"
#include "practice/TestPractice.h"
#include "startup/core/Popup.h"

using Networkapi::NetClientCore;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

// Walks the client's own road, from the lobby's scene into the world and back, against the practice servers.
class LoginFlowTest : public testing::Test, public platform::Entity {
protected:
    void SetUp() override {
        before = ports::SetPopup.SetFunction([](PopupRequest popup) {
            if (popup.style == PopUpBtnStyle::YESNO)
                popup.ok();
            else
                told = popup.text;
        });
        // It is static, so a text from the test before would still be there.
        told.clear();
        ASSERT_TRUE(practice.GoToLobby());
    }
    // The function is shared by the whole program, so the one from before is put back.
    void TearDown() override { ports::SetPopup.SetFunction(before); }

    bool SignIn() {
        const auto outcome = practice.Await(NetworkLogic::SignIn("7"));
        return outcome && outcome->end == NetworkLogic::eSignInEnd::Ready;
    }
    // Up to the list of characters. False when it ends otherwise.
    bool EnterServer(int32_t serverId = 1) {
        // The callback comes only on failure, so an old number here would make a success look like
        // one. Afterwards 0 means turned away or left, kGivenUp that the client stopped trying.
        failed.reset();
        NetworkLogic::LoginGameServer(serverId, false, {this, [this](bool, uint64_t cuid) { failed = cuid; }});
        return practice.Until([] { return !NetworkLogic::isTryingGameSeverLogin(); }) && !failed;
    }
    template <class Answer>
    bool Ask(const Sent<Answer>& sent) {
        // The request is handed over as a parameter, not captured: a coroutine keeps its
        // parameters, but the lambda itself is gone after the call.
        const auto reply =
            practice.Await([](Sent<Answer> sent) -> platform::Task<Reply<Answer>> { co_return co_await sent; }(sent));
        // Two questions: whether anything came in time, and whether it was a success.
        return reply && *reply;
    }
    bool Create(const char* name) {
        // The new character is expected at the end of the list.
        return Ask(MClient::OnReqCreateCharacter(201, name, 10, 0, 0, 0)) && Names().back() == name;
    }
    bool EnterWorld(uint64_t cuid) {
        platform::Answer<bool> isError;
        NetworkLogic::ReqLoginCharacter(cuid, false, {this, [isError](bool error) { isError.Give(error); }});
        // Two layers can be empty, the practice's wait and the answer's own. Silence in either
        // counts as an error, so only a clear "no error" gives true.
        return !practice.Await(isError.Wait(1000)).value_or(std::nullopt).value_or(true);
    }
    bool LogOut() {
        platform::Answer<bool> done;
        NetworkLogic::OnReqCharacterLogout(false, {this, [done](const auto& reply) { done.Give(bool(reply)); }});
        // Here silence counts as false, and the lobby's scene must be back too, since the next
        // step needs it.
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

    // Sign in, create a character, enter, log out, create a second, delete the first, restore it, enter again.
    void Walk() {
        ASSERT_TRUE(SignIn());
        ASSERT_TRUE(EnterServer());
        EXPECT_THAT(Names(), IsEmpty());
        ASSERT_TRUE(Create("Otter"));
        ASSERT_TRUE(EnterWorld(Cuid("Otter")));
        ASSERT_TRUE(LogOut());
        ASSERT_TRUE(Create("Heron"));
        ASSERT_TRUE(Ask(MClient::ReqDelCharacter(Cuid("Otter"))));
        // A deletion only waits at first: the character is still in the list, so its number can be
        // found to restore it.
        EXPECT_EQ(NetData::GetCharSelectionInfo(Cuid("Otter"))->unityStateType, UnitStateType::DELETESTANDBY);
        ASSERT_TRUE(Ask(MClient::ReqDelCharacterCancel(Cuid("Otter"))));
        ASSERT_TRUE(EnterWorld(Cuid("Otter")));
    }

    // Static, because the function that catches popups captures nothing.
    static inline std::string told;
    std::optional<uint64_t> failed;
    decltype(ports::SetPopup)::Function before;
    TestPractice practice;
};

}  // namespace

TEST_F(LoginFlowTest, LeadsIntoTheWorldAndBack) { Walk(); }

// Each answer on the way to the characters goes wrong once, in every way.
TEST_F(LoginFlowTest, ComesToTheCharactersWhateverGoesWrong) {
    platform::Log::SetLevel(platform::LogLevel::Off);
    for (const char* answer : {"/login/gameserver", "extension", "_sc_redirect", "_cs_redirect_connect",
                               "res_SelectContentsServer", "res_GameServerLogin"}) {
        for (Fault fault :
             {Fault::Delay, Fault::Drop, Fault::Double, Fault::Reorder, Fault::Damage, Fault::Fail, Fault::Cut}) {
            SCOPED_TRACE(std::string(answer) + " fault " + std::to_string(int(fault)));
            ASSERT_TRUE(SignIn());
            // Names with a slash in front are addresses of the login server; the others are
            // messages of the game server.
            auto& faults = answer[0] == '/' ? practice.server->login.faults : practice.server->game.faults;
            faults.Misbehave(answer, fault);
            ASSERT_TRUE(EnterServer());
            EXPECT_EQ(told, "");
            // A fault that wasn't met would otherwise strike in the next round.
            faults.Clear();
        }
    }
    platform::Log::SetLevel(platform::LogLevel::Info);
}

TEST_F(LoginFlowTest, WaitsInTheQueue) {
    ASSERT_TRUE(SignIn());
    practice.server->login.queue = 3;
    const double start = platform::Clock::Time();
    EXPECT_TRUE(EnterServer());
    // Three places take fifteen seconds or more, so five or more for each.
    EXPECT_GE(platform::Clock::Time() - start, 15);

    practice.server->login.queue = 1000;
    NetworkLogic::LoginGameServer(1, false, {this, [this](bool, uint64_t cuid) { failed = cuid; }});
    EXPECT_FALSE(NetworkLogic::LoginGameServer(1)) << "one at a time";
    NetworkLogic::LeaveQueue();
    EXPECT_TRUE(practice.Until([] { return !NetworkLogic::isTryingGameSeverLogin(); }));
    // Leaving by choice gives 0 and no message, unlike giving up.
    EXPECT_EQ(failed, 0u);
    EXPECT_EQ(told, "");
}

TEST_F(LoginFlowTest, SaysWhyThePlayerCantEnter) {
    ASSERT_TRUE(SignIn());
    for (int32_t server : {-1, 3, 12}) {  // none, one that is closed to newcomers, one that is down
        EXPECT_FALSE(EnterServer(server));
        EXPECT_EQ(failed, 0u) << server;
    }
    // As many failures as the client has tries; afterwards the server answers again.
    practice.server->login.faults.Misbehave("/login/gameserver", Fault::Fail, 3);
    EXPECT_FALSE(EnterServer());
    EXPECT_EQ(failed, NetworkLogic::kGivenUp);
    EXPECT_THAT(told, HasSubstr("doesn't answer"));

    told.clear();
    // Signing in on the server changes the account's key, so the one that the client holds no
    // longer fits.
    practice.server->accounts.SignIn(5, "7").certKey = "another";  // somebody signed in elsewhere
    EXPECT_FALSE(EnterServer());
    EXPECT_EQ(failed, NetworkLogic::kGivenUp);

    // A new sign-in fetches a key that fits, and the way is open again.
    ASSERT_TRUE(SignIn());
    ASSERT_TRUE(EnterServer());
    // The line ends after the player has entered, when no login is under way that could try again.
    practice.server->game.CutConnections();
    EXPECT_TRUE(practice.Until([] { return told.find("lost") != told.npos; }));
    EXPECT_FALSE(Ask(MClient::ReqDelCharacter(1))) << "it says so instead of waiting";
}
