/*
 * Talks to the practice servers with hand-made HTTP posts and game messages, without the client's
 * login code, so that it can also send what a proper client wouldn't. SignIn yields the account as
 * JSON, Enter uses it to get a ticket, connect and log in, and Ask sends one message and waits for
 * its answer or a refusal. The members received and error belong to the latest Ask, which resets
 * both, so a test has to read them before it asks again.
 */
#include <gmock/gmock.h>

#include <nlohmann/json.hpp>

#include "net/session/QvSession.h"
#include "platform/http/Http.h"
#include "practice/TestPractice.h"
#include "practice/content/ContentServer.h"
#include "practice/game/Hooks.h"
#include "protocol/MessageTable.h"
#include "protocol/VoskapiMessage.h"
#include "protocol/enum_error.h"
#include "protocol/envelope.h"
#include "protocol/message_contents.h"
#include "protocol/message_error.h"
#include "protocol/message_type.h"
#include "protocol/message_world.h"
#include "protocol/record_character.h"

using namespace projectvosk_messages;
using nlohmann::json;
using projectvosk_enum::eServerErrorCode;
using QvNet::VoskapiMessage;
using Vud::MessageType;

namespace {

// Speaks to the servers as any client may, also wrongly.
class ServersTest : public testing::Test, public platform::Entity {
protected:
    json Post(const std::string& address, const json& body) {
        const auto call =
            platform::Http::Post("http://127.0.0.1:" + std::to_string(practice.server->login.Port()) + address,
                                 body.dump(), {"Content-Type: application/json"});
        EXPECT_TRUE(practice.Until([&] { return call.IsDone(); }));
        // With these arguments a body that isn't JSON gives a discarded value instead of an
        // exception.
        return json::parse(call.Reply().body, nullptr, false);
    }
    json SignIn(const std::string& player = "7") {
        return Post("/login/account", {{"platform_type", 5}, {"platform_id", player}, {"email", player}})["result"];
    }
    void Connect(uint16_t port) {
        // The session is used again for later connections. If the flag kept its value, the wait
        // below would end before the new one is open.
        isOpen = false;
        session.Connect("127.0.0.1", port,
                        {this,
                         [this](std::string_view, const QvNet::Envelope& envelope) {
                             const auto type = MessageType(int32_t(envelope->msgtype2));
                             received.push_back(VoskapiMessage::GetMessage(*envelope, type));
                         }},
                        {this, [this](QvNet::SessionEventType event) {
                             // Collected with |= so that a later event of another kind doesn't
                             // clear a flag.
                             isOpen |= event == QvNet::SessionEventType::kOpened;
                             isMoved |= event == QvNet::SessionEventType::kRedirectSucceeded;
                         }});
        ASSERT_TRUE(Until([this] { return isOpen; }));
    }
    template <class Condition>
    bool Until(Condition holds) {
        return practice.Until([&] {
            // The session belongs to the test, so it has to be updated here at each check;
            // otherwise no message would reach received.
            session.Update();
            return holds();
        });
    }

    // The answer, or in `error` why there is none.
    template <class Request>
    protocol::Shared<typename Request::Answer> Ask(const Request& request) {
        const auto type = MessageType(Request::messageType);
        // An older answer of the same type would otherwise be taken for the new one.
        received.clear();
        session.SendMessage(type, VoskapiMessage::CreateFunMessage(request, type));
        error = eServerErrorCode::ErrorNone;
        protocol::Shared<typename Request::Answer> answer;
        const auto isAnswered = [&] {  // notices may come first
            for (const auto& message : received) {
                // Each message class has one descriptor, so comparing addresses is enough to tell
                // the type before the cast. Notices match neither case and simply stay in
                // received.
                if (&message->GetClass() == &Request::Answer::descriptor)
                    answer = protocol::Shared<typename Request::Answer>(
                        static_cast<typename Request::Answer*>(message.Get()));
                else if (&message->GetClass() == &ResError::descriptor)
                    error = static_cast<ResError&>(*message).Code;
            }
            return answer || error != eServerErrorCode::ErrorNone;
        };
        // The test goes on with an empty answer. In that case error is still ErrorNone, which
        // tells silence from a refusal.
        if (!Until(isAnswered)) ADD_FAILURE() << "no answer";
        return answer;
    }
    // Up to the list of characters.
    protocol::Shared<ResGameServerLogin> Enter(const json& account, int32_t serverId = 1) {
        // The ticket names the port of a front end. The order is fixed: connect, select the
        // server, then log in with the same key that bought the ticket.
        const json ticket =
            Post("/login/gameserver",
                 {{"auid", account["auid"]}, {"cert_key", account["cert_key"]}, {"server_id", serverId}})["result"];
        Connect(ticket["frontend_server_list"][0]["port"]);
        ReqSelectContentsServer select;
        select.server_id = serverId;
        EXPECT_TRUE(Ask(select));
        ReqGameServerLogin login;
        login.Auid = account["auid"].get<uint64_t>();
        login.CertKey = account["cert_key"].get<std::string>();
        login.ServerId = uint32_t(serverId);
        return Ask(login);
    }
    static ReqCreateCharacter Beginner(std::string_view name, uint32_t classTid = 201) {
        ReqCreateCharacter create;
        create.CharacterId = classTid;
        create.NickName = name;
        // These 10 points are accepted as they are; one more, as in RefuseWhatIsNotAllowed, makes
        // 11 and is refused.
        create.StrStat = 10;
        return create;
    }

