/*
 * Runs the title screen from the opening film through sign-in to the start of the game server
 * login. LateInit plays the film and calls AccountIDCheck, which gets the player from the
 * publisher's service and passes the id to ServerLogin; its outcome decides the server and the
 * next phase. Show alone turns a phase into visible buttons. Beside this, AskServers keeps the
 * server load fresh from AwakeInit on. The chosen server is held in gameServerID, which
 * EnterGameServer uses, and the sign-in state is shared through NetClientData and NetworkLogic.
 */
#include "login/title/UILoginPanel.h"

#include <algorithm>

#include "client/model/session/Account.h"
#include "client/model/session/NetClientData.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "login/flow/Account.h"
#include "login/flow/GameServerLogin.h"
#include "login/flow/SignIn.h"
#include "login/scene/LobbyScene.h"
#include "login/title/ServerList.h"
#include "login/title/UIAccountName.h"
#include "platform/scene/Answer.h"
#include "platform/scene/FrameLoop.h"
#include "startup/content/GameCoreGroupAuth.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Ports.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/scenes/FSM_SceneState.h"
#include "startup/scenes/Ports.h"
#include "ui/message/Messages.h"
#include "ui/panel/PanelFactory.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/UIPopUp.h"
#include "ui/theme/Looks.h"
#include "ui/video/VideoPanel.h"

using GameCoreGroupLowData::GetLocaleByTid;
using GameCoreGroupLowData::GetLocaleFormatByTid;

static PanelFactory<UILoginPanel> factory;

void UILoginPanel::AwakeInit() {
    UIBasePanel::AwakeInit();
    GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent("login_title");
    isMutePrevButton = true;
    PlaceWidgets();
    logo.Set("VOSK");
    const GameCoreSetting& setting = *GameCoreSetting::instance();
    txtVersion.Set(platform::Format("GameVersion {0}({1})({2})", GameCoreGroupAuth::Version, setting.BuildVersion,
                                    setting.MaketType == eMaketType::playstore ? "G" : "O"));

    screenTouchBtn.OnClick(ui::Sound::Press, [this] { OnClickBtn_Screentouch(); });
    serverBtn.OnClick([this] { OnClickBtn_Server(); });
    // The sound is played by hand here, because a press before any account answer is to do nothing
    // at all.
    CharacterSearch.OnClick([] {
        if (!NetworkLogic::recentlyAccountInfo()) return;
        ui::PlaySound(ui::Sound::Press);
        UIMgr::OpenPanel<UICharacterSearch>();
    });
    ReLoginBtn.OnClick(ui::Sound::Press, [this] {
        // Testers type the account to sign in to, everyone else goes through the publisher's
        // sign-in again.
        if (GameCoreManager::isTestMode)
            AccountNameOpen();
        else
            Run(AccountIDCheck());
    });
    LogoutBtn.OnClick(ui::Sound::Press, [this] { OnClickBtn_Logout(); });
    GameExitBtn.OnClick([this] {
        UIPopUp::SetPopup(GetLocaleByTid(said::QuitGame), PopUpBtnStyle::YESNO, {this, platform::FrameLoop::AskToQuit});
    });
    Run(AskServers());
}

// Each group has its anchor and pivot at the same point, so its position is the distance from
// there: the corner group at {1, 1} with {-24, -24} lies 24 units inside both edges.
void UILoginPanel::PlaceWidgets() {
    logo.SetAnchors({0.5f, 0.8f});
    logo.SetSizeDelta({900, 150});
    logo.SetLook(ui::look::kLogo);

    start.SetAnchors({0.5f, 0});
    start.SetPivot({0.5f, 0});
    start.SetPosition({0, 56});
    start.SetLayout(
        {.flow = ui::Flow::Column, .spacing = 16, .across = ui::Align::Centre, .fitWidth = true, .fitHeight = true});
    connecting.SetLook(ui::look::kMessage);
    for (ui::Button* button : {&screenTouchBtn, &ReLoginBtn}) {
        button->SetLook(ui::look::kGold);
        button->SetWish({.width = 320, .height = 58});
    }
    ServerGroup.SetLook(ui::look::kPlate);
    ServerGroup.SetWish({.width = 320});
    ServerGroup.SetLayout(
        {.flow = ui::Flow::Row, .spacing = 12, .padding = {18, 6, 6, 6}, .across = ui::Align::Centre});
    serverlimitColor.SetLook(ui::look::kMark);
    serverlimitColor.SetWish({.width = 14, .height = 14});
    serverNameText.SetLook(ui::look::kName);
    serverNameText.SetWish({.minWidth = 130, .grow = 1});
    serverBtn.SetLook(ui::look::kSmallButton);

    corner.SetAnchors({1, 1});
    corner.SetPivot({1, 1});
    corner.SetPosition({-24, -24});
    corner.SetLayout({.flow = ui::Flow::Row, .spacing = 10, .fitWidth = true, .fitHeight = true});
    for (ui::Button* button : {&CharacterSearch, &LogoutBtn, &GameExitBtn}) {
        button->SetLook(ui::look::kSmallButton);
        button->SetWish({.height = 36, .minWidth = 104});
    }
    txtVersion.SetLook(ui::look::kHudLine);
    txtVersion.SetAnchors({0, 0});
    txtVersion.SetPivot({0, 0});
    txtVersion.SetPosition({20, 10});
    txtVersion.SetSizeDelta({420, 20});
}

