#pragma once
#include <cstdint>
#include <span>

#include "protocol/Class.h"

// The generated tables behind MessageTable and message_serializer.
namespace protocol {

struct MessageEntry {
    int32_t id;
    const char* name;
    const Class* payload;
};
extern const std::span<const MessageEntry> messageEntries;  // by id

// One of the two is set.
struct KnownType {
    const Class* message;
    const Enumeration* enumeration;
};
extern const std::span<const KnownType> knownTypes;  // by key

}  // namespace protocol
