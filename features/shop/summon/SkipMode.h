#pragma once
#include "platform/storage/StoredSettings.h"

// Who has seen enough summons goes straight to what they brought, on this device.
namespace SummonSkip {

inline constexpr const char* kKey = "GachaEventMgr.isAllEventSkipMode";
inline bool IsOn() { return platform::StoredSettings::GetInt(kKey) == 1; }
inline void Set(bool on) {
    platform::StoredSettings::SetInt(kKey, on);
    platform::StoredSettings::Save();
}

}  // namespace SummonSkip
