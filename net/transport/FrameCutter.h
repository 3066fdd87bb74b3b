#pragma once
#include <string>

#include "net/transport/QvBuffer.h"

namespace QvNet {

// Cuts the received byte stream at the ends of frames. Frames that arrived together stay together in one buffer, and
// only the piece of a frame behind them is copied.
class FrameCutter {
public:
    explicit FrameCutter(uint32_t maxPayload) : maxPayload(maxPayload) {}

    // The whole frames that these bytes complete, ready for reading, or none. Fills `error` when no stream of frames
    // can look like this; then the connection is of no more use.
    QvBufferRef Add(const uint8_t* bytes, int count, std::string& error);

private:
    const uint32_t maxPayload;
    QvBufferRef waiting;
};

}  // namespace QvNet
