/*
 * Turns orders to a monster's body into triggers and numbers of an Animator, which picks the clip
 * from the table of moves. Clips that begin are reported back to QVActor, so their timelines play
 * and their ends are noticed.
 */
#include "world/actors/MonsterCharacter.h"

#include "platform/models/Animator.h"
#include "platform/scene/Object.h"

using namespace platform;
using namespace QVDirectorClipEvent;

// Rows that share a trigger differ by a number: moveWeight 0.5 gives Walk and 1 gives Run, as Run
// asks for 0.75.
static constexpr Animator::Move kMoves[] = {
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
    auto* animator = Owner()->Get<Animator>();
    if (!animator) animator = Owner()->Add<Animator>(kMoves);
    animator->onBegin = {this, [this](std::string_view clip) {
                             OnDirectorClipNotifyBegin(MakeDirectorClipEventKey(clip, ClipNotifyType::Begin));
                         }};
    // An order not yet carried out gives way to the new one. Death is spared, so a later order
    // doesn't take it back.
    for (const auto& move : kMoves)
        if (move.trigger != "deadTrigger") animator->Clear(move.trigger);
    if (!number.empty()) animator->Set(number, to);
    animator->Set(trigger);
}
