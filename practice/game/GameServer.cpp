/*
 * Serves the game's client connections from a repeatedly called Update, which runs the ticks,
 * takes new links, reads requests and sends what has gathered in each player's outbox. A request
 * passes from OnMessage to Answer, which queues a reply or a ResError; Deliver then empties the
 * outbox through Send and Transmit, where a fault may hold back, repeat, damage or drop an
 * envelope. A Player is shared between its connection and a mover, so it outlives the connection
 * it came on. Once closesAt is set, Deliver keeps the outbox for the next connection and Update
 * closes this one when the time is up.
 */
#include "practice/game/GameServer.h"

#include <algorithm>
#include <stdexcept>

#include "platform/base/Log.h"
#include "platform/time/Clock.h"
#include "practice/Token.h"
#include "practice/game/Answers.h"
#include "practice/game/Hooks.h"
#include "protocol/Class.h"
#include "protocol/MessageTable.h"
#include "protocol/Registry.h"
#include "protocol/VoskapiMessage.h"
#include "protocol/envelope.h"
#include "protocol/message_error.h"
#include "protocol/message_type.h"

using namespace qv::fun_message;
using platform::Clock;
using platform::Log;
using practice::Answerer;
using projectvosk_enum::eServerErrorCode;
using projectvosk_messages::ResError;
using protocol::Message;
using QvNet::Envelope;
using QvNet::QvClientCore;
using QvNet::VoskapiMessage;
using Vud::MessageTable;
using Vud::MessageType;

namespace {

constexpr uint32_t kLargestFrame = 1 << 20;
constexpr int64_t kSecond = Clock::kTicksPerSecond;
constexpr int64_t kIdle = 60 * kSecond;    // without a word from the client, which pings every 5 seconds
constexpr int64_t kToLeave = 5 * kSecond;  // for a client that was told to go
constexpr size_t kPayloadHeader = 4;       // about: its field's number and length

// Keeps the first four bytes, so the field's number and length still read well, and turns the rest
// into 0xff. In protobuf such a byte says that another follows, so a varint made of them never
// ends. Ten bytes keep 4 and lose 6; a bare header of 4 gets two bad bytes added. The given
// envelope stays as it is.
Envelope Damaged(const Envelope& envelope) {
    std::string bytes(envelope->GetUnknownFields(true)->Bytes());
    if (bytes.size() <= kPayloadHeader) bytes += std::string(2, '\xff');
    for (size_t at = kPayloadHeader; at < bytes.size(); ++at) bytes[at] = '\xff';
    auto damaged = protocol::New<FunMessage>();
    damaged->msgtype2 = envelope->msgtype2;
    damaged->GetUnknownFields(true)->Append(bytes);
    return damaged;
}

}  // namespace

GameServer::GameServer(PracticeServer& server, uint16_t port)
    : server(server), listener(QvNet::TcpListener::Open("127.0.0.1", port, kLargestFrame)) {
    // Port() and Accept use the listener unchecked, so no server may exist without one.
    if (!listener) throw std::runtime_error("the game server can't listen on port " + std::to_string(port));
}

GameServer::~GameServer() = default;

// The order matters: what ticks put into outboxes goes out with the connections' own update in the
// same round, and late envelopes go last, when the closed connections are gone from the list.
void GameServer::Update() {
    // After a sleep of the machine those who were there still are.
    const int64_t now = Clock::RealTicks();
    // This has to come before RunTicks, which overwrites the times it compares. Without it a long
    // gap would count as silence and end every session for idling. The first round has no times
    // yet, and the maximum of an empty range is undefined.
    if (!ticksRanAt.empty() && now - std::ranges::max(ticksRanAt) >= int64_t(practice::Tick::kSleep * kSecond))
        for (Connection& connection : connections) connection.heardAt = now;
    RunTicks();
    Accept();
    for (auto connection = connections.begin(); connection != connections.end();) {
        Update(*connection);
        if (connection->core->isConnected()) {
            ++connection;
            continue;
        }
        // Late entries hold plain pointers into the list, so they have to go before the connection
        // they point to.
        std::erase_if(late, [&](const Late& waiting) { return waiting.connection == &*connection; });
        connection = connections.erase(connection);
    }
    SendLate();
    // A mover nobody claimed in time gives up its share of the player here, and its token stops
    // working.
    std::erase_if(movers, [now = Clock::RealTicks()](const Mover& mover) { return mover.until <= now; });
}

