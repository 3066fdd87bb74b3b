#pragma once
#include "gamedata/lookups/ConfigRows.h"
#include "gamedata/lookups/Lookup.h"

#include <string>

struct ConfigTable;

namespace GameCoreGroupLowData {

// What the integer look-ups answer when there is no such value. Check for it before you calculate.
constexpr int32_t kNoConfigValue = INT32_MIN;

const ConfigTable* GetConfigByTid(uint32_t tid);
const ConfigTable* GetConfigByConfigKey(std::string_view configKey);
int32_t GetConfigValue1_Tid(uint32_t tid);
// For counts, prices and times, which are never below 0: without a value it is 0.
uint32_t ConfigNumber(uint32_t tid);
uint32_t ConfigNumber(std::string_view configKey);
int32_t GetConfigValue1_Key(std::string_view configKey);
// The value for this edition's country.
int32_t GetConfigValue1ByCountryType(uint32_t tid);
// isGetUniCode: for patterns, whose backslashes before x and u the tables leave out.
std::string GetConfigValue3ByCountryType(uint32_t tid, bool isGetUniCode = false);

}  // namespace GameCoreGroupLowData
