/*
 * Walks the length words to find where the last complete frame ends; the bytes up to there are
 * handed out and the rest waits for the next Add.
 */
#include "net/transport/FrameCutter.h"

namespace QvNet {

QvBufferRef FrameCutter::Add(const uint8_t* bytes, int count, std::string& error) {
    if (!waiting) waiting = QvBuffer::Create();
    waiting->BeginWriting(true).Write(bytes, count);

    const int end = waiting->size();
    int whole = 0;  // where the last whole frame ends
    while (end - whole >= QvBuffer::kLengthSize) {
        const uint32_t payload = uint32_t(waiting->PeekInt(whole)) & ~QvBuffer::kEnciphered;
        if (payload == 0) {
            error = "a frame without a payload ends the connection";
            return nullptr;
        }
        // Checked before the payload has arrived, so a huge length is refused at once instead of
        // being collected.
        if (payload > maxPayload) {
            error =
                "a frame of " + std::to_string(payload) + " bytes is over the limit of " + std::to_string(maxPayload);
            return nullptr;
        }
        if (uint32_t(end - whole - QvBuffer::kLengthSize) < payload) break;
        whole += QvBuffer::kLengthSize + int(payload);
    }
    if (!whole) return nullptr;

    QvBufferRef frames = std::move(waiting);
    if (whole < end) {
        waiting = QvBuffer::Create();
        waiting->BeginWriting(false).Write(frames->buffer() + whole, end - whole);
        // EndWriting takes the end of the readable bytes from the position, so this leaves out the
        // copied piece: with 12 bytes and a frame of 9, three move on.
        frames->SetPosition(whole);
    }
    frames->EndWriting();
    return frames;
}

}  // namespace QvNet
