/*
 * Runs a login to a game server as one coroutine. LoginGameServer checks the request and starts
 * it; Steps asks the login server for a place until nobody is ahead, then connects to the door it
 * got, selects the server and signs in. Finish turns the outcome into screens, a reconnect or an
 * answer to the callback. Two flags are shared with the outside: isTrying keeps a second login
 * from starting, and hasLeftQueue is how LeaveQueue reaches the one that runs.
 */
#include "login/flow/GameServerLogin.h"

#include <algorithm>

#include "client/model/character/Characters.h"
#include "client/model/session/Account.h"
#include "client/model/session/NetClientData.h"
#include "client/requests/Lobby.h"
#include "client/settings/InGameEnvironmentMgr.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "login/Doors.h"
#include "login/connection/NetClientCore.h"
#include "login/flow/Account.h"
#include "login/flow/Asked.h"
#include "login/flow/EnterWorld.h"
#include "login/server/LoginServer.h"
#include "platform/scene/Answer.h"
#include "platform/text/Format.h"
#include "protocol/Class.h"
#include "protocol/enum_error.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Ports.h"
#include "startup/platform/GameCoreNative.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/Ports.h"
#include "ui/message/Messages.h"
#include "ui/panel/UIMgr.h"
#include "ui/popup/FadeInOut.h"

using GameCoreGroupLowData::GetLocaleByTid;
using platform::Routine;
using platform::Seconds;
using platform::Task;
using projectvosk_enum::eServerErrorCode;

namespace NetworkLogic {

namespace {

constexpr double kPause = 5;  // between two attempts, and between two questions for the place in the queue
// With kPause between them, 3 attempts spend 10 seconds on pauses and 1200 nearly 100 minutes, not
// counting the time for answers.
constexpr int kAttempts = 3, kAttemptsInBackground = 1200;
constexpr int32_t kSignInAgain = -5;  // the login server's code for a certificate that isn't valid any more

bool isTrying = false;
// An object rather than two assignments, so the flag also falls when the coroutine's frame is
// destroyed midway.
struct Trying {
    Trying() { isTrying = true; }
    ~Trying() { isTrying = false; }
};
bool hasLeftQueue = false;

void ShowError(std::string_view text, float lifeTime = 1) {
    UIMgr::ShowToastMessage(eToastType::Type_Error, text, eMsgPriority::LastIndex, lifeTime);
}

// One login, from the first question to its end.
class GameServerLogin {
public:
    GameServerLogin(int32_t serverId, bool isInBackground, OnLogin callback, int loopCount)
        : serverId(serverId), isInBackground(isInBackground), callback(std::move(callback)), loopCount(loopCount) {}

    Task<void> Run() {
        End how;
        {
            // Ends before Finish, since LoginGameServer refuses while isTrying is set. The pause
            // below lies inside, so no other login can slip in during it.
            const Trying whileItRuns;
            how = co_await Steps();
            if (how == End::SignInAgain || how == End::TooLate) co_await Seconds(kPause);
        }
        Finish(how);  // which may begin another login
    }

private:
    enum class End : uint8_t {
        SignedIn,
        NoDoor,  // the server has none open
        LeftQueue,
        GivenUp,
        SignInAgain,  // the certificate isn't valid any more
        TooLate,
    };

    Task<End> Steps() {
        // The bool counts as 0 or 1: each round in the queue raises loopCount in the foreground
        // and leaves it alone in the background.
        for (;; loopCount += !isInBackground) {
            // False means that the attempts are used up. A step that ended the login for another
            // reason answers true and leaves that reason in `end`, so it is looked at next.
            if (!co_await Try("RequestPostToLoginServerAsync", [this] { return TakePlace(); })) co_return End::GivenUp;
            if (end) co_return *end;
            if (hasLeftQueue) co_return End::LeftQueue;  // while the answer was under way
            if (ahead <= 0) break;
            ShowQueue();
            // Waits up to 5 seconds for the player to leave; otherwise the next round asks again,
            // which renews both `ahead` and the door.
            if (co_await platform::Until([] { return hasLeftQueue; }, kPause)) co_return End::LeftQueue;
        }
        HideQueue();
        // Each step makes up for those before it when the connection was lost meanwhile.
        if (!co_await Try("NetClientData.netClient.ConnectContentsSession", [this] { return Connect(); }) ||
            !co_await Try("MClient.instance.OnReqSelectContentsServer", [this] { return SelectServer(); }) ||
            !co_await Try("MClient.instance.OnReqGameServerLogin", [this] { return SignIn(); }))
            co_return End::GivenUp;
        // SignIn may have ended by Stop, which also counts as done, so success is only what leaves
        // `end` empty.
        co_return end.value_or(End::SignedIn);
    }