void GameServer::RunTicks() {
    const int64_t now = Clock::RealTicks();
    const auto& ticks = practice::Tick::All();
    // A tick seen for the first time starts at now, so it waits one full interval before it first
    // runs.
    ticksRanAt.resize(ticks.size(), now);
    for (size_t i = 0; i < ticks.size(); ++i) {
        const double seconds = double(now - ticksRanAt[i]) / double(kSecond);
        if (seconds < ticks[i]->every) continue;
        // Set before the call, so a tick that throws also waits for its next turn instead of
        // failing again each round. The function gets the time that really passed: with an
        // interval of 1 second and a round after 1.25, it is told 1.25.
        ticksRanAt[i] = now;
        try {
            ticks[i]->function(server, seconds);
        } catch (const Refused& refused) {
            Log::Error("Practice", "something that moves by itself was refused: {}", int(refused.code));
        } catch (const std::exception& error) {
            Log::Error("Practice", "something that moves by itself failed: {}", error.what());
        }
    }
}

// Takes all links that wait, not one a round. heardAt has to be set at once, as the 0 it starts
// with would look like a long silence.
void GameServer::Accept() {
    while (auto link = listener->Accept()) {
        Connection& connection = connections.emplace_back();
        connection.core = std::make_unique<QvClientCore>(std::move(link));
        connection.player = std::make_shared<Player>(server, NewToken());
        connection.heardAt = Clock::RealTicks();
        FunMessageExtension opening;
        opening.session_open.Ensure();
        Send(connection, int32_t(MessageType::extension), opening);
    }
}

// Any envelope counts as a sign of life, pings included. Deliver runs even when nothing came in,
// since ticks and other players' requests fill the outbox too.
void GameServer::Update(Connection& connection) {
    connection.core->Update();
    while (const Envelope envelope = connection.core->Receive()) {
        connection.heardAt = Clock::RealTicks();
        OnMessage(connection, envelope);
    }
    Deliver(connection);
    const int64_t now = Clock::RealTicks();
    // A silent client is told to go after 60 seconds; if it doesn't echo the close, the link is
    // cut 5 seconds later. While that runs, idling is no longer checked.
    if (connection.closesAt && now >= connection.closesAt)
        connection.core->Close();
    else if (!connection.closesAt && now - connection.heardAt >= kIdle)
        EndSession(connection, SessionCloseMessage::Reason::kClosedForIdle);
}

// A message that can't be read comes out as null. Even a redirect or an extension then falls
// through to Answer, which refuses it. On a closing connection other requests are ignored.
void GameServer::OnMessage(Connection& connection, const Envelope& envelope) {
    const auto type = MessageType(int32_t(envelope->msgtype2));
    const auto message = VoskapiMessage::GetMessage(*envelope, type);
    if (type == MessageType::_cs_redirect_connect && message) {
        Arrive(connection, static_cast<FunRedirectConnectMessage&>(*message).token);
    } else if (type == MessageType::extension && message) {
        // The client's echo; after that of a close it waits for the end, unless it goes on elsewhere.
        if (connection.closesAt && !IsMoving(*connection.player)) connection.core->Close();
    } else if (!connection.closesAt && type != MessageType::ping) {
        Answer(connection, int32_t(type), message.Get());
    }
}

