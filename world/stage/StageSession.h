#pragma once
#include "platform/base/Bound.h"
#include "platform/scene/Component.h"

namespace projectvosk_enum {
enum class eServerErrorCode : int32_t;
}

// What runs from the loading panel of a stage to its end.
class StageSession final : public platform::Component {
public:
    static StageSession* Current();  // none outside of a stage
    static void Begin();
    static void End();

    void LoadChangeStage();
    void LoadEqualStage(platform::Bound<void()> done);  // in place, after a death or a reconnection
    bool HasStarted() const { return initDone; }

private:
    // ---- StageSession.cpp
    platform::Routine ChangeStage();
    platform::Routine EqualStage(platform::Bound<void()> done);
    platform::Task<void> MakeMainPlayer();
    platform::Task<bool> SendStageLoaded();
    bool ExplainRefusal(projectvosk_enum::eServerErrorCode code);  // true when the way out is the match's
    void Arrive();                                                 // the loading panel opens on the stage
    void ShowArrival() const;
    void StartGame(bool isChangeStage);
    void ResumeAutoMode(bool isChangeStage) const;

    // ---- FirstEntry.cpp
    void SetFirstEnterData(bool isReconnection);
    platform::Routine SetFirstPacketUpdate();
    platform::Routine FirstEnterPanelUpdate();
    bool CharacterLoginTimeCheck() const;

    bool initDone = false, isArriving = false;
};
