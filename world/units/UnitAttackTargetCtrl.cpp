/*
 * Keeps two ids for a unit, the one selected and the one attacked, and keeps name displays,
 * listeners and the server in step with them. The main player's choices take effect here at once
 * and are then requested from the server; requests without an answer are counted so that
 * FollowServer can ignore news that may be older than the choice. For other units the attacked id
 * is simply stored.
 */
#include "world/units/UnitAttackTargetCtrl.h"

#include "client/model/items/Inventory.h"
#include "client/requests/World.h"
#include "core/Toast.h"
#include "gamedata/lookups/Locale.h"
#include "platform/time/Clock.h"
#include "ui/actions/Sleep.h"
#include "world/models/UnitModelCtrl.h"
#include "world/play/AutoPlay.h"
#include "world/play/TargetScan.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

static constexpr double kLongest = 3;  // seconds; by then an answer is lost

// Takes the id by reference and sets it to zero if the unit is gone, so merely asking for a target
// also forgets a lost one.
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
static void ShowName(uint64_t suid) {
    if (UnitBase* unit = CharacterMgr::GetUnit(suid)) unit->SetShowNaming(true);
}

// Who is selected again is attacked, or left alone if it was attacked already.
void UnitAttackTargetCtrl::SetSelectTarget(uint64_t suid) {
    if (!unit.isMainPlayer() || !unit.Usable()) return;
    // A target that is to be released counts as selecting nobody.
    if (suid && CharacterMgr::isAttackTargetRelease(suid)) suid = 0;
    const uint64_t before = std::exchange(selected, suid);
    if (before != suid) RefreshName(before);
    ShowName(suid);
    if (suid && suid == before)
        SetAttackTarget(attacked == suid ? 0 : suid, false);
    else if (attacked != suid)
        RefreshName(attacked);
    EventListner::TriggerEvent(events::SetTargetUpdate);
}

void UnitAttackTargetCtrl::SetAttackTarget(uint64_t suid, bool NotSameCheck) {
    if (!unit.Usable()) return;
    const uint64_t before = std::exchange(attacked, suid);
    if (!unit.isMainPlayer()) return;
    const UnitBase* target = suid ? CharacterMgr::GetUnit(suid) : nullptr;
    // Such a target turns the call into letting go, and the server is then asked for zero.
    if (target && (CharacterMgr::isAttackTargetRelease(suid) || !unit.CheckAttakableArea(target))) attacked = suid = 0;
    // Who lets go needn't wait for the server to end its swing.
    if (!suid && unit.GetUnitState() != eUnitState::Skill && unit.GetUnitModelCtrl())
        unit.GetUnitModelCtrl()->StopTimeline();
    // Asking for the same target again stops here unless the caller insists, as IdleState does to
    // repeat its request.
    if (suid == before && !NotSameCheck) return;
    if (suid && NetData::IsTooHeavyToFight()) {
        // Puts the old target back before anything is sent, so the server never hears of the
        // attempt.
        attacked = before;
        if (!UILogic::IsAsleep()) ports::ShowErrorToast(GameCoreGroupLowData::GetLocaleByTid("CommonUI_0959"));
        return;
    }
    if (suid != before) RefreshName(before);
    ShowName(suid);
    if (suid) unit.SetBattleType();
    if (CharacterMgr::isMainPlayerEndTaunt()) {
        const double now = platform::Clock::RealSeconds();
        // Requests at 10 s and 12 s make two. One at 20 s starts again at one, because the earlier
        // answers are given up as lost.
        unanswered = now < askedAt + kLongest ? unanswered + 1 : 1;
        askedAt = now;
    }
    MClient::ReqSetAttackTarget(suid);
    if (suid != before) EventListner::TriggerEvent(events::SetTargetUpdate);
}

void UnitAttackTargetCtrl::FollowServer(uint64_t suid) {
    if (!unit.isMainPlayer()) return SetAttackTarget(suid, false);
    // While an answer is due, the server's target may be from before the request and would undo
    // the player's choice. After three seconds it is believed again.
    if (suid == attacked || (unanswered && platform::Clock::RealSeconds() < askedAt + kLongest)) return;
    RefreshName(std::exchange(attacked, suid));
    ShowName(suid);
    EventListner::TriggerEvent(events::SetTargetUpdate);
}
void UnitAttackTargetCtrl::Answered() {
    // Stops at zero, since a late answer can arrive after the count was started anew.
    if (unanswered) --unanswered;
}

void UnitAttackTargetCtrl::AllTargetClear() {
    if (unit.isMainPlayer() && !unit.Usable()) {  // the server knows that the dead let go
        const uint64_t before[] = {std::exchange(selected, 0), std::exchange(attacked, 0)};
        for (const uint64_t suid : before) RefreshName(suid);
        return EventListner::TriggerEvent(events::SetTargetUpdate);
    }
    // Selecting zero leaves the attacked id alone, so that needs its own call.
    SetSelectTarget(0);
    SetAttackTarget(0, false);
}
