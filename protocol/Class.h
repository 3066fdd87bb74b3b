#pragma once
#include <cstdint>
#include <string_view>

// What is known of a message's class and of an enumeration at run time.
namespace protocol {

class Message;
struct Class;

struct Enumeration {
    struct Member {
        int32_t value;
        const char* name;  // empty for valid values that have none
    };
    const char* name;
    int32_t key;            // among the serializer's known types
    const Member* members;  // by value
    int32_t count;

    const Member* Find(int32_t value) const;
    bool Contains(int32_t value) const { return Find(value); }
};

template <class E>
struct EnumerationOf {
    static const Enumeration value;
};

// The member's name, empty when there is none.
template <class E>
std::string_view NameOf(E value) {
    const auto* member = EnumerationOf<E>::value.Find(int32_t(value));
    return member ? member->name : std::string_view();
}

enum class Kind : uint8_t { Int32, UInt32, Int64, UInt64, Bool, Enumeration, Float, Double, Text, Bytes, Record };
enum class Label : uint8_t { Optional, Required, Repeated };

struct Field {
    const char* name;
    int32_t number;
    Kind kind;
    Label label;
    bool secret;  // never shown in logs
    const Class* record;
    const Enumeration* enumeration;
};

struct Class {
    const char* name;
    int32_t key;  // among the serializer's known types
    Message* (*make)();
    const Field* fields;  // by number
    int32_t count;

    const Field* Find(int32_t number) const;
};

}  // namespace protocol
