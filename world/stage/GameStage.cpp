/*
 * Puts a stage's own reach of shadows on the camera while the stage lasts, and gives a level its
 * view agent and variant settings as it is attached.
 */
#include "world/stage/GameStage.h"

#include "platform/base/Log.h"
#include "world/actors/level/QVGameAgent.h"
#include "world/camera/CameraView.h"
#include "world/camera/InGameCameraMgr.h"
#include "world/effects/GameSettings.h"

void GameStage::OnStageEnter() {
    const auto* info = dynamic_cast<const GameStageInfo*>(stageInfo.get());
    // Info of another type, or none, casts to null and leaves the camera as it is.
    if (info && info->shadowDistance > 0) InGameCameraMgr::SetShadowDistance(info->shadowDistance);
}
void GameStage::OnStageLeave() { InGameCameraMgr::SetShadowDistance(0); }

void Level::OnAttachedLevel() {
    levelViewAgent = InGameCameraMgr::GetViewAgent();
    QVLevel::OnAttachedLevel();
    const auto settings = GameSettings::Load();
    QVGameAgent::Instance()->SetVariantAsset(settings);
    if (!settings) platform::Log::Error("Level", "GameSettings loading failed.");
}
