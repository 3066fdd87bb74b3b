#pragma once
#include "client/reddot/ReddotTypes.h"

// The player has seen what a tab marks: that stays dark until the next day.
void LookedAtEnchantBadges(eReddotContentsType tab);
