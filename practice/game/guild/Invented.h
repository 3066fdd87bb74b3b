#pragma once
#include "practice/game/guild/Guilds.h"

namespace practice {

// The neighbours' guilds: one takes everybody, one takes whom it likes, one invites, and a dozen are full.
void InventGuilds(PracticeServer& server, Guilds& guilds);
bool IsNeighbours(PracticeServer& server, const Guild& guild);  // no player leads it
uint32_t FormerRankOf(const Guild& guild, uint32_t now);        // in the last ranking; 0 for a new guild

}  // namespace practice
