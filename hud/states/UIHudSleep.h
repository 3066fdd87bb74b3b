#pragma once
#include "hud/panel/HudPart.h"

// Lets the screen sleep when nobody has touched anything for as long as the player chose.
class UIHudSleep : public HudPart {
public:
    using HudPart::HudPart;

    void Wire() override;
    void Refresh(HUDType type) override;
    void Stop() override { StopSleepModeTimeUpdate(); }

    void StartSleepModeTimeUpdate();  // a new idle time begins
    void StopSleepModeTimeUpdate();
    bool IsFallingAsleep() const { return bool(curtain); }

private:
    Routine WatchIdle();
    void FallAsleep();
    void StayAwake();

    platform::RoutineHandle watching;
    platform::Ref<UIBasePanel> curtain;  // while it darkens
    double idleSince = 0;                // real time
};