// Nothing here takes back what a function changed before it was refused, so it should Require
// everything first and change the state afterwards. It also must not shorten the outbox, because
// the reply's place is counted from the front.
void GameServer::Answer(Connection& connection, int32_t type, Message* request) {
    Player& player = *connection.player;
    const std::string_view name = MessageTable::Lookup(MessageType(type));
    const Answerer* answerer = Answerer::Find(type);
    const size_t waiting = player.outbox.size();  // notices from before
    // Empty when no hook is set or no character was chosen yet. An empty record from before the
    // request also keeps the hook from being called.
    const auto record = [&] {
        return afterRefusal && player.step >= Step::CharacterSelected ? player.State().Encode() : std::string();
    };
    const std::string before = record();
    // What the player was told meanwhile holds, and follows.
    const auto refuse = [&](eServerErrorCode code) {
        if (!before.empty()) afterRefusal(name, before, record());
        Refuse(player, name, code);
        // Refuse puts the error last; this brings it to the front of this request's messages. With
        // one older notice a and two new ones, [a, n1, n2, error] becomes [a, error, n1, n2].
        std::rotate(player.outbox.begin() + ptrdiff_t(waiting), player.outbox.end() - 1, player.outbox.end());
    };
    try {
        // Faults go by the reply's name, so one set to fail res_x strikes req_x. It is thrown
        // before the function runs, and the state stays untouched.
        if (name.starts_with("req_") && faults.TakeFail("res_" + std::string(name.substr(4))))
            throw Refused{eServerErrorCode::GameServerError};
        Require(request, eServerErrorCode::LoginError_InvalidParameter);
        if (!answerer) {
            Log::Warning("Practice", "nothing answers {} ({})", name, type);
            throw Refused{eServerErrorCode::GameServerError};
        }
        // Steps are ordered, so a later one satisfies an earlier need. The code tells the client
        // which is lacking: the sign-in or the choice of a character.
        if (player.step < answerer->needs)
            throw Refused{player.step < Step::SignedIn ? eServerErrorCode::NotGameServerLogin
                                                       : eServerErrorCode::EnterWorldERROR_NotCharacterSelect};
        Answerer::Answer answer = answerer->Run(player, *request);
        // The reply goes before the notices its own function queued, but after the older ones:
        // with 2 waiting and 3 new, it takes index 2.
        if (answer.type)
            player.outbox.insert(player.outbox.begin() + ptrdiff_t(waiting), {answer.type, std::move(answer.message)});
    } catch (const Refused& refusal) {
        refuse(refusal.code);
    } catch (const std::exception& error) {
        Log::Error("Practice", "the answer to {} failed: {}", name, error.what());
        refuse(eServerErrorCode::GameServerError);
    }
    // The flag is cleared as it is read, so one request causes one move. Move doesn't flush: this
    // reply stays in the outbox until Arrive sends it on the new connection.
    if (std::exchange(player.isToMove, false)) return Move(connection);
    Deliver(connection);
}

void GameServer::Refuse(Player& player, std::string_view request, eServerErrorCode code) {
    Log::Warning("Practice", "{} was refused: {} ({})", request, protocol::NameOf(code), int32_t(code));
    auto error = protocol::New<ResError>();
    error->Code = code;
    error->PacketName = request;
    player.outbox.push_back({ResError::messageType, error});
}

// The client leaves this connection and opens another, on which it shows the token. What it is still to be told waits.
void GameServer::Move(Connection& connection) {
    FunRedirectMessage redirect;
    redirect.host = "127.0.0.1";
    auto& port = protocol::Add(redirect.ports);
    port.port = Port();
    port.protocol = FunRedirectMessage::Protocol::PROTO_TCP;
    port.encoding = FunRedirectMessage::Encoding::ENCODING_PROTOBUF;
    redirect.flavor = "vosk_contents";
    // The mover needs to exist before the session ends, as IsMoving keeps the client's echo from
    // closing the old link. The token is good for 5 seconds.
    movers.push_back({NewToken(), connection.player, Clock::RealTicks() + kToLeave});
    redirect.token = movers.back().token;
    Send(connection, int32_t(MessageType::_sc_redirect), redirect);
    EndSession(connection, SessionCloseMessage::Reason::kClosedForRedirection);
}

// An unknown, used or expired token leaves the connection with the fresh player it got in Accept.
// A good one works once. The player is swapped before the answer is sent, because Send stamps the
// envelope with the session of the current player.
void GameServer::Arrive(Connection& connection, const std::string& token) {
    const auto mover = std::ranges::find(movers, token, &Mover::token);
    FunRedirectConnectMessage answer;
    answer.result = FunRedirectConnectMessage::Result::INVALID_TOKEN;
    if (mover != movers.end()) {
        answer.result = FunRedirectConnectMessage::Result::OK;
        connection.player = mover->player;
        movers.erase(mover);
    }
    Send(connection, int32_t(MessageType::_cs_redirect_connect), answer);
    Flush(connection);
}

bool GameServer::IsMoving(const Player& player) const {
    return std::ranges::any_of(movers, [&](const Mover& mover) { return mover.player.get() == &player; });
}

// Only announces the end and starts the countdown. Callers make sure that closesAt isn't set yet,
// since a second call would announce it again and extend the time.
void GameServer::EndSession(Connection& connection, SessionCloseMessage::Reason reason) {
    FunMessageExtension closing;
    closing.session_close.Ensure().reason = reason;
    Send(connection, int32_t(MessageType::extension), closing);
    connection.closesAt = Clock::RealTicks() + kToLeave;
}

