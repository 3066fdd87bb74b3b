/*
 * Moves one byte vector between writing and reading, with mPosition as the cursor of both. Leaving
 * the writing state fixes mSize at the cursor, and from then on size() counts what is left to
 * read. A frame is written behind an empty length word, which CompleteFrame fills in before it
 * turns the buffer to reading. Create and Recycle pass idle buffers through the pool under its
 * lock, and the use counter decides when a checked Recycle succeeds.
 */
#include "net/transport/QvBuffer.h"

#include <cstring>
#include <mutex>

namespace QvNet {

namespace {

struct Pool {
    std::mutex lock;
    QvList<QvBufferRef> free;
};

// Never destroyed: the I/O thread may hand a buffer back while the program ends.
Pool& ThePool() {
    static Pool& pool = *new Pool;
    return pool;
}

constexpr size_t kKept = 256, kTooLarge = 1024;  // what an idle buffer holds

}  // namespace

QvBufferRef QvBuffer::Create(bool markAsUsed) {
    QvBufferRef buffer;
    {
        Pool& pool = ThePool();
        std::lock_guard guard(pool.lock);
        buffer = pool.free.Pop();
        if (buffer) buffer->mInPool = false;
    }
    if (!buffer) buffer = std::make_shared<QvBuffer>();
    buffer->mCounter = markAsUsed ? 1 : 0;
    return buffer;
}

int QvBuffer::recycleQueue() {
    Pool& pool = ThePool();
    std::lock_guard guard(pool.lock);
    return pool.free.size();
}

bool QvBuffer::Recycle(bool checkUsedFlag) {
    Pool& pool = ThePool();
    std::lock_guard guard(pool.lock);
    // The pool flag is tested first, so a buffer already in the pool isn't counted down or added
    // twice. With two uses, the first checked Recycle takes the counter to 1 and answers false,
    // the second takes it to 0 and pools the buffer.
    if (mInPool || (checkUsedFlag && !MarkAsUnused())) return false;
    Clear();
    mInPool = true;
    // Needs a buffer that a shared_ptr owns; one on the stack can't be recycled.
    pool.free.Add(shared_from_this());
    return true;
}

bool QvBuffer::MarkAsUnused() {
    if (--mCounter > 0) return false;
    mSize = mPosition = 0;
    mWriting = true;
    return true;
}

void QvBuffer::Clear() {
    mCounter = 0;
    mSize = mPosition = 0;
    mWriting = true;
    // clear() keeps the capacity, so a vector grown past kTooLarge is swapped for a small one;
    // otherwise one big message would hold its memory in the pool.
    if (mStream.capacity() > kTooLarge) {
        std::vector<uint8_t>().swap(mStream);
        mStream.reserve(kKept);
    }
    mStream.clear();
}

QvBuffer& QvBuffer::BeginWriting(bool append) {
    // Appending to a buffer that is being read starts again from zero.
    if (!append || !mWriting) mPosition = mSize = 0;
    mWriting = true;
    return *this;
}

QvBuffer& QvBuffer::BeginWriting(int startOffset) {
    mPosition = startOffset;
    mWriting = true;
    return *this;
}

int QvBuffer::EndWriting() {
    BeginReading();
    return mSize;
}

QvBuffer& QvBuffer::BeginReading() {
    if (mWriting) BeginReading(0);
    return *this;
}

QvBuffer& QvBuffer::BeginReading(int startOffset) {
    if (mWriting) mSize = mPosition;
    mWriting = false;
    mPosition = startOffset;
    return *this;
}

void QvBuffer::Write(const void* bytes, int count) {
    const auto* from = static_cast<const uint8_t*>(bytes);
    if (size_t(mPosition) > mStream.size()) mStream.resize(size_t(mPosition));
    // Bytes that lie over existing ones are overwritten and the rest is appended. With 9 bytes
    // stored, position 7 and count 4, two are overwritten and two added.
    int over = std::min(count, int(mStream.size()) - mPosition);
    if (over > 0) std::memcpy(current(), from, size_t(over));
    mStream.insert(mStream.end(), from + over, from + count);
    mPosition += count;
}

static uint32_t LittleEndian(const uint8_t* at) {
    return at[0] | uint32_t(at[1]) << 8 | uint32_t(at[2]) << 16 | uint32_t(at[3]) << 24;
}

uint32_t QvBuffer::ReadInt() {
    const uint32_t value = LittleEndian(current());
    mPosition += 4;
    return value;
}

int QvBuffer::PeekByte(int offset) const { return mPosition < offset + 1 ? -1 : mStream[size_t(offset)]; }

int32_t QvBuffer::PeekInt(int offset) const {
    return mPosition < offset + 4 ? -1 : int32_t(LittleEndian(mStream.data() + offset));
}

int QvBuffer::CompleteFrame(int start, uint32_t mark, int position) {
    // A completed frame is already in the reading state, so a second call leaves its bytes alone.
    if (!mWriting) return mSize;
    const int end = mPosition;
    // Steps back to fill in the length word, then returns to the end, because BeginReading takes
    // mSize from the position. A frame from 0 to 9 gets the length 9 - 0 - 4 = 5.
    mPosition = start;
    Write(uint32_t(end - start - kLengthSize) | mark);
    mPosition = end;
    BeginReading(position);
    return mSize;
}

int QvBuffer::EndPacket(bool bEncrypt) { return CompleteFrame(0, bEncrypt ? kEnciphered : 0, 0); }
int QvBuffer::EndTcpPacketStartingAt(int startOffset) { return CompleteFrame(startOffset, 0, 0); }
int QvBuffer::EndTcpPacketWithOffset(int offset) { return CompleteFrame(0, 0, offset); }

void QvBuffer::CopyTo(QvBuffer& target) const {
    target.BeginWriting(false);
    if (size() > 0) target.Write(mStream.data() + (mWriting ? 0 : mPosition), size());
    target.EndWriting();
}

}  // namespace QvNet
