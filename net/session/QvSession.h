#pragma once
#include <memory>
#include <string>

#include "net/session/SessionId.h"
#include "platform/base/Bound.h"
#include "protocol/envelope.h"

namespace Vud {
enum class MessageType : int32_t;
}

namespace QvNet {

using Envelope = protocol::Shared<qv::fun_message::FunMessage>;
using Vud::MessageType;

class QvClientCore;

enum class SessionEventType : int32_t {
    kOpened,           // the server is ready for requests
    kConnected,        // not raised
    kStopped,          // no connection came about
    kClosed,           // the connection was lost
    kRedirectStarted,  // not raised
    kRedirectSucceeded,
    kRedirectFailed,
};

// The session with a game server over one connection, and over those that the server redirects it to. It answers the
// session messages itself and hands on all others. Everything it has to say comes inside Update, on the main thread; a
// callback may close, reconnect or destroy it.
class QvSession final : public platform::Entity {
public:
    using SessionEvent = platform::Bound<void(SessionEventType)>;
    using ReceiveHandler = platform::Bound<void(std::string_view name, const Envelope& envelope)>;

    static constexpr int kAnswerSeconds = 10;  // how long the server may take to open a session or accept a redirect

    QvSession();
    ~QvSession() override;

    // Leaves any connection before.
    void Connect(std::string_view ip, uint16_t port, ReceiveHandler reciverHandler, SessionEvent sessionEventCB);
    void SendMessage(MessageType msg_type, const Envelope& message);
    void Update();
    void Close();

    const std::string& Id() const { return m_SessionId.id_string(); }
    bool Connected() const;

private:
    struct Callbacks {
        ReceiveHandler receive;
        SessionEvent event;
    };

    void Raise(SessionEventType event);
    void OnRecv(const Envelope& envelope);
    bool ProcessInnerMsg(const Envelope& envelope, MessageType type);
    void OnSessionOpen();
    void OnSessionClose(qv::fun_message::SessionCloseMessage::Reason reason);
    void FailRedirect();
    void Answer(const protocol::Message& payload, MessageType type);
    void AwaitAnswer();

    std::shared_ptr<QvClientCore> m_ClientCore;
    std::shared_ptr<QvClientCore> m_OldClientCore;  // the connection being left, until the next one is open
    std::shared_ptr<const Callbacks> callbacks;     // kept while one runs, though it may replace them
    SessionId m_SessionId;
    int64_t answerDue = 0;  // 0: nothing is awaited

    int32_t m_RedirectPort = 0;
    std::string m_RedirectIp;
    std::string m_Token;
};

}  // namespace QvNet
