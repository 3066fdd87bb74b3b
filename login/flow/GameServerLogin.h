#pragma once
#include <cstdint>

#include "platform/base/Bound.h"

// From the choice of a server to the list of its characters.
namespace NetworkLogic {

// What `callback` gets when the servers stayed silent and the player has already been told.
constexpr uint64_t kGivenUp = ~uint64_t(0);

// Takes a place at the server, waits in its queue, connects and signs in; then the character select or create panel
// opens, and whoever asked isn't called. Otherwise the callback tells that it failed, for the caller to show its way on
// again; the reason has been shown by then. With the lobby pass, or in the background, the chosen character goes on
// into the world instead, and the callback gets its id.
//
// Answers whether it was started: not while another one runs, nor for a server that the player can't enter. `loopCount`
// is for the reconnection, which counts its beginnings.
using OnLogin = platform::Bound<void(bool success, uint64_t cuid)>;
bool LoginGameServer(int32_t serverId, bool backend_update = false, OnLogin callback = {}, int loopCount = 0);

bool isTryingGameSeverLogin();
void LeaveQueue();  // the player doesn't want to wait any longer

}  // namespace NetworkLogic
