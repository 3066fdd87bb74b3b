/*
 * Keeps the session with the game server: connects it, passes its messages to RecvHandler, sends
 * pings and deals with its loss. The first event after connecting goes to the listener that the
 * caller gave; a later loss goes to CheckConnection, unless a login is under way. From there it
 * leads to a new connection during play, or else to a popup and the login. A line that stays
 * silent too long counts as lost. The bindings at the end connect the ports to this class.
 */
#include "login/connection/NetClientCore.h"

#include "client/model/session/NetClientData.h"
#include "client/receive/Ports.h"
#include "client/receive/RecvHandler.h"
#include "client/requests/MClient.h"
#include "client/requests/Ports.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/rows/Stage_DungeonTable.h"
#include "gamedata/table/Table.h"
#include "login/flow/GameServerLogin.h"
#include "login/server/Records.h"
#include "platform/base/Log.h"
#include "platform/time/Clock.h"
#include "protocol/VoskapiMessage.h"
#include "protocol/envelope.h"
#include "protocol/message_character.h"
#include "protocol/message_contents.h"
#include "protocol/message_type.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Popup.h"
#include "startup/reconnect/Ports.h"
#include "startup/scenes/FSM_SceneState.h"

using platform::Clock;
using QvNet::MessageType;

namespace Networkapi {

void NetClientCore::Init() {
    Immortal::Init();
    Every(kPingSeconds, "SendPing", [this] {
        SendPing();
        WatchSilence();
    });
}

void NetClientCore::ConnectContentsSession(std::string_view host, uint16_t port,
                                           platform::Bound<void(SessionEventType)> opened) {
    // Has to come first: it also clears isWanted and firstEvent, which are set anew just below.
    Close();
    isWanted = true;
    firstEvent = std::move(opened);
    session.Connect(host, port,
                    {this,
                     [this](std::string_view name, const QvNet::Envelope& envelope) {
                         // Whatever arrives counts as a sign of life, not just the answer to the
                         // question in WatchSilence.
                         heardAt = Clock::RealSeconds();
                         RecvHandler::OnHandlerMessage(name, envelope);
                     }},
                    {this, [this](SessionEventType event) { OnSessionEvent(event); }});
}

void NetClientCore::Close() {
    // Cleared before the session closes, so that OnSessionEvent ignores an event which the closing
    // brings.
    isWanted = false;
    firstEvent = {};
    session.Close();
    MClient::ReStart();  // nobody answers any more what was asked here
}

void NetClientCore::OnSessionEvent(SessionEventType event) {
    if (!isWanted) return;  // nobody misses what was closed from here
    const bool isLost = event == SessionEventType::kClosed || event == SessionEventType::kStopped;
    if (isLost) MClient::ReStart();
    // The listener is taken out before it is called. It therefore hears one event, and it may
    // connect again and set a new listener without losing that one afterwards.
    if (const auto listener = std::exchange(firstEvent, {}); listener.IsAlive()) {
        listener(event);
        return;
    }
    // A login that is under way notices by itself and connects again.
    if (isLost && !NetworkLogic::isTryingGameSeverLogin()) CheckConnection();
}

void NetClientCore::WatchSilence() {
    const double now = Clock::RealSeconds();
    // Without a connection or outside play the silence starts over each time, so only quiet during
    // play adds up.
    if (!session.Connected() || !ports::IsInGameActive()) heardAt = now;
    if (now - heardAt < kSilence) return;
    // No question has gone out since the last message. Say that message came at 100 and the
    // question went out at 130: a message at 131 ends the wait, and as 130 is less than 131, the
    // next silence asks again.
    if (askedAt < heardAt) {
        askedAt = now;
        auto question = protocol::New<projectvosk_messages::ReqGetDungeonTime>();
        // A later match overwrites an earlier one, so the last dungeon with a PersonalUseTime
        // gives the group.
        for (const Stage_DungeonTable* dungeon : gamedata::All<Stage_DungeonTable>())
            if (dungeon->PersonalUseTime) question->DungeonGroup = dungeon->DungeonGroup;
        MClient::OnSendMessage(std::move(question), {}, MClient::kAtOnce);
    } else if (now - askedAt >= kPatience) {
        platform::Log::Warning("Network", "nothing came for {} seconds: connecting anew", int(now - heardAt));
        // Closes the session alone and not through Close(), which would clear isWanted and make
        // the event raised next go unheeded.
        session.Close();
        OnSessionEvent(SessionEventType::kClosed);
    }
}

void NetClientCore::CheckConnection() {
    if (session.Connected()) return;
    GameCoreManager* core = GameCoreManager::instance();
    const bool isReturning = core->IsReconnecting();  // and was cut again
    // A reconnection that was cut goes on even if play isn't active. Otherwise only active play is
    // worth reconnecting, and the rest ends in the popup.
    if (isReturning || ports::IsInGameActive()) return core->ReConnectingStart(isReturning, 0);
    TellLoss();
}

void NetClientCore::TellLoss(std::string_view textKey) {
    const auto beginAnew = [] {
        NetClientData::logOut = false;  // there are no characters to return to
        FSM_SceneState::instance()->ActionLoginState();
    };
    FSM_SceneState* scenes = FSM_SceneState::instance();
    // Both answers lead to the login.
    ports::SetPopup({.text = std::string(GameCoreGroupLowData::GetLocaleByTid(textKey)),
                     .ok = {scenes, beginAnew},
                     .no = {scenes, beginAnew}});
}

bool NetClientCore::Send(MessageType type, const QvNet::Envelope& message) {
    // Nothing is queued without a connection; the caller learns from false that the message wasn't
    // sent.
    if (!session.Connected()) return false;
    session.SendMessage(type, message);
    return true;
}

void NetClientCore::SendPing() {
    Send(MessageType::ping, QvNet::VoskapiMessage::CreateFunMessage(projectvosk_messages::Ping(), MessageType::ping));
}

// The result points into the given list and is valid only as long as that is unchanged; it is null
// when no door fits. A development door for this server ends the search at once, even if a front
// end was already chosen.
const FrontEndServerInfo* GetFrontEndServerInfo(const std::vector<FrontEndServerInfo>& doors, int32_t serverId) {
    const FrontEndServerInfo* chosen = nullptr;
    for (const FrontEndServerInfo& door : doors) {
        if (door.server_flavor == "vosk_development" && door.serverId == serverId) return &door;
        // The strict comparison keeps the earlier door when two have equally many users.
        if (door.server_flavor == "vosk_frontend" && (!chosen || door.currentUserCount < chosen->currentUserCount))
            chosen = &door;
    }
    return chosen;
}

// Uses Existing(), which may give null, so a frame without a core does nothing.
static platform::FrameHook pump{platform::Phase::Network, "NetClientCore", [] {
                                    if (NetClientCore* core = NetClientCore::Existing()) core->Update();
                                }};

static platform::Bind send{ports::SendToServer, [](MessageType type, const QvNet::Envelope& envelope) {
                               return NetClientCore::instance()->Send(type, envelope);
                           }};
static platform::Bind isConnected{ports::IsConnected,
                                  [] { return NetClientCore::instance()->ContentsSessionConnct(); }};
static platform::Bind sessionId{ports::ContentsSessionID,
                                [] { return NetClientCore::instance()->ContentsSessionID(); }};
static platform::Bind close{ports::CloseConnection, [] { NetClientCore::instance()->Close(); }};

}  // namespace Networkapi
