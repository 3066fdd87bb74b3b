/*
 * Turns the attack, auto and scan buttons, or the keys that stand for them, into changes of the
 * main player's target, the auto mode and the scan list. Presses from the screen and from the
 * PressHudButton port run through the same OnClickBtn methods, so the same checks guard both.
 * ShowState then reads auto mode and attack target back from the shared world state, and also runs
 * when events report a change there, so the buttons keep no state of their own.
 */
#include "hud/control/UIHudFight.h"

#include "client/model/contents/ContentsMode.h"
#include "client/model/pvp/BattleState.h"
#include "client/requests/Ports.h"
#include "client/requests/World.h"
#include "client/settings/KeyPorts.h"
#include "client/settings/SettingDataSet.h"
#include "client/time/TimeEventAlarm.h"
#include "hud/battle/UIHUDPanel_ShareTarget.h"
#include "hud/control/UIHUDScan.h"
#include "hud/control/UIHudCamera.h"
#include "hud/quests/UIHUDQuest.h"
#include "platform/time/Clock.h"
#include "platform/ui/Motion.h"
#include "ui/actions/QuestActions.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/panel/Ports.h"
#include "world/HudPorts.h"
#include "world/play/AutoPlay.h"
#include "world/play/TargetScan.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using CharacterMgr::m_MainPlayer;
using projectvosk_enum::eBattleState;

namespace {

constexpr int kAttackPause = 200, kScanPause = 1000;  // milliseconds

const ui::LayoutFile layout{"UIHudFight", R"(
    size          176x116
    bottom-right  0,0     attackBtn@92
    bottom-left   0,0     autoModeBtn@54
    top-left      34,0    scanBtn@54
)"};

// False while the pause since the last press still runs.
bool IsReady(int milliseconds, const char* key) {
    return !TimeEventAlarm::GetRefreshTime(milliseconds, key).isCoolTime;
}
void Flash(ui::Button& button) {
    button.SetScale(0.86f);
    ui::ScaleTo(&button, {1, 1}, 0.2);
}
void StopHere() { MClient::ReqSetMovePosition(m_MainPlayer->Position()); }

// A unit the player has selected goes before the one the search found. It reads m_MainPlayer
// unchecked, so call it only after IsHeld has returned false.
UnitBase* GetAttackTarget() {
    return m_MainPlayer->GetTargetSuid() ? CharacterMgr::GetUnit(m_MainPlayer->GetTargetSuid())
                                         : CharacterMgr::GetMainSearchTarget();
}

platform::Bind bindings[] = {
    {ports::PressHudButton,
     [](eControlKeySet action) {
         auto* fight = FindHudPart<UIHudFight>();
         auto* camera = FindHudPart<UIHudCamera>();
         auto* target = FindHudPart<UIHUDPanel_ShareTarget>();
         if (action == eControlKeySet::panel_camera && camera) camera->cameraPresetBtn.Click();
         if (action == eControlKeySet::panel_PartyTarget && target) target->OnClickBtn_PartyTarget();
         if (action == eControlKeySet::panel_GuildAttackTarget && target) target->OnClickBtn_GuildTarget();
         // The camera and share target keys are dealt with above this line, so they work even when
         // the fight part isn't there.
         if (!fight) return;
         if (action == eControlKeySet::panel_attackbtn) fight->OnClickBtn_Attack();
         if (action == eControlKeySet::panel_autobtn) fight->OnClickBtn_AutoAttack();
         if (action == eControlKeySet::panel_scanbtn) fight->OnClickBtn_AttackScan();
     }},
    {ports::ScanUnits,
     [] {
         if (auto* fight = FindHudPart<UIHudFight>()) fight->OnUnitScan();
     }},
};

}  // namespace

void UIHudFight::Wire() {
    ui::MarkForTutorial(attackBtn, {.tag = "hudpanem_btn_attack"});
    ui::MarkForTutorial(autoModeBtn, {.tag = "hudpanem_btn_auto"});
    attackBtn.OnClick(ui::Sound::Press, [this] { OnClickBtn_Attack(); });
    autoModeBtn.OnClick(ui::Sound::Press, [this] { OnClickBtn_AutoAttack(); });
    scanBtn.OnClick(ui::Sound::Scan, [this] { OnClickBtn_AttackScan(); });
    const auto show = [this] { ShowState(); };
    Listen(events::AutoButtonUpdate, show);
    Listen(events::SetTargetUpdate, show);
    Listen(events::DeleteUnitEvent, show);
}

// The null test comes first and counts as held, which lets callers use m_MainPlayer freely once
// this returns false. The time test holds the buttons up to and including the second stored in
// AutoAttackClickPosibleTime.
bool UIHudFight::IsHeld() const {
    return !m_MainPlayer || m_MainPlayer->GetUnitState() == eUnitState::Dying || !ports::IsInGameActive() ||
           CharacterMgr::AutoAttackClickPosibleTime >= platform::Clock::RealSeconds();
}

