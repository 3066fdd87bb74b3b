#pragma once
#include <span>
#include <vector>

#include "world/actors/controllers/HeroController.h"

namespace platform {
class HitShape;
}

// Whom a player's character could strike.
namespace CharacterTarget {

// Those who stand further away than one before them in the list don't count, whatever tag that one has.
StageCharacterController* FindTargetCollider(std::span<StageCharacterController* const> among, std::string_view tag,
                                             platform::Vector3 position);
// Those whose shapes stand below them under that tag; none for a shape that nobody drives.
std::vector<StageCharacterController*> ColliderListChange(std::span<platform::HitShape* const> shapes,
                                                          std::string_view tag);
// False, and 0, when nobody is there, and while the hero strikes already.
bool TargetAttack(uint64_t& targetOid, const LocalHeroController& hero, std::string_view tag, float distance);

}  // namespace CharacterTarget