void UILoginPanel::LateInit() {
    ports::CloseLoadingPanel();
    if (LobbyScene* scene = LobbyScene::Find()) scene->Show({});
    Show(Phase::Quiet);
    // The panel is a parameter and not a capture, because the coroutine keeps its parameters,
    // while the captures would go with the temporary lambda at the first wait.
    Run([](UILoginPanel* self) -> Routine {
        co_await self->PlayTitleVideo();
        constexpr double kTitle = 1.5;  // the name of the game alone
        co_await platform::Seconds(kTitle);
        co_await self->AccountIDCheck();
    }(this));
}

// A film takes the place of the camp. Without one the camp stays.
Routine UILoginPanel::PlayTitleVideo() {
    // In seconds; a film that takes longer to fetch is left out, so that sign-in isn't held up by
    // it.
    constexpr double kPatience = 10;
    platform::Answer<std::string> fetched;
    VideoPanel::DownloadVideoStaic(VideoPanel::TitleVideoUrl(),
                                   {this, [fetched](bool, const std::string& file) { fetched.Give(file); }});
    const auto file = co_await fetched.Wait(kPatience);
    // No value means that the time ran out, an empty name that there is no file to play. The title
    // goes on in both cases.
    if (!file || file->empty()) co_return;
    if (VideoPanel* film = UIMgr::OpenPanelUnder<VideoPanel>(UIMgr::GetUIMainFrame())) film->PlayVideo(*file);
}

void UILoginPanel::Show(Phase to) {
    using enum Phase;
    // Each phase sets all of these anew, so the result doesn't depend on the phase before. The
    // comparisons with Connecting rest on the order in which the phases are declared.
    screenTouchBtn.SetActive(to == Ready);
    connecting.SetActive(to == Connecting || to == Starting);
    ServerGroup.SetActive(to >= Connecting);
    CharacterSearch.SetActive(to >= Connecting);
    ReLoginBtn.SetActive(to == SignInFailed || to == Refused);
    LogoutBtn.SetActive(to == Refused || to == Ready);
    GameExitBtn.SetActive(to == SignInFailed || to == Refused || to == Ready);

    connecting.SetKey("CommonUI_1950");
    // A timer of the phase before would otherwise bring up its text and buttons in the new one.
    StopRoutine("LongWait");
    if (!connecting.IsSwitchedOn()) return;
    constexpr double kPatience = 10;
    // A wait of more than ten seconds offers a way out: logging out or quitting. The next Show
    // takes these buttons back unless its phase has them.
    After(kPatience, "LongWait", [this] {
        connecting.SetKey("Startup_StillTrying");
        LogoutBtn.SetActive(true);
        GameExitBtn.SetActive(true);
    });
}

// ---- the account

Routine UILoginPanel::AccountIDCheck() {
    Show(Phase::SigningIn);
    // The publisher isn't asked again in this case. The last server is entered at once, and the
    // start button appears only if that login can't begin.
    if (NetClientData::logOut) {  // still signed in
        SetServer(NetworkLogic::LastLoginServerID());
        if (!EnterGameServer()) Show(Phase::Ready);
        co_return;
    }
    // Carries the callback's result over to the waiting routine, with the player's id as text and
    // the service's error code.
    struct Answer {
        bool isSignedIn;
        std::string player;
        int32_t error;
    };
    platform::Answer<Answer> signedIn;
    GameCoreManager::instance()->GetGameCoreNative()->PaxoAutoLogin(
        {this, [signedIn](bool success, const auto& result, const auto& player) {
             // Success without a player counts as not signed in, since there would be no id to go
             // on with.
             signedIn.Give({success && player, player ? std::to_string(player->playerId) : "", result.code});
         }});
    constexpr double kPatience = 600;  // the publisher may ask who plays
    const auto answer = co_await signedIn.Wait(kPatience);
    if (answer && answer->isSignedIn) {
        co_await ServerLogin(answer->player);
        co_return;
    }
    // A timeout and other errors are told to the player, the timeout by a word in place of the
    // code.
    if (!answer || answer->error != OutsideServices::Reply::kNobodySignedIn)  // who cancels knows it
        UIMgr::ShowToastMessage(
            eToastType::Type_Normal,
            GetLocaleFormatByTid("CommonUI_1038", answer ? std::to_string(answer->error) : "Timeout"));
    Show(Phase::SignInFailed);
}

