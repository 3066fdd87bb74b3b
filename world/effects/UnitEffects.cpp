// The effects that a unit's states show.
#include "world/units/UnitBase.h"

void UnitBase::SpawnEffect(const StateEffect&) {}
void UnitBase::SpawnEffectClear(eUnitState) {}
void UnitBase::SpawnEffectAllClear() {}
void UnitBase::CreateAuraEffect() {}
void UnitBase::CreateDefaultEffect() {}
void UnitBase::EnableEffectAura(bool) {}