    // Repeats a step until it answers true. The name serves only the message in test mode.
    Task<bool> Try(const char* name, platform::Callback<Task<bool>()> step) {
        const int attempts = isInBackground ? kAttemptsInBackground : kAttempts;
        int failures = 0;
        const auto attempt = [&]() -> Task<bool> {
            if (failures) ShowRetry(name, failures);
            if (co_await step()) co_return true;
            ++failures;
            co_return false;
        };
        // `attempt` refers to locals of this frame, which stays alive while it waits here.
        if (co_await platform::Retry({attempts, kPause}, attempt)) co_return true;
        co_await Seconds(kPause);
        co_return false;
    }
    static void ShowRetry(const char* name, int failures) {
        if (GameCoreSetting::instance()->TestMode)
            ShowError(platform::Format("---- Retry [{0}] Cnt : {1}", name, failures));
    }
    // True ends the retries in Try. For a certificate that isn't valid any more, TakePlace stores
    // SignInAgain, Try answers true, and Steps returns the stored value.
    bool Stop(End why) {
        end = why;
        return true;
    }

    // ---- the steps; each answers whether it is done with, for good or ill
    Task<bool> TakePlace() {
        // Looked at on each attempt, since the player may leave during the pause between two.
        if (hasLeftQueue) co_return Stop(End::LeftQueue);
        const ResAccountInfo* signedIn = recentlyAccountInfo();
        if (!signedIn || !signedIn->result) co_return Stop(End::SignInAgain);
        // Copied anew on each attempt, so a sign-in meanwhile brings its new certificate along.
        account = *signedIn->result;
        const auto answer = co_await RequestPostToLoginServerAsync(account.auid, account.cert_key, serverId);
        if (!answer) co_return hasLeftQueue ? Stop(End::LeftQueue) : false;
        if (answer->error_code == kSignInAgain) co_return Stop(End::SignInAgain);
        if (answer->error_code || !answer->result) co_return false;
        ahead = answer->result->wait_number;
        const auto* chosen = Networkapi::GetFrontEndServerInfo(answer->result->frontend_server_list, serverId);
        if (!chosen) {
            // In the foreground the player can pick another server, so this ends at once. In the
            // background the question is repeated, as a door may open later.
            if (!isInBackground) co_return Stop(End::NoDoor);
            platform::Log::Error("Login", "FEServerList가 비었습니다.");
            co_return false;
        }
        door = *chosen;
        co_return true;
    }

    // Makes the first event of the new connection something to wait for. Any event but kOpened is
    // a failure, and the step is tried again from a fresh connection.
    Task<bool> Connect() {
        auto* connection = Networkapi::NetClientCore::instance();
        platform::Answer<QvNet::SessionEventType> event;
        connection->ConnectContentsSession(door.host, door.port,
                                           {connection, [event](QvNet::SessionEventType came) { event.Give(came); }});
        co_return co_await event.Wait(kPatience) == QvNet::SessionEventType::kOpened;
    }

    Task<bool> SelectServer() {
        // Cleared first, because a choice made on an earlier line means nothing on a new one.
        isSelected = false;
        if (!IsConnected() && !co_await Connect()) co_return false;
        const auto reply = co_await Answered(MClient::OnReqSelectContentsServer(serverId));
        // The outer value tells whether anything came, the inner whether the server agreed. Only a
        // refusal on a line that still stands is shown; silence has closed the connection by now.
        if (reply && !*reply && !isInBackground && IsConnected()) {
            const eServerErrorCode code = reply->error->Code;
            ShowError(platform::Format("{0}({1})", protocol::NameOf(code), int32_t(code)), 2);
        }
        co_return isSelected = reply.has_value() && bool(*reply);
    }

