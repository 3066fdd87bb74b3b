/*
 * Pins down the bytes of a frame, the way buffers return to the pool, the cutting of a stream into
 * frames and the order in which QvList gives its items back. The FrameCutter test sends one stream
 * in pieces of several sizes and expects the same frames from each. The pool is shared by the
 * process, so the recycling test relies on no other thread using it meanwhile.
 */
#include "net/transport/QvBuffer.h"

#include <gtest/gtest.h>

#include <string>

#include "net/transport/FrameCutter.h"

namespace QvNet {
namespace {

std::string Hex(QvBuffer& buffer) {
    std::string text;
    char digits[4];
    for (int i = 0; i < buffer.size(); ++i) {
        std::snprintf(digits, sizeof digits, "%02x", buffer.current()[i]);
        text += digits;
    }
    return text;
}

TEST(QvBuffer, CompletesAFrameWithItsLengthWord) {
    // Five payload bytes give the word 05000000 in little-endian order; the mark is the highest
    // bit and so turns the last byte into 80.
    for (auto [enciphered, expected] : {std::pair{false, "050000003064a20600"}, {true, "050000803064a20600"}}) {
        auto buffer = QvBuffer::Create();
        buffer->BeginWriting(false).Write(uint32_t(0));
        buffer->Write("\x30\x64\xa2\x06\0", 5);
        EXPECT_EQ(buffer->EndPacket(enciphered), 9);
        EXPECT_EQ(Hex(*buffer), expected);
        EXPECT_EQ(buffer->EndPacket(enciphered), 9) << "writes nothing twice";
        buffer->BeginReading(4);
        EXPECT_EQ(buffer->size(), 5);
    }
}

TEST(QvBuffer, PeeksOnlyAtWhatWasWritten) {
    auto buffer = QvBuffer::Create();
    buffer->BeginWriting(false).Write("\1\2\3", 3);
    EXPECT_EQ(buffer->PeekInt(0), -1);
    buffer->Write(uint8_t(4));
    EXPECT_EQ(buffer->PeekInt(0), 0x04030201);
    EXPECT_EQ(buffer->PeekByte(3), 4);
    EXPECT_EQ(buffer->PeekByte(4), -1);
    EXPECT_EQ(buffer->position(), 4);
}

TEST(QvBuffer, GoesBackToThePoolOnceNobodyUsesIt) {
    auto buffer = QvBuffer::Create();
    buffer->BeginWriting(false).Write(std::string(4096, 'x').data(), 4096);
    // Create counted one use and this adds a second, so the first Recycle below only counts down.
    buffer->MarkAsUsed();
    EXPECT_FALSE(buffer->Recycle());
    EXPECT_TRUE(buffer->Recycle());
    EXPECT_FALSE(buffer->Recycle()) << "it is there already";
    auto again = QvBuffer::Create();
    EXPECT_EQ(again, buffer) << "the last one back goes out first";
    EXPECT_EQ(again->size(), 0);
    // The 4096 bytes took the vector over the limit of 1024, so Recycle replaced it.
    EXPECT_EQ(again->capacity(), 256) << "idle buffers hold little";
}

// However the stream is torn apart, the same frames come out.
TEST(FrameCutter, CutsAtTheEndsOfFrames) {
    std::string stream, expected;
    for (int size : {1, 5, 300, 2, 70000, 3}) {
        QvBuffer frame;
        frame.BeginWriting(false).Write(uint32_t(size));
        stream.append(reinterpret_cast<char*>(frame.buffer()), 4).append(size_t(size), char('a' + size % 26));
    }
    // Pieces of 1, 3 and 7 bytes also tear length words apart, while the last size brings all six
    // frames in one call.
    for (size_t piece : {size_t(1), size_t(3), size_t(7), size_t(1000), stream.size()}) {
        FrameCutter cutter(1 << 20);
        std::string error, received;
        for (size_t at = 0; at < stream.size(); at += piece) {
            const std::string part = stream.substr(at, piece);
            auto frames = cutter.Add(reinterpret_cast<const uint8_t*>(part.data()), int(part.size()), error);
            ASSERT_EQ(error, "");
            while (frames && frames->size()) {
                const int size = int(frames->ReadInt());
                ASSERT_LE(size, frames->size()) << "a frame in pieces";
                // The bar marks where a frame ended, so frames cut at other places would give
                // another text.
                received += std::string(frames->current(), frames->current() + size) + '|';
                frames->SetPosition(frames->position() + size);
            }
        }
        if (expected.empty()) expected = received;
        EXPECT_EQ(received, expected);
        // Each of the six frames loses its 4-byte word and gains a bar: 70335 - 24 + 6 = 70317.
        EXPECT_EQ(received.size(), stream.size() - 6 * 4 + 6);
    }
}

TEST(FrameCutter, RefusesLengthsThatNoFrameHas) {
    // In turn: no payload, no payload but the cipher mark, 1 + 4 * 256 = 1025 bytes against a
    // limit of 1024, and the largest length with the mark set.
    for (const char* word : {"\0\0\0\0", "\0\0\0\x80", "\1\4\0\0", "\xff\xff\xff\xff"}) {
        FrameCutter cutter(1024);
        std::string error;
        EXPECT_EQ(cutter.Add(reinterpret_cast<const uint8_t*>(word), 4, error), nullptr);
        EXPECT_NE(error, "");
    }
}

TEST(QvList, GrowsByDoublingAndGivesItsLastItemFirst) {
    QvList<int> list;
    EXPECT_EQ(list.Pop(), 0);
    for (int i = 0; i < 33; ++i) {
        list.Add(i);
        EXPECT_EQ(list.capacity(), i < 32 ? 32 : 64);
    }
    // The list now holds two sevens, at index 7 and at the end. Remove takes the first and Pop the
    // other, which leaves 32 of the 34 items; RemoveAt past the end changes nothing.
    list.Insert(99, 7);  // past the end: appended
    EXPECT_TRUE(list.Remove(7));
    EXPECT_EQ(list.Pop(), 7) << "only the first was removed";
    EXPECT_FALSE(list.Remove(7));
    list.RemoveAt(list.size());
    EXPECT_EQ(list.size(), 32);
}

}  // namespace
}  // namespace QvNet
