#include "protocol/wire/Encoder.h"

#include <cstdlib>
#include <new>

#include "protocol/wire/Writer.h"

namespace protocol {

Encoder::~Encoder() { std::free(start); }

std::string_view Encoder::Encode(const Message& message) {
    Writer out = message.Write({end, this});
    return {out.at, size_t(end - out.at)};
}

std::string_view Encoder::EncodeField(int32_t number, const Message& message) {
    Writer out = message.Write({end, this});
    size_t size = end - out.at;
    out = Writer::Raw(out, {});  // makes room
    out.Varint(size);
    out.Varint(uint64_t(number) << 3 | 2);
    return {out.at, size_t(end - out.at)};
}

std::string_view Encoder::EncodeAnything(const Message& message) {
    lenient = true;
    std::string_view bytes = Encode(message);
    lenient = false;
    return bytes;
}

Writer Writer::Grow(Writer out, size_t room) {
    Encoder& buffer = *out.buffer;
    size_t used = buffer.end - out.at;
    size_t size = (used + room) * 2 + 1024;
    char* start = static_cast<char*>(std::malloc(size));
    if (!start) throw std::bad_alloc();
    char* at = start + size - used;
    if (used) std::memcpy(at, out.at, used);
    std::free(buffer.start);
    buffer.start = start;
    buffer.end = start + size;
    return {at, &buffer};
}

Writer Writer::Raw(Writer out, std::string_view bytes) {
    out.Need(bytes.size() + 32);
    out.at -= bytes.size();
    if (!bytes.empty()) std::memcpy(out.at, bytes.data(), bytes.size());
    return out;
}

char* Writer::LongVarint(char* at, uint64_t value) {
    if (value >> 56) {
        int size = value >> 63 ? 10 : 9;
        at -= size;
        for (int i = 0; i < size - 1; ++i, value >>= 7) at[i] = char(value | 128);
        at[size - 1] = char(value);
        return at;
    }
    // All groups of seven bits at once, the highest one in the last of eight bytes. Those in front of the value are
    // still free, so it doesn't matter what they get.
    int groups = ((63 - __builtin_clzll(value)) * 37 >> 8) + 1;
    value <<= 56 - 7 * groups;
    value = (value & 0x000000000fffffff) | (value & 0x00fffffff0000000) << 4;
    value = (value & 0x00003fff00003fff) | (value & 0x0fffc0000fffc000) << 2;
    value = (value & 0x007f007f007f007f) | (value & 0x3f803f803f803f80) << 1;
    value |= 0x0080808080808080;
    std::memcpy(at - 8, &value, 8);
    return at - groups;
}

void Writer::Undeclared(const Encoder& buffer, const Enumeration& enumeration, int32_t value) {
    if (!buffer.lenient) throw WireError(std::string(enumeration.name) + " has no member " + std::to_string(value));
}

void Writer::MissingElement(const Encoder& buffer) {
    if (!buffer.lenient) throw WireError("a list holds an element that was never set");
}

}  // namespace protocol
