/*
 * Holds the less common MessagePack reads that the inline ones in the header fall back on. Each
 * checks the bytes that are left before it reads a value and then moves the position past it.
 * Counts, whole numbers and reals leave the position alone when they fail, while skipping may stop
 * part of the way through.
 */
#include "gamedata/table/MessagePackReader.h"

namespace gamedata {

using Problem = MessagePackReader::Problem;

Problem MessagePackReader::ReadCount(size_t& count, uint8_t tag, int narrowest, Problem expected) {
    if (at == end) return kCutShort;
    if (*at < tag || *at > tag + 2) return expected;
    // Each further tag doubles the width: for texts 0xd9, 0xda and 0xdb mean 1, 2 and 4 bytes.
    // Lists start at 2, so their third tag, 0xde, would mean 8; that is the tag of a map and is
    // refused below.
    const int width = narrowest << (*at - tag);
    if (width > 4) return expected;
    if (Left() < size_t(1 + width)) return kCutShort;
    count = BigEndian(at + 1, width);
    at += 1 + width;
    return nullptr;
}

Problem MessagePackReader::ReadNumber(uint64_t& number, bool& isNegative) {
    if (at == end) return kCutShort;
    const uint8_t tag = *at;
    if (tag < 0x80 || tag >= 0xe0) {
        // The tag is the number itself: 0x05 is 5, and 0xff read as an int8 is -1.
        number = uint64_t(int64_t(int8_t(tag)));
        isNegative = tag >= 0xe0;
        ++at;
        return nullptr;
    }
    if (tag < 0xcc || tag > 0xd3) return "expected a whole number";
    // The low two bits give the width in both groups, unsigned from 0xcc and signed from 0xd0: 0
    // to 3 mean 1, 2, 4 and 8 bytes.
    const int width = 1 << (tag & 3);
    if (Left() < size_t(1 + width)) return kCutShort;
    number = BigEndian(at + 1, width);
    if (tag >= 0xd0) {
        // Extends the sign: the byte 0xfe is 254, and shifted left by 56 and back it is -2.
        // Unsigned forms don't touch isNegative, so callers start it at false.
        const int unused = 64 - 8 * width;
        number = uint64_t(int64_t(number << unused) >> unused);
        isNegative = int64_t(number) < 0;
    }
    at += 1 + width;
    return nullptr;
}

Problem MessagePackReader::ReadReal(float& value) {
    if (at == end) return kCutShort;
    if (*at == 0xca || *at == 0xcb) {
        const int width = *at == 0xca ? 4 : 8;
        if (Left() < size_t(1 + width)) return kCutShort;
        const uint64_t bits = BigEndian(at + 1, width);
        value = width == 4 ? std::bit_cast<float>(uint32_t(bits)) : float(std::bit_cast<double>(bits));
        at += 1 + width;
        return nullptr;
    }
    uint64_t number;
    bool isNegative = false;
    if (ReadNumber(number, isNegative)) return "expected a number";
    value = isNegative ? float(int64_t(number)) : float(number);
    return nullptr;
}

Problem MessagePackReader::SkipValues() {
    // Counts the values still to skip instead of recursing, so deep nesting uses no stack. For a
    // list of two numbers it goes from 1 to 3, then down to 0.
    for (uint64_t pending = 1; pending; --pending) {
        if (at == end) return kCutShort;
        const uint8_t tag = *at;
        uint64_t bytes = 1;
        if (tag < 0x80 || tag >= 0xe0 || tag == kNil || tag == 0xc2 || tag == 0xc3) {
            // it stands in its tag
        } else if (tag < 0xa0 || (tag >= 0xdc && tag < 0xe0)) {
            const bool isMap = tag < 0x90 || tag >= 0xde;
            size_t count;
            if (Problem problem = isMap ? ReadMap(count) : ReadArray(count)) return problem;
            pending += isMap ? 2 * count : count;
            // Each value takes at least a byte, and the container, already read, is still in
            // pending; hence the 1. This also keeps the sum from overflowing.
            if (pending > Left() + 1) return kCutShort;
            continue;
        } else if (tag < 0xc0) {
            bytes += tag & 0x1f;
        } else if (tag == 0xc1) {
            return "unknown kind of value";
        } else if (tag >= 0xca && tag <= 0xd8) {  // numbers, and extensions of a fixed length
            // From 0xd4 on, each width includes the byte that holds the extension's type.
            constexpr uint8_t widths[] = {4, 8, 1, 2, 4, 8, 1, 2, 4, 8, 2, 3, 5, 9, 17};
            bytes += widths[tag - 0xca];
        } else {  // binary data, extensions and texts, their length in 1, 2 or 4 bytes
            const uint8_t first = tag >= 0xd9 ? 0xd9 : tag >= 0xc7 ? 0xc7 : 0xc4;
            size_t count;
            if (Problem problem = ReadCount(count, first, 1, "")) return problem;
            // ReadCount has already passed the tag and the length, so the tag isn't counted again;
            // extensions from 0xc7 have a type byte besides their data.
            bytes = count + (first == 0xc7 ? 1 : 0);
        }
        if (bytes > Left()) return kCutShort;
        at += bytes;
    }
    return nullptr;
}

}  // namespace gamedata
