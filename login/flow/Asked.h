#pragma once
#include "client/requests/Reply.h"
#include "login/connection/NetClientCore.h"
#include "startup/core/Ports.h"

namespace NetworkLogic {

constexpr double kPatience = 10;  // seconds for an answer

// None when the server says nothing. Then the connection is worth nothing either: whoever goes on needs a new one.
template <class Answer>
platform::Task<std::optional<Reply<Answer>>> Answered(Sent<Answer> sent) {
    auto reply = co_await sent.Within(kPatience);
    if (!reply) Networkapi::NetClientCore::instance()->Close();
    co_return reply;
}

// Waits, under the wait indicator, for what the player asked for on a screen of the lobby. The server's own refusals
// were shown by then; whoever gets no answer is told that the connection is lost, and signs in anew.
template <class Answer>
platform::Task<Reply<Answer>> Asked(Sent<Answer> sent) {
    ports::ShowIndicator(true);
    const auto reply = (co_await Answered(std::move(sent))).value_or(Reply<Answer>());
    ports::ShowIndicator(false);
    if (!reply) Networkapi::NetClientCore::instance()->CheckConnection();
    co_return reply;
}

}  // namespace NetworkLogic
