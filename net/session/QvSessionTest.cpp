/*
 * Runs QvSession against real loopback connections, with Server playing the remote end and a
 * manual clock to bring timeouts about without waiting for them. Step advances both servers and
 * then the session, and Until repeats it until a condition holds. What the session tells its
 * callbacks is gathered in events and messages, what it sends is gathered in Server::received, and
 * the tests compare these lists. The hooks onMessage and onEvent run inside the callbacks, so that
 * a test can act on the session from there.
 */
#include "net/session/QvSession.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <asio.hpp>
#include <chrono>
#include <thread>

#include "core/GameCoreSetting.h"
#include "net/transport/QvBuffer.h"
#include "net/transport/QvClientCore.h"
#include "platform/time/Clock.h"
#include "protocol/MessageTable.h"
#include "protocol/VoskapiMessage.h"
#include "protocol/message_character.h"
#include "protocol/message_type.h"

namespace QvNet {
namespace {

using namespace qv::fun_message;
using projectvosk_messages::Ping;

using testing::ElementsAre;
using testing::IsEmpty;
using Type = SessionEventType;

// The other end of the connection, on the same thread.
struct Server {
    std::unique_ptr<TcpListener> listener = TcpListener::Open("127.0.0.1", 0, 1 << 20);
    std::shared_ptr<TcpLink> link;
    std::unique_ptr<QvClientCore> client;
    bool isSilent = false;
    std::vector<std::string> received;  // wire names, "open" and "close" for the session's own

    // A new connection replaces the client of the one before, so one Server can take several
    // connects in a row. The client's Update has to come before Receive, as it sets how many
    // waiting buffers Receive may take.
    void Update() {
        if (auto accepted = listener->Accept()) {
            link = accepted;
            client = std::make_unique<QvClientCore>(link);
            if (!isSilent) Open();
        }
        if (!client) return;
        client->Update();
        while (auto envelope = client->Receive()) {
            const auto type = MessageType(int32_t(envelope->msgtype2));
            std::string name(Vud::MessageTable::Lookup(type));
            // The session's own messages share one type, so the name depends on which part is set.
            // A close also shows its reason as a number, such as "close 1" for kClosedForIdle.
            if (type == MessageType::extension) {
                auto session = VoskapiMessage::GetMessage<FunMessageExtension>(*envelope, type);
                name =
                    session->session_open
                        ? "open"
                        : "close " + std::to_string(int(SessionCloseMessage::Reason(session->session_close->reason)));
            }
            received.push_back(name);
        }
    }
    void Send(const protocol::Message& payload, MessageType type) {
        auto envelope = VoskapiMessage::CreateFunMessage(payload, type);
        envelope->msgtype2 = int32_t(type);
        client->Send(envelope, false);
    }
    // Goes straight to the link, past the encoding and framing of Send, so a test can put broken
    // length words and payloads on the wire.
    void SendBytes(const std::string& bytes) {
        auto buffer = QvBuffer::Create();
        buffer->BeginWriting(false).Write(bytes.data(), int(bytes.size()));
        buffer->EndWriting();
        link->Send(buffer);
    }
    void Open() {
        FunMessageExtension opening;
        opening.session_open.Ensure();
        Send(opening, MessageType::extension);
    }
    void EndSession(SessionCloseMessage::Reason reason) {
        FunMessageExtension closing;
        closing.session_close.Ensure().reason = reason;
        Send(closing, MessageType::extension);
    }
    // The close goes out after the redirect message, because a close for redirection without a
    // target before it counts as a failed redirect, as ARedirectToNowhereFails shows.
    void RedirectTo(const Server& other) {
        FunRedirectMessage redirect;
        redirect.host = "127.0.0.1";
        auto& port = protocol::Add(redirect.ports);
        port.port = other.listener->Port();
        port.protocol = FunRedirectMessage::Protocol::PROTO_TCP;
        port.encoding = FunRedirectMessage::Encoding::ENCODING_PROTOBUF;
        redirect.token = redirect.flavor = "token";
        Send(redirect, MessageType::_sc_redirect);
        EndSession(SessionCloseMessage::Reason::kClosedForRedirection);
    }
};

struct QvSessionTest : testing::Test, platform::Entity {
    QvSessionTest() {
        platform::Clock::Use(&clock);
        GameCoreSetting::instance()->NetworkKey = "01234567890123456789012345678901";
    }
    // The clock and the settings are reached through statics, so both are taken back here, before
    // the clock member is destroyed.
    ~QvSessionTest() override {
        GameCoreSetting::Drop();
        platform::Clock::Use(nullptr);
    }

