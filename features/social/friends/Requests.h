#pragma once
#include <cstdint>

void LookAtFriendRequest(uint64_t cuid);  // its badge goes