    Task<bool> SignIn() {
        // isSelected alone isn't enough, as the line may have dropped since. SelectServer connects
        // by itself when needed, so one call here can redo both earlier steps.
        if (!(isSelected && IsConnected()) && !co_await SelectServer()) co_return false;
        const auto reply =
            co_await Answered(MClient::OnReqGameServerLogin(account.auid, account.cert_key, uint32_t(serverId)));
        // No answer gives false and another attempt, agreement gives true. Only refusals go on to
        // the lines below.
        if (!reply || *reply) co_return bool(reply);
        // These two refusals end the login; any other is tried again.
        if (reply->error->Code == eServerErrorCode::LoginError_TooLate) co_return Stop(End::TooLate);
        if (reply->error->Code == eServerErrorCode::LoginError_InvalidCertification) co_return Stop(End::SignInAgain);
        co_return false;
    }

    static bool IsConnected() { return Networkapi::NetClientCore::instance()->ContentsSessionConnct(); }

    // ---- the queue
    void ShowQueue() {
        if (isInBackground) return;
        // Who is next comes in before there is anything to read.
        if (!isQueueShown && loopCount == 0 && ahead == 1) return;
        const std::string text = platform::Format("{0:N0}", ahead);
        if (!isQueueShown) UIMgr::OpenPanel<UIStandByPopup>(text);
        isQueueShown = true;
        EventListner::TriggerEvent(events::StandByCount, text);
    }
    void HideQueue() {
        // Both Steps and Finish come through here; the exchange makes sure that the popup is
        // closed once.
        if (std::exchange(isQueueShown, false)) UIMgr::Close<UIStandByPopup>();
        hasLeftQueue = false;
    }

    // ---- the end
    void Finish(End end) {
        HideQueue();
        switch (end) {
            case End::SignedIn:
                return Enter();
            case End::NoDoor:
                UIMgr::Say("CommonUI_1027");
                UIMgr::OpenPanel<UIServerSelect>();
                callback(false, 0);
                return;
            case End::LeftQueue:
                ports::ShowIndicator(false);
                callback(false, 0);
                return;
            case End::TooLate:
                return GameCoreManager::instance()->ReConnectingStart(true, loopCount + 1);
            case End::SignInAgain:
                // Only somebody who is coming back gets another round for an invalid certificate.
                // A first login falls through and gives up.
                if (GameCoreManager::IsComingBack())
                    return GameCoreManager::instance()->ReConnectingStart(true, loopCount + 1);
                [[fallthrough]];
            case End::GivenUp:
                return GiveUp();
        }
    }

    void GiveUp() {
        ports::ShowIndicator(false);
        // kGivenUp sets this apart from the other failures, which pass 0.
        callback(false, kGivenUp);
        Networkapi::NetClientCore::TellLoss(said::ServerDoesNotAnswer);
    }

    void Enter() {
        // An ordinary login ends at the character screens, and the callback isn't called.
        if (!NetData::lobbyPass && !isInBackground) return OpenCharacters();
        const uint64_t cuid = ChosenCharacter();
        // The character must also be in the model's list, not just remembered from before.
        if (!cuid || !NetData::GetCharSelectionInfo(cuid)) {
            callback(false, 0);
            return;
        }
        // The pass is good for one login; the next one shows the characters again.
        NetData::lobbyPass = false;
        NetClientData::selectCharCuid = cuid;
        // In the background nothing is sent for the character here; the callback gets its id
        // instead.
        if (!isInBackground) ReqLoginCharacter(cuid);
        callback(true, cuid);
    }

