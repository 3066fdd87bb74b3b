#pragma once

// Marks everybody who asks to join as seen: their badges go.
void LookAtPartySignups();
