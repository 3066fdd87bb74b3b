// The effects that a unit shows for as long as it is in a state, or has its form.
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/lookups/Skill.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Polymorph_StarGradeTable.h"
#include "gamedata/rows/Skill_EffectFXTable.h"
#include "platform/render/Views.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/effects/EffectManager.h"
#include "world/effects/QVLookAtTarget.h"
#include "world/units/UnitBase.h"

using namespace GameCoreGroupLowData;
using platform::Object;

// Starts an effect on the unit and files it, so that leaving the state or clearing the unit can
// end it. Returns kNone if the unit is inactive or no longer in the state the effect belongs to;
// an effect for None fits any state.
int32_t UnitBase::SpawnEffect(const StateEffect& effect) {
    constexpr double kAlways = 999'999;
    // Effects that ran out by themselves are dropped here, or the list would grow with each new
    // one.
    std::erase_if(stateEffects, [](const FiledEffect& each) { return !EffectManager::IsRunning(each.number); });
    if (!IsObjectActive() || (effect.state != eUnitState::None && effect.state != state)) return EffectManager::kNone;
    const int32_t number = EffectManager::Spawn_Normal(
        {.name = effect.name, .seconds = effect.endsWithState ? kAlways : effect.seconds, .size = effect.size},
        effect.socket ? effect.socket : Owner(),
        {this, [](Object& made) {
             // Only an effect that has this component is turned, and without a current camera it
             // keeps the target it had.
             auto* facing = made.Get<QVLookAtTarget>();
             if (platform::CameraView* camera = InGameCameraMgr::GetCurrentCamera(); facing && camera)
                 facing->lookAtTarget = camera->Owner();
         }});
    if (number != EffectManager::kNone) stateEffects.push_back({effect.state, number, effect.endsWithState});
    return number;
}

// Effects with a time of their own run on, as do those filed under another state.
void UnitBase::SpawnEffectClear(eUnitState left) {
    std::erase_if(stateEffects, [=](const FiledEffect& each) {
        const bool ends = each.endsWithState && each.state == left;
        if (ends) EffectManager::RemoveEffect(each.number);
        return ends;
    });
}

void UnitBase::SpawnEffectAllClear() {
    // The list is emptied before the first removal, so the loop runs over its own copy.
    for (const FiledEffect& each : std::exchange(stateEffects, {})) EffectManager::RemoveEffect(each.number);
}

// Ends the old aura first, so that calling this again after a change of form doesn't leave two.
// Without a form, or without a row for its grade, the number stays kNone.
void UnitBase::CreateAuraEffect() {
    EffectManager::RemoveEffect(std::exchange(auraEffect, EffectManager::kNone));
    const auto* grade =
        type == eUnitType::Player && info->PolymorphTid
            ? GetPolymorphStarGradeByPolymorphTidNStarGrade(info->PolymorphTid, info->PolymorphStarGrade)
            : nullptr;
    if (grade)
        auraEffect = SpawnEffect(
            {.name = grade->PolymorphStarGradeEffect, .endsWithState = true, .socket = GetSocketByName("none")});
}

// Replaces the effect in the same way, from the monster's row. A null socket falls back to the
// unit's own object.
void UnitBase::CreateDefaultEffect() {
    EffectManager::RemoveEffect(std::exchange(constantEffect, EffectManager::kNone));
    const auto* row = monster ? GetSkillEffectFXByTid(monster->ConstantEffect) : nullptr;
    if (row)
        constantEffect = SpawnEffect({.name = row->EffectResource,
                                      .endsWithState = true,
                                      .socket = EffectManager::SocketOf(*this, row->BaseSocketType)});
}

// The number is kept, so a hidden aura can be shown again without a new one.
void UnitBase::EnableEffectAura(bool on) { EffectManager::ShowEffect(auraEffect, on); }
