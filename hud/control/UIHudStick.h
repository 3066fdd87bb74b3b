#pragma once
#include "hud/panel/HudPart.h"
#include "ui/kit/ThumbStick.h"

// The stick by which the character walks. The server moves it: the stick only tells the direction, again when that has
// turned by more than 20 degrees, and every other second.
class UIHudStick : public HudPart {
public:
    using HudPart::HudPart;

    UISpotStick joyStick{this, "joyStick"};

    void Wire() override;
    void Stop() override;

    void BeginJoyStick();
    void BeginJoyStickEvent();
    void EndJoyStick();
    void PhotoModeJoyStick(float x, float y);
    static bool CheckJoyStickMove(ui::Vector2 before, ui::Vector2 now);

private:
    Routine TellDirection();
    platform::RoutineHandle joystickAngleRoutine;
    platform::Vector3 PrevTempVec;
    double PacketCallTime = 0;
};
