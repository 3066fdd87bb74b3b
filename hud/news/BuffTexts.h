#pragma once
#include <string>

#include "client/model/character/Buffs.h"
#include "platform/time/DateTime.h"

// How effects read in their list and in their window.
namespace BuffTexts {

constexpr uint32_t kPassive = 16384, kBuff = 32768, kFirstDebuff = 65536;

std::string KindName(uint32_t abilityKind);     // empty for stuns and the like
std::string TimeLeft(platform::TimeSpan rest);  // tenths in the last ten seconds
bool IsStacking(const Skill_AbilityTable& ability);
std::string Stacks(const BuffData& buff);  // empty for what doesn't stack
// Pets, polymorphs and collections have many effects of one kind, which count as one.
bool isBindSkillKind(uint32_t skillKind);
std::string Effects(const BuffData& buff);  // a line a stat
std::string Notes(const BuffData& buff);

}  // namespace BuffTexts
