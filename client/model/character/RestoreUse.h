#pragma once
#include "gamedata/lookups/Config.h"

// Which kinds of what death took can be had back in this edition.
namespace RestoreUse {
inline bool Exp() { return GameCoreGroupLowData::GetConfigValue1_Tid(2403) == 1; }
inline bool Equipment() { return GameCoreGroupLowData::GetConfigValue1_Tid(2413) == 1; }
}  // namespace RestoreUse
