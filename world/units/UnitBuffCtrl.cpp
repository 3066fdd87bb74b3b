#include "world/units/UnitBuffCtrl.h"

void UnitBuffCtrl::AddBuff(uint64_t, uint32_t, int32_t, int32_t, bool) {}
void UnitBuffCtrl::UpdateBuff(uint64_t, int32_t, int32_t, bool) {}
void UnitBuffCtrl::DeleteBuff(uint64_t) {}
void UnitBuffCtrl::DeleteBuffEffects() {}

bool UnitBuffCtrl::HasBuffByAbilityTid(uint32_t) const { return false; }
bool UnitBuffCtrl::HasBuffAbilityKind(uint32_t) const { return false; }
bool UnitBuffCtrl::HasAutoAttackRestrictions() const { return false; }
bool UnitBuffCtrl::HasBehaviorRestrictionsUseSkill(uint32_t) const { return false; }
bool UnitBuffCtrl::HasBehaviorRestrictionsUseItem(uint32_t) const { return false; }
bool UnitBuffCtrl::HasPvpProtectedMode() const { return false; }
