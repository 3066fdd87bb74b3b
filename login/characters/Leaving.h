#pragma once
#include <cstdint>

// The two ways out of the lobby's characters.

// The screen darkens, and that character enters the world. If the server refuses, the screen comes back.
void EnterWorldWith(uint64_t cuid);
// Leaves the game server.
void ReturnToTitle();