    void Connect(const Server& to) { Connect(to.listener->Port()); }
    void Connect(uint16_t port, const char* host = "127.0.0.1") {
        session->Connect(host, port,
                         {this,
                          [this](std::string_view name, const Envelope&) {
                              messages.emplace_back(name);
                              if (onMessage) onMessage();
                          }},
                         {this, [this](SessionEventType event) {
                              // Recorded before the hook runs, so the event is kept even when the
                              // hook closes, renews or destroys the session.
                              events.push_back(event);
                              if (onEvent) onEvent(event);
                          }});
    }
    void Step() {
        server.Update();
        other.Update();
        if (session) session->Update();
        // Gives the I/O thread time to move bytes between the ends.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    // Tests the condition before each step, so one that already holds costs no time. After 5000
    // steps, at least five seconds of sleep, it gives up with false instead of hanging.
    template <class Condition>
    bool Until(Condition condition) {
        for (int i = 0; i < 5000; ++i) {
            if (condition()) return true;
            Step();
        }
        return false;
    }
    // Gives late or unwanted events the chance to show up: 50 steps, at least 50 ms, whatever
    // happens.
    void Settle() {
        for (int i = 0; i < 50; ++i) Step();
    }

    platform::ManualClock clock;
    Server server, other;
    std::unique_ptr<QvSession> session = std::make_unique<QvSession>();
    std::vector<SessionEventType> events;
    std::vector<std::string> messages;
    std::function<void()> onMessage;
    std::function<void(SessionEventType)> onEvent;
};

TEST_F(QvSessionTest, OpensExchangesAndCloses) {
    Connect(server);
    ASSERT_TRUE(Until([&] { return !events.empty(); }));
    EXPECT_TRUE(session->Connected());
    for (auto type : {MessageType::ping, MessageType::req_GameServerLogin}) {  // one plain, one enciphered
        session->SendMessage(type, VoskapiMessage::CreateFunMessage(Ping(), type));
    }
    ASSERT_TRUE(Until([&] { return server.received.size() == 3; }));
    EXPECT_THAT(server.received, ElementsAre("open", "ping", "req_GameServerLogin"));

    // The type alone decides the name, for all three carry a Ping: 100 is ping, 12 is
    // _sc_dedicated_server, and 4711 has no name in the table.
    for (int type : {100, 12, 4711}) server.Send(Ping(), MessageType(type));
    ASSERT_TRUE(Until([&] { return messages.size() == 3; }));
    EXPECT_THAT(messages, ElementsAre("ping", "_sc_dedicated_server", "")) << "unknown ones come too";

    // The session answers with a close of the same reason, which becomes the fourth entry in
    // received.
    server.EndSession(SessionCloseMessage::Reason::kClosedForIdle);
    ASSERT_TRUE(Until([&] { return server.received.size() == 4; }));
    EXPECT_EQ(server.received.back(), "close 1");
    server.client->Close();
    ASSERT_TRUE(Until([&] { return events.size() == 2; }));
    // A second kClosed, one for the close message and one for the lost connection, would show up
    // here.
    Settle();
    EXPECT_THAT(events, ElementsAre(Type::kOpened, Type::kClosed));
}

TEST_F(QvSessionTest, FollowsARedirect) {
    Connect(server);
    ASSERT_TRUE(Until([&] { return !events.empty(); }));
    server.RedirectTo(other);
    server.Send(Ping(), MessageType::ping);  // too late to be heard
    ASSERT_TRUE(Until([&] { return other.received.size() == 2; }));
    EXPECT_THAT(server.received, ElementsAre("open", "close 5"));
    EXPECT_THAT(other.received, ElementsAre("open", "_cs_redirect_connect"));
    EXPECT_TRUE(Until([&] { return !server.client->isConnected(); })) << "the old connection is left";

    // A result left at its default accepts the redirect. The session takes this answer itself and
    // only the ping after it reaches the handler, which is why one message is expected below.
    other.Send(FunRedirectConnectMessage(), MessageType::_cs_redirect_connect);
    other.Send(Ping(), MessageType::ping);
    ASSERT_TRUE(Until([&] { return !messages.empty(); }));
    EXPECT_THAT(events, ElementsAre(Type::kOpened, Type::kRedirectSucceeded));
    EXPECT_EQ(messages.size(), 1u);
}

TEST_F(QvSessionTest, ARefusedRedirectEndsTheSession) {
    Connect(server);
    ASSERT_TRUE(Until([&] { return !events.empty(); }));
    server.RedirectTo(other);
    ASSERT_TRUE(Until([&] { return other.received.size() == 2; }));
    FunRedirectConnectMessage refusal;
    refusal.result = FunRedirectConnectMessage::Result::EXPIRED;
    other.Send(refusal, MessageType::_cs_redirect_connect);
    ASSERT_TRUE(Until([&] { return events.size() == 3; }));
    EXPECT_THAT(events, ElementsAre(Type::kOpened, Type::kRedirectFailed, Type::kClosed));
}

TEST_F(QvSessionTest, ARedirectToNowhereFails) {
    Connect(server);
    ASSERT_TRUE(Until([&] { return !events.empty(); }));
    server.EndSession(SessionCloseMessage::Reason::kClosedForRedirection);
    ASSERT_TRUE(Until([&] { return events.size() == 3; }));
    EXPECT_THAT(events, ElementsAre(Type::kOpened, Type::kRedirectFailed, Type::kClosed));
}

TEST_F(QvSessionTest, EndsWhenTheStreamIsCutOrIsNone) {
    // The word of half announces 9 bytes but 2 follow, endless announces 0x7fffffff, and empty
    // announces none. Without its explicit length, half would end at its first zero byte.
    const std::string half("\x09\0\0\0\x30\x64", 6), endless("\xff\xff\xff\x7f", 4), empty(4, '\0');
    for (const std::string& bytes : {half, endless, empty}) {
        events.clear();
        Connect(server);
        ASSERT_TRUE(Until([&] { return !events.empty(); }));
        server.SendBytes(bytes);
        // Half a frame is no error, as the rest may still follow, so here the server has to cut
        // the connection. The other two end it by their length word alone.
        if (bytes == half) Settle(), server.client->Close();
        ASSERT_TRUE(Until([&] { return events.size() == 2; }));
        EXPECT_THAT(events, ElementsAre(Type::kOpened, Type::kClosed));
        EXPECT_THAT(messages, IsEmpty());
    }
}

TEST_F(QvSessionTest, SkipsAMalformedMessage) {
    Connect(server);
    ASSERT_TRUE(Until([&] { return !events.empty(); }));
    // The length word, 3, is right and only the payload is broken, so the stream stays in step and
    // the ping behind it still arrives.
    server.SendBytes(std::string("\x03\0\0\0\x30\xff\xff", 7));
    server.Send(Ping(), MessageType::ping);
    ASSERT_TRUE(Until([&] { return !messages.empty(); }));
    EXPECT_THAT(messages, ElementsAre("ping"));
}

TEST_F(QvSessionTest, GivesUpOnASilentServer) {
    server.isSilent = true;
    Connect(server);
    // The session counts as Connected before the server's opening arrives, so waiting for that
    // opening has a time limit of its own. It ends in kClosed, while a connection that was never
    // made ends in kStopped.
    ASSERT_TRUE(Until([&] { return session->Connected(); }));
    Settle();
    clock.Advance(QvSession::kAnswerSeconds);
    ASSERT_TRUE(Until([&] { return !events.empty(); }));
    EXPECT_THAT(events, ElementsAre(Type::kClosed));
}

TEST_F(QvSessionTest, EndsAConnectionThatIsReplacedBeforeItOpened) {
    server.isSilent = true;
    Connect(server);
    // The old connection must be accepted before it is replaced, or there would be nothing to see
    // closing. It never opened and so brings no event: the one kOpened is the other server's.
    ASSERT_TRUE(Until([&] { return server.client && server.client->isConnected(); }));
    Connect(other);
    EXPECT_TRUE(Until([&] { return !events.empty() && !server.client->isConnected(); }));
    EXPECT_THAT(events, ElementsAre(Type::kOpened));
}

// A full queue of connections makes a host that doesn't answer at all.
TEST_F(QvSessionTest, GivesUpOnASilentHost) {
    asio::io_context context;
    asio::ip::tcp::acceptor host(context, {asio::ip::make_address("127.0.0.1"), 0});
    host.listen(0);
    std::vector<asio::ip::tcp::socket> waiting;
    for (int i = 0; i < 3; ++i) {
        waiting.emplace_back(context).async_connect(host.local_endpoint(), [](asio::error_code) {});
    }
    Connect(host.local_endpoint().port());
    Settle();
    // While the clock stands still the attempt goes on. Moving it by kConnectSeconds makes
    // QvClientCore::Update give up.
    EXPECT_THAT(events, IsEmpty());
    clock.Advance(QvClientCore::kConnectSeconds);
    Settle();
    EXPECT_THAT(events, ElementsAre(Type::kStopped));
}

TEST_F(QvSessionTest, ReportsAHostThatRefusesOrHasNoName) {
    // The listener is destroyed at the end of this statement, which leaves a port where nobody
    // listens.
    const uint16_t nobody = TcpListener::Open("127.0.0.1", 0, 1)->Port();
    Connect(nobody);
    ASSERT_TRUE(Until([&] { return !events.empty(); }));
    Connect(0, "");
    ASSERT_TRUE(Until([&] { return events.size() == 2; }));
    EXPECT_THAT(events, ElementsAre(Type::kStopped, Type::kStopped));
}

// Whatever a callback does to the session, nobody hears of the old connection again and nothing is left over.
TEST_F(QvSessionTest, CallbacksMayEndOrRenewTheSession) {
    enum Act { Close, Reconnect, Destroy };
    enum When { AtOpening, AtMessage, AtRefusal };
    for (When when : {AtOpening, AtMessage, AtRefusal}) {
        for (Act act : {Close, Reconnect, Destroy}) {
            SCOPED_TRACE(testing::Message() << "when " << when << ", act " << act);
            session = std::make_unique<QvSession>();
            events.clear();
            messages.clear();
            bool acted = false;
            const auto react = [&] {
                // Acts once only: after Reconnect the new connection opens too, and acting on that
                // kOpened would reconnect without end.
                if (std::exchange(acted, true)) return;
                if (act == Close) session->Close();
                if (act == Reconnect) Connect(other);
                if (act == Destroy) session = nullptr;
            };
            onEvent = [&](SessionEventType event) {
                if (event == (when == AtRefusal ? Type::kRedirectFailed : Type::kOpened) && when != AtMessage) react();
            };
            onMessage = [&] {
                if (when == AtMessage) react();
            };
            Connect(server);
            ASSERT_TRUE(Until([&] { return !events.empty(); }));
            // Two pings tell the moments apart: acting at the opening hears none, acting at the
            // first message hears one, and the refusal comes after both.
            for (int i = 0; i < 2; ++i) server.Send(Ping(), MessageType::ping);
            if (when == AtRefusal) server.EndSession(SessionCloseMessage::Reason::kClosedForRedirection);
            ASSERT_TRUE(Until([&] { return acted; }));
            Settle();
            // Destroy adds nothing, so a destroyed session reports no kClosed. For AtRefusal with
            // Close the list is kOpened, kRedirectFailed, kClosed.
            std::vector<SessionEventType> expected{Type::kOpened};
            if (when == AtRefusal) expected.push_back(Type::kRedirectFailed);
            if (act == Close) expected.push_back(Type::kClosed);
            if (act == Reconnect) expected.push_back(Type::kOpened);
            EXPECT_EQ(events, expected);
            EXPECT_EQ(messages.size(), when == AtOpening ? 0u : when == AtMessage ? 1u : 2u);
            EXPECT_FALSE(server.client->isConnected());
        }
    }
}

}  // namespace
}  // namespace QvNet
