/*
 * Moves a HUD element to a place where the ground behind it can be seen and walked to. Find tries
 * fixed offsets about the middle of its parent and takes the first that IsFree accepts.
 */
#include "hud/panel/FreeGround.h"

#include "platform/nav/NavMesh.h"
#include "platform/render/Views.h"
#include "platform/scene/HitShape.h"
#include "platform/ui/Screen.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/play/TargetScan.h"
#include "world/stage/Layers.h"
#include "world/units/UnitBase.h"
#include "world/units/Units.h"

using platform::Vector3;
using ui::Rect;

// Tests nine points of the rectangle; each must hit the ground first and lie near the walkable
// mesh. Without camera, player or mesh no place is free.
static bool IsFree(const Rect& place) {
    const auto* camera = InGameCameraMgr::GetCurrentCamera();
    const UnitBase* player = CharacterMgr::m_MainPlayer.Get();
    const auto& ways = platform::NavMesh::Main();
    if (!camera || !player || !ways) return false;
    constexpr float kFar = 300, kReach = 0.15f, kStep = 1.5f, kWalk = 25;
    const ui::Screen& screen = *ui::Screen::Main();
    Vector3 at;
    // The order matters: after the loops, at holds the ground point of the middle, which the
    // distance checks below use.
    for (const float across : {0.f, 1.f, 0.5f})
        for (const float down : {0.f, 1.f, 0.5f}) {  // its middle last
            const ui::Vector2 point{place.x + across * place.width, place.y + down * place.height};
            // Screen rays count y from the bottom, the UI from the top.
            const ui::Vector2 pixel = ui::Vector2{point.x, screen.Size().y - point.y} * screen.PixelsPerUnit();
            const auto hits = platform::HitShape::Along(camera->FromScreen(pixel), kFar);
            if (hits.empty() || !hits[0].object || hits[0].object->Layer() != int(Layer::Ground) ||
                !ways->Nearest(hits[0].point, kReach, at))
                return false;
        }
    return CharacterMgr::DistanceToVec2(at, player->Position()) > kStep &&
           CharacterMgr::GetTargetNavDistance_MainPlayer(at) < kWalk;
}

// Leaves the element where it is when that place is free already or no candidate is.
void FreeGround::Find() {
    const Rect now = Bounds();
    if (IsFree(now)) return;
    const Rect all = Parent()->Bounds();
    // About the player, where the HUD leaves room; the nearest first.
    for (const float y : {60.f, -60.f, 120.f, -120.f})
        for (const float x : {160.f, -160.f, 90.f, -90.f, 240.f, 0.f}) {
            // Relative to the parent, as Place takes it; IsFree gets it moved by the parent's
            // origin. In a 1000x600 parent, a 200x100 element at offset 160,60 starts at 560,310.
            const Rect place{all.width / 2 + x - now.width / 2, all.height / 2 + y - now.height / 2, now.width,
                             now.height};
            if (IsFree(place.Moved(all.x, all.y))) return Place(place);
        }
}
