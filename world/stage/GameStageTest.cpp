/*
 * Runs a level and two stages in a test world and looks at the shared camera after each step. Both
 * stages hold one info, but its new distance is set after the first has entered, so the second
 * brings it to the camera.
 */
#include "world/stage/GameStage.h"

#include <gtest/gtest.h>

#include "platform/render/Views.h"
#include "platform/scene/TestWorld.h"
#include "world/actors/level/QVGameAgent.h"
#include "world/camera/CameraView.h"
#include "world/camera/InGameCameraMgr.h"

using namespace platform;

TEST(GameStage, HasTheFieldsCameraAndItsOwnReachOfShadowsUntilItEnds) {
    TestWorld world;
    InGameCameraMgr::SetCameraDistancePreset(1);
    const float usual = InGameCameraMgr::GetCurrentCamera()->shadowReach;

    Object* scene = Object::Create("Stage");
    auto* level = scene->Add<Level>();
    EXPECT_EQ(level->levelViewAgent, InGameCameraMgr::GetViewAgent());
    EXPECT_TRUE(QVGameAgent::variantAsset());
    level->SetViewTarget(scene);
    EXPECT_EQ(InGameCameraMgr::GetViewAgent()->viewTarget, scene);

    auto info = std::make_shared<GameStageInfo>();
    scene->Add<GameStage>()->stageInfo = info;
    // The stage enters during the frame; the -1 in its info leaves the reach alone.
    world.Frame();
    EXPECT_EQ(InGameCameraMgr::GetCurrentCamera()->shadowReach, usual);
    info->shadowDistance = 12;
    Object* wide = Object::Create("another");
    wide->Add<GameStage>()->stageInfo = info;
    world.Frame();
    // Setting the preset again must not undo the stage's reach.
    InGameCameraMgr::SetCameraDistancePreset(1);
    EXPECT_EQ(InGameCameraMgr::GetCurrentCamera()->shadowReach, 12);
    wide->DestroyNow();
    EXPECT_EQ(InGameCameraMgr::GetCurrentCamera()->shadowReach, usual);

    // Both are shared and would carry over into the next test.
    InGameCameraMgr::Drop();
    QVGameAgent::Drop();
}
