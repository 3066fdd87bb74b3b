#pragma once
#include <memory>
#include <string_view>

#include "net/transport/QvBuffer.h"

namespace QvNet {

enum class ConState : int32_t { NotConnected, Connecting, Connected, End };

// One TCP connection whose bytes move on the I/O thread, which cuts them into frames and never calls out. Each attempt
// to connect has a link of its own, so that a late completion can't touch the next one. Whoever holds the link closes
// it. All operations answer at once.
class TcpLink {
public:
    static std::shared_ptr<TcpLink> Connect(std::string_view host, uint16_t port, uint32_t maxPayload);
    virtual ~TcpLink() = default;

    virtual ConState State() const = 0;
    virtual void Send(QvBufferRef frame) = 0;
    // A server that speaks faster than it is heard has to wait once so many bytes do.
    static constexpr size_t kMostWaiting = 32 << 20;
    virtual size_t Waiting() = 0;       // how often Receive has something
    virtual QvBufferRef Receive() = 0;  // the oldest received frames, or none
    virtual bool IsSendEmpty() = 0;
    virtual void SetNoDelay(bool to) = 0;
    virtual void Close() = 0;  // drops what waits in either direction
};

// Accepts connections, for a server that speaks the same frames.
class TcpListener {
public:
    // Port 0 takes any free one. None, with a logged reason, when the port can't be had.
    static std::unique_ptr<TcpListener> Open(std::string_view address, uint16_t port, uint32_t maxPayload);
    virtual ~TcpListener() = default;

    virtual uint16_t Port() const = 0;
    virtual std::shared_ptr<TcpLink> Accept() = 0;  // the next new connection, or none
};

// Returns when the I/O thread has taken in what had arrived. For tests, whose clock would run ahead of a busy machine.
void AwaitIo();

}  // namespace QvNet
