/*
 * Keeps each request from the call that sends it until it is answered, refused or given up. Send
 * puts it in the waiting queue or transmits it at once, and the frame hook tells failures, drops
 * what is too old and lets the next queued one go. For an incoming message, TakeAnswered or
 * TakeFailed picks the request it belongs to and removes it. All of them share the one requests
 * object, whose lists hand a request on by moving it, so it stands in one list at a time.
 */
#include "client/requests/MClient.h"

#include <algorithm>
#include <deque>
#include <functional>

#include "client/model/Login.h"
#include "client/receive/RecvHandler.h"
#include "client/receive/Traffic.h"
#include "client/requests/AnswerTimes.h"
#include "client/requests/Ports.h"
#include "core/Toast.h"
#include "gamedata/lookups/Locale.h"
#include "gamedata/lookups/Said.h"
#include "platform/base/Log.h"
#include "platform/scene/FrameLoop.h"
#include "platform/time/Clock.h"
#include "protocol/MessageTable.h"
#include "protocol/VoskapiMessage.h"
#include "protocol/enum_error.h"
#include "startup/core/GameCoreManager.h"
#include "startup/core/Ports.h"
#include "startup/reconnect/Ports.h"

using MClient::detail::Request;
using platform::Clock;
using platform::Log;
using projectvosk_messages::ResError;
using protocol::Shared;

namespace {

struct Failed {
    Request request;
    bool wasSent;  // so the server may have done it
};
struct {
    std::deque<Request> waiting;  // for their turn
    std::vector<Request> sent;    // and not answered, oldest first
    std::vector<Failed> failed;   // on this side; told in the next frame
    uint64_t lastSerial = 0;
    // Holds a serial, and 0 means none: Send counts up before it assigns, so the first serial is
    // 1.
    uint64_t awaited = 0;  // the queued request that is out
    MClient::AnswerTimes times;
    bool isInDoubt = false;  // what the player owns by now
    int goingOn = 0;         // routines that do so by themselves
} requests;

std::string_view NameOf(const Request& request) { return Vud::MessageTable::Lookup(request.type); }

// The wait indicator counts by the answers' names.
void ShowWaiting(bool on, const Request& request) {
    ports::EnableIndicatorByServer(on, Vud::MessageTable::Lookup(Vud::MessageType(request.answerType)), 0.5);
}

// A request that can't leave goes to the failed list instead of calling back from here, so its
// callback doesn't run inside the caller's own send.
void Transmit(Request request) {
    request.sentAt = Clock::Time();
    const auto envelope = QvNet::VoskapiMessage::CreateFunMessage(*request.message, request.type);
    if (!envelope || !ports::SendToServer(request.type, envelope)) {
        requests.failed.push_back({std::move(request), false});
        return;
    }
    Traffic::listeners.Tell("MClient", Traffic::Way::Out, request.type, *request.message);
    if (request.manner.showIndicator) ShowWaiting(true, request);
    // Where only errors answer, one means the latest: those before it went well.
    if (!request.answerType)
        std::erase_if(requests.sent, [&](const Request& earlier) { return earlier.type == request.type; });
    // Appending keeps the list ordered by sending time.
    requests.sent.push_back(std::move(request));
}

void TellFailed() {
    // The list is emptied before the loop, so a callback may send again: a new failure lands in
    // the fresh list and is told in the next frame.
    for (auto& [request, wasSent] : std::exchange(requests.failed, {})) {
        if (request.manner.showIndicator || request.manner.blockInput) ShowWaiting(false, request);
        const Shared<ResError> error = MClient::detail::LocalError(request);
        // The player gets a toast only for a change to what they own, only in a loaded stage, and
        // not while a GoesOn object lives.
        if (request.manner.changesOwned && !requests.goingOn && ports::IsInGameActive()) {
            if (wasSent)
                ports::ShowErrorToast(GameCoreGroupLowData::GetLocaleByTid(said::ConnectionLost));
            else
                RecvHandler::ShowErrorMesseage(*error);
        }
        // One throwing callback must not keep the others from their replies.
        try {
            request.finish(nullptr, error);
        } catch (const std::exception& error) {
            Log::Error("MClient", "the callback of {} failed: {}", NameOf(request), error.what());
        }
    }
}

// The stable partition keeps the remaining requests oldest first. A given-up request without an
// answer type just vanishes, as silence is its normal outcome.
template <class Condition>
void GiveUpIf(Condition condition) {
    const auto given = std::stable_partition(requests.sent.begin(), requests.sent.end(), std::not_fn(condition));
    for (auto request = given; request != requests.sent.end(); ++request)
        if (request->answerType) {
            // Must come before the move, which empties the request.
            MClient::detail::LoseAnswer(*request);
            requests.failed.push_back({std::move(*request), true});
        }
    requests.sent.erase(given, requests.sent.end());
}

// The next one leaves a frame after the last was answered, or given up.
void AdvanceQueue() {
    if (requests.awaited) {
        // Not found means answered, given up, or never sent because Transmit failed; each frees
        // the turn.
        const auto out = std::ranges::find(requests.sent, requests.awaited, &Request::serial);
        if (out != requests.sent.end()) {
            if (Clock::Time() - out->sentAt < MClient::kPatience) return;
            Log::Warning("MClient", ">>>>>>>>> Not Packet Return {}", NameOf(*out));
        }
        // Only the turn is given up. The request stays in the sent list until kGrace, so an answer
        // after 5 seconds still finds it.
        requests.awaited = 0;
    } else if (!requests.waiting.empty()) {
        Request next = std::move(requests.waiting.front());
        requests.waiting.pop_front();
        // Noted before the move. If Transmit fails, the serial isn't among the sent ones and the
        // next frame frees the turn.
        requests.awaited = next.serial;
        Transmit(std::move(next));
    }
}

// Failures are told first, so one that arises further down in this frame waits for the next.
void OnFrame() {
    TellFailed();
    GiveUpIf([](const Request& request) { return Clock::Time() - request.sentAt >= MClient::kGrace; });
    AdvanceQueue();
    if (requests.isInDoubt && ports::IsInGameActive()) {  // once the next stage is there
        // Cleared before the start, so one doubt causes one reconnection.
        requests.isInDoubt = false;
        GameCoreManager::instance()->ReConnectingStart(false, 0);
    }
}
platform::FrameHook frame{platform::Phase::Frame, "MClient", OnFrame};
LoginHook known{LoginHook::Before, [](auto&) { requests.isInDoubt = false; }};  // it tells everything

// Removes and returns the best match, or none. Requests that the queue has passed over count only
// when nothing else matches: with two queued ones of a kind sent at 0 and 4 seconds, an answer at
// 5 goes to the second, as the first is past its 3 seconds.
template <class Matches>
std::optional<Request> Take(Matches matches) {
    const double now = Clock::Time();
    requests.times.Heard(now);
    // Runs parallel to sentAt, so the index that Choose returns leads back to a place in the sent
    // list.
    std::vector<size_t> places;
    std::vector<double> sentAt;
    const auto collect = [&](bool isGivenUp) {  // by the queue, which has sent the next one since
        for (size_t i = 0; i < requests.sent.size(); ++i) {
            const Request& request = requests.sent[i];
            const bool wasPassed = request.manner.inQueue && now - request.sentAt >= MClient::kPatience;
            if (wasPassed != isGivenUp || !matches(request)) continue;
            places.push_back(i);
            sentAt.push_back(request.sentAt);
        }
    };
    collect(false);
    if (places.empty()) collect(true);
    if (places.empty()) return std::nullopt;
    const auto found = requests.sent.begin() +
                       ptrdiff_t(places[requests.times.Choose(requests.sent[places[0]].answerType, sentAt, now)]);
    // Moved out before the erase, which destroys or overwrites that element.
    std::optional<Request> taken(std::move(*found));
    requests.sent.erase(found);
    return taken;
}

}  // namespace

