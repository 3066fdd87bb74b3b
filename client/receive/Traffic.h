#pragma once
#include "platform/base/Listeners.h"

namespace Vud {
enum class MessageType : int32_t;
}
namespace protocol {
class Message;
}

// Every message that passes between the client and the game server, for tools that write or show them. HTTP calls have
// a tap of their own (platform/http/Http.h).
namespace Traffic {

enum class Way : uint8_t { Out, In };
inline platform::Listeners<Way, Vud::MessageType, const protocol::Message&> listeners;

}  // namespace Traffic
