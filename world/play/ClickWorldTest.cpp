/*
 * Taps on the world as a player would: a place is turned into a pixel, the pointer is moved there,
 * and the port is called. The outcome is read from the requests sent or from the player's target.
 * Taps less than 0.1 real seconds apart are dropped, so the tests play 0.2 seconds between those
 * that should count.
 */
#include "client/model/contents/ContentsMode.h"
#include "platform/render/Views.h"
#include "platform/scene/HitShape.h"
#include "platform/window/Input.h"
#include "protocol/message_world.h"
#include "ui/panel/Ports.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/map/ScenePieces.h"
#include "world/stage/Layers.h"
#include "world/units/TestUnits.h"

using platform::HitShape;
using platform::Object;
using projectvosk_messages::ReqSetMovePosition;

namespace {

// Flat ground, seen from above and behind.
struct ClickWorldTest : TestUnits, platform::TestBinds {
    ClickWorldTest() {
        Answer(ports::IsInGameActive, [] { return true; });
        InGameCameraMgr::InitCamera();
        // From 12 up and 12 back, a pitch of 45 degrees looks straight at the origin, so places
        // near it are in view.
        Camera().Owner()->SetWorld({{0, 12, -12}, platform::Quaternion::Euler({45, 0, 0}), {1, 1, 1}});
        Object* ground = Object::Create("ground");
        ground->SetLayer(int(Layer::Ground), true);
        ground->Add<HitShape>(HitShape::Ground{[](float, float) { return 0.f; }});
    }
    ~ClickWorldTest() override {
        InGameCameraMgr::Drop();
        platform::Input::Reset();
    }
    static platform::CameraView& Camera() { return *InGameCameraMgr::GetCurrentCamera(); }
    // Where the player is sent, or far away.
    Vector3 Click(Vector3 at) {
        const Vector3 pixel = Camera().ToScreen(at);
        platform::Input::Push({.kind = platform::InputEvent::Kind::PointerMove, .position = {pixel.x, pixel.y}});
        // The frame takes in the pointer's move before the tap reads it. Requests sent until then
        // are cleared, so only those of this tap are looked at.
        world.Frame();
        server.sent.clear();
        ports::ClickWorld();
        for (const auto& request : server.sent)
            if (const auto* way = dynamic_cast<const ReqSetMovePosition*>(request.message.Get()))
                return RecvHandler::VectorChange(*way->Position);
        // No walk was sent. This is more than 100 from each place tapped here, which the tests use
        // to tell it apart.
        return {999, 999, 999};
    }
};

TEST_F(ClickWorldTest, LeadsToThingsBeforeTheGroundButNotTwiceAtOnce) {
    Object* fire = Object::Create("fire");
    fire->SetPosition({2, 0, 2});
    fire->Add<HitShape>(HitShape::Box{{0, 1, 0}, {1, 2, 1}});
    EXPECT_LT(Distance(Click({-3, 0, 4}), {-3, 0, 4}), 0.1f);
    // Only one frame has passed since the first tap, so this one is refused.
    EXPECT_GT(Distance(Click({-3, 0, 5}), {-3, 0, 5}), 100);
    world.Play(0.2);
    // The fire has a shape but nothing to touch, so the ray goes on through its front to the
    // ground, at about (2.3, 0, 3.4).
    EXPECT_NEAR(Click({2, 1.5f, 1.5f}).y, 0, 0.1f) << "only what stands there";
    world.Play(0.2);
    // The flame has no shape of its own: the hit on the fire finds it among the children.
    Object::Create("flame", fire)->Add<MapTouchObject>();
    EXPECT_LT(Distance(Click({2, 1.5f, 1.5f}), {2, 1.5f, 1.5f}), 0.1f);
    world.Play(0.2);
    Object::Find("ground")->DestroyNow();
    EXPECT_GT(Distance(Click({-3, 0, 4}), {-3, 0, 4}), 100) << "nor does the sky lead anywhere";
}

TEST_F(ClickWorldTest, ChoosesNobodyForWhoFightsByItself) {
    using enum projectvosk_enum::eContentsType;
    Add({Info(kWolf, 8, 5, {3, 0, 3})});
    world.Play(0.2);
    // The mode that chooses nobody comes first, since nothing clears the target between the
    // rounds.
    for (const auto mode : {eContentsType_5vs5, eContentsType_Base}) {
        NetData::gameModeType = mode;
        Click({3, 0.5f, 3});
        EXPECT_EQ(CharacterMgr::m_MainPlayer->GetTargetSuid(), mode == eContentsType_Base ? kWolf : 0);
        world.Play(0.2);
    }
}

}  // namespace
