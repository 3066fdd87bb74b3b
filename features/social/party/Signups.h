#pragma once
#include <cstdint>

#include "client/requests/Reply.h"
#include "protocol/message_social.h"

// Marks everybody who asks to join as seen: their badges go.
void LookAtPartySignups();
void ForgetPartySignup(uint64_t cuid);  // he asks anew, which is news again

// What became of the player's own wish to join one party, or any of those in the list.
void TellOfSignup(const Reply<projectvosk_messages::ResPartySignup>& reply);
void TellOfSignupToAll(const Reply<projectvosk_messages::ResPartySignup>& reply);