// Outside a contest nothing is barred. Inside one, this is more than a question: in a state other
// than the two round states it also switches auto mode off.
bool UIHudFight::IsBarred() const {
    if (!panel.isContest) return false;
    const eBattleState state = NetData::GetChangeBattleStateData().state_id;
    if (state != eBattleState::eBattleState_Round && state != eBattleState::eBattleState_RelayRound) {
        CharacterMgr::SetAutoMode(false);
        return true;
    }
    // In turn mode one may act only while the player's battle wait is visible; a missing player
    // counts as barred.
    return NetData::isTurnMode() && !(m_MainPlayer && m_MainPlayer->is_battlewait_visible());
}

void UIHudFight::OnClickBtn_Attack() {
    if (!panel.isContest) ports::CallTutorialInputData(ports::kTutorialButton, "HudPanel_Btn_Attak");
    // While auto mode runs, a press by hand ends here and leaves both the target and any auto move
    // alone. IsBarred is asked last, so its switching off of auto mode isn't reached from a held
    // button.
    if (IsHeld() || CharacterMgr::AutoMode() || IsBarred()) return;
    if (IsReady(kAttackPause, "HudNormalAttackCoolTime")) {
        Flash(attackBtn);
        // The button is a toggle. With an attack target set, the press drops it and looks for no
        // other; without one, it attacks whom GetAttackTarget names, if that unit is usable.
        UnitBase* target = m_MainPlayer->GetAttackTargetSuid() ? nullptr : GetAttackTarget();
        if (m_MainPlayer->GetAttackTargetSuid()) {
            m_MainPlayer->SetAttackTarget(0, false);
        } else if (target && target->Usable()) {
            // With the stick in use, the player is first halted by sending the present position as
            // the move goal, and only then given the target.
            if (ports::IsJoystickMove()) {
                EventListner::TriggerEvent(events::InputKeyValueDirtyCheckEvent);
                StopHere();
            }
            m_MainPlayer->SetAttackTarget(target->GetSuid(), false);
        } else if (!panel.isContest) {
            StopHere();
        }
        ShowState();
    }
    // Stands outside the pause check, so a second press within 200 milliseconds still ends an auto
    // move although it changes no target.
    if (!panel.isContest && CharacterMgr::isAutoMove()) CharacterMgr::FinishAutoMove();
}

void UIHudFight::OnClickBtn_AutoAttack() {
    if (IsHeld() || IsBarred()) return;
    Flash(autoModeBtn);
    // Toggles auto mode; what follows concerns auto moves outside contests only.
    CharacterMgr::SetAutoMode(!CharacterMgr::AutoMode());
    if (panel.isContest) return;
    ports::CallTutorialInputData(ports::kTutorialButton, "HudPanel_Btn_AutoAttack");
    if (!CharacterMgr::isAutoMove()) return;
    StopHere();
    CharacterMgr::FinishAutoMove();
}

void UIHudFight::AutoAttakc(bool on) {
    // In turn mode a player whose battle wait isn't visible has to wait, so asking for auto mode
    // then leaves it off.
    const bool waits = NetData::isTurnMode() && m_MainPlayer && !m_MainPlayer->is_battlewait_visible();
    CharacterMgr::SetAutoMode(on && !waits);
    if (!CharacterMgr::AutoMode()) return;
    // Zero lifts the time lock that IsHeld tests, so the buttons answer at once.
    CharacterMgr::AutoAttackClickPosibleTime = 0;
    // The target stays the same but is set again with true, where a press by hand passes false.
    if (m_MainPlayer && m_MainPlayer->GetAttackTargetSuid())
        m_MainPlayer->SetAttackTarget(m_MainPlayer->GetAttackTargetSuid(), true);
}

void UIHudFight::OnClickBtn_AttackScan() {
    // Neither IsHeld nor IsBarred is asked, so scanning stays possible in auto mode and between
    // the rounds of a contest. The pause is tested last, after the player is known to exist and
    // not to be dying.
    if (!m_MainPlayer || m_MainPlayer->GetUnitState() == eUnitState::Dying || !IsReady(kScanPause, "HudScanCoolTime"))
        return;
    UIQuestHelper::ActivateCurrentQuestPossible(projectvosk_enum::eQuestObjectiveType::QuestObjectiveType_Serch);
    Flash(scanBtn);
    OnUnitScan();
}

// The ScanUnits port comes here directly, without the pause or the flash of a press. Without the
// quest part, which holds the list, nothing happens; otherwise the list is filled before its group
// is brought up.
void UIHudFight::OnUnitScan() {
    auto* quests = FindHudPart<UIHUDQuest>();
    if (!quests) return;
    quests->HudScan.SetScanList();
    if (m_MainPlayer && SettingDataSet::GetSettingPanelData().scanData.isEnableAutoScanEffect)
        ports::StartEffect("Fx_Scan", {.at = m_MainPlayer->Position()}, 1);
    quests->InitGroup(eHudQuestSelectType::UnitScan);
}

void UIHudFight::ShowState() {
    const bool isAuto = CharacterMgr::AutoMode();
    autoModeBtn.SetSelected(isAuto);
    // Auto mode lights the attack button too, even while there is no target.
    attackBtn.SetSelected(isAuto || (m_MainPlayer && m_MainPlayer->GetAttackTargetUnit()));
}
