/*
 * Turns the stick's position into move requests to the server. Pressing starts the TellDirection
 * routine, which looks at the stick each frame and sends a direction when it has turned enough or,
 * outside contests, when the last one has grown old; letting go stops the routine and sends the
 * end of the move. Photo mode doesn't use the routine: its port calls PhotoModeJoyStick with each
 * position, and that keeps its own last vector and time.
 */
#include "hud/control/UIHudStick.h"

#include <cmath>

#include "client/model/contents/ContentsMode.h"
#include "client/requests/Ports.h"
#include "client/requests/World.h"
#include "client/settings/SettingDataSet.h"
#include "platform/time/Clock.h"
#include "ui/kit/TutorialMark.h"
#include "ui/layout/LayoutFile.h"
#include "ui/message/UIUpdate.h"
#include "ui/panel/Ports.h"
#include "world/HudPorts.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using platform::Clock;
using platform::Vector3;
using ui::Vector2;

namespace {

const ui::LayoutFile layout{"UIHudStick", R"(
    size          150x150
    centre        0,0     joyStick@150~none
)"};

// Degrees from 0 up to 360, counted from the x axis: (0, -1) gives -90 and so 270.
float Angle(Vector2 of) {
    const float degrees = std::atan2(of.y, of.x) * 57.29578f;
    return degrees < 0 ? degrees + 360 : degrees;
}
// The stick's y becomes the world's z, and the length is evened out: (3, 4) gives (0.6, 0, 0.8).
// Too short a vector gives zero instead of a division by almost nothing.
Vector3 Direction(float x, float y) {
    const float length = std::hypot(x, y);
    return length > 1e-5f ? Vector3{x / length, 0, y / length} : Vector3();
}

platform::Bind bindings[] = {
    {ports::JoystickMoveRefused, UIUpdate::JoystickMoveImpossibleUpdate},
    {ports::BeginJoyStickEvent,
     [] {
         if (auto* stick = FindHudPart<UIHudStick>()) stick->BeginJoyStickEvent();
     }},
    {ports::PhotoModeJoyStick,
     [](float x, float y) {
         if (auto* stick = FindHudPart<UIHudStick>()) stick->PhotoModeJoyStick(x, y);
     }},
    {ports::EndJoyStick,
     [] {
         if (auto* stick = FindHudPart<UIHudStick>()) stick->EndJoyStick();
     }},
};

}  // namespace

void UIHudStick::Wire() {
    ui::MarkForTutorial(joyStick, {.tag = "hudmenu_virtualpad"});
    joyStick.dissolveAlpha = 0.45f;
    // In the relay one fights where one stands.
    if (panel.isContest && uint32_t(*NetData::gameModeType) == uint32_t(eContentsType::BattleArena)) return;
    joyStick.SetHandleCallback(
        {}, [this] { BeginJoyStick(); }, [this] { EndJoyStick(); });
}
// Let go, so that nobody walks on behind a closed HUD.
void UIHudStick::Stop() { joyStick.OnEndJoystickSetting(); }

void UIHudStick::BeginJoyStick() {
    // An earlier routine is stopped first, so that two never send directions side by side.
    joystickAngleRoutine.Stop();
    joystickAngleRoutine = panel.Run(TellDirection());
    BeginJoyStickEvent();
}

void UIHudStick::BeginJoyStickEvent() {
    if (!panel.isContest) ports::CallTutorialInputData(ports::kTutorialButton, "HudPanel_Btn_VirtualPad");
    if (UnitBase* player = CharacterMgr::m_MainPlayer.Get()) {
        // With the maintain setting, walking off drops only the attack target and spares the
        // selection; without it, all targets are cleared.
        if (SettingDataSet::GetSettingPanelData().battleData.maintain)
            player->SetAttackTarget(0, false);
        else
            player->AllTargetClear(0);
        player->OnClearReservationNPCEvent();
    }
    if (panel.isContest) return;
    ports::FinishAutoMove();
    ports::StopSleepModeTimeUpdate();
}

Routine UIHudStick::TellDirection() {
    // Starts at zero, which CheckJoyStickMove takes as a turn, so the first push is told without
    // delay.
    Vector2 before;
    double told = 0;
    for (;;) {
        const Vector2 now = joyStick.GetCurrentInputLoc();
        if (now.x == 0 && now.y == 0) {  // pressed in its middle
            // The wait is needed before going round again, or the loop would never give the frame
            // back.
            co_await platform::NextFrame();
            continue;
        }
        // In a contest only a turn sends a new direction.
        const bool isDue = !panel.isContest && Clock::RealSeconds() > told + UIUpdate::JoystickPacketCallTime();
        if (CheckJoyStickMove(before, now) || isDue) {
            before = now;
            told = Clock::RealSeconds();
            MClient::ReqJoyStickMove(true, Direction(now.x, now.y));
        }
        co_await platform::NextFrame();
    }
}

// Across the line between 0 and 360 the turn is measured the short way; across 180 any turn counts.
bool UIHudStick::CheckJoyStickMove(Vector2 before, Vector2 now) {
    if (before.x * before.x + before.y * before.y < 1e-10f) return true;
    float a = Angle(before), b = Angle(now);
    // From 350 to 15 degrees, b becomes 375 and the turn is 25, enough to tell; from 350 to 10 it
    // is exactly 20 and isn't.
    if (b < 180 && a > 180) b += 360;
    if (b > 180 && a < 180) a += 360;
    return std::abs(a - b) > 20;
}

void UIHudStick::EndJoyStick() {
    // The routine stops before the end is sent, so it can't set the player walking again
    // afterwards.
    joystickAngleRoutine.Stop();
    PrevTempVec = {};
    MClient::ReqJoyStickMove(false, {});
    if (!panel.isContest) ports::StartSleepModeTimeUpdate();
}

void UIHudStick::PhotoModeJoyStick(float x, float y) {
    // Compares raw positions, not angles: a shift of more than 0.01 is sent at once, while a still
    // stick is repeated only after the packet interval.
    const bool isTurned = std::hypot(PrevTempVec.x - x, PrevTempVec.z - y) > 0.01f;
    if (!isTurned && Clock::RealSeconds() <= PacketCallTime + UIUpdate::JoystickPacketCallTime()) return;
    PacketCallTime = Clock::RealSeconds();
    MClient::ReqJoyStickMove(true, Direction(x, y));
    PrevTempVec = {x, 0, y};
}
