#pragma once
#include "platform/models/Animator.h"
#include "world/actors/StageCharacter.h"

// The body of a monster. One that no unit moves is moved by these, one movement at a time.
class MonsterCharacter final : public StageCharacter {
public:
    void SetAnimationIdle() { Go("idleTrigger"); }
    void SetAnimationMove(float weight) { Go("moveTrigger", "moveWeight", weight); }  // 0.5 walks, 1 runs
    void SetAnimationStun() { Go("stunTrigger"); }
    void SetAnimationAttack(int32_t actionType) { Go("attackTrigger", "attackType", float(actionType)); }
    void SetAnimationDamage(int32_t damageType) { Go("damageTrigger", "damageType", float(damageType)); }
    void SetAnimationDeath() { Go("deadTrigger"); }

private:
    void Go(std::string_view trigger, std::string_view number = {}, float to = 0);
    platform::Ref<platform::Animator> animator;
};
