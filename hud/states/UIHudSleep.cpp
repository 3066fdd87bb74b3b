/*
 * Watches how long the player has been idle and, once the chosen limit is reached, fades the
 * screen and opens the sleep panel. A routine compares the clock with idleSince once a second,
 * while key presses, pointer presses and the battle event move idleSince forward and close a fade
 * under way. Ports let other code start the watch, stop it or ask about the fade without holding
 * the HUD part.
 */
#include "hud/states/UIHudSleep.h"

#include <algorithm>

#include "client/settings/SettingDataSet.h"
#include "platform/time/Clock.h"
#include "platform/window/Input.h"
#include "ui/actions/Sleep.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/FadeInOut.h"
#include "world/HudPorts.h"

class UISettingSleepModePanel;

using platform::Clock;
using platform::Input;
using platform::InputEvent;

static bool IsHeldOff() {
    return std::ranges::any_of(UIMgr::GetChachedPanel(), [](const UIBasePanel* panel) {
        return UIMgr::IsEnablePanel(panel) && panel->setSleepMoeType == eSetSleepModeType::Mute;
    });
}

static platform::Bind bindings[] = {
    {ports::IsFallingAsleep,
     [] {
         auto* sleep = FindHudPart<UIHudSleep>();
         return sleep && sleep->IsFallingAsleep();
     }},
    {ports::StartSleepModeTimeUpdate,
     [] {
         if (auto* sleep = FindHudPart<UIHudSleep>()) sleep->StartSleepModeTimeUpdate();
     }},
    {ports::StopSleepModeTimeUpdate,
     [] {
         if (auto* sleep = FindHudPart<UIHudSleep>()) sleep->StopSleepModeTimeUpdate();
     }},
};

void UIHudSleep::Wire() {
    Input::Listen({&panel, [this](const InputEvent& event) {
                       using enum InputEvent::Kind;
                       if (event.kind == KeyDown || event.kind == PointerDown) StayAwake();
                   }});
    Listen(events::SleepModeBattleActive, [this] { StayAwake(); });
}
// A running watch is left alone, since starting it again would set idleSince to now at every
// refresh. A watch that was held off gets another try here.
void UIHudSleep::Refresh(HUDType) {
    if (!watching.IsRunning()) StartSleepModeTimeUpdate();
}

void UIHudSleep::StartSleepModeTimeUpdate() {
    watching.Stop();
    idleSince = Clock::RealSeconds();
    if (UIMgr::HasPanel<UISettingSleepModePanel>() && !IsHeldOff()) watching = panel.Run(WatchIdle());
}
void UIHudSleep::StopSleepModeTimeUpdate() { watching.Stop(); }

// Looks at the choice each time, so that another one holds at once.
Routine UIHudSleep::WatchIdle() {
    // Indexed by the saved choice: 1 waits 300 seconds, 2 waits 600 and 3 waits 1800. Choice 0
    // never sleeps, because the test below wants more than 0.
    constexpr double kLimits[] = {0, 300, 600, 1800};
    for (;; co_await platform::Seconds(1)) {
        const bool isBusy = UILogic::IsAsleep() || ports::IsTutorialActive() || ports::IsGachaActive() ||
                            std::ranges::any_of(Input::Pointers(), &Input::Pointer::buttons);
        // Time spent asleep, in a tutorial or with a button held doesn't count as idle, so a full
        // limit has to pass afterwards.
        if (isBusy) idleSince = Clock::RealSeconds();
        const int choice = SettingDataSet::GetSettingPanelData().controlData.savingModeEnumIndex;
        if (choice > 0 && Clock::RealSeconds() >= idleSince + kLimits[choice]) FallAsleep();
    }
}

void UIHudSleep::FallAsleep() {
    constexpr float kFade = 1.5f;
    FadeInOut* fade = UIMgr::OpenPanel<FadeInOut>();
    if (!fade) return;
    curtain = fade;
    fade->completeAction = [] { UIMgr::OpenPanel<UISettingSleepModePanel>(); };
    fade->StartFadeIn(kFade, platform::Ease::InOutQuint);
}

void UIHudSleep::StayAwake() {
    idleSince = Clock::RealSeconds();
    if (curtain) curtain->Close();
}
