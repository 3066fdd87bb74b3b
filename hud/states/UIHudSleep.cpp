#include "hud/states/UIHudSleep.h"

#include <algorithm>

#include "client/settings/SettingDataSet.h"
#include "platform/time/Clock.h"
#include "platform/window/Input.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/FadeInOut.h"

class UISettingSleepModePanel;

using platform::Clock;
using platform::Input;
using platform::InputEvent;

// False also while there is no panel to sleep in, and while one shows that forbids it.
static bool MaySleep() {
    return UIMgr::HasPanel<UISettingSleepModePanel>() && !UIMgr::isOpenPanel<UISettingSleepModePanel>() &&
           std::ranges::none_of(UIMgr::GetChachedPanel(), [](const UIBasePanel* panel) {
               return UIMgr::IsEnablePanel(panel) && panel->setSleepMoeType == eSetSleepModeType::Mute;
           });
}

static platform::Bind bindings[] = {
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
                       if (event.kind == KeyDown || event.kind == PointerDown) idleSince = Clock::RealSeconds();
                   }});
}
void UIHudSleep::Refresh(HUDType) {
    if (!watching.IsRunning()) StartSleepModeTimeUpdate();
}

void UIHudSleep::StartSleepModeTimeUpdate() {
    constexpr double kLimits[] = {0, 300, 600, 1800};
    watching.Stop();
    idleSince = Clock::RealSeconds();
    const int choice = SettingDataSet::GetSettingPanelData().controlData.savingModeEnumIndex;
    if (choice > 0 && choice < int(std::size(kLimits)) && MaySleep()) watching = panel.Run(WatchIdle(kLimits[choice]));
}
void UIHudSleep::StopSleepModeTimeUpdate() { watching.Stop(); }

Routine UIHudSleep::WatchIdle(double limit) {
    while (Clock::RealSeconds() < idleSince + limit) {
        co_await platform::Seconds(std::clamp(idleSince + limit - Clock::RealSeconds(), 0.1, 1.0));
        if (std::ranges::any_of(Input::Pointers(), &Input::Pointer::buttons)) idleSince = Clock::RealSeconds();
    }
    if (!ports::IsTutorialActive() && !ports::IsGachaActive()) FallAsleep();
}

void UIHudSleep::FallAsleep() {
    constexpr float kFade = 1.5f;
    auto curtain = UIMgr::OpenPanel<FadeInOut>();
    if (!curtain) return;
    curtain->completeAction = [] { UIMgr::OpenPanel<UISettingSleepModePanel>(); };
    curtain->StartFadeIn(kFade, platform::Ease::InOutQuint);
}
