#pragma once
#include <cstdint>

// Marks everybody who asks to join as seen: their badges go.
void LookAtPartySignups();
void ForgetPartySignup(uint64_t cuid);  // he asks anew, which is news again
