#pragma once
#include "platform/base/Port.h"

namespace projectvosk_messages {
struct ResLogOutCharacterSelect;
}

namespace ports {
// The server sent the character back to the account's others.
inline platform::Port<void(const projectvosk_messages::ResLogOutCharacterSelect&)> MoveLobby{"NetworkLogic::MoveLobby"};
}  // namespace ports
