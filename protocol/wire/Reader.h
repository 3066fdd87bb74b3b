#pragma once
#include <cstring>
#include <type_traits>

#include "protocol/Class.h"
#include "protocol/Message.h"

#define WIRE_INLINE __attribute__((always_inline)) inline

namespace protocol {

void AppendVarint(std::string& out, uint64_t value);

// The part of the input that one message takes. The generated readers handle the fields that arrive as they are always
// written; every other form goes through Other, which brings it into that form first.
struct Reader {
    const char* at;
    const char* end;

    WIRE_INLINE bool More() const { return at < end; }

    WIRE_INLINE uint32_t Tag() {
        uint32_t first = uint8_t(*at);
        if (first < 128) {
            ++at;
            return first;
        }
        if (end - at >= 2 && uint8_t(at[1]) < 128) {
            uint32_t tag = (first & 127) | uint32_t(uint8_t(at[1])) << 7;
            at += 2;
            return tag;
        }
        return 0;  // Other reads it again
    }

    template <class T>
    requires std::is_arithmetic_v<T> WIRE_INLINE void Value(T& to) {
        if constexpr (std::is_floating_point_v<T>) {
            if (size_t(end - at) < sizeof to) Damaged("it ends inside a number");
            std::memcpy(&to, at, sizeof to);
            at += sizeof to;
        } else if (at < end && uint8_t(*at) < (std::is_same_v<T, bool> ? 2 : 128)) {
            to = T(*at++);
        } else {
            Varint varint = sizeof to == 8 ? LongVarint(at, end) : ShortVarint(at, end, std::is_signed_v<T>);
            if (std::is_same_v<T, bool> && varint.value > 1) Damaged("a truth value is neither 0 nor 1");
            to = T(varint.value);
            at = varint.end;
        }
    }

    template <class E>
    requires std::is_enum_v<E> WIRE_INLINE void Value(E& to) {
        int32_t value;
        Value(value);
        if (!IsMember(E(value))) Undeclared(EnumerationOf<E>::value, value);
        to = E(value);
    }

    template <class T, int32_t Default>
    WIRE_INLINE void Value(Optional<T, Default>& to) {
        T value;
        Value(value);
        to = value;
    }

    WIRE_INLINE void Value(Text& to) { to.Assign(Sized()); }
    WIRE_INLINE void Value(Bytes& to) { to.Append(Sized()); }

    template <class T>
    WIRE_INLINE void Value(Shared<T>& to) {
        CountRecord();
        std::string_view bytes = Sized();
        to.Ensure().Read({bytes.data(), bytes.data() + bytes.size()});
    }

    // A list's elements follow each other, each with its own tag.
    template <uint32_t Tag, class T>
    WIRE_INLINE void List(std::vector<T>& list) {
        do {
            if constexpr (std::is_same_v<T, Text> || std::is_same_v<T, Bytes>) CountRecord();
            Value(list.emplace_back());
        } while (Next<Tag>());
    }

    // An unknown field, or a known one in another form than usual. Its tag begins at start.
    WIRE_INLINE void Other(const char* start, Message& message) { at = OtherField(start, end, message); }

    struct Varint {
        uint64_t value;
        const char* end;
    };
    static Varint LongVarint(const char* at, const char* end);
    static const char* Skip(const char* at, const char* end, uint32_t tag, int depth = 0);
    // A field's tag in any form. Its end is where the value begins.
    static Varint LongTag(const char* at, const char* end);
    [[noreturn]] static void Damaged(const char* what);

    // An empty record, or text of a list, takes two bytes here and many more in memory, so a message may only bring so
    // many.
    static constexpr int mostRecords = 200000;
    static inline constinit thread_local int recordsLeft = 0;

private:
    WIRE_INLINE static void CountRecord() {
        if (--recordsLeft < 0) Damaged("it holds too many records");
    }

    template <uint32_t Tag>
    WIRE_INLINE bool Next() {
        constexpr char bytes[2] = {char(Tag < 128 ? Tag : Tag | 128), char(Tag >> 7)};
        constexpr int size = Tag < 128 ? 1 : 2;
        if (end - at <= size || std::memcmp(at, bytes, size) != 0) return false;
        at += size;
        return true;
    }

    WIRE_INLINE std::string_view Sized() {
        size_t size;
        Value(size);
        if (size > size_t(end - at)) Damaged("a length runs past the end");
        std::string_view bytes(at, size);
        at += size;
        return bytes;
    }

    static Varint ShortVarint(const char* at, const char* end, bool isSigned);
    static const char* OtherField(const char* start, const char* end, Message& message);
    [[noreturn]] static void Undeclared(const Enumeration& enumeration, int32_t value);
};

}  // namespace protocol
