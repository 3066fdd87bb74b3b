#pragma once
#include <cstring>
#include <type_traits>

#include "protocol/Class.h"
#include "protocol/Message.h"
#include "protocol/wire/Encoder.h"

#define WIRE_INLINE __attribute__((always_inline)) inline

namespace protocol {

// The place where a message is being written. Messages are written from the last field to the first, from the end of
// the buffer towards its start: so the length of a nested record is known when its turn comes, and nothing is counted
// beforehand or moved afterwards.
//
// It is handed on by value, so that both members stay in registers: a write through a char* could change anything that
// lies in memory, this place included.
struct Writer {
    char* at;
    Encoder* buffer;

    template <int Number, class T>
    requires std::is_arithmetic_v<T> WIRE_INLINE void Field(T value) {
        Need(32);
        if constexpr (std::is_floating_point_v<T>) {
            at -= sizeof value;
            std::memcpy(at, &value, sizeof value);
            Tag<Number, sizeof value == 4 ? 5 : 1>();
        } else {
            Varint(std::is_signed_v<T> ? uint64_t(int64_t(value)) : uint64_t(value));
            Tag<Number, 0>();
        }
    }

    template <int Number, class E>
    requires std::is_enum_v<E> WIRE_INLINE void Field(E value) {
        if (!IsMember(value)) Undeclared(*buffer, EnumerationOf<E>::value, int32_t(value));
        Field<Number>(int32_t(value));
    }

    template <int Number, class T, int32_t Default>
    WIRE_INLINE void Field(const Optional<T, Default>& value) {
        if (value.Specified()) Field<Number>(T(value));
    }

    template <int Number>
    WIRE_INLINE void Field(const Text& text) {
        if (!text.Specified()) return;
        *this = Raw(*this, text);
        Varint(text->size());
        Tag<Number, 2>();
    }

    template <int Number, class T>
    WIRE_INLINE void Field(const Shared<T>& record) {
        if (record) Record<Number>(*record.Get());
    }

    template <int Number, class T>
    WIRE_INLINE void Field(const std::vector<T>& list) {
        for (const T* element = list.data() + list.size(); element != list.data();) {
            --element;
            if constexpr (!std::is_arithmetic_v<T>) CheckElement(*element);
            Field<Number>(*element);
        }
    }

    // What the class doesn't know stands behind its own fields.
    WIRE_INLINE void Unknown(const Message& message) {
        if (const UnknownFieldStore* store = message.GetUnknownFields()) *this = Raw(*this, store->Bytes());
    }

    // Leaves room for what follows, the length of a text included.
    static Writer Raw(Writer out, std::string_view bytes);

private:
    friend class Encoder;

    template <int Number, class T>
    WIRE_INLINE void Record(const T& record) {
        char* end = at;
        size_t size = buffer->end - end;  // growing moves the bytes but keeps their distance from the end
        *this = record.Write(*this);
        Need(32);
        Varint(size_t(buffer->end - at) - size);
        Tag<Number, 2>();
    }

    WIRE_INLINE void Need(size_t room) {
        if (__builtin_expect(size_t(at - buffer->start) < room, 0)) *this = Grow(*this, room);
    }

    template <int Number, int Type>
    WIRE_INLINE void Tag() {
        constexpr uint32_t tag = uint32_t(Number) << 3 | Type;
        static_assert(tag < 1 << 14, "a field number up to 2047 is expected");
        if constexpr (tag < 128) {
            *--at = char(tag);
        } else {
            const char both[2] = {char(tag | 128), char(tag >> 7)};
            at -= 2;
            std::memcpy(at, both, 2);
        }
    }

    WIRE_INLINE void Varint(uint64_t value) {
        if (value < 128)
            *--at = char(value);
        else
            at = LongVarint(at, value);
    }

    template <class T>
    void CheckElement(const T& element) const {
        bool there;
        if constexpr (requires { element.Specified(); })
            there = element.Specified();
        else
            there = bool(element);
        if (!there) MissingElement(*buffer);
    }

    static char* LongVarint(char* at, uint64_t value);
    static Writer Grow(Writer out, size_t room);
    static void Undeclared(const Encoder& buffer, const Enumeration& enumeration, int32_t value);
    static void MissingElement(const Encoder& buffer);
};

}  // namespace protocol
