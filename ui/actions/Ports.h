#pragma once
#include <cstdint>

#include "platform/base/Port.h"

namespace projectvosk_messages {
struct ResLogOutCharacterSelect;
}

namespace ports {
// The server sent the character back to the account's others.
inline platform::Port<void(const projectvosk_messages::ResLogOutCharacterSelect&)> MoveLobby{"MoveLobby"};
// On the main player, if the item heals.
inline platform::Port<void(uint32_t itemTid)> ShowHealing{"ShowHealing"};
}  // namespace ports
