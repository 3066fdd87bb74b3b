/*
 * Starts a test in the town and gives it two things to do there: count the units that meet a
 * condition, and tap a place in the world. A tap follows the place through the current camera to
 * the screen, waits until the interface leaves it free, and then goes in as pointer input. When
 * something stays in the way, its name is kept for the failure's message.
 */
#pragma once
#include "platform/render/Views.h"
#include "platform/ui/Screen.h"
#include "platform/window/Input.h"
#include "practice/game/lobby/LobbyPlay.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

// In the world, with a hand on the mouse.
class FieldTest : public LobbyPlay, public platform::Entity {
protected:
    using Vector3 = platform::Vector3;
    void SetUp() override { ASSERT_TRUE(practice.GoToTown()); }

    template <class Condition>
    static int Count(Condition holds) {
        // Adds 1 or 0 for a unit; the condition is asked only of usable ones.
        int count = 0;
        CharacterMgr::ForEachUnit([&](UnitBase& unit) { count += unit.Usable() && holds(unit); });
        return count;
    }
    static int Count(eUnitType type) {
        return Count([=](const UnitBase& unit) { return unit.GetUnitType() == type; });
    }

    // A tap on what stands at a place that may move; false when something covers it for long.
    template <class Place>
    bool Click(Place at) {
        ui::Screen& screen = *ui::Screen::Main();
        platform::Vector2 pixel, point;
        const double late = platform::Clock::Time() + 10;
        // Also true once ten seconds are over, so the wait's end alone proves nothing and the hit
        // is tested again below.
        const auto isFree = [&] {
            const Vector3 seen = InGameCameraMgr::GetCurrentCamera()->ToScreen(at());
            pixel = {seen.x, seen.y};
            point = screen.FromPixels(pixel);
            return (seen.z > 0 && screen.Hit(point) == &screen.world) || platform::Clock::Time() > late;
        };
        practice.Until(isFree, kFrame);
        if (const ui::Node* hit = screen.Hit(point); hit != &screen.world) {
            cover = hit ? hit->Name() : "nothing";
            return false;
        }
        // The pointer moves there a frame before it presses, so the game already knows what lies
        // beneath it.
        platform::Input::Push({.kind = platform::InputEvent::Kind::PointerMove, .position = pixel});
        practice.world.Frame();
        screen.PointerDown(0, point);
        screen.PointerUp(0, point);
        return true;
    }
    std::string cover;  // what the last tap was kept from
    void ClickGround(Vector3 at) {
        ASSERT_TRUE(Click([=] { return at; })) << cover << " covers the ground";
    }
};
