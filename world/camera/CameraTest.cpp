/*
 * Checks the camera helpers, the views with their agent and filters, the in-game camera's
 * listeners and the photo rig. The field tests share a fixture with a hero, a camera and an agent,
 * and let time pass through TestWorld. The photo rig needs no world: its time is passed in through
 * Advance.
 */
#include <gtest/gtest.h>

#include "platform/scene/Object.h"
#include "platform/scene/TestWorld.h"
#include "ui/panel/Events.h"
#include "world/camera/CameraHelper.h"
#include "world/camera/InGameCameraFollowView.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/camera/PhotoRig.h"

using namespace platform;

TEST(Camera, ComesNearAndTurnsTheShorterWay) {
    EXPECT_EQ(QVCameraHelper::Lerp(10.f, 10.005f, 0.5f), 10.005f);
    EXPECT_EQ(QVCameraHelper::Lerp(-5.f, 5.f, 0.5f), 0);  // as far from zero, but not there
    EXPECT_EQ(QVCameraHelper::Lerp(0.f, 10.f, 2), 10);
    struct {
        // An expected 0 stands for any angle within the range: at 1e30 a float is too coarse to
        // tell which one is right.
        float value, min, max, expected;
    } cases[] = {{190, -180, 180, -170}, {100, 5, 55, 55},  {-30, 5, 55, 5},     {20, 5, 55, 20},
                 {380, 5, 55, 20},       {1e30f, 5, 55, 0}, {INFINITY, 5, 55, 5}};
    for (const auto& c : cases) {
        const float angle = QVCameraHelper::ClampAngle(c.value, c.min, c.max);
        if (c.expected)
            EXPECT_NEAR(angle, c.expected, 0.01f) << c.value;
        else
            EXPECT_TRUE(angle >= c.min && angle <= c.max) << angle;
    }
}

struct FieldCamera : testing::Test {
    TestWorld world;
    Object* hero = Object::Create("hero");
    CameraView* camera = Object::Create("camera")->Add<CameraView>();
    QVCameraViewAgent* agent = Object::Create("agent")->Add<QVCameraViewAgent>();
    FieldCamera() {
        agent->viewTarget = hero;
        agent->cameraTarget = camera;
    }
    // Measured from a metre above the hero, the point around which the view's last preset places
    // the camera.
    float Away() const { return Distance(camera->Owner()->Position(), hero->Position() + Vector3{0, 1, 0}); }
};

TEST_F(FieldCamera, BeginsAtItsPlaceAndGlidesToAnotherDistance) {
    auto& view = agent->AddCameraView("Follow", std::make_unique<InGameCameraFollowView>());
    world.Frame();
    EXPECT_EQ(camera->Owner()->Position(), Vector3{});  // no view was entered yet
    agent->Start("Follow");
    world.Frame();
    // The view starts with its last preset, 11 metres, and is there in its first frame because
    // initPerfect is set.
    EXPECT_NEAR(Away(), 11, 0.1f);

    view.SetCameraDistancePreset(0);
    // Lies beyond both preset lists, so the values of preset 0 stay.
    view.SetCameraDistancePreset(99);
    world.Frame();
    EXPECT_NEAR(Away(), 10.6f, 0.3f);
    world.Play(3);
    // Preset 0 is centred 1.5 metres up but Away measures from 1, so the result isn't exactly 5.
    EXPECT_NEAR(Away(), 5, 0.5f);
    // The field can be set freely; the next update brings it back to the limit of 16.
    view.curDistance = 1000;
    world.Frame();
    EXPECT_EQ(view.curDistance, view.maxDistance);
}

TEST_F(FieldCamera, ShakesForATimeAndEndsWithItsView) {
    struct Still : QVCameraView {
        // Puts the camera back to the origin each frame, so whatever offset is found afterwards
        // comes from the filter.
        void OnUpdate() override { Camera()->SetPosition({}); }
        void OnFinishedFilter(QVCameraFilter&) override { ++finished; }
        int finished = 0;
    };
    auto& still = agent->AddCameraView("Still", std::make_unique<Still>());
    agent->AddCameraView("Bird", std::make_unique<QVCameraBirdView>());
    EXPECT_THROW(agent->AddCameraView("Bird", std::make_unique<QVCameraBirdView>()), std::invalid_argument);
    still.AddFilter(std::make_unique<QVCameraShakeFilter>(1, 0.1f, 0));
    // Switching does nothing before Start, so there is still no current view.
    agent->SetCameraView("Bird");
    EXPECT_EQ(agent->GetCurrentCameraView(), nullptr);
    agent->Start("Still");
    still.ActiveFilter(0);
    world.Play(0.5);
    EXPECT_NE(camera->Owner()->Position(), Vector3{});
    // Makes 1.5 seconds in all, past the filter's duration of 1.
    world.Play(1);
    EXPECT_EQ(camera->Owner()->Position(), Vector3{});
    EXPECT_EQ(still.finished, 1);

    still.ActiveFilter(0);
    // Leaving a view switches off its filters, which counts as finishing: the second time comes
    // from here, not from the clock.
    agent->SetCameraView("Bird");
    EXPECT_EQ(still.finished, 2);
    world.Play(3);
    EXPECT_NEAR(Distance(camera->Owner()->Position(), {2, 8, 6}), 0, 0.1f);
}

TEST(Camera, HearsOfFullPanelsOnEachStage) {
    TestWorld world;
    InGameCameraMgr::InitCamera();
    for (int stage = 0; stage < 2; ++stage) {
        CameraView* camera = InGameCameraMgr::GetCurrentCamera();
        camera->layers = 0;
        EventListner::TriggerEvent(events::FullPanelClose);
        EXPECT_EQ(camera->layers, ~0u) << stage;
        // The second round passes only if the camera's listener has been registered again after
        // this.
        EventListner::Reset();  // as each change of scene does
    }
    InGameCameraMgr::Drop();
}

TEST(PhotoRig, HasFiveAnglesAHalfSecondApart) {
    PhotoRig rig;
    const Placement first = rig.Place({});
    for (int angle = 1; angle <= PhotoRig::kAngles; ++angle) {
        const Placement before = rig.Place({});
        rig.NextAngle();
        // The second call falls within the running change and must not count, or the angle would
        // be two further.
        rig.NextAngle();  // waits for the first to end
        EXPECT_EQ(rig.Angle(), angle % PhotoRig::kAngles);
        // No time has passed since the call, so the change has to begin exactly where the rig
        // stood.
        EXPECT_NEAR(Distance(rig.Place({}).position, before.position), 0, 0.01f);
        rig.Advance(0.5);
    }
    EXPECT_EQ(rig.Place({}).position, first.position);
}

TEST(PhotoRig, ZoomsWithinWhatTheCamerasPresetAllows) {
    PhotoRig rig;
    for (auto [preset, nearest, farthest] : {std::tuple{0, 6, 15}, {1, 12, 21}, {2, 18, 27}}) {
        // Far more than any range allows, so the result is the limit itself: positive comes
        // nearer, negative goes away. The same rig goes on to the next preset from where the last
        // one left it.
        rig.Zoom(100, preset);
        EXPECT_EQ(rig.Distance(), nearest);
        rig.Zoom(-100, preset);
        EXPECT_EQ(rig.Distance(), farthest);
    }
}
