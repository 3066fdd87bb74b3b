/*
 * Turns envelopes into frames on a TcpLink and received frames back into envelopes. The owner
 * calls Update regularly: it applies the connect timeout, reports a change of connection state
 * once and sets how many waiting buffers Receive may take. Receive is then called until it gives
 * null. A buffer may hold several frames, so it stays in `frames` between calls and goes back to
 * the pool after its last frame.
 */
#include "net/transport/QvClientCore.h"

#include <utility>

#include "net/transport/RC4.h"
#include "platform/base/Log.h"
#include "platform/time/Clock.h"
#include "protocol/VoskapiMessage.h"
#include "protocol/envelope.h"
#include "protocol/wire/Encoder.h"

using platform::Clock;
using platform::Log;

namespace QvNet {

void QvClientCore::SetKey(std::string_view key) {
    RC4::ClearProcessKey();
    RC4::AddProcessKey(key);
}

void QvClientCore::Connect(std::string_view hostName, int32_t port) {
    Close();
    // Set before the link is made, so that an attempt that fails at once, or has no host name,
    // still shows up in Update as a change from Connecting and is reported as Failed.
    m_OldConState = ConState::Connecting;
    connectStarted = Clock::RealTicks();
    if (hostName.empty()) {
        Log::Error("Network", "Unable to resolve the specified address");
        link = nullptr;
    } else {
        link = TcpLink::Connect(hostName, uint16_t(port), maxPayload);
    }
}

void QvClientCore::Close() {
    if (link) link->Close();
    if (frames) std::exchange(frames, nullptr)->Recycle(false);
}

QvClientCore::Change QvClientCore::Update() {
    if (conState() == ConState::Connecting &&
        Clock::RealTicks() - connectStarted >= kConnectSeconds * Clock::kTicksPerSecond) {
        Log::Error("Network", "Unable to connect");
        link->Close();
    }
    // Buffers that arrive after this count wait for the next Update, so a fast sender can't keep a
    // Receive loop busy without end.
    framesDue = link ? link->Waiting() : 0;
    const ConState now = conState(), before = std::exchange(m_OldConState, now);
    if (now == before) return Change::None;
    if (now == ConState::Connected) return Change::Connected;
    if (now == ConState::Connecting) return Change::None;
    return before == ConState::Connected ? Change::Disconnected : Change::Failed;
}

Envelope QvClientCore::Receive() {
    while (isConnected()) {
        if (!frames) {
            if (!framesDue || !(frames = link->Receive())) break;
            --framesDue;
        }
        const uint32_t word = frames->ReadInt();
        const std::span payload(frames->current(), word & ~QvBuffer::kEnciphered);
        frames->SetPosition(frames->position() + int(payload.size()));
        Envelope envelope = Decode(payload, word & QvBuffer::kEnciphered);
        // Only now, after Decode, may the buffer go back, because the payload points into its
        // bytes.
        if (frames->size() == 0) std::exchange(frames, nullptr)->Recycle(false);
        // A message that couldn't be decoded gives null and the loop goes on to the next frame, so
        // null from Receive doesn't stand for a bad message.
        if (envelope) return envelope;
    }
    return nullptr;
}

Envelope QvClientCore::Decode(std::span<uint8_t> payload, bool enciphered) {
    // RC4 combines the bytes with a key stream by XOR, so the same call enciphers and deciphers,
    // here in place.
    if (enciphered && !RC4::Encrypt(payload)) {
        Log::Error("Network", "an enciphered message was skipped: no cipher key is set");
        return nullptr;
    }
    try {
        return VoskapiMessage::Deserialize({reinterpret_cast<const char*>(payload.data()), payload.size()});
    } catch (const protocol::WireError& error) {
        Log::Error("Network", "a malformed message of {} bytes was skipped: {}", payload.size(), error.what());
        return nullptr;
    }
}

void QvClientCore::Send(const Envelope& envelope, bool bEncrypt) {
    if (!isConnected() || !envelope) return;
    static thread_local protocol::Encoder encoder;
    const std::string_view payload = encoder.Encode(*envelope);

    QvBufferRef buffer = QvBuffer::Create();
    buffer->BeginWriting(false).Write(uint32_t(0));
    buffer->Write(payload.data(), int(payload.size()));
    buffer->EndPacket(bEncrypt);
    // EndPacket has set the position to 0, so the payload starts behind the length word. The word
    // itself stays plain, since the receiver needs it to cut frames before deciphering.
    if (bEncrypt && !RC4::Encrypt({buffer->current() + QvBuffer::kLengthSize, payload.size()}))
        return Log::Error("Network", "a message was not sent: no cipher key is set");
    link->Send(std::move(buffer));
}

}  // namespace QvNet
