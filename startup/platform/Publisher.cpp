/*
 * Puts the publisher's requests behind the methods of GameCoreNative. Most of them start a routine
 * with Run; it awaits Ask, which hands the request to OutsideServices, and then reports through
 * done or closed. PrevPaxoLoginData is the state they share: AutoLogin fills it, PaxoAutoLogin
 * answers from it, and Logout and DeleteAccount empty it.
 */
#include "core/GameCoreSetting.h"
#include "gamedata/lookups/Locale.h"
#include "platform/base/Log.h"
#include "platform/scene/Answer.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/core/Ports.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/platform/Ports.h"
#include "startup/scenes/FSM_SceneState.h"

using GameCoreGroupLowData::GetLocaleByTid;

using platform::Log;
using platform::Routine;
using platform::Task;
using Request = OutsideServices::Request;
using Result = OutsideServices::Reply;

namespace {

// AutoLogin takes this code as not signed in, even when the reply names a player.
constexpr int32_t kConflictingPlayer = -1200007;
constexpr double kAnswerTimeOut = 60;  // for what shows the player no view

}  // namespace

// Every answer may tell the program to end.
Task<Result> GameCoreNative::Ask(Request request, std::string argument) {
    Result result = co_await OutsideServices::Current().Ask(request, std::move(argument));
    if (GameCoreManager::isTestMode)
        Log::Info("Publisher", "Request {}: {} {} {}", request, result.success, result.code, result.message);
    // The result still goes back, so a routine that must not go on has to look at exit itself, as
    // AutoLogin does.
    if (!result.success && result.exit) GameCoreManager::OutGame();
    co_return result;
}

Routine GameCoreNative::AskAndTell(Request request, std::string argument, Done done) {
    const Result result = co_await Ask(request, std::move(argument));
    done(result.success);
}

Task<bool> GameCoreNative::PaxoSetup() {
    // Has no time limit, since the player may take long to answer; the 60 seconds count for the
    // set-up alone.
    co_await PermissionCheckUpdate();
    const auto result =
        co_await platform::Within(kAnswerTimeOut, Ask(Request::SetUp, GameCoreSetting::instance()->CertificationKey));
    // The result is empty after a timeout, which counts as failed.
    co_return result && result->success;
}

Task<bool> GameCoreNative::CheckMaintenance() {
    const auto result = co_await platform::Within(kAnswerTimeOut, Ask(Request::CheckMaintenance));
    co_return result && result->success;
}

void GameCoreNative::ShowTerms(Done done) { Run(AskAndTell(Request::ShowTerms, {}, std::move(done))); }

// ---- signing in and out

void GameCoreNative::PaxoAutoLogin(SignedIn done) {
    if (PrevPaxoLoginData)
        done(true, Result(), PrevPaxoLoginData);
    else
        Run(AutoLogin(std::move(done)));
}

Routine GameCoreNative::AutoLogin(SignedIn done) {
    Result result = co_await Ask(Request::AutoSignIn);
    bool success = true;
    // An error alone doesn't stop the sign-in: code -7 with player 6 goes on, and done gets true
    // although result.success is false. The codes for nobody or a conflict, and id 0, lead to
    // Login.
    if (!result.success && (result.exit || result.code == Result::kNobodySignedIn ||
                            result.code == kConflictingPlayer || result.player.playerId == 0)) {
        if (result.exit) co_return;
        result = co_await Login();
        success = result.success;
    }
    if (success) {
        if (result.player.playerId != 0) PrevPaxoLoginData = result.player;
        // Runs on its own; done doesn't depend on the consent.
        Run(ReadPushConsent());
        if (GameCoreManager::isTestMode)
            Log::Info("Publisher", "Player {} {} {}", result.player.playerId, result.player.playerName,
                      result.player.did);
    }
    done(success, result, PrevPaxoLoginData);
}

Routine GameCoreNative::ReadPushConsent() {
    co_await Ask(Request::AskPushPermission);
    const Result consent = co_await Ask(Request::ReadPushConsent);
    if (consent.success) ports::SetPushConsent(consent.push, consent.pushAtNight);
}

Task<Result> GameCoreNative::Login() {
    Result result = co_await Ask(Request::SignIn);
    if (!result.success && !result.exit && GameCoreManager::isTestMode)
        ports::ShowErrorToast("로그인 실패 Code " + std::to_string(result.code) + " , " + result.message);
    co_return result;
}

void GameCoreNative::PaxoLogin(SignedIn done) {
    // The lambda takes self and done as parameters, not captures: parameters live in the
    // coroutine's frame, while captures would vanish with the lambda at the end of this statement.
    Run([](GameCoreNative* self, SignedIn done) -> Routine {
        const Result result = co_await self->Login();
        // PrevPaxoLoginData isn't filled here, so PaxoAutoLogin knows nothing of this player.
        done(result.success, result, result.player);
    }(this, std::move(done)));
}