    void OpenCharacters() {
        // Before any panel is opened, or the new one would go too.
        UIMgr::DestroyAllPanels();
        GameCoreManager::instance()->GetGameCoreNative()->SetServerId(serverId);
        if (NetData::GetCharacterInfos().empty()) {
            UIMgr::OpenPanel<UICharacterCreatePanel>();
            if (FadeInOut* curtain = UIMgr::OpenPanel<FadeInOut>())
                curtain->StartFadeOut(0.5f, platform::Ease::InOutQuint);
        } else {
            UIMgr::OpenPanel<UICharacterSelectPanel>();
        }
        NetClientData::logOut = false;
    }

    uint64_t ChosenCharacter() const {
        // An explicit choice comes before the slot. The slot counts within the list of the
        // sign-in, and the cast turns an index of -1 into one too large, which gives 0 for nobody.
        if (NetClientData::selectCharCuid) return NetClientData::selectCharCuid;
        const auto& characters = account.account_char_list;
        const size_t slot = size_t(NetClientData::selectSlotIndex);
        return slot < characters.size() ? characters[slot].unit_gsn : 0;
    }

    int32_t serverId;
    bool isInBackground;
    OnLogin callback;
    int loopCount;

    // Set by Stop alone; empty as long as no step has ended the login early.
    std::optional<End> end;
    AccountInfoResult account;  // as it was signed in; the player may sign out meanwhile
    int32_t ahead = 0;
    // From the latest answer for a place; every reconnect within this login uses it again.
    FrontEndServerInfo door;
    bool isSelected = false;  // the server, on the line that there is now
    bool isQueueShown = false;
};

// A server that takes no new characters still admits an account that has one there. An unlisted
// server counts as open, while without a sign-in a closed one stays closed.
bool IsClosedToUs(int32_t serverId) {
    const auto server = std::ranges::find(serverInfoList(), serverId, &ServerInfo::serverId);
    if (server == serverInfoList().end() || server->createCharacterAvailable) return false;
    const ResAccountInfo* account = recentlyAccountInfo();
    return !account || !account->result ||
           std::ranges::find(account->result->account_char_list, serverId, &UnitInfo::server_id) ==
               account->result->account_char_list.end();
}

}  // namespace

bool LoginGameServer(int32_t serverId, bool backend_update, OnLogin callback, int loopCount) {
    // A second request during a running login is refused without a message; the other two cases
    // tell the player why.
    if (isTrying || serverId == -1 || IsClosedToUs(serverId)) {
        if (!isTrying && serverId == -1)
            UIMgr::ShowToastMessage(eToastType::Type_Error, GetLocaleByTid("CommonUI_1026"), eMsgPriority::Immediately);
        else if (!isTrying)
            ShowError(GetLocaleByTid(said::NoNewCharacters));
        callback(false, 0);
        return false;
    }
    NetClientData::selectServerID = uint32_t(serverId);
    // Restarts come with a higher count and skip what the first start has set up.
    if (loopCount == 0) {
        SaveServerID(serverId);
        InGameEnvironmentMgr::Init();
        if (serverId) GameCoreManager::instance()->GetGameCoreNative()->SetServerId(serverId);
    }
    // A leave from an earlier queue would otherwise end this login at its first step.
    hasLeftQueue = false;
    // The login is a parameter so that it moves into the coroutine's frame; as a capture it would
    // die with the lambda. The routine's name must match the one that ClearLoginInProgress stops.
    GameCoreManager::instance()->Run(
        [](GameServerLogin login) -> Routine {
            co_await login.Run();
        }(GameServerLogin(serverId, backend_update, std::move(callback), loopCount)),
        "LoginGameServerUpdate");
    // Means only that the login has begun; how it ends is told later, by the callback or the
    // screens.
    return true;
}

bool isTryingGameSeverLogin() { return isTrying; }
void LeaveQueue() { hasLeftQueue = true; }

// When no server was ever saved, the id is -1 and LoginGameServer refuses it at once, with a
// message and a false to the callback.
static platform::Bind loginAgain{ports::LoginLastGameServer, [](int restarts, OnLogin answered) {
                                     LoginGameServer(LastLoginServerID(), true, std::move(answered), restarts);
                                 }};
static platform::Bind clear{ports::ClearLoginInProgress,
                            [] { GameCoreManager::instance()->StopRoutine("LoginGameServerUpdate"); }};

}  // namespace NetworkLogic
