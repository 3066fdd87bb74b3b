/*
 * Runs the first state as a chain of coroutines: music and UI, the rating notice and logo,
 * start-up behind the loading panel, then the event that leaves for login or the unit test scene.
 * GameCoreManager reports back through OnStartUp, and isNextStep is the flag by which AllDone lets
 * the waiting chain go on. The errors handled there show a last popup and leave the flag alone, so
 * the chain stays where it is.
 */
#include "core/UILanguageSettingHelper.h"
#include "gamedata/lookups/Locale.h"
#include "platform/scene/Answer.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/core/Ports.h"
#include "startup/scenes/Ports.h"
#include "startup/scenes/States.h"
#include "startup/sound/SoundMgr.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;
using platform::Routine;
using platform::Seconds;

namespace {

platform::SceneContent startScene{"StartScene", [] {}};

// Limits for the waits on the two films, so that one which never reports its end can't hold up
// start-up for good.
constexpr double kLogoAtMost = 30, kIntroAtMost = 120;

}  // namespace

void StartState::OnEnter(Done callback) {
    SceneName = "StartScene";
    BaseState::OnEnter(std::move(callback));
    UILanguageSettingHelper::InitLanguageSetting();
    // A low rate for the intro; DownloadAuthAndJson raises it to 60.
    ports::SetTargetFrameRate(30);
    Run(LoadStartState());
}

Routine StartState::LoadStartState() {
    SoundMgr::instance()->PlayStartStateBGM();
    GameCoreGroupAuth::Version = GameCoreSetting::ApplicationVersion;
    ports::InitUi();
    co_await IntroMovieUpdate();
    co_await DownloadAuthAndJson();
    co_await Seconds(0.1);
    FSM_SceneState::instance()->ActionEvent(GameCoreSetting::instance()->IsUnitTestCreate ? _ACTION::GO_UNITTESTSCENE
                                                                                          : _ACTION::GO_LOGIN);
}

Routine StartState::IntroMovieUpdate() {
    GameCoreSetting& setting = *GameCoreSetting::instance();
    setting.IntroVideoSkip = false;
    // Other countries go straight on to the download, with neither notice nor logo.
    if (setting.CountryType != eCountryType::Korea) co_return;
    ports::ShowRatingNotice(true);
    co_await Seconds(3);
    ports::ShowRatingNotice(false);
    if (!ports::OpenLogo.IsBound()) co_return;
    platform::Answer<bool> finished;
    // The callback keeps its own copy of the answer, so it can still be called after the wait has
    // run out.
    ports::OpenLogo({this, [finished] { finished.Give(true); }});
    co_await finished.Wait(kLogoAtMost);
}

Routine StartState::DownloadAuthAndJson() {
    // Cleared before Init, so that an AllDone reported during that call isn't lost.
    isNextStep = false;
    // Has to be open before Init, since OnStartUp passes progress on only while the panel is open.
    ports::OpenLoadingPanel();
    ports::SetShuffleTimeCount(0);
    ports::LoadScene(0, GetLocaleByTid("Bu_CommonUI_0879"));
    co_await Seconds(0.1);
    ports::SetTargetFrameRate(60);

    GameCoreManager::instance()->Init(
        {this, [this](Code code, float progress, std::string_view text) { OnStartUp(code, progress, text); }},
        {this, AskForDownload});
    // This wait has no limit: without AllDone the state is never left.
    co_await platform::Until([this] { return isNextStep; });
    // The download may be faster than the film, which the player can skip.
    co_await platform::Until([] { return !ports::IsIntroVideoNew(); }, kIntroAtMost);
    ports::LoadTableLoadingInfo();
}

// What each outcome of start-up looks like. Closing also comes later, while somebody plays.
void StartState::OnStartUp(Code code, float progress, std::string_view text) {
    GameCoreSetting& setting = *GameCoreSetting::instance();
    switch (code) {
        case Code::AllDone:
            isNextStep = true;
            break;
        case Code::GameCoreJson_Download:
        case Code::GameCoreJson_Load:
        case Code::GameCoreAssetbundleDownload:
        case Code::GameCoreLowDataLoading:
            if (ports::IsLoadingPanelOpen()) ports::LoadScene(progress, text);
            break;
        case Code::GameCoreAuth_Error_111:
            ShowLastPopup(setting.CustomMsg.empty() ? GetLocaleByTid("Bu_CommonUI_0881") : setting.CustomMsg);
            break;
        case Code::GameCoreAuth_Error_112:
            ShowLastPopup(GetLocaleByTid("Bu_CommonUI_0883"), setting.ApkDownUrl);
            break;
        case Code::GameCoreAuth_Error_113:
        case Code::GameCoreJson_Error_211:
        case Code::GameCoreJson_Error_212:
        case Code::GameCoreAssetbundle_Error_311:
        case Code::GameCoreLowData_Error_412:
            // The report's own text goes under the translated sentence, after an empty line.
            ShowLastPopup(GetLocaleFormatByTid("Bu_CommonUI_0884") + "\n\n" + std::string(text));
            break;
        default:
            break;
    }
}
