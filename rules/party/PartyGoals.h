#pragma once
#include <vector>

struct PartyTable;

// What a party can be founded for: contents, most of them in several difficulties.
namespace UIPartyManager {

// A row for each that the player may choose; what isn't one content's comes first in the tables.
std::vector<const PartyTable*> GetPartyObjectives();
// Those open to the player's level today. None for what has no difficulties.
std::vector<const PartyTable*> GetPartyDifficulties(uint32_t partyObjective);
// The row that is meant by choosing an objective: its first open difficulty, or itself; null when none is open.
const PartyTable* GetPartyGoal(const PartyTable& objective);

constexpr int kHighestPartyLevel = 99;
int GetPartyOpenLevel(const PartyTable* goal);  // the least that its members may have

}  // namespace UIPartyManager