// The id is taken by value, because the routine goes on after its caller's string may be gone.
platform::Task<void> UILoginPanel::ServerLogin(std::string accountID) {
    using enum NetworkLogic::eSignInEnd;
    Show(Phase::Connecting);
    const NetworkLogic::SignInOutcome outcome = co_await NetworkLogic::SignIn(std::move(accountID));
    switch (outcome.end) {
        case Ready:
            SetServer(outcome.serverId);
            // The server plate is already filled during this second, and the start button follows.
            co_await platform::Seconds(1);
            Show(Phase::Ready);
            GameCoreManager::instance()->GetGameCoreNative()->SendTrakkaEvent("login_complete");
            break;
        // No server is set here, so gameServerID keeps its former value.
        case NoServer:
            Show(Phase::Ready);
            break;
        case Failed:
            UIPopUp::SetPopup(GetLocaleByTid("CommonUI_1041"), PopUpBtnStyle::OK);
            // Unlike SignInFailed, this phase also offers logging out, since an account is signed
            // in but can't be used.
            Show(Phase::Refused);
            break;
        case NeedsCertification:
            // The phase is set first, so that signing in again is possible once the panel for the
            // proof of identity is closed.
            Show(Phase::SignInFailed);
            UIMgr::OpenPanel<UICertifyPanel>(true);
            break;
        case ServerNotListed:
            UIMgr::Refuse(said::ServerClosed);
            Show(Phase::Refused);
            break;
    }
}

void UILoginPanel::AccountNameOpen() {
    if (UIAccountName* panel = UIMgr::OpenPanel<UIAccountName>())
        panel->SetNickNamePopupOKAction({this, [this](const std::string& account) {
                                             // The name arrives by reference and is valid only
                                             // during the callback, so the routine gets its own
                                             // copy.
                                             Run([](UILoginPanel* self, std::string account) -> Routine {
                                                 co_await self->ServerLogin(std::move(account));
                                             }(this, account));
                                         }});
}

void UILoginPanel::OnClickBtn_Logout() {
    GameCoreManager::instance()->GetGameCoreNative()->Logout({this, [this](bool success) {
                                                                  // A failed logout leaves the screen and the account
                                                                  // data as they were.
                                                                  if (!success) return;
                                                                  Show(Phase::Quiet);
                                                                  NetworkLogic::ClearAccountInfo();
                                                                  // No characters to return to, even if another server
                                                                  // was tried before.
                                                                  NetClientData::logOut = false;
                                                                  // Comes last, so that whatever the event starts
                                                                  // finds the account cleared and AccountIDCheck asks
                                                                  // the publisher again.
                                                                  FSM_SceneState::instance()->ActionEvent(
                                                                      _ACTION::GO_LOGIN);
                                                              }});
}

// ---- the server

Routine UILoginPanel::AskServers() {
    constexpr double kBetweenQuestions = 10;
    // The wait belongs to the loop's step, so the first question goes out at once, and a failed
    // one also waits ten seconds before the next.
    for (;; co_await platform::Seconds(kBetweenQuestions)) {
        if (!co_await NetworkLogic::GetRecommandServerInfoAsync()) continue;
        RefreshServer();
        // Tells the listeners elsewhere only after this panel has taken in the new numbers.
        EventListner::TriggerEvent(events::ServerListUpdate);
    }
}

void UILoginPanel::SetServer(int32_t server) {
    // Set first, because ShowLoad finds the server by this id.
    gameServerID = server;
    serverNameText.Set(NameOfServer(server));
    // The list from the sign-in comes first, and the regular question's answer then replaces its
    // colour if there is one.
    ShowLoad(NetworkLogic::serverInfoList());
    RefreshServer();
}

void UILoginPanel::ShowLoad(const std::vector<ServerInfo>& servers) {
    auto server = std::ranges::find(servers, gameServerID, &ServerInfo::serverId);
    // A server missing from the list leaves the colour as it is. The load is cast to a tone by
    // number, so both must keep the same order.
    if (server != servers.end()) serverlimitColor.Set(ui::Mark::Tone(NetworkLogic::ServerLoad(*server)));
}

void UILoginPanel::RefreshServer() {
    if (NetClientData::ServerInfoResult) ShowLoad(NetClientData::ServerInfoResult->server_list);
}

void UILoginPanel::OnClickBtn_Server() {
    // The server can't be changed under a running login, and the press sound is left out when
    // refused.
    if (NetworkLogic::isTryingGameSeverLogin()) return UIMgr::Refuse("CommonUI_1040");
    ui::PlaySound(ui::Sound::Press);
    UIMgr::OpenPanel<UIServerSelect>();
}

// Returns whether the login began. Its end comes later through the callback, which has work here
// only on failure, so a caller must handle just the false.
bool UILoginPanel::EnterGameServer() {
    const bool started =
        NetworkLogic::LoginGameServer(gameServerID, false, {this, [this](bool success, uint64_t result) {
                                                                // When the servers stayed silent, the lobby begins anew
                                                                // by itself.
                                                                if (!success && result != NetworkLogic::kGivenUp)
                                                                    Show(Phase::Ready);
                                                            }});
    // From here the start button is hidden, which keeps it from being pressed again while the
    // login runs.
    if (started) Show(Phase::Starting);
    return started;
}

void UILoginPanel::OnClickBtn_Screentouch() {
    // The character search sets this flag for its direct way into the world, and the ordinary
    // start must not inherit it.
    NetData::lobbyPass = false;
    if (!EnterGameServer()) UIMgr::Refuse(said::ServerClosed);
}
