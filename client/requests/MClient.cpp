#include "client/requests/MClient.h"

#include <algorithm>
#include <deque>
#include <functional>

#include "client/requests/Ports.h"
#include "platform/base/Log.h"
#include "platform/scene/FrameLoop.h"
#include "platform/time/Clock.h"
#include "protocol/MessageTable.h"
#include "protocol/VoskapiMessage.h"
#include "protocol/enum_error.h"
#include "startup/core/Ports.h"
#include "startup/reconnect/Ports.h"

using MClient::detail::Request;
using platform::Clock;
using platform::Log;
using projectvosk_messages::ResError;
using protocol::Shared;

namespace {

struct {
    std::deque<Request> waiting;  // for their turn
    std::vector<Request> sent;    // and not answered, oldest first
    std::vector<Request> failed;  // on this side; told in the next frame
    uint64_t lastSerial = 0;
    uint64_t awaited = 0;  // the queued request that is out
} requests;

std::string_view NameOf(const Request& request) { return Vud::MessageTable::Lookup(request.type); }

// The wait indicator counts by the answers' names.
void ShowWaiting(bool on, const Request& request) {
    ports::EnableIndicatorByServer(on, Vud::MessageTable::Lookup(Vud::MessageType(request.answerType)), 0.5);
}

void Transmit(Request request) {
    request.sentAt = Clock::Time();
    const auto envelope = QvNet::VoskapiMessage::CreateFunMessage(*request.message, request.type);
    if (!envelope || !ports::SendToServer(request.type, envelope)) {
        requests.failed.push_back(std::move(request));
        return;
    }
    if (request.manner.showIndicator) ShowWaiting(true, request);
    requests.sent.push_back(std::move(request));
}

void TellFailed() {
    for (Request& request : std::exchange(requests.failed, {})) {
        if (request.manner.showIndicator || request.manner.blockInput) ShowWaiting(false, request);
        try {
            request.finish(nullptr, MClient::detail::LocalError(request));
        } catch (const std::exception& error) {
            Log::Error("MClient", "the callback of {} failed: {}", NameOf(request), error.what());
        }
    }
}

template <class Condition>
void GiveUpIf(Condition condition) {
    const auto given = std::stable_partition(requests.sent.begin(), requests.sent.end(), std::not_fn(condition));
    for (auto request = given; request != requests.sent.end(); ++request)
        if (request->answerType) requests.failed.push_back(std::move(*request));
    requests.sent.erase(given, requests.sent.end());
}

// The next one leaves a frame after the last was answered, or given up.
void AdvanceQueue() {
    if (requests.awaited) {
        const auto out = std::ranges::find(requests.sent, requests.awaited, &Request::serial);
        if (out != requests.sent.end()) {
            if (Clock::Time() - out->sentAt < MClient::kPatience) return;
            Log::Warning("MClient", ">>>>>>>>> Not Packet Return {}", NameOf(*out));
        }
        requests.awaited = 0;
    } else if (!requests.waiting.empty()) {
        Request next = std::move(requests.waiting.front());
        requests.waiting.pop_front();
        requests.awaited = next.serial;
        Transmit(std::move(next));
    }
}

void OnFrame() {
    TellFailed();
    GiveUpIf([](const Request& request) { return Clock::Time() - request.sentAt >= MClient::kGrace; });
    AdvanceQueue();
}
platform::FrameHook frame{platform::Phase::Frame, "MClient", OnFrame};

// Answers don't say which request they belong to, so the oldest of the name gets them. If that one was overdue, the
// answer may really be the next one's, which then inherits its time: a lost answer shifts those that follow only for
// the grace time.
template <class Matches>
std::optional<Request> TakeOldest(Matches matches) {
    const auto found = std::ranges::find_if(requests.sent, matches);
    if (found == requests.sent.end()) return std::nullopt;
    std::optional<Request> taken(std::move(*found));
    const auto next = std::find_if(requests.sent.erase(found), requests.sent.end(), matches);
    if (next != requests.sent.end() && Clock::Time() - taken->sentAt >= MClient::kPatience)
        next->sentAt = taken->sentAt;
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

std::optional<Request> MClient::detail::TakeAnswered(int32_t answerType) {
    return TakeOldest([=](const Request& request) { return request.answerType == answerType; });
}

std::optional<Request> MClient::detail::TakeFailed(std::string_view requestName) {
    return TakeOldest([=](const Request& request) { return NameOf(request) == requestName; });
}

Shared<ResError> MClient::detail::LocalError(const Request& request) {
    auto error = protocol::New<ResError>();
    error->Code = projectvosk_enum::eServerErrorCode::GameServerError;
    error->PacketName = NameOf(request);
    return error;
}

void MClient::ReStart() {
    GiveUpIf([](const Request&) { return true; });
    std::ranges::move(requests.waiting, std::back_inserter(requests.failed));
    requests.waiting.clear();
    requests.awaited = 0;
}

static platform::Bind restart{ports::RestartRequests, MClient::ReStart};
