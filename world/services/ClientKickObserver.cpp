/*
 * Keeps a deadline in game time and ends the session once it has passed. Key and pointer presses,
 * TellActivity and held buttons all push the deadline to AddNewTime seconds from now, while a
 * single routine compares it with the clock. Other modules reach the observer through the ports
 * bound at the end.
 */
#include "world/services/ClientKickObserver.h"

#include <algorithm>

#include "client/receive/Ports.h"
#include "client/settings/KeyPorts.h"
#include "client/time/IdleKick.h"
#include "gamedata/lookups/Config.h"
#include "platform/time/Clock.h"
#include "platform/window/Input.h"
#include "startup/core/GameCoreManager.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/Ports.h"

using platform::Input;
using platform::InputEvent;

void ClientKickObserver::Init() {
    Immortal::Init();
    Input::Listen({this, [this](const InputEvent& event) {
                       using enum InputEvent::Kind;
                       if (event.kind == KeyDown || event.kind == PointerDown) UpdateTime();
                   }});
}

void ClientKickObserver::StartObserving() {
    constexpr uint32_t kAllowance = 112001;
    // A value below 1 counts as no limit set and gives a whole day, so a missing number can't end
    // the session at once.
    const int32_t seconds = GameCoreGroupLowData::GetConfigValue1_Tid(kAllowance);
    AddNewTime = seconds < 1 ? 86400 : seconds;
    UpdateTime();
    // Starting again while the routine runs only renews the deadline; a second routine would end
    // the session twice.
    if (!observing.IsRunning()) observing = Run(OnObserving());
}
void ClientKickObserver::StopObserving() { observing.Stop(); }
void ClientKickObserver::UpdateTime() { KickTime = platform::Clock::Time() + AddNewTime; }

// Looks every 0.2 seconds, so the end comes up to about that much after the deadline.
platform::Routine ClientKickObserver::OnObserving() {
    while (platform::Clock::Time() <= KickTime) {
        co_await platform::Seconds(0.2);
        // A held button sends its press only once. Without this look at the pointers, somebody who
        // holds it for longer than the limit would count as idle.
        if (std::ranges::any_of(Input::Pointers(), &Input::Pointer::buttons)) UpdateTime();
    }
    EndSession();
}

void ClientKickObserver::EndSession() {
    ports::EndTutorial();
    ports::StopAutoScan();
    ports::CloseConnection();
    GameCoreManager::ShowGameOutPopup();
    GameCoreManager::instance()->GetGameCoreNative()->Logout();
}

static platform::Bind bindings[] = {
    {ports::StartObserving, [] { ClientKickObserver::instance()->StartObserving(); }},
    {ports::StopObserving, [] { ClientKickObserver::instance()->StopObserving(); }},
    {ports::TellActivity, [] { ClientKickObserver::instance()->UpdateTime(); }},
};
