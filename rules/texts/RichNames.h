#pragma once
#include <string>
#include <string_view>

#include "gamedata/lookups/Lookup.h"

struct MonsterTable;

// The names of things in the colours of their grades, for chat lines, notices and windows.
namespace UILogic {

// "#3095e2" for grade 3; grades above the last keep its colour, 0 has none.
std::string_view GradeColor(uint32_t grade);

// Of an item, polymorph or pet: "+7 Sword". Empty for one without a row.
std::string StrRichItemName(uint32_t tid, uint32_t enchant = 0);
std::string StrRichSkillName(uint32_t skillId, uint32_t level);
std::string StrRichBossName(uint32_t monsterTid);
std::string MonsterName(const MonsterTable& row);  // with its title, without a colour

// Who may use an item, from its set of classes.
std::string GetUseClassName(gamedata::Number classTypes);

}  // namespace UILogic