    // Goes from the account to the world with a new character. A failed ASSERT ends only this
    // method, not the test that called it.
    void EnterWorld(const json& account) {
        ASSERT_TRUE(Enter(account));
        const auto created = Ask(Beginner("Otter"));
        ASSERT_TRUE(created) << int(error);
        ReqCharacterLogin character;
        character.Cuid = created->CharSelectionInfos[0]->Cuid;
        ASSERT_TRUE(Ask(character));
        ReqEnterWorld enter;
        enter.Auid = account["auid"].get<uint64_t>();
        enter.SessionID = session.Id();
        ASSERT_TRUE(Ask(enter));
    }

    // Declared before the session, so the session is destroyed first, while the servers are still
    // running.
    TestPractice practice;
    QvNet::QvSession session;
    std::vector<protocol::Shared<protocol::Message>> received;
    bool isOpen = false, isMoved = false;
    eServerErrorCode error{};
};

// A neighbour who counts aloud, to whoever has the ear for it.
uint64_t listener;
// Kept for each player among its parts. It is raised before it is sent, so the first notice
// carries 1.
struct Count {
    int64_t last = 0;
};
practice::Tick counting{0, [](PracticeServer& server, double) {
                            Player* player = server.game.FindPlayer(listener);
                            if (!player) return;
                            NotiCombatPower notice;
                            notice.combat_power = ++player->parts.Get<Count>().last;
                            player->Send(std::move(notice));
                        }};

}  // namespace

TEST_F(ServersTest, KeepCharactersOverARestart) {
    const json account = SignIn();
    EXPECT_TRUE(account["is_new_account"]);
    EXPECT_GE(account["server_list"].size(), 3u);
    ASSERT_TRUE(Enter(account));
    EXPECT_TRUE(isMoved) << "behind the front end";
    const auto created = Ask(Beginner("Otter"));
    ASSERT_TRUE(created) << int(error);
    // Kept from before the restart, to show that the character can be entered under the same
    // number afterwards.
    const uint64_t cuid = created->CharSelectionInfos[0]->Cuid;

    practice.Restart();
    const json again = SignIn();
    EXPECT_FALSE(again["is_new_account"]);
    EXPECT_EQ(again["account_char_list"][0]["nickname"], "Otter");
    const auto login = Enter(again);
    ASSERT_TRUE(login);
    ASSERT_EQ(login->CharSelectionInfos.size(), 1u);

    ReqCharacterLogin character;
    character.Cuid = cuid;
    const auto state = Ask(character);
    ASSERT_TRUE(state);
    EXPECT_EQ(state->CharInfo->NickName, "Otter");
    EXPECT_EQ(state->CharInfo->StrStat, 10u);
    ReqEnterWorld enter;
    enter.Auid = again["auid"].get<uint64_t>();
    enter.SessionID = session.Id();
    const auto world = Ask(enter);
    ASSERT_TRUE(world);
    EXPECT_EQ(world->StageId, login->CharSelectionInfos[0]->LastStageId);
    EXPECT_TRUE(Ask(ReqStageLoaded()));
    EXPECT_TRUE(Ask(ReqLogOutCharacterSelect()));
}

