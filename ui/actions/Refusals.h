#pragma once
#include "rules/Refusal.h"

namespace UILogic {

// Tells the player what is in the way, if there is something to tell. Answers whether nothing is.
bool Passes(const Refusal& refusal, bool isAutoUse = false);

}  // namespace UILogic