void GameCoreNative::Logout(Done done) {
    // Emptied at once, so that PaxoAutoLogin doesn't answer from memory while SignOut is under
    // way.
    PrevPaxoLoginData.reset();
    Run([](GameCoreNative* self, Done done) -> Routine {
        const Result result = co_await self->Ask(Request::SignOut);
        // Emptied again, since a sign-in that ended meanwhile may have filled it. The code decides
        // here, not success.
        if (result.code == 0) PrevPaxoLoginData.reset();
        done(result.code == 0);
    }(this, std::move(done)));
}

void GameCoreNative::SetPushData(bool push, bool pushAtNight, Done done) {
    Run([](GameCoreNative* self, bool push, bool pushAtNight, Done done) -> Routine {
        const Result result =
            co_await self->Ask(Request::WritePushConsent, std::string(push ? "1 " : "0 ") + (pushAtNight ? "1" : "0"));
        // The game gets what the publisher answered, not what was asked for.
        if (result.success) ports::SetPushConsent(result.push, result.pushAtNight);
        done(result.success);
    }(this, push, pushAtNight, std::move(done)));
}

// ---- the publisher's views

void GameCoreNative::ShowCommunity() { Run(AskAndTell(Request::ShowCommunity, {}, {})); }
void GameCoreNative::PaxoShowInquiry() { Run(AskAndTell(Request::ShowInquiry, {}, {})); }
void GameCoreNative::GetBannerInfo() { Run(AskAndTell(Request::ReadBanners, {}, {})); }
void GameCoreNative::GetAppInvitationData() { Run(AskAndTell(Request::ReadInvitation, {}, {})); }
void GameCoreNative::SetPromotionInfo(std::string json) {
    Run(AskAndTell(Request::SetPromotionInfo, std::move(json), {}));
}
void GameCoreNative::SetServerId(uint32_t server) { Run(AskAndTell(Request::SetServerId, std::to_string(server), {})); }

void GameCoreNative::PaxoShowPromotion(int type, platform::Bound<void()> closed) {
    // The outcome is ignored, so closed is called even when the request failed.
    Run(AskAndTell(Request::ShowPromotion, std::to_string(type),
                   {this, [closed = std::move(closed)](bool) { closed(); }}));
}

void GameCoreNative::PaxoShowCustomContents(int type, std::string_view key, platform::Bound<void()> closed) {
    Log::Info("Publisher", "Custom contents {}", key);
    // Type 3 with key A1 is sent as "3 A1".
    Run(AskAndTell(Request::ShowCustomContents, std::to_string(type) + " " + std::string(key),
                   {this, [closed = std::move(closed)](bool) { closed(); }}));
}

void GameCoreNative::TotalShowPaxoShowPromotion(platform::Bound<void()> closed) {
    // Once per run of the program. Later calls do nothing and never call closed, so nobody may
    // wait for it.
    if (std::exchange(isFirest, false)) Run(ShowBothPromotions(std::move(closed)));
}

Routine GameCoreNative::ShowBothPromotions(platform::Bound<void()> closed) {
    // The second view is asked for once the first has been answered, even if that one failed.
    for (const char* type : {"0", "1"}) co_await Ask(Request::ShowPromotion, type);
    closed();
    co_await platform::Seconds(0.5);
    ports::RefreshUICanvasScreen();
}

void GameCoreNative::ShowReview(Done done) {
    // A failure is swallowed here: done hears true or nothing.
    Run(AskAndTell(Request::ShowReview, {}, {this, [done = std::move(done)](bool shown) {
                                                 if (shown) done(true);
                                             }}));
}
// ---- deleting the account

void GameCoreNative::AccountDelete() {
    ports::AskAccountDeletion({this, [this] { Run(DeleteAccount()); }});
}

Routine GameCoreNative::DeleteAccount() {
    if (ports::IsCertifiedByNaver()) {
        if (!co_await AskPlayer(GetLocaleByTid("CommonUI_2072"))) co_return;
        platform::Answer<bool> answer;
        ports::ReqNaverAuthClear({this, [answer](bool isError) { answer.Give(isError); }});
        // An error and no answer within 60 seconds both end here, before DeletePlayer is asked.
        if ((co_await answer.Wait(kAnswerTimeOut)).value_or(true)) co_return;
    }
    // A failure leaves PrevPaxoLoginData as it is and the game where it was.
    if (!(co_await Ask(Request::DeletePlayer)).success) co_return;
    PrevPaxoLoginData.reset();
    // The outcome isn't looked at, so the way back to the login goes on even if this fails.
    co_await Ask(Request::SignOut);
    co_await AskPlayer(GetLocaleByTid("CommonUI_2070"), PopUpBtnStyle::OK);
    FSM_SceneState::instance()->ActionLoginState();
}
