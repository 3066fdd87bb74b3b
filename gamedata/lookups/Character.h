/*
 * Declares the look-ups for characters, the order and details of their stats, and combat power
 * points. Functions that return a pointer give a single row, which has to be tested for null
 * before use; those that return Rows give a set to loop over. The row types are only
 * forward-declared, so a caller that reads fields needs their headers from gamedata/rows as well.
 */
#pragma once
#include "gamedata/lookups/Lookup.h"

struct CharacterTable;
struct CharacterStatOrderTable;
struct CombatPowerPointTable;
struct Common_StatOptionTable;
struct StatDistributionInfoTable;
struct StatInfoTable;
struct StatSubstitutionTable;

namespace GameCoreGroupLowData {

const CharacterTable* GetCharacterByTid(uint32_t tid);
const CharacterTable* GetCharacterByClassType(gamedata::Number classType);
Rows<CharacterTable> GetCharacterByClassGroup(uint32_t classGroup);
Rows<CharacterTable> GetCharacterByClassGrade(uint32_t classGrade);
Rows<CharacterTable> GetCharacterByClassKind(uint32_t classKind);
Rows<CharacterTable> GetCharacterByGenderType(gamedata::Number genderType);
Rows<CharacterTable> GetCharacterList();

const CharacterStatOrderTable* GetCharacterStatOrderByTid(uint32_t tid);
// The number that is the text key of the stat's name; 0 when it has none.
int32_t GetStatLocaleByOuputStat(gamedata::Number outputStat);
Rows<CharacterStatOrderTable> GetCharacterStatOrderByOuputStatGroup(uint32_t outputStatGroup);
Rows<CharacterStatOrderTable> GetCharacterStatOrderList();

const Common_StatOptionTable* GetCommonStatOptionByTid(uint32_t tid);
const StatInfoTable* GetStatInfoByStatType(gamedata::Number statType);
Rows<StatInfoTable> GetStatInfoList();
Rows<StatDistributionInfoTable> GetStatDistributionInfoList();
Rows<StatDistributionInfoTable> GetStatDistributionInfosByClassType(gamedata::Number classType);
Rows<StatSubstitutionTable> GetStatSubstitutionsByStatType(gamedata::Number statType);

const CombatPowerPointTable* GetCombatPowerPointDataByTid(uint32_t tid);
// Takes the stat first and the class second. Both have the same type, so the compiler won't notice
// when a caller swaps them.
const CombatPowerPointTable* GetCombatPowerPointDataByStatTypeAndClassType(gamedata::Number statType,
                                                                           gamedata::Number classType);

}  // namespace GameCoreGroupLowData
