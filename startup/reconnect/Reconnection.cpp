#include "core/EventListner.h"
#include "platform/base/Log.h"
#include "platform/scene/Answer.h"
#include "platform/time/Clock.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/LongWait.h"
#include "startup/core/Ports.h"
#include "startup/reconnect/Events.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/FSM_SceneState.h"
#include "startup/scenes/Ports.h"
#include "startup/sound/SoundMgr.h"

using platform::Answer;
using platform::Clock;
using platform::Log;
using platform::NextFrame;
using platform::Routine;
using platform::Seconds;
using platform::Task;
using Phase = eGameReconnectionUpdateType;

namespace {

constexpr double kAnswerTimeOut = 60, kPause = 2;
constexpr double kPatience = 20 * 60;  // without a line; a machine that sleeps meanwhile loses none of it
constexpr int kServerInfos = 10, kWorldEntries = 600;

// However the reconnection ends, also when the player leaves for the title: later sign-ins are ordinary ones.
struct WhileReconnecting {
    ~WhileReconnecting() { GameCoreManager::isGameReconnectionUpdateType = Phase::None; }
};

// Nobody takes its wait sign from it. That goes afterwards, unless another has begun.
Routine CloseSignAfter(platform::RoutineHandle reconnection) {
    co_await platform::Joined{reconnection};
    if (!GameCoreManager::instance()->IsReconnecting()) ports::ShowIndicator(false);
}

}  // namespace

void GameCoreManager::ReConnectingStart(bool retry, int restarts) {
    if (isNotReconnection) return;
    Log::Info("Core", ">>>>>>>>>>>> ReConnectingStart");
    ports::AllClearPopupPanelReady();
    SoundMgr::instance()->LayerFirstInit();
    m_ReconnectionRetry = retry;
    CurLoopCnt = restarts;
    StopRoutine("ReConnectionUpdate");
    Run(CloseSignAfter(Run(ReConnectionUpdate(), "ReConnectionUpdate")));
}

void GameCoreManager::EndReconnection() {
    StopRoutine("ReConnectionUpdate");
    m_ReconnectionGameData = {};
}

void GameCoreManager::LeaveForTitle() {
    ports::ShowIndicator(false);
    ports::TakeLogOutFlag();  // there are no characters to return to
    FSM_SceneState::instance()->ActionLoginState();
}

Routine GameCoreManager::ReConnectionUpdate() {
    const WhileReconnecting untilItsEnd;
    const LongWait wait("Startup_ToTitle", {this, [this] { LeaveForTitle(); }});
    ports::EnableIndicator(true, 0.5, 9999);
    ports::HoldMainPlayer();
    ports::RestartRequests();
    co_await Seconds(0.5);
    if (!m_ReconnectionRetry || !m_ReconnectionGameData.PrevStageTid)
        m_ReconnectionGameData = {ports::CurrentStageTid(), ports::IsAutoMode()};

    const std::optional<uint64_t> cuid = co_await SignInAgain() ? co_await LoginGameServer() : std::nullopt;
    if (!cuid || !co_await EnterWorld(*cuid)) {
        ShowErrorPopup(0);
        co_return;
    }
    co_await ReturnToStage();
    m_ReconnectionGameData = {};  // the next one begins where the player is then
    ports::TriggerInventoryChange();
    isGameReconnectionUpdateType = Phase::None;
    EventListner::TriggerEvent(events::ReConnectionSuccess, 0);
}

// With the account first, then for the list of servers, without which it goes on too.
Task<bool> GameCoreManager::SignInAgain() {
    for (const double end = Clock::Time() + kPatience;;) {
        Answer<bool> isError;
        ports::LoginAccount({this, [isError](bool error) { isError.Give(error); }});
        const bool failed = (co_await isError.Wait(kAnswerTimeOut)).value_or(true);
        co_await Seconds(1);
        if (!failed) break;
        if (Clock::Time() > end) co_return false;
        co_await Seconds(0.5);
    }
    isGameReconnectionUpdateType = Phase::LoginServerConnection;
    for (int attempt = 1; attempt <= kServerInfos; ++attempt) {
        Answer<bool> isError;
        ports::GetServerInfo({this, [isError](bool error) { isError.Give(error); }});
        if (!(co_await isError.Wait(kAnswerTimeOut)).value_or(true)) break;
        co_await Seconds(kPause);
        Log::Warning("Core", "GetRecommandServerInfoAsync isErrorCnt {}", attempt);
    }
    co_return true;
}

Task<std::optional<uint64_t>> GameCoreManager::LoginGameServer() {
    isGameReconnectionUpdateType = Phase::GameServerConnection;
    ports::CloseConnection();  // what still comes over the old line isn't for the new model
    ports::DestroyNetData();
    ports::DropRedDots();
    ports::EndTutorial();
    Answer<std::optional<uint64_t>> character;
    ports::LoginLastGameServer(CurLoopCnt, {this, [character](bool success, uint64_t cuid) {
                                                character.Give(success ? std::optional(cuid) : std::nullopt);
                                            }});
    // The login has time-outs of its own, and a queue in front of the server may take long.
    co_return *co_await character.Wait(platform::Until::kForever);
}

// An answer that never comes costs the line, and nobody hears the next request: then it signs in once more.
Task<bool> GameCoreManager::EnterWorld(uint64_t cuid) {
    isGameReconnectionUpdateType = Phase::InGameEnter;
    co_await NextFrame();
    const double end = Clock::Time() + kPatience;
    for (int attempt = 1; attempt <= kWorldEntries && Clock::Time() < end; ++attempt) {
        Answer<bool> isError;
        ports::LoginCharacter(cuid, {this, [isError](bool error) { isError.Give(error); }});
        if (!(co_await isError.Wait(kAnswerTimeOut)).value_or(true)) co_return true;
        co_await Seconds(kPause);
        Log::Warning("Core", "isErrorCnt {}", attempt);
        if (ports::IsConnected()) continue;
        const std::optional<uint64_t> again = co_await SignInAgain() ? co_await LoginGameServer() : std::nullopt;
        if (!again) co_return false;
        cuid = *again;
        isGameReconnectionUpdateType = Phase::InGameEnter;
        co_await NextFrame();
    }
    co_return false;
}

Task<void> GameCoreManager::ReturnToStage() {
    if (ports::IsDead() || !ports::HasStage() || ports::CurrentStageTid() != m_ReconnectionGameData.PrevStageTid) {
        FSM_SceneState::instance()->ActionEvent(_ACTION::GO_STAGE);
        co_return;
    }
    ports::AdoptMainPlayer();
    Answer<bool> loaded;
    ports::LoadStage(ports::eGameInfoLoadStageType::EqualStage, {this, [loaded] { loaded.Give(true); }});
    co_await loaded.Wait(kAnswerTimeOut);
    if (m_ReconnectionGameData.isAutoMode) ports::SetAutoMode(true);
    ports::MoveToOwnPlace();
}
