// What players look like: their weapon, form, class and pet, and the colour of their name.
#include "client/model/character/CharInfo.h"
#include "client/model/contents/ContentsMode.h"
#include "client/model/items/InvenSlotData.h"
#include "client/model/items/ItemEvents.h"
#include "client/model/presets/Presets.h"
#include "client/model/session/NetClientData.h"
#include "client/receive/RecvHandler.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/rows/CharacterTable.h"
#include "protocol/message_character.h"
#include "protocol/message_world.h"
#include "world/effects/EffectManager.h"
#include "world/models/UnitModelCtrl.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using namespace projectvosk_messages;

namespace {

// In turn mode, a unit other than the main player that isn't marked visible counts as hidden, and
// notices about its looks are passed over.
bool IsHidden(const UnitBase& unit) {
    return NetData::isTurnMode() && !unit.isMainPlayer() && !unit.is_battlewait_visible();
}

// Takes the weapon out of the current preset. If the slot is already empty it returns early, so
// the character panel isn't refreshed for nothing.
void EmptyWeaponSlot() {
    constexpr auto kWeapon = projectvosk_enum::eEquipSlotType::EquipSlotType_Weapon;
    const uint32_t preset = NetData::GetPresetIndex();
    if (!NetData::GetPresetItem(preset, kWeapon, 0)) return;
    NetData::RemoveEquipPreset(preset, kWeapon, 0, true);
    Tell(events::RefreshCharacterInfoPanel);
}

// Works for any unit, with a tid of 0 meaning no weapon; for the main player that also clears the
// preset slot. The new tid is stored before the battle type and the model are updated, since both
// follow from it. A unit without a model still gets the new data.
void ChangeWeapon(UnitBase& unit, uint32_t tid) {
    if (unit.isMainPlayer() && !tid) EmptyWeaponSlot();
    unit.GetActorBaseInfo()->WeaponItemTid = tid;
    unit.SetBattleType();  // in which it is drawn
    if (UnitModelCtrl* model = unit.GetUnitModelCtrl()) {
        model->WeaponUpdate(false);
        model->InvokeUpdatePlayAnimation();
    }
}

// While an attempt hides how it ended, the hand doesn't tell it either.
platform::Routine ChangeWeaponSoon(UnitBase* unit, uint32_t tid) {
    // Until the flag falls, WeaponItemTid keeps the old weapon, and whoever reads it meanwhile
    // sees that one.
    co_await platform::Until([] { return !NetClientData::NotShowCombatPowerNoti; });
    ChangeWeapon(*unit, tid);
}

void ReloadModel(UnitBase& unit) {
    if (UnitModelCtrl* model = unit.GetUnitModelCtrl()) model->Init(unit);
}

// Waits a moment after the model was reloaded, then hangs each effect of the class row on the
// unit's owner for one second.
platform::Routine ShowClassChange(UnitBase* unit, const CharacterTable* row) {
    co_await platform::Seconds(0.2);
    for (const std::string_view effect : row->ClassChangeEffect)
        EffectManager::Spawn_Normal({.name = effect, .seconds = 1}, unit->Owner());
}

// A class without a table row changes nothing. Otherwise type, Cid and TableID are all set before
// the model is initialised again, so that it is built from the new class and not from a mixture.
void ChangeClass(UnitBase& unit, projectvosk_enum::eClassType type) {
    const CharacterTable* row = GameCoreGroupLowData::GetCharacterByClassType(type);
    if (!row) return;
    unit.SetClassType(row->ClassType);
    unit.SetCid(row->TID);
    unit.GetActorBaseInfo()->TableID = row->TID;
    ReloadModel(unit);
    unit.Run(ShowClassChange(&unit, row), "ClassChange");
}

// One who still waits to be made appears as it is told meanwhile.
void ChangeWaiting(const NotiSetApperance& notice) {
    // Only the stored info is written, as there is no model to reload yet. Unspecified fields keep
    // their value. Form and class are both taken here, whereas a unit already in the world takes
    // just one of them from a notice.
    const auto info = CharacterMgr::WaitingUnit(notice.TargetActorOID);
    if (!info) return;
    if (notice.Level.Specified()) info->CharacterLevel = notice.Level;
    if (notice.WeaponTid.Specified()) info->WeaponItemTid = notice.WeaponTid;
    if (notice.PolymorphTid.Specified()) {
        info->PolymorphTid = notice.PolymorphTid;
        info->PolymorphStarGrade = notice.PolymorphStarGrade;
    }
    if (notice.ClassType.Specified())
        if (const CharacterTable* row =
                GameCoreGroupLowData::GetCharacterByClassType(projectvosk_enum::eClassType(notice.ClassType)))
            info->TableID = row->TID;
    if (notice.PetTid.Specified()) {
        info->PetTid = notice.PetTid;
        info->PetStarGrade = notice.PetStarGrade;
    }
}

// Applies a change of looks. A unit not yet made has it stored for later, and an inactive or
// hidden one ignores it. The rest is compared with the actor info first, so a repeated weapon,
// form or pet doesn't rebuild anything: with weapon 5 in hand, a notice of 5 does nothing and one
// of 0 empties the hand.
RecvHandler::On<NotiSetApperance> look{[](NotiSetApperance& notice) {
    UnitBase* unit = CharacterMgr::GetUnit(notice.TargetActorOID);
    if (!unit) return ChangeWaiting(notice);
    if (!unit->IsObjectActive() || !unit->GetActorBaseInfo() || IsHidden(*unit)) return;
    auto& info = *unit->GetActorBaseInfo();
    if (notice.Level.Specified()) info.CharacterLevel = notice.Level;
    if (notice.WeaponTid.Specified() && notice.WeaponTid != info.WeaponItemTid) {
        if (unit->isMainPlayer() && NetClientData::NotShowCombatPowerNoti)
            unit->Run(ChangeWeaponSoon(unit, notice.WeaponTid), "ChangeWeapon");
        else
            ChangeWeapon(*unit, notice.WeaponTid);
    }

    // A changed form goes before the class: ClassType is looked at only if the form is unspecified
    // or the same as before. A new star grade alone counts as a change. Form 0 reloads the model
    // without showing the effect.
    if (notice.PolymorphTid.Specified() &&
        (notice.PolymorphTid != info.PolymorphTid || notice.PolymorphStarGrade != info.PolymorphStarGrade)) {
        info.PolymorphTid = notice.PolymorphTid;
        info.PolymorphStarGrade = notice.PolymorphStarGrade;
        ReloadModel(*unit);
        if (notice.PolymorphTid)
            EffectManager::Spawn_NormalStatic({.name = "Fx_Com_Transform", .seconds = 5}, unit->Position());
    } else if (notice.ClassType.Specified())
        ChangeClass(*unit, notice.ClassType);

    if (notice.PetTid.Specified() && (notice.PetTid != info.PetTid || notice.PetStarGrade != info.PetStarGrade)) {
        info.PetTid = notice.PetTid;
        info.PetStarGrade = notice.PetStarGrade;
        unit->ShowPet();
    }
    // Quickslots and skill panel belong to the player's own character, so others stop here. Both
    // are told at once, even if the weapon itself is still waiting to change.
    if (unit->GetCuid() != NetData::GetCharInfoCuid()) return;
    Tell(events::RefreshQuickslots);
    Tell(events::RefreshSkillPanel);
}};

RecvHandler::On<NotiTendencyTypeSet> tendency{[](NotiTendencyTypeSet& notice) {
    UnitBase* unit = CharacterMgr::GetUnit(notice.TargetActorOID);
    if (!unit) {
        if (const auto waiting = CharacterMgr::WaitingUnit(notice.TargetActorOID)) {
            waiting->Tendency = notice.Tendency;
            waiting->SelfDefenseTarget = notice.SelfDefenseTarget;
        }
        return;
    }
    // The tendency is kept both in the unit and in its actor info, and the two must agree. The
    // name is recoloured last, once all values are in place.
    unit->SetCurrentTendency(notice.Tendency);
    unit->GetActorBaseInfo()->Tendency = notice.Tendency;
    unit->GetActorBaseInfo()->SelfDefenseTarget = notice.SelfDefenseTarget;
    unit->OnRefreshUnitNameUI(eUnitNameRefreshType::NameColor);
}};

}  // namespace
