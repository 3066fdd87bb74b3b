#pragma once
#include <vector>

class UnitBase;
struct Skill_AbilityTable;

// What flies from a caster to those whom its ability hits. The server has decided by then whether it does.
namespace Projectile {

void Init(const Skill_AbilityTable& ability, UnitBase* caster, UnitBase* target);
// From one to the next; each shows that it was hit.
void Init(const Skill_AbilityTable& ability, UnitBase* caster, const std::vector<UnitBase*>& targets);

}  // namespace Projectile
