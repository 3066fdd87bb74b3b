#include "world/units/UnitAttackTargetCtrl.h"

#include "world/units/Units.h"

static UnitBase* Find(uint64_t& suid) {
    UnitBase* found = suid ? CharacterMgr::GetUnit(suid) : nullptr;
    if (!found) suid = 0;
    return found;
}

UnitBase* UnitAttackTargetCtrl::GetCurrentTarget() { return Find(selected); }
UnitBase* UnitAttackTargetCtrl::GetCurrentAttackTarget() { return Find(attacked); }

void UnitAttackTargetCtrl::SetSelectTarget(uint64_t suid) { selected = suid; }
void UnitAttackTargetCtrl::SetAttackTarget(uint64_t suid, bool) { attacked = suid; }

void UnitAttackTargetCtrl::AllTargetClear() {
    SetSelectTarget(0);
    SetAttackTarget(0, false);
}
