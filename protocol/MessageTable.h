#pragma once
#include <string_view>

#include "protocol/Class.h"

namespace Vud {

enum class MessageType : int32_t;

// What is known of a message type id. The ids themselves stand in protocol/message_type.h.
class MessageTable {
public:
    // The message's name on the wire, empty for an unknown id.
    static std::string_view Lookup(MessageType id);
    // None for an unknown id.
    static const protocol::Class* GetType(MessageType id);
};

}  // namespace Vud
