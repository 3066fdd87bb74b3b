#pragma once
#include "gamedata/lookups/Config.h"

// Which kinds of what death took can be had back in this edition.
namespace RestoreUse {
inline bool Exp() { return GameCoreGroupLowData::GetConfigValue1_Tid(config::RestoreExp) == 1; }
inline bool Equipment() { return GameCoreGroupLowData::GetConfigValue1_Tid(config::RestoreEquipment) == 1; }
}  // namespace RestoreUse
