#pragma once
#include <optional>

#include "core/Immortal.h"
#include "startup/core/CoolTimes.h"
#include "startup/core/GameCoreGroupBase.h"

class GameCoreNative;
class GameCoreGroupAuth;
class GameCoreGroupJson;
class GameCoreGroupAssetBundle;

enum class eGameReconnectionUpdateType : uint8_t {
    LoginServerConnection = 1,
    GameServerConnection,
    InGameEnter,
    None,
};

// Owns what runs from the first frame to the last: the build settings, the bridge to the device, the four groups of
// start-up, which serve the whole client afterwards, and the cool-downs.
class GameCoreManager : public Immortal<GameCoreManager>, public CoolTimes {
public:
    static inline bool isTestMode = false;  // logs, repeated attempts shown, the testers' button
    static inline bool isEditMode = false;  // what the version configuration says about it
    static inline bool isNewContentsActive = true;
    static inline bool isSignMode = true;  // the Korean edition signs in with a proof of identity
    static inline bool isIosTestMode = false;
    static inline eGameReconnectionUpdateType isGameReconnectionUpdateType = eGameReconnectionUpdateType::None;
    // After a lost connection, from the new sign-in until the player is back.
    static bool IsComingBack() { return isGameReconnectionUpdateType != eGameReconnectionUpdateType::None; }

    using Code = GameCoreSetting::eGameCoreErrorCode;
    // A question to the player: its code, a text, a value, and where the answer goes.
    using OpenPopup = platform::Bound<void(Code, std::string_view, float, platform::Callback<void(bool)>)>;

    // Runs start-up. `end` hears of all progress, of AllDone, and of a failure, also one that comes up later in play.
    using Immortal::Init;
    void Init(GameCoreProgress end, OpenPopup openPopup);
    bool GetIsLoad() const { return m_isLoad; }
    // What each step of start-up took, in seconds.
    const platform::OrderedMap<std::string, double>& StepTimes() const { return stepTimes; }

    GameCoreSetting* GetGameCoreSetting() const { return GameCoreSetting::instance(); }
    GameCoreNative* GetGameCoreNative();
    // None before start-up has come to them.
    GameCoreGroupAuth* GetGameCoreGroupAuth() const;
    GameCoreGroupJson* GetGameCoreGroupJson() const;
    GameCoreGroupAssetBundle* GetGameCoreGroupAssetBundle() const;

    // Signs in again after a lost connection and goes back to where the player was. Asked again, it starts anew.
    // `retry` keeps the place that the first attempt noted; `restarts` is passed on to the game-server login.
    void ReConnectingStart(bool retry, int restarts);
    void EndReconnection();  // the player goes back to the title
    bool IsReconnecting() const { return platform::Routines::IsRunning(this, "ReConnectionUpdate"); }
    bool isNotReconnection = false;  // the server threw the player out: stay out

    static void ShowErrorPopup(int32_t kickType);  // an eKickType
    static void ShowGameOutPopup();                // after the connection was closed for idleness
    static void OutGame();

private:
    platform::Routine StartUp();
    template <class Group>
    platform::Task<bool> RunGroup(const char* name);
    void OnProgress(Code code, float value, std::string_view text);

    platform::Routine ReConnectionUpdate();
    void LeaveForTitle();
    platform::Task<bool> SignInAgain();
    platform::Task<std::optional<uint64_t>> LoginGameServer();
    platform::Task<bool> EnterWorld(uint64_t cuid);
    platform::Task<void> ReturnToStage();

    GameCoreProgress end;
    OpenPopup openPopup;
    bool m_isLoad = false;
    platform::OrderedMap<std::string, double> stepTimes;

    // Where the player was when the connection was lost.
    struct ReconnectionGameData {
        uint32_t PrevStageTid = 0;
        bool isAutoMode = false;
    } m_ReconnectionGameData;
    bool m_ReconnectionRetry = false;
    int CurLoopCnt = 0;
};
