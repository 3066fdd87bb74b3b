#pragma once
#include <cstdint>

#include "client/requests/Lobby.h"

// From the list of characters into the world, and back.
namespace NetworkLogic {

// The world loads by itself once the server has agreed. Otherwise the callback gets true, and the player has been told
// why: bring back what was faded out.
using OnEnter = platform::Bound<void(bool isError)>;
void ReqLoginCharacter(uint64_t cuid, bool backend_update = false, OnEnter callback = {});

// Back to the list of characters, unless told to stay for another way out of the world.
void OnReqCharacterLogout(bool not_move, OnReply<projectvosk_messages::ResLogOutCharacterSelect> callback = {});
void MoveLobby(const projectvosk_messages::ResLogOutCharacterSelect& answer);

}  // namespace NetworkLogic
