/*
 * Asks the content server for the version document and turns its entry for this client into
 * addresses, flags and a verdict on starting. DoWork fetches the document, Read parses it, and
 * Decide stores the entry through Take before it judges the status, so the message and the
 * addresses are set even when the start is refused. After a Done verdict DoWork starts AuthUpdate,
 * which fetches the document again at intervals and reports a later closing through progress. The
 * results lie partly in this object and partly in GameCoreSetting, GameCoreManager and GameDefine,
 * where later groups read them.
 */
#include "startup/content/GameCoreGroupAuth.h"

#include <random>

#include "core/GameDefine.h"
#include "gamedata/lookups/Locale.h"
#include "platform/base/Log.h"
#include "platform/http/Http.h"
#include "platform/window/OpenAddress.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

using platform::Log;
using platform::Seconds;
using platform::Task;
using Status = VersionConfiguration::Status;

namespace {

// Counts the repeats after the first request: attempts 0 to 10 make at most 11 requests, with ten
// pauses between them.
constexpr int kRetries = 10;
constexpr double kPause = 2, kTimeOut = 30, kCheckInterval = 120;

// The number keeps caches on the way from answering.
std::string Address() {
    static std::minstd_rand random{std::random_device{}()};
    return GameCoreSetting::instance()->AuthUrl() + "?" + std::to_string(random());
}

VersionConfiguration Read(std::string_view document) {
    const GameCoreSetting& setting = *GameCoreSetting::instance();
    return VersionConfiguration::Read(document, setting.PlatformType, setting.MaketType, GameCoreGroupAuth::Version);
}

// The windows market counts only together with the windows platform, while playstore and onestore
// are accepted whatever the platform.
bool IsOwnStore(const GameCoreSetting& setting) {
    return setting.MaketType == eMaketType::playstore || setting.MaketType == eMaketType::onestore ||
           (setting.MaketType == eMaketType::windows && setting.PlatformType == ePlatformType::windows);
}

}  // namespace

Task<GameCoreOutcome> GameCoreGroupAuth::DoWork() {
    GameCoreSetting& setting = *GameCoreSetting::instance();
    setting.CustomMsg.clear();
    platform::HttpReply reply;
    wait.emplace();
    // Only a connection error is repeated. A server that answers with some other failure ends the
    // loop at once and is dealt with below.
    for (int attempt = 0;; ++attempt) {
        reply = co_await platform::Http::Send({.address = Address(), .timeOut = kTimeOut});
        if (reply.state != platform::HttpState::ConnectionError) break;
        Log::Warning("Auth", "The content server doesn't answer: {}", reply.error);
        if (attempt == kRetries) break;
        co_await Seconds(kPause);
    }
    wait.reset();
    if (reply.state == platform::HttpState::ConnectionError)
        co_return GameCoreOutcome{Code::GameCoreAuth_Error_113, GetLocaleFormatByTid("Startup_NoContentServer")};

    // Read picks the entry by MaketType, so this has to be set before the document is parsed.
    setting.MaketType = setting.AndroidMaketType;
    if (!IsOwnStore(setting)) {
        ShowLastPopup(GetLocaleFormatByTid("Bu_CommonUI_0856") + " " + Name(setting.MaketType));
        co_return GameCoreOutcome{kPlayerWasTold, {}};
    }
    std::string fault = reply.error;
    // The try covers Decide as well. A std::runtime_error from either ends in the log line and
    // Error_113 below, as does a reply that isn't good, whose own error text is already in fault.
    if (reply.IsGood()) try {
            const VersionConfiguration configuration = Read(reply.body);
            GameCoreOutcome outcome = co_await Decide(configuration);
            // Started only for a player who may go on; after a refusal no routine is left running
            // to report the same thing again.
            if (outcome.code == Code::GameCoreAuth_Done) Run(AuthUpdate());
            co_return outcome;
        } catch (const std::runtime_error& error) {
            fault = error.what();
        }
    Log::Error("Auth", "The version document can't be used: {}", fault);
    co_return GameCoreOutcome{Code::GameCoreAuth_Error_113, GetLocaleFormatByTid("Startup_BadContentServer")};
}

