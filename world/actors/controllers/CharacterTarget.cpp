/*
 * Picks a target for a player's character: TargetAttack gathers the controllers around the hero,
 * and FindTargetCollider takes the nearest of them. ColliderListChange goes from shapes to the
 * controllers on their parents.
 */
#include "world/actors/controllers/CharacterTarget.h"

#include "platform/scene/HitShape.h"
#include "world/actors/QVTarget.h"

using namespace platform;

StageCharacterController* CharacterTarget::FindTargetCollider(std::span<StageCharacterController* const> among,
                                                              std::string_view tag, Vector3 position) {
    StageCharacterController* found = nullptr;
    float nearest = 10000;
    for (StageCharacterController* one : among) {
        const float away = Distance(one->Owner()->Position(), position);
        if (away > nearest) continue;
        // Narrowed before the tag is looked at: an untagged one at 2 hides a tagged one at 3 that
        // comes later, while one found earlier stays. Of two equally far the later wins.
        nearest = away;
        if (one->Owner()->Tag() == tag) found = one;
    }
    return found;
}

std::vector<StageCharacterController*> CharacterTarget::ColliderListChange(std::span<HitShape* const> shapes,
                                                                           std::string_view tag) {
    std::vector<StageCharacterController*> drivers;
    for (const HitShape* shape : shapes)
        if (shape->Owner()->Tag() == tag) {
            const Object* body = shape->Owner()->Parent();
            // Null for a shape without such a parent, so callers must check each entry; two shapes
            // of one body give it twice.
            drivers.push_back(body ? body->Get<StageCharacterController>() : nullptr);
        }
    return drivers;
}

bool CharacterTarget::TargetAttack(uint64_t& targetOid, const LocalHeroController& hero, std::string_view tag,
                                   float distance) {
    // Cleared first, so that each false return leaves 0.
    targetOid = 0;
    if (hero.IsAt(StageCharacterSequenceType::Type_Attack)) return false;
    const Vector3 at = hero.Owner()->Position();
    const auto near =
        QVTarget::TraceRange<StageCharacterController>(at, distance, {.tag = tag, .exceptObject = hero.Owner()});
    // One whose actorOid is 0 counts as nobody.
    if (const auto* found = FindTargetCollider(near, tag, at)) targetOid = found->actorOid;
    return targetOid != 0;
}