void GameServer::Flush(Connection& connection) {
    // The outbox is emptied before the first message is sent, so the loop runs over a list nobody
    // else can change.
    for (const Player::Outgoing& message : std::exchange(connection.player->outbox, {}))
        Send(connection, message.type, *message.message);
}

// On a connection that ends nothing is told any more: it waits for the next one.
void GameServer::Deliver(Connection& connection) {
    if (connection.closesAt) return;
    Flush(connection);
    // What was queued goes out ahead of the close. isToGo stays set; the check of closesAt above
    // prevents a second close.
    if (connection.player->isToGo) EndSession(connection, SessionCloseMessage::Reason::kClosedForServerDid);
}

void GameServer::Send(Connection& connection, int32_t type, const Message& message) {
    const auto envelope = VoskapiMessage::CreateFunMessage(message, MessageType(type));
    if (!envelope) return;
    envelope->msgtype2 = type;
    envelope->sid = connection.player->session;
    Transmit(connection, envelope);
}

// Cases that break have sent something and release the envelopes waiting to be overtaken; those
// that return have not. Fail sends as usual here, since it takes effect in Answer.
void GameServer::Transmit(Connection& connection, const Envelope& envelope) {
    const int64_t now = Clock::RealTicks();
    switch (faults.Take(MessageTable::Lookup(MessageType(int32_t(envelope->msgtype2))))) {
        case Fault::None:
        case Fault::Fail:
            connection.core->Send(envelope, false);
            break;
        case Fault::Delay:
            late.push_back({&connection, envelope, now + int64_t(Faults::kDelaySeconds * kSecond)});
            return;
        case Fault::Reorder:
            // If B follows A, A becomes due as soon as B is sent, and SendLate sends it after B.
            // If nothing follows, A goes alone after a second.
            late.push_back({&connection, envelope, now + kSecond, true});
            return;
        case Fault::Drop:
            return;
        case Fault::Double:
            connection.core->Send(envelope, false);
            connection.core->Send(envelope, false);
            break;
        case Fault::Damage:
            connection.core->Send(Damaged(envelope), false);
            break;
        case Fault::Cut:
            connection.core->Close();
            return;
    }
    for (Late& waiting : late)
        if (waiting.connection == &connection && waiting.isOvertaken) waiting.due = now;
}

void GameServer::SendLate() {
    std::erase_if(late, [now = Clock::RealTicks()](const Late& waiting) {
        if (waiting.due > now) return false;
        // Straight to the core and not through Transmit, so a held envelope doesn't meet a second
        // fault.
        waiting.connection->core->Send(waiting.envelope, false);
        return true;
    });
}

void GameServer::CutConnections() {
    // Only closes the links. The entries stay in the list until the next Update finds them
    // disconnected, so references to them hold until then.
    for (Connection& connection : connections) connection.core->Close();
}

// The given player must be signed in, as without an account it would match everyone who has none.
// Delivering at once sends the notice and the close without waiting for the next round.
void GameServer::KickOthers(const Player& player, projectvosk_enum::eKickType why) {
    for (Connection& connection : connections) {
        Player& other = *connection.player;
        if (&other == &player || other.account != player.account || connection.closesAt) continue;
        other.Kick(why);
        Deliver(connection);
    }
}

std::vector<Player*> GameServer::Players(Step from) const {
    std::vector<Player*> players;
    for (const Connection& connection : connections) {
        Player* player = connection.player.get();
        if (connection.closesAt || player->step < from) continue;
        // The character's pointer is only compared, not followed, because the character may have
        // been deleted from the account.
        const auto isPlayed = [=](const auto& character) { return character.get() == player->character; };
        if (player->step < Step::CharacterSelected || std::ranges::any_of(player->account->characters, isPlayed))
            players.push_back(player);  // its character wasn't deleted
    }
    return players;
}

// Asks each player for its character, so the step has to be Step::CharacterSelected or later.
Player* GameServer::FindPlayer(uint64_t cuid, Step from) const {
    for (Player* player : Players(from))
        if (player->character->Cuid() == cuid) return player;
    return nullptr;
}

// Unlike Players, this counts closing connections too.
int GameServer::PlayerCount(int32_t serverId) const {
    return int(std::ranges::count_if(connections, [=](const Connection& connection) {
        return connection.player->account && connection.player->serverId == serverId;
    }));
}
