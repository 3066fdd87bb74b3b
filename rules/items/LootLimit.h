#pragma once

namespace ItemHelper {

// The share of what one can carry from which on finds that weigh something stay behind, as the player's options have
// it; infinite without one.
double LootWeightLimit();
bool LeavesFinds();

}  // namespace ItemHelper