// Neither an answer nor a refusal in between takes anything from it.
TEST_F(ServersTest, SpeakToPlayersWhoAskedNothing) {
    EnterWorld(SignIn());
    listener = practice.server->game.Players().at(0)->character->Cuid();
    received.clear();
    ReqCharacterLogin wrong;
    for (int round = 1; round <= 5; ++round) {
        // Waits for more than 10, 20 and so on up to 50 messages before each wrong request, so the
        // refusals fall between the notices. Ask can't be used for them, because it would clear
        // what has been received.
        ASSERT_TRUE(Until([&] { return received.size() > 10u * size_t(round); }));
        session.SendMessage(MessageType(wrong.messageType),
                            VoskapiMessage::CreateFunMessage(wrong, MessageType(wrong.messageType)));
    }
    listener = 0;
    ASSERT_TRUE(Until([&] {
        return 5 == std::ranges::count_if(
                        received, [](const auto& message) { return &message->GetClass() == &ResError::descriptor; });
    }));
    // The numbers must run 1, 2, 3 without a gap, a repetition or a change of order.
    int64_t expected = 0;
    for (const auto& message : received)
        if (&message->GetClass() == &NotiCombatPower::descriptor)
            EXPECT_EQ(static_cast<NotiCombatPower&>(*message).combat_power, ++expected);
    // At least 51 messages had come before the fifth wrong request, and no more than 4 of them
    // were refusals. That leaves about 47, and 40 allows for a few other notices.
    EXPECT_GT(expected, 40);
}

TEST_F(ServersTest, EndAtOnce) {
    // A server that is ended right after its start may still be setting up its threads. One round
    // could miss a hang that depends on timing, so there are 20.
    for (int times = 0; times < 20; ++times) {
        practice.Restart();
        ContentServer content("");
    }
}

TEST_F(ServersTest, RefuseWhatIsNotAllowed) {
    const json account = SignIn();
    EXPECT_EQ(
        Post("/login/gameserver", {{"auid", account["auid"]}, {"cert_key", "guess"}, {"server_id", 1}})["error_code"],
        -5);
    ASSERT_TRUE(Enter(account));
    // Refused because no character has been chosen yet. The same request succeeds in
    // KeepCharactersOverARestart, after the world was entered.
    EXPECT_FALSE(Ask(ReqStageLoaded()));
    EXPECT_EQ(error, eServerErrorCode::EnterWorldERROR_NotCharacterSelect);

    // Has to exist before the cases run: the first of them, otter, is a duplicate only because
    // names are compared without regard to case.
    ASSERT_TRUE(Ask(Beginner("Otter")));
    ReqCreateCharacter generous = Beginner("Heron");
    generous.ConStat = 1;
    const struct {
        ReqCreateCharacter request;
        eServerErrorCode code;
    } cases[] = {
        {Beginner("otter"), eServerErrorCode::Message_Duplicated},
        {Beginner("He ron"), eServerErrorCode::LoginError_InvalidParameter},
        {Beginner("Gamemaster"), eServerErrorCode::LoginError_InvalidParameter},
        {Beginner("Heron", 211), eServerErrorCode::ClassNotAllowed},
        {generous, eServerErrorCode::NotUsedStatPoint},
    };
    for (const auto& [request, code] : cases) {
        EXPECT_FALSE(Ask(request));
        EXPECT_EQ(error, code) << *request.NickName;
    }
    ReqCharacterLogin character;
    character.Cuid = 4711;
    EXPECT_FALSE(Ask(character));
    EXPECT_EQ(error, eServerErrorCode::NotFoundCharacter);

    ASSERT_TRUE(Enter(SignIn(), 3)) << "a closed server lets its players in";
    // The name is still free, since the cases above were refused, and the request is otherwise
    // valid. So the refusal comes from the server being closed to new characters.
    EXPECT_FALSE(Ask(Beginner("Heron")));
    EXPECT_EQ(error, eServerErrorCode::LockCharacterCreate);
}

TEST_F(ServersTest, DeleteACharacterWhenItsTimeIsOver) {
    ASSERT_TRUE(Enter(SignIn()));
    const auto created = Ask(Beginner("Otter"));
    ASSERT_TRUE(created) << int(error);
    ReqDeleteCharacter remove;
    ReqDeleteCharacterCancel keep;
    ReqCharacterLogin login;
    remove.Cuid = keep.Cuid = login.Cuid = created->CharSelectionInfos[0]->Cuid;
    ASSERT_TRUE(Ask(remove));
    // A character that waits for its deletion can't be entered; the same request succeeds once the
    // deletion is cancelled.
    EXPECT_FALSE(Ask(login));
    ASSERT_TRUE(Ask(keep));
    EXPECT_TRUE(Ask(login));

    // A new connection leads back to the list of characters, as the login above had chosen one.
    ASSERT_TRUE(Enter(SignIn()));
    const auto removed = Ask(remove);
    ASSERT_TRUE(removed);
    // DeleteDT and Now are in milliseconds, the clock advances in seconds. With 60000 left it
    // moves by 61, one second past the end.
    practice.world.clock.Advance(double(removed->DeleteDT - Accounts::Now()) / 1000 + 1);
    EXPECT_EQ(SignIn()["account_char_list"].size(), 0u);
}
