/*
 * Plays out a unit's death as a chain of timed steps. Entering starts the fall and its sound and
 * schedules the dissolve; the dissolve then schedules either the deletion of a monster or, for a
 * player, the aura and the hiding of the model. For the main player the entry also ends automatic
 * play and later offers the death panel. Meanwhile each frame counts down a long wait, after which
 * a unit found with health can go back to idle. Timers can fire after the unit is gone, so the
 * steps check parent again or hold only its id.
 */
#include "client/model/contents/ContentsMode.h"
#include "gamedata/lookups/Character.h"
#include "gamedata/lookups/Polymorph.h"
#include "gamedata/rows/CharacterTable.h"
#include "gamedata/rows/MonsterTable.h"
#include "gamedata/rows/Polymorph_InfoTable.h"
#include "platform/math/Random.h"
#include "platform/time/Clock.h"
#include "startup/scenes/Ports.h"
#include "startup/sound/SoundMgr.h"
#include "ui/doors/Restoration.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "world/HudPorts.h"
#include "world/actors/level/QVGameAgent.h"
#include "world/effects/GameSettings.h"
#include "world/models/UnitModelCtrl.h"
#include "world/people/PetBase.h"
#include "world/play/AutoPlay.h"
#include "world/units/UnitStates.h"
#include "world/units/Units.h"

using namespace platform;

// What a death cost comes with a notice, and with it the way back to life. Who returns dead after a lost connection
// gets none.
static void OfferToRise() {
    // A panel that is already open is left alone, as it may know the cost, while the one opened
    // here says that it doesn't.
    if (NetData::CurrentStageModeType() == projectvosk_enum::eContentsType::eContentsType_Base &&
        !UIMgr::isOpenPanel<UIDeathPanel>())
        UIMgr::OpenPanel<UIDeathPanel>(DeathPanelData{.isCostKnown = false});
}

void DyingState::OnEnter(Done callback) {
    UnitStateBase::OnEnter(std::move(callback));
    // Seconds until OnFrame takes health above zero as proof of rising; each death starts the full
    // wait again.
    deleteDelay = 40;
    parent->OnClearReservationNPCEvent();
    parent->PlayAnimation(eUnitAni::Dying, 0.1f);
    parent->SetShowNaming(false);
    // The longer wait for missing monster data matters to the Player case only: a Monster without
    // data leaves its case before using it.
    const double untilItMelts = parent->IsBossMonster() || !parent->GetMonsterData() ? 2.3 : 1.5;
    switch (parent->GetUnitType()) {
        case eUnitType::Npc:
            if (NetData::isDungeonMode())
                After(1, "step", [this] {  // a barrier that was broken
                    if (parent) parent->Owner()->SetActive(false);
                });
            break;
        case eUnitType::Monster:
            // Without data the dissolve isn't scheduled, and so neither is the deletion that
            // follows from it.
            if (!parent->GetMonsterData()) break;
            parent->PlaySound(parent->GetMonsterData()->DeathSound);
            After(untilItMelts, "step", [this] { OnSetUnitDissolve(); });
            break;
        case eUnitType::Player:
            OnPlayerDyingSound();
            After(untilItMelts, "step", [this] { OnSetUnitDissolve(); });
            if (!parent->isMainPlayer()) break;
            CharacterMgr::SetAutoMode(false);
            CharacterMgr::FinishAutoMove();
            break;
        default:
            OnSetUnitDissolve();
    }
    // Sent as the dying begins, while the body is still in the world.
    EventListner::TriggerEvent(events::DeleteUnitEvent, parent->GetSuid());
    if (parent->isMainPlayer()) {
        ports::MainPlayerDies();
        if (parent->Attacker && parent->Attacker->GetUnitType() == eUnitType::Player)
            CharacterMgr::MainPlayerShowWINMessage(false);
        if (ports::IsTutorialActive()) ports::EndTutorial();
        // The six seconds give a notice time to open the panel first; OfferToRise then does
        // nothing.
        After(6, "window", [] { OfferToRise(); });
    }
    After(0.1, "check", [suid = parent->GetSuid()] { CharacterMgr::OnMainPlayerTargetClearSetting(suid); });
}

// The voices of a polymorphed form replace the character's own. A form found without voices
// doesn't fall back to them.
void DyingState::OnPlayerDyingSound() const {
    const auto& info = *parent->GetActorBaseInfo();
    gamedata::List<uint32_t> voices;
    if (const auto* form = GameCoreGroupLowData::GetPolymorphInfoByTid(info.PolymorphTid))
        voices = form->DieVoiceSound;
    else if (const auto* row = GameCoreGroupLowData::GetCharacterByTid(parent->GetCid()))
        voices = row->DieVoiceSound;
    // A zero in the first place means silence, whatever follows it.
    if (voices.Get(0)) parent->PlaySound(voices[size_t(Random::Range(0, int(voices.size())))]);
}

void DyingState::OnSetUnitDissolve() {
    if (!parent) return;
    // Without this asset the body doesn't fade, but the next step is still scheduled below.
    if (const auto* look = QVGameAgent::variantAsset()) {
        parent->SetUnitDissolve(false, look->DeathDissolveColor, 0, look->DeathDissolveStrength,
                                look->DeathDissolveDuration, look->DeathDissolveDelay);
        if (PetBase* pet = parent->GetPet())
            pet->SetUnitDissolve(look->DeathDissolveColor, 0, look->DeathDissolveStrength, look->DeathDissolveDuration,
                                 look->DeathDissolveDelay);
    }
    // Counted from the dissolve: an ordinary monster goes 1.5 + 20 = 21.5 seconds after its death,
    // a boss after 22.3.
    if (parent->GetUnitType() == eUnitType::Monster)  // the server takes it away long before, unless that was lost
        After(20, "step", [suid = parent->GetSuid()] { CharacterMgr::DeleteUnit(suid); });
    else
        After(1.5, "step", [this] { OnShowDyingEffect(); });
}

void DyingState::OnShowDyingEffect() {
    constexpr uint32_t kAuraSound = 40044;
    // Units other than monsters all get here, but only players go on. The state is checked because
    // the player may have risen during the last 1.5 seconds.
    if (!parent || parent->GetUnitType() != eUnitType::Player || parent->GetUnitState() != eUnitState::Dying) return;
    if (NetData::CurrentStageModeType() != projectvosk_enum::eContentsType::eContentsType_3vs3Relay) {
        parent->SpawnEffect({eUnitState::Dying, "Fx_Character_DeathAura", true});
        parent->PlaySound(kAuraSound);
    }
    if (UnitModelCtrl* model = parent->GetUnitModelCtrl()) {
        model->PvPModelShow(false);
        model->Clear(true);
    }
}

void DyingState::OnFrame() {
    // It runs on below zero, so once the wait is over the check repeats on every frame until the
    // state changes.
    deleteDelay -= Clock::Delta();
    // Whoever has risen meanwhile: the word of it may be lost.
    if (deleteDelay <= 0 && parent && parent->GetCurrentHp() > 0 && NetData::isDungeonResurrect())
        parent->ChangeState(eUnitState::Idle);
}

void DyingState::OnExit(Done callback) {
    if (parent) {
        // Whoever rises goes on with the same unit, which would otherwise stay dissolved.
        parent->UnitDissolveClear();
        parent->ShowOffPet();
    }
    UnitStateBase::OnExit(std::move(callback));
}
