#pragma once

namespace projectvosk_messages {
struct ResCharacterLogin;
}

namespace RecvHandler {
// Fills the player's state with all that the answer tells.
void SetCharacterLoginData(const projectvosk_messages::ResCharacterLogin& answer);
}  // namespace RecvHandler
