#include "world/units/UnitAttackTargetCtrl.h"

#include <cmath>

#include "client/model/items/Inventory.h"
#include "client/requests/World.h"
#include "core/Toast.h"
#include "gamedata/lookups/Locale.h"
#include "world/play/TargetScan.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

static UnitBase* Find(uint64_t& suid) {
    UnitBase* found = suid ? CharacterMgr::GetUnit(suid) : nullptr;
    if (!found) suid = 0;
    return found;
}

UnitBase* UnitAttackTargetCtrl::GetCurrentTarget() { return Find(selected); }
UnitBase* UnitAttackTargetCtrl::GetCurrentAttackTarget() { return Find(attacked); }

static void RefreshName(uint64_t suid) {
    if (UnitBase* unit = CharacterMgr::GetUnit(suid)) unit->OnRefreshUnitNameUI();
}

// Who is selected again is attacked, or left alone if it was attacked already.
void UnitAttackTargetCtrl::SetSelectTarget(uint64_t suid) {
    if (!unit.isMainPlayer() || !unit.Usable()) return;
    if (suid && CharacterMgr::isAttackTargetRelease(suid)) suid = 0;
    const uint64_t before = std::exchange(selected, suid);
    if (before != suid) RefreshName(before);
    RefreshName(suid);
    if (suid && suid == before) SetAttackTarget(attacked == suid ? 0 : suid, false);
    EventListner::TriggerEvent(events::SetTargetUpdate);
}

void UnitAttackTargetCtrl::SetAttackTarget(uint64_t suid, bool NotSameCheck) {
    if (!unit.Usable()) return;
    const uint64_t before = std::exchange(attacked, suid);
    if (!unit.isMainPlayer()) return;
    const UnitBase* target = suid ? CharacterMgr::GetUnit(suid) : nullptr;
    if (target && (CharacterMgr::isAttackTargetRelease(suid) || !unit.CheckAttakableArea(target))) attacked = suid = 0;
    if (suid == before && !NotSameCheck) return;
    const double weight = NetData::InventoryWeightRatio();
    if (suid && std::isfinite(weight) && weight >= 0.9) {  // too heavy to fight
        attacked = before;
        return ports::ShowErrorToast(GameCoreGroupLowData::GetLocaleByTid("CommonUI_0959"));
    }
    RefreshName(before);
    RefreshName(suid);
    if (suid) unit.SetBattleType();
    MClient::ReqSetAttackTarget(suid);
}

void UnitAttackTargetCtrl::AllTargetClear() {
    SetSelectTarget(0);
    SetAttackTarget(0, false);
}