void MClient::detail::Send(Request request) {
    request.serial = ++requests.lastSerial;
    if (request.manner.blockInput) ports::ShowIndicator(true);
    if (request.manner.inQueue)
        requests.waiting.push_back(std::move(request));
    else
        Transmit(std::move(request));
}

std::optional<Request> MClient::detail::TakeAnswered(int32_t answerType, const protocol::Message* answer) {
    // Without a message to look into, or without isAbout, the type alone decides.
    return Take([=](const Request& request) {
        return request.answerType == answerType &&
               (!answer || !request.isAbout || request.isAbout(*request.message, *answer));
    });
}

std::optional<Request> MClient::detail::TakeFailed(std::string_view requestName) {
    // Goes by the request's name, so it also finds requests that have no answer type.
    return Take([=](const Request& request) { return NameOf(request) == requestName; });
}

Shared<ResError> MClient::detail::LocalError(const Request& request) {
    auto error = protocol::New<ResError>();
    error->Code = projectvosk_enum::eServerErrorCode::GameServerError;
    error->PacketName = NameOf(request);
    return error;
}

void MClient::detail::LoseAnswer(const Request& request) { requests.isInDoubt |= request.manner.changesOwned; }

// A count rather than a flag, so routines may overlap.
MClient::detail::GoesOn::GoesOn() { ++requests.goingOn; }
MClient::detail::GoesOn::~GoesOn() { --requests.goingOn; }

// Returns true if it had to wait. A missing answer raises the doubt first, which makes OnFrame
// start a reconnection; the wait then ends once that is over and a stage is loaded.
platform::Task<bool> MClient::detail::Settle(bool isAnswerMissing) {
    requests.isInDoubt |= isAnswerMissing;
    const auto isSettled = [] {
        return !requests.isInDoubt && !GameCoreManager::instance()->IsReconnecting() && ports::IsInGameActive();
    };
    const bool wasSettled = isSettled();
    co_await platform::Until(isSettled);
    co_return !wasSettled;
}

void MClient::ReStart() {
    // Comes before the reset of isInDoubt, since giving up owning requests raises the doubt again.
    GiveUpIf([](const Request&) { return true; });
    requests.isInDoubt = false;  // the next sign-in brings everything
    // These never left, so they fail as unsent, behind those that were out.
    for (Request& request : std::exchange(requests.waiting, {})) requests.failed.push_back({std::move(request), false});
    requests.awaited = 0;
    requests.times = {};
}

static platform::Bind restart{ports::RestartRequests, MClient::ReStart};
