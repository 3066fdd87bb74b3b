/*
 * Runs start-up as one routine: first the bridge to the device, then four groups in a fixed order,
 * each only after the one before it succeeded. RunGroup judges a group's outcome code and goes on,
 * offers another attempt or reports the failure to `end`. Progress reaches `end` too, but the
 * question about the download goes to `openPopup`, and its answer returns to the asset group.
 */
#include "gamedata/lookups/Locale.h"
#include "platform/base/Log.h"
#include "platform/time/Clock.h"
#include "startup/content/GameCoreGroupAssetBundle.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/content/GameCoreGroupJson.h"
#include "startup/content/GameCoreGroupTables.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/core/Ports.h"
#include "startup/platform/GameCoreNative.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

using platform::Routine;
using platform::Task;

// Whoever didn't answer may do so a moment later.
static bool IsForWantOfAnswer(GameCoreManager::Code code) {
    using enum GameCoreManager::Code;
    return code == GameCoreAuth_Error_113 || code == GameCoreJson_Error_211 || code == GameCoreAssetbundle_Error_311;
}

void GameCoreManager::Init(GameCoreProgress to, OpenPopup ask) {
    end = std::move(to);
    openPopup = std::move(ask);
    Run(StartUp(), "StartUp");
}

Routine GameCoreManager::StartUp() {
    GameCoreNative* native = GetGameCoreNative();
    native->Init();
    // The publisher's service may be down for a moment; the player decides when to try again.
    while (!co_await native->PaxoSetup() || !co_await native->CheckMaintenance())
        co_await AskPlayer(GetLocaleByTid("Bu_CommonUI_1938"), PopUpBtnStyle::OK);
    native->SendTrakkaEvent("login_sdk_reset");
    native->GetDeviceSimState();

    // The chain stops at the first group that fails. RunGroup has by then told `end` or asked to
    // quit, so nothing is left to report here.
    if (!co_await RunGroup<GameCoreGroupAuth>("Auth") || !co_await RunGroup<GameCoreGroupJson>("Json") ||
        !co_await RunGroup<GameCoreGroupAssetBundle>("AssetBundle") ||
        !co_await RunGroup<GameCoreGroupTables>("LowData"))
        co_return;
    // Set before the call, so that whoever hears of AllDone already finds GetIsLoad true.
    m_isLoad = true;
    end(Code::AllDone, 0, {});
}

template <class Group>
Task<bool> GameCoreManager::RunGroup(const char* name) {
    if (GetGameCoreSetting()->TestMode)
        platform::Log::Info("Core", "===================> GameCoreManager :: [ {} ] 업데이트 시작", name);
    // Added once, outside the loop: another attempt calls Init on the same object.
    Group* group = Owner()->Add<Group>();
    for (;;) {
        // Taken anew for each attempt, so the step's time is that of the last one, without the
        // player's thinking over whether to try again.
        const double start = platform::Clock::RealSeconds();
        const GameCoreOutcome outcome = co_await group->Init(
            {this, [this](Code code, float value, std::string_view text) { OnProgress(code, value, text); }});
        stepTimes.Set(name, platform::Clock::RealSeconds() - start);
        platform::Log::Info("Core", "{} took {} s", name, stepTimes.Get(name));
        // The hundreds digit names the group: 100, 200, 300 and 400 are its good end.
        if (int(outcome.code) % 100 == 0) co_return true;
        // Any other failure is final. That includes kPlayerWasTold: its code is 1, and 1 % 100
        // isn't 0, so `end` hears of it as well.
        if (!IsForWantOfAnswer(outcome.code)) {
            end(outcome.code, 0, outcome.reason);
            co_return false;
        }
        if (!co_await AskPlayerToStay(GetLocaleFormatByTid("Startup_TryAgain", outcome.reason))) {
            OutGame();
            co_return false;
        }
    }
}

void GameCoreManager::OnProgress(Code code, float value, std::string_view text) {
    switch (code) {
        case Code::GameCoreAssetbundleDownloadCheck:
            // The group learns of a no as well as a yes, even though a no also asks the program to
            // quit.
            openPopup(code, text, value, [this](bool go) {
                if (go)
                    ports::PlayIntroVideo();
                else
                    OutGame();
                GetGameCoreGroupAssetBundle()->DownloadCheckResult(go);
            });
            return;
        case Code::GameCoreAssetbundleDownloadDone:
            return;
        default:
            end(code, value, text);
    }
}
