/*
 * Reads settings from the config table by TID or by key. The integer look-ups fetch a row and take
 * one place of its value list: the first, or the one for the edition's country. A missing row ends
 * in kNoConfigValue, which ConfigNumber turns into 0.
 */
#include "gamedata/lookups/Config.h"

#include <algorithm>

#include "core/GameCoreSetting.h"
#include "gamedata/rows/ConfigTable.h"
#include "gamedata/table/Table.h"
#include "platform/text/Text.h"

using namespace gamedata;

// Lists that differ by edition hold the Korean value first, then the Taiwanese one.
static size_t CountryPlace() { return size_t(GameCoreSetting::instance()->CountryType); }

namespace GameCoreGroupLowData {

const ConfigTable* GetConfigByTid(uint32_t tid) { return Find<ConfigTable>(tid); }
const ConfigTable* GetConfigByConfigKey(std::string_view configKey) {
    return First<&ConfigTable::ConfigKey>(configKey);
}

static int32_t FirstValue(const ConfigTable* row) {
    return row ? row->ConfigValue_1.Get(0, kNoConfigValue) : kNoConfigValue;
}
int32_t GetConfigValue1_Tid(uint32_t tid) { return FirstValue(GetConfigByTid(tid)); }
// The maximum is taken before the cast: kNoConfigValue is INT32_MIN and would otherwise turn into
// 2147483648 instead of 0.
uint32_t ConfigNumber(uint32_t tid) { return uint32_t(std::max(0, GetConfigValue1_Tid(tid))); }
int32_t GetConfigValue1_Key(std::string_view configKey) { return FirstValue(GetConfigByConfigKey(configKey)); }
uint32_t ConfigNumber(std::string_view configKey) { return uint32_t(std::max(0, GetConfigValue1_Key(configKey))); }

int32_t GetConfigValue1ByCountryType(uint32_t tid) {
    auto row = GetConfigByTid(tid);
    return row ? row->ConfigValue_1.Get(CountryPlace(), kNoConfigValue) : kNoConfigValue;
}

std::string GetConfigValue3ByCountryType(uint32_t tid, bool isGetUniCode) {
    auto row = GetConfigByTid(tid);
    if (!row) return {};
    std::string text(row->ConfigValue_3.Get(CountryPlace()));
    return isGetUniCode ? platform::Replaced(platform::Replaced(text, "x", "\\x"), "u", "\\u") : text;
}

}  // namespace GameCoreGroupLowData
