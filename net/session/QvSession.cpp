/*
 * Runs a session over a connection core: Update polls the core, turns its changes into events and
 * passes each message to OnRecv, which handles session messages here and gives the rest to the
 * receive callback. An opening is echoed before kOpened is raised. In a redirect the server first
 * names the new host, then closes the session for redirection; a second core connects, and once
 * its session opens the old core is closed and the token sent. Callbacks may destroy or reconnect
 * the session, so code touches no member after raising an event.
 */
#include "net/session/QvSession.h"

#include "core/GameCoreSetting.h"
#include "net/transport/QvClientCore.h"
#include "platform/base/Log.h"
#include "platform/time/Clock.h"
#include "protocol/MessageTable.h"
#include "protocol/VoskapiMessage.h"
#include "protocol/message_type.h"

using platform::Clock;
using platform::Log;

namespace QvNet {

using namespace qv::fun_message;

// Starts with an idle core, and later code only ever swaps in another, so m_ClientCore is never
// null and goes unchecked.
QvSession::QvSession() : m_ClientCore(std::make_shared<QvClientCore>()) {}
QvSession::~QvSession() { Close(); }

bool QvSession::Connected() const { return m_ClientCore->isConnected(); }

void QvSession::Connect(std::string_view ip, uint16_t port, ReceiveHandler reciverHandler,
                        SessionEvent sessionEventCB) {
    // What is left of an earlier session must go first: an old redirect host or token would
    // otherwise be used in this one.
    Close();
    m_SessionId.Clear();
    m_RedirectIp.clear();
    m_RedirectPort = 0;
    m_Token.clear();
    // Set before the core connects. It belongs to the class and not to one core, so the core made
    // for a redirect needs no call of its own.
    QvClientCore::SetKey(GameCoreSetting::instance()->NetworkKey);
    callbacks = std::make_shared<Callbacks>(std::move(reciverHandler), std::move(sessionEventCB));
    m_ClientCore = std::make_shared<QvClientCore>();
    m_ClientCore->Connect(ip, port);
}

// Ends both connections and the wait, but raises nothing; callers that owe an event raise it
// afterwards. The callbacks stay in place.
void QvSession::Close() {
    m_ClientCore->Close();
    if (m_OldClientCore) std::exchange(m_OldClientCore, nullptr)->Close();
    answerDue = 0;
}

// An empty envelope is dropped. The type is written into the caller's envelope, which is shared
// and not copied. The unsigned subtraction tests both ends of a range at once: 10000 gives 0 and
// 69999 gives 59999, so both are enciphered; 70000 gives 60000 and stays plain, as does 9999,
// which wraps to a huge number.
void QvSession::SendMessage(MessageType msg_type, const Envelope& message) {
    if (!message) return;
    message->msgtype2 = int32_t(msg_type);
    // Session and world messages go plain, the game's own enciphered.
    m_ClientCore->Send(message, uint32_t(msg_type) - 10000u < 60000u);
}

void QvSession::Update() {
    const platform::Ref<QvSession> self(this);
    const auto core = m_ClientCore;  // a callback may end this session or begin another connection
    // The test for 0 comes first, since 0 would otherwise count as a deadline long past.
    if (answerDue && Clock::RealTicks() >= answerDue) {
        Log::Error("Network", "connection closed: the server didn't answer for {} seconds", kAnswerSeconds);
        Close();
    }
    switch (core->Update()) {
        case QvClientCore::Change::None:
            break;
        case QvClientCore::Change::Connected:
            AwaitAnswer();
            break;
        case QvClientCore::Change::Failed:
            // Closed before the event, so a callback that reconnects isn't undone by a late Close.
            // Raising comes last because the session may be gone afterwards.
            Close();
            return Raise(SessionEventType::kStopped);
        case QvClientCore::Change::Disconnected:
            Close();
            return Raise(SessionEventType::kClosed);
    }
    // The session is checked before its member is read, as the last message may have destroyed it.
    // If a message replaced the core, by a redirect or a new Connect, reading stops and the new
    // core gets its turn at the next Update.
    while (self && core == m_ClientCore) {
        const Envelope envelope = core->Receive();
        if (!envelope) break;
        OnRecv(envelope);
    }
}

// Each call starts a full new wait: once when a connection is up, for the session to open, and
// again after the token is sent.
void QvSession::AwaitAnswer() { answerDue = Clock::RealTicks() + kAnswerSeconds * Clock::kTicksPerSecond; }

void QvSession::Raise(SessionEventType event) {
    // There are no callbacks until the first Connect.
    if (const auto keep = callbacks) keep->event(event);
}

void QvSession::OnRecv(const Envelope& envelope) {
    // Any message that carries an ID updates ours, session messages included.
    if (envelope->sid.Specified()) m_SessionId.SetId(envelope->sid);
    const auto type = MessageType(int32_t(envelope->msgtype2));
    if (ProcessInnerMsg(envelope, type)) return;
    if (const auto keep = callbacks) keep->receive(Vud::MessageTable::Lookup(type), envelope);
}

// True means that the message was a session message, even if its body couldn't be read, so such a
// message never reaches the game's handler.
bool QvSession::ProcessInnerMsg(const Envelope& envelope, MessageType type) {
    switch (type) {
        case MessageType::_sc_redirect:
            if (auto redirect = VoskapiMessage::GetMessage<FunRedirectMessage>(*envelope, type)) {
                // Without a port there is nowhere to go, and the close that follows fails the redirect.
                m_RedirectIp = redirect->ports.empty() ? "" : redirect->host;
                // Only the first port offered is used. Nothing connects yet; the values wait for
                // the close for redirection.
                m_RedirectPort = redirect->ports.empty() ? 0 : redirect->ports[0]->port;
                m_Token = redirect->token;
            }
            return true;
        case MessageType::_cs_redirect_connect:
            if (auto answer = VoskapiMessage::GetMessage<FunRedirectConnectMessage>(*envelope, type)) {
                // Cleared before the event, because the callback may already have begun another
                // connection with a deadline of its own.
                answerDue = 0;
                if (answer->result == FunRedirectConnectMessage::Result::OK)
                    Raise(SessionEventType::kRedirectSucceeded);
                else
                    FailRedirect();
            }
            return true;
        case MessageType::extension:
            if (auto session = VoskapiMessage::GetMessage<FunMessageExtension>(*envelope, type)) {
                if (session->session_open)
                    OnSessionOpen();
                else if (session->session_close)
                    OnSessionClose(session->session_close->reason);
            }
            return true;
        default:
            return false;
    }
}

void QvSession::OnSessionOpen() {
    FunMessageExtension echo;
    echo.session_open.Ensure();
    Answer(echo, MessageType::extension);
    // No old connection means that this is the first opening and the session is ready. Otherwise
    // it is the arrival after a redirect, and success is raised only when the server accepts the
    // token.
    if (!m_OldClientCore) {
        answerDue = 0;
        return Raise(SessionEventType::kOpened);
    }
    std::exchange(m_OldClientCore, nullptr)->Close();
    FunRedirectConnectMessage arrival;
    arrival.token = m_Token;
    Answer(arrival, MessageType::_cs_redirect_connect);
    AwaitAnswer();
}

// The server ends the connection after the echo, or, for a redirect, once the next one is open.
void QvSession::OnSessionClose(SessionCloseMessage::Reason reason) {
    FunMessageExtension echo;
    echo.session_close.Ensure().reason = reason;
    Answer(echo, MessageType::extension);
    // For other reasons the echo is all; the event follows when Update sees the connection end.
    if (reason != SessionCloseMessage::Reason::kClosedForRedirection) return;

    if (m_RedirectIp.empty()) return FailRedirect();
    // Still set if the server redirects again before the last redirect's session opened; that
    // older connection is closed so that only one is kept.
    if (m_OldClientCore) m_OldClientCore->Close();
    m_OldClientCore = std::exchange(m_ClientCore, std::make_shared<QvClientCore>());
    // Taking the host out leaves it empty, so another close for redirection without a new target
    // fails and doesn't return to this one.
    m_ClientCore->Connect(std::exchange(m_RedirectIp, {}), m_RedirectPort);
}

void QvSession::FailRedirect() {
    // Held in a local because the callback may destroy the session or connect anew; this way the
    // refused core is closed, not its replacement.
    const auto refused = m_ClientCore;
    Raise(SessionEventType::kRedirectFailed);  // which may end this session
    refused->Close();
}

void QvSession::Answer(const protocol::Message& payload, MessageType type) {
    SendMessage(type, VoskapiMessage::CreateFunMessage(payload, type));
}

}  // namespace QvNet