Task<GameCoreOutcome> GameCoreGroupAuth::Decide(const VersionConfiguration& configuration) {
    GameCoreSetting& setting = *GameCoreSetting::instance();
    setting.ApkDownUrl = configuration.storePage;
    if (!configuration.entry) co_return GameCoreOutcome{Code::GameCoreAuth_Error_112, {}};
    if (setting.TestMode) Log::Info("Auth", "{}", configuration.entry->text);
    Take(*configuration.entry);
    switch (configuration.entry->status) {
        case Status::Open:
            break;
        case Status::Closed:
            co_return GameCoreOutcome{Code::GameCoreAuth_Error_111, {}};
        case Status::TooOld:
        case Status::Replaced:
            co_return GameCoreOutcome{Code::GameCoreAuth_Error_112, {}};
        case Status::UpdateOffered:
            // Declining leaves the switch and starts the game as if the status were Open.
            if (!co_await AskPlayer(GetLocaleByTid("Bu_CommonUI_0857"))) break;
            GameCoreManager::OutGame();
            if (!setting.ApkDownUrl.empty()) platform::OpenAddress(setting.ApkDownUrl);
            co_return GameCoreOutcome{kPlayerWasTold, {}};
    }
    co_return GameCoreOutcome{Code::GameCoreAuth_Done, {}};
}

void GameCoreGroupAuth::Take(const VersionConfiguration::Entry& entry) {
    // A missing message clears the old one here, whereas AuthUpdate keeps it.
    GameCoreSetting::instance()->CustomMsg = entry.message.value_or("");
    GameServerUrl = entry.loginServer;
    GameServerPort = entry.loginServerPort;
    TradeServerUrl = entry.tradeServer;
    TradeServerPort = entry.tradeServerPort;
    const char* platform = Name(GameCoreSetting::instance()->PlatformType);
    // With the root R and the version 9.9.9 this gives R/9.9.9/AssetBundles/. The closing slash
    // matters in the json path too, since GameCoreGroupJson appends file names straight to it.
    AuthPathDic[int(ASSETS::assetbundle)] = entry.assetBundleRoot + "/" + Version + "/AssetBundles/";
    AuthPathDic[int(ASSETS::json)] = entry.jsonRoot + "/" + Version + "/json/" + platform + "/";
    GameDefine::LowDataBinaryLoad = !GameDefine::isOnLowDataConverterScene;
    SetCustomValue(entry);
}

void GameCoreGroupAuth::SetCustomValue(const VersionConfiguration::Entry& entry) {
    GameCoreManager::isEditMode = GameCoreManager::isTestMode = entry.editMode;
    GameCoreSetting::instance()->TestMode = entry.editMode;
    GameCoreManager::isNewContentsActive = entry.newContentsActive;
    if (entry.iosTestMode) GameCoreManager::isIosTestMode = *entry.iosTestMode;
}

// Replies that aren't good or can't be parsed are skipped until the next round, so a short outage
// doesn't disturb a running game. The server addresses aren't taken again. A missing entry ends
// the routine, whereas Closed and TooOld are reported anew in each round for as long as they last.
platform::Routine GameCoreGroupAuth::AuthUpdate() {
    for (;;) {
        co_await Seconds(kCheckInterval);
        const platform::HttpReply reply = co_await platform::Http::Send({.address = Address(), .timeOut = kTimeOut});
        if (!reply.IsGood()) continue;
        VersionConfiguration configuration;
        try {
            configuration = Read(reply.body);
        } catch (const std::runtime_error& error) {
            Log::Warning("Auth", "The version document can't be used: {}", error.what());
            continue;
        }
        if (!configuration.entry) {
            progress(Code::GameCoreAuth_Error_112, 0, {});
            co_return;
        }
        if (configuration.entry->message) GameCoreSetting::instance()->CustomMsg = *configuration.entry->message;
        SetCustomValue(*configuration.entry);
        if (configuration.entry->status == Status::Closed) progress(Code::GameCoreAuth_Error_111, 0, {});
        if (configuration.entry->status == Status::TooOld) progress(Code::GameCoreAuth_Error_112, 0, {});
    }
}

std::string GameCoreGroupAuth::ActionUrl() const { return GameServerUrl + ":" + std::to_string(GameServerPort); }
std::string GameCoreGroupAuth::TradeUrl() const { return TradeServerUrl + ":" + std::to_string(TradeServerPort); }
