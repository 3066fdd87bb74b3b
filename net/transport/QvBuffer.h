#pragma once
#include <atomic>
#include <cstdint>
#include <memory>
#include <vector>

#include "net/transport/QvList.h"

namespace QvNet {

class QvBuffer;
using QvBufferRef = std::shared_ptr<QvBuffer>;

// A packet's bytes: written, completed to a frame, then read. Buffers are reused through one pool of the process, which
// any thread may call; the bytes of a buffer belong to one thread at a time.
//
// A frame is a length word (32 bits, little-endian; it counts what follows) and its payload. The word's highest bit
// marks an enciphered payload.
class QvBuffer : public std::enable_shared_from_this<QvBuffer> {
public:
    static constexpr uint32_t kEnciphered = 0x80000000;
    static constexpr int kLengthSize = 4;

    static QvBufferRef Create(bool markAsUsed = true);
    static int recycleQueue();  // the number of buffers in the pool

    // Back into the pool, with the use check only when nobody else uses it. Answers whether it went there.
    bool Recycle(bool checkUsedFlag = true);
    void MarkAsUsed() { ++mCounter; }
    bool MarkAsUnused();
    void Clear();

    // While writing, what was written; while reading, what is left to read.
    int size() const { return mWriting ? mPosition : mSize - mPosition; }
    int position() const { return mPosition; }
    void SetPosition(int to) { mPosition = to; }
    uint8_t* buffer() { return mStream.data(); }
    uint8_t* current() { return mStream.data() + mPosition; }
    int capacity() const { return int(mStream.capacity()); }

    QvBuffer& BeginWriting(bool append);
    QvBuffer& BeginWriting(int startOffset);
    int EndWriting();
    QvBuffer& BeginReading();
    QvBuffer& BeginReading(int startOffset);

    void Write(const void* bytes, int count);
    template <class T>
    requires std::is_integral_v<T>
    void Write(T value) {
        uint8_t bytes[sizeof(T)];
        for (unsigned i = 0; i < sizeof(T); ++i) bytes[i] = uint8_t(std::make_unsigned_t<T>(value) >> 8 * i);
        Write(bytes, int(sizeof(T)));
    }

    uint32_t ReadInt();

    // While writing: what stands at an offset, or -1 when too little was written.
    int PeekByte(int offset) const;
    int32_t PeekInt(int offset) const;

    template <class Id>
    requires(sizeof(Id) <= 2) QvBuffer& BeginPacket(Id packetID) {
        BeginWriting(false).Write(uint32_t(0));
        Write(packetID);
        return *this;
    }
    // Each writes the length word and answers the size of the whole frame.
    int EndPacket(bool bEncrypt);
    int EndTcpPacketStartingAt(int startOffset);
    int EndTcpPacketWithOffset(int offset);

    void CopyTo(QvBuffer& target) const;

private:
    int CompleteFrame(int start, uint32_t word, int position);

    std::vector<uint8_t> mStream;
    std::atomic<int32_t> mCounter = 0;
    int32_t mPosition = 0;
    int32_t mSize = 0;  // while reading, where the written bytes end
    bool mWriting = false;
    bool mInPool = false;
};

}  // namespace QvNet
