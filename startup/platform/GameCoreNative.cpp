/*
 * Passes messages between the game and the device's activity, asks for permissions and starts the
 * crash reports. Calls to the device go out through CallActivity; what the device says comes in
 * through NativeCallFun. NativeReturnDataDic joins the two directions: SendNativeMessage files a
 * reply under a name, and the next message of that name takes it out again.
 */
#include "startup/platform/GameCoreNative.h"

#include "platform/base/Log.h"
#include "platform/scene/Answer.h"
#include "platform/storage/StoredSettings.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Ports.h"
#include "startup/platform/Ports.h"

using platform::Log;
using platform::Routine;
using platform::Seconds;
using platform::Task;
using Request = OutsideServices::Request;

void GameCoreNative::Init() {
    Run(CrashReporterInit());
    SendTrakkaEvent("login_google");
}

Routine GameCoreNative::CrashReporterInit() {
    co_await Seconds(2);
    OutsideServices::Current().StartCrashReports();
}

// ---- the device's activity

void GameCoreNative::NativeCallFun(std::string_view message) {
    if (GameCoreManager::isTestMode) Log::Info("Device", ">>>>>>>>>>>>>>>>>> NativeCallFun {}", message);
    if (message == "PictureInPictureModeChangedOff") return ports::RestoreScreen();
    if (message == "PossiblePipMode") return ports::MinimizeButtonActive(true);

    // Exactly one slash is accepted: "battery/7" gives the name battery and the value 7, while
    // "battery" and "battery/5/0" are dropped.
    const size_t slash = message.find('/');
    if (slash == message.npos || message.find('/', slash + 1) != message.npos) return;
    const std::string_view name = message.substr(0, slash), value = message.substr(slash + 1);
    if (name == "log") return;
    const auto found = NativeReturnDataDic.find(name);
    if (found == NativeReturnDataDic.end()) return;
    // Taken out before the calls, so a reply that sends the same name again is filed in a new list
    // instead of growing the one being walked.
    const auto waiting = NativeReturnDataDic.extract(found);
    for (const auto& reply : waiting.mapped()) reply(value);
}

void GameCoreNative::SendNativeMessage(std::string_view name, std::string_view data,
                                       platform::Bound<void(std::string_view)> reply) {
    auto& waiting = NativeReturnDataDic[std::string(name)];
    // Filed before the call, so that an answer given during CallActivity already finds it. Without
    // an activity the whole list of this name goes, earlier waiters included, and none of them is
    // called.
    waiting.push_back(std::move(reply));
    if (!OutsideServices::Current().CallActivity(name, data)) NativeReturnDataDic.erase(NativeReturnDataDic.find(name));
}

void GameCoreNative::CallToastMsg(std::string_view text) { OutsideServices::Current().CallActivity("showToast", text); }

void GameCoreNative::enterPipMode(bool allow) {
    // Off goes out in either case and also shows whether there is an activity; without one the
    // button stays as it is. When allowed, the button waits for PossiblePipMode in NativeCallFun.
    if (!OutsideServices::Current().CallActivity("SetPopModeActiveOff", {})) return;
    if (allow)
        OutsideServices::Current().CallActivity("SetPopModeActiveOn", {});
    else
        ports::MinimizeButtonActive(false);
}

void GameCoreNative::PipModeAceitve() { OutsideServices::Current().CallActivity("SetPopModeActive", {}); }

void GameCoreNative::GetDeviceSimState() { OutsideServices::Current().CallActivity("GetDeviceSimStateData", {}); }

// ---- permissions

Routine GameCoreNative::PermissionCheckUpdate() {
    constexpr const char* kNoticeShown = "AlreadyShowPermissionNotice";
    if (platform::StoredSettings::GetInt(kNoticeShown) != 1 && ports::ShowPermissionNotice.IsBound()) {
        platform::Answer<bool> confirmed;
        ports::ShowPermissionNotice({this, [confirmed] { confirmed.Give(true); }});
        co_await confirmed.Wait(platform::Until::kForever);
        // Stored only after the confirmation: a program that ends while the notice is open shows
        // it again next time.
        platform::StoredSettings::SetInt(kNoticeShown, 1);
        platform::StoredSettings::Save();
    }
    for (const char* permission :
         {"android.permission.READ_EXTERNAL_STORAGE", "android.permission.ACCESS_FINE_LOCATION",
          "android.permission.ACCESS_COARSE_LOCATION"}) {
        switch (co_await OutsideServices::Current().AskPermission(permission)) {
            case OutsideServices::Permission::AlreadyGranted:
                // Skips the pause below, which the breaks lead to. A refusal doesn't stop the
                // round.
                continue;
            case OutsideServices::Permission::Granted:
                Log::Debug("Device", "{} 승인", permission);
                break;
            case OutsideServices::Permission::Denied:
                Log::Debug("Device", "{} 거절", permission);
                break;
            case OutsideServices::Permission::DeniedForGood:
                Log::Debug("Device", "{} 격하게 거절(다시 보기 싫음)", permission);
                break;
        }
        co_await Seconds(0.1);
    }
}
