#pragma once
#include <variant>

#include "protocol/Class.h"
#include "protocol/Message.h"

// Writes and reads any type of the protocol by its key: its place among all types, see the schema's generator. Keys
// never leave the process.
class message_serializer {
public:
    struct EnumerationValue {
        const protocol::Enumeration* type;
        int32_t number;
    };
    using Value = std::variant<std::monostate, protocol::Shared<protocol::Message>, EnumerationValue>;

    // -1 for a type that isn't among them.
    static int32_t GetKeyImpl(const protocol::Class& type) { return type.key; }
    static int32_t GetKeyImpl(const protocol::Enumeration& type) { return type.key; }

    // Both do nothing for an unknown key, and throw WireError when the value is of another type.
    static void Serialize(int32_t key, const Value& value, std::string& out);
    // Reads into the given message, or into a new one.
    static Value Deserialize(int32_t key, Value value, std::string_view bytes);
};
