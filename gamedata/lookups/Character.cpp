/*
 * Finds the rows that describe characters, their stats and their combat power. Most functions pass
 * their argument straight on: Find takes a TID, First gives one row for a field's value, Group
 * gives the set that shares it and All gives the whole table. The exception is the stat's text
 * key, which the table holds as text and which is parsed and checked here on each call.
 */
#include "gamedata/lookups/Character.h"

#include <charconv>

#include "gamedata/rows/CharacterStatOrderTable.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/CombatPowerPointTable.h"
#include "gamedata/rows/Common_StatOptionTable.h"
#include "gamedata/rows/StatDistributionInfoTable.h"
#include "gamedata/rows/StatInfoTable.h"
#include "gamedata/rows/StatSubstitutionTable.h"
#include "gamedata/table/Table.h"
#include "platform/base/Log.h"
#include "platform/text/Text.h"

using namespace gamedata;

namespace GameCoreGroupLowData {

const CharacterTable* GetCharacterByTid(uint32_t tid) { return Find<CharacterTable>(tid); }
const CharacterTable* GetCharacterByClassType(Number classType) { return First<&CharacterTable::ClassType>(classType); }
Rows<CharacterTable> GetCharacterByClassGroup(uint32_t classGroup) {
    return Group<&CharacterTable::ClassGroup>(classGroup);
}
Rows<CharacterTable> GetCharacterByClassGrade(uint32_t classGrade) {
    return Group<&CharacterTable::ClassGrade>(classGrade);
}
Rows<CharacterTable> GetCharacterByClassKind(uint32_t classKind) {
    return Group<&CharacterTable::ClassKind>(classKind);
}
Rows<CharacterTable> GetCharacterByGenderType(Number genderType) {
    return Group<&CharacterTable::GenderType>(genderType);
}
Rows<CharacterTable> GetCharacterList() { return All<CharacterTable>(); }

const CharacterStatOrderTable* GetCharacterStatOrderByTid(uint32_t tid) { return Find<CharacterStatOrderTable>(tid); }
// Trims the text, drops one leading plus sign and parses the rest, so " +15 " gives 15. A stat
// without a row answers 0 silently, while a text that can't be parsed is logged as an error and
// also answers 0.
int32_t GetStatLocaleByOuputStat(Number outputStat) {
    auto row = First<&CharacterStatOrderTable::OutputStat>(outputStat);
    if (!row) return 0;
    std::string_view text = platform::Trimmed(row->StatLocale);
    // std::from_chars takes a minus sign but no plus sign, so without this step "+15" would be
    // refused.
    if (text.starts_with('+')) text.remove_prefix(1);
    int32_t key = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), key);
    // The parse must also have used up the whole text: "12a" stops after 12 without an error and
    // is still refused. Empty text and numbers too big for int32_t fail through the error code.
    if (error == std::errc() && end == text.data() + text.size()) return key;
    platform::Log::Error("GameData", "CharacterStatOrder, row {}: StatLocale {} is no number", row->TID, text);
    return 0;
}
Rows<CharacterStatOrderTable> GetCharacterStatOrderByOuputStatGroup(uint32_t outputStatGroup) {
    return Group<&CharacterStatOrderTable::OutputStatGroup>(outputStatGroup);
}
Rows<CharacterStatOrderTable> GetCharacterStatOrderList() { return All<CharacterStatOrderTable>(); }

const Common_StatOptionTable* GetCommonStatOptionByTid(uint32_t tid) { return Find<Common_StatOptionTable>(tid); }
const StatInfoTable* GetStatInfoByStatType(Number statType) { return First<&StatInfoTable::StatType>(statType); }
Rows<StatInfoTable> GetStatInfoList() { return All<StatInfoTable>(); }
Rows<StatDistributionInfoTable> GetStatDistributionInfoList() { return All<StatDistributionInfoTable>(); }
Rows<StatDistributionInfoTable> GetStatDistributionInfosByClassType(Number classType) {
    return Group<&StatDistributionInfoTable::ClassType>(classType);
}
Rows<StatSubstitutionTable> GetStatSubstitutionsByStatType(Number statType) {
    return Group<&StatSubstitutionTable::StatType>(statType);
}

const CombatPowerPointTable* GetCombatPowerPointDataByTid(uint32_t tid) { return Find<CombatPowerPointTable>(tid); }
const CombatPowerPointTable* GetCombatPowerPointDataByStatTypeAndClassType(Number statType, Number classType) {
    // The keys stand in the order class, stat, the reverse of the parameters. Values must follow
    // the order of the template's fields, and as both are Numbers a mix-up would still compile.
    return First<&CombatPowerPointTable::ClassType, &CombatPowerPointTable::StatType>(classType, statType);
}

}  // namespace GameCoreGroupLowData
