/*
 * Answers the ports through which other code loads, ends and asks after a stage, and hands the
 * work to the current StageSession. A static table binds them as the program starts. Without a
 * session the questions give false and the fog is left alone.
 */
#include "world/stage/GameInfoBase.h"

#include "client/receive/Ports.h"
#include "client/requests/Ports.h"
#include "platform/scene/Object.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/Ports.h"
#include "ui/panel/Ports.h"
#include "ui/panel/UIMgr.h"
#include "world/services/FogDatabase.h"
#include "world/stage/InGameHelper.h"
#include "world/stage/StageSession.h"

using platform::Bind;

static Bind bindings[] = {
    {ports::LoadStage,
     [](ports::eGameInfoLoadStageType how, platform::Bound<void()> done) {
         // Begin comes first, as the loading below is called on the session that Current() gives.
         StageSession::Begin();
         if (how == ports::eGameInfoLoadStageType::ChangeStage)
             StageSession::Current()->LoadChangeStage();
         else
             StageSession::Current()->LoadEqualStage(std::move(done));
     }},
    {ports::EndStage, StageSession::End},
    {ports::HasStage, [] { return StageSession::Current() != nullptr; }},
    {ports::IsInGameActive, GameInfoBase::InGameActive},
    {ports::LeaveStageView,
     [] {
         InGameHelper::isMyLoaded = false;
         UIMgr::CloseRaw("UIMinimapPanel", 0);
     }},
};

void GameInfoBase::SetFog(int32_t cameraDistance) {
    if (StageSession::Current() && !ports::IsGachaPlaying())
        if (auto* fog = StageSession::Current()->Owner()->Get<FogDatabase>()) fog->SetFog(cameraDistance);
}
bool GameInfoBase::InGameActive() { return StageSession::Current() && StageSession::Current()->HasStarted(); }
