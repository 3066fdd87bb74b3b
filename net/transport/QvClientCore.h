#pragma once
#include <memory>
#include <span>
#include <string_view>

#include "net/transport/TcpLink.h"
#include "protocol/Message.h"

namespace qv::fun_message {
struct FunMessage;
}

namespace QvNet {

using Envelope = protocol::Shared<qv::fun_message::FunMessage>;

// The byte level of one connection between a client and a game server, on either side. Its owner asks it for what came
// about, from one thread, so that nothing is ever called from here.
class QvClientCore {
public:
    // Settings, which the other end has to share.
    static void SetKey(std::string_view key);              // 32 digits; enciphered messages need it
    static inline uint32_t maxPayload = 16 * 1024 * 1024;  // a larger frame ends the connection

    static constexpr int kConnectSeconds = 5;

    QvClientCore() = default;
    explicit QvClientCore(std::shared_ptr<TcpLink> accepted) : link(std::move(accepted)) {}
    QvClientCore(const QvClientCore&) = delete;
    ~QvClientCore() { Close(); }

    void Connect(std::string_view hostName, int32_t port);
    void Close();

    // What became of the connection since the last call. A connection made and lost in between counts as failed. What
    // has come until then may be received; what comes later waits for the next call, so that a fast server holds up
    // nobody.
    enum class Change : uint8_t { None, Connected, Failed, Disconnected };
    Change Update();

    // The next message, or none for now. What waited when a connection ended is dropped.
    Envelope Receive();
    void Send(const Envelope& envelope, bool bEncrypt);

    ConState conState() const { return link ? link->State() : ConState::NotConnected; }
    bool isConnected() const { return conState() == ConState::Connected; }
    bool IsSendPacketEmpty() const { return !link || link->IsSendEmpty(); }

    // Small frames leave at once instead of waiting to be joined. On from the start.
    void SetNoDelay(bool to) { link ? link->SetNoDelay(to) : void(); }

private:
    static Envelope Decode(std::span<uint8_t> payload, bool enciphered);

    std::shared_ptr<TcpLink> link;
    ConState m_OldConState = ConState::End;  // as last reported; End: nothing yet
    QvBufferRef frames;                      // received together, partly handed over
    size_t framesDue = 0;                    // of those that wait
    int64_t connectStarted = 0;
};

}  // namespace QvNet
