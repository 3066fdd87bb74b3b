#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "gamedata/lookups/Lookup.h"

struct Skill_InfoTable;

// What windows tell of a skill.
namespace SkillLogic {

struct SkillInfoStrData {
    std::string m_Title, m_Info;
};

// Its weapons, duration, costs, cool-down, targets and effect, each only where there is something to tell.
std::vector<SkillInfoStrData> GetSkillInfoStrData(uint32_t skillTid);
// Of the row that holds for this character; without the weapons, since it was chosen by them.
std::vector<SkillInfoStrData> GetSkillInfoStrDataByLevel(uint32_t skillId, uint32_t skillLevel);

std::string_view GetSkillType(gamedata::Number skillType);  // "Passive"; none for a plain attack

}  // namespace SkillLogic
