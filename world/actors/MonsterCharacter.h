/*
 * Maps each order for a monster to a trigger, with a number where one trigger serves several
 * clips; Go does the work for all of them.
 */
#pragma once
#include "world/actors/StageCharacter.h"

// The body of a monster. It does one thing at a time.
class MonsterCharacter final : public StageCharacter {
public:
    void SetAnimationIdle() override { Go("idleTrigger"); }
    void SetAnimationMove(float weight) override { Go("moveTrigger", "moveWeight", weight); }
    void SetAnimationStun() override { Go("stunTrigger"); }
    // The type picks the clip: 1 gives Attack_02, 2 gives Attack_03.
    void SetAnimationAttack(int32_t actionType) override { Go("attackTrigger", "attackType", float(actionType)); }
    void SetAnimationDamage(int32_t damageType) override { Go("damageTrigger", "damageType", float(damageType)); }
    void SetAnimationDeath() override { Go("deadTrigger"); }

private:
    // With an empty number the animator's numbers stay as they were.
    void Go(std::string_view trigger, std::string_view number = {}, float to = 0);
};
