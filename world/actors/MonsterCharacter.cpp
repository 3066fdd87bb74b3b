#include "world/actors/MonsterCharacter.h"

#include "platform/scene/Object.h"

static constexpr platform::Animator::Move kMoves[] = {
    {"idleTrigger", "Idle", true},
    {"moveTrigger", "Walk", true},
    {"moveTrigger", "Run", true, "moveWeight", 0.75f},
    {"stunTrigger", "Stun", true},
    {"attackTrigger", "Attack_01"},
    {"attackTrigger", "Attack_02", false, "attackType", 1},
    {"attackTrigger", "Attack_03", false, "attackType", 2},
    {"damageTrigger", "Damage_Down"},
    {"damageTrigger", "Damage_Left", false, "damageType", 1},
    {"damageTrigger", "Damage_Right", false, "damageType", 2},
    {"damageTrigger", "Damage_Up", false, "damageType", 3},
    {"deadTrigger", "Die"},
};

void MonsterCharacter::Go(std::string_view trigger, std::string_view number, float to) {
    if (!animator) animator = Owner()->Add<platform::Animator>(kMoves);
    for (const auto& move : kMoves)
        if (move.trigger != "deadTrigger") animator->Clear(move.trigger);
    if (!number.empty()) animator->Set(number, to);
    animator->Set(trigger);
}
