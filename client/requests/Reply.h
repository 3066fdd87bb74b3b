#pragma once
#include "platform/base/Bound.h"
#include "platform/scene/Answer.h"
#include "protocol/message_error.h"

// What came back for a request: the answer, or an error in its place. A failure on this side (no connection, a new
// sign-in, no answer in time) has the same form.
template <class Answer>
struct Reply {
    using Error = protocol::Shared<projectvosk_messages::ResError>;
    protocol::Shared<Answer> answer;
    Error error;

    static Reply Of(const protocol::Shared<protocol::Message>& answer, const Error& error) {
        return {protocol::Shared<Answer>(static_cast<Answer*>(answer.Get())), error};
    }

    explicit operator bool() const { return bool(answer); }
    Answer* operator->() const { return &*answer; }
    Answer& operator*() const { return *answer; }
};

// Runs exactly once, unless its owner is gone by then.
template <class Answer>
using OnReply = platform::Bound<void(const Reply<Answer>&)>;

namespace MClient::detail {
// For a routine that goes on by itself when something fails: as long as one lives, the player isn't told.
struct GoesOn {
    GoesOn();
    ~GoesOn();
    GoesOn(const GoesOn&) = delete;
};
// Returns when the player is in the world and all that he owns is known. Answers whether it took a new connection.
platform::Task<bool> Settle(bool isAnswerMissing);
}  // namespace MClient::detail

// What a sender answers. A routine may wait for the reply: `auto reply = co_await MClient::OnReqRecvMail(serials);`
// There always is one, at the latest when the request is given up.
template <class Answer>
class Sent {
public:
    explicit Sent(platform::Answer<Reply<Answer>> reply) : reply(std::move(reply)) {}
    platform::Task<Reply<Answer>> operator co_await() const
        requires(!std::is_same_v<Answer, protocol::Message>)  // those that are never answered
    {
        return Wait(reply);
    }
    // None when it takes longer. What the answer changes is taken over all the same when it comes.
    platform::Task<std::optional<Reply<Answer>>> Within(double seconds) const { return reply.Wait(seconds); }
    // For those who have more to do, of requests that change what the player owns. When the answer is lost, or takes
    // too long, the reply has neither answer nor error, and comes once a new connection has told what became of it.
    platform::Task<Reply<Answer>> Soon() const { return WaitAWhile(reply); }

private:
    static platform::Task<Reply<Answer>> Wait(platform::Answer<Reply<Answer>> reply) {
        co_return *co_await reply.Wait(platform::Until::kForever);
    }
    static platform::Task<Reply<Answer>> WaitAWhile(platform::Answer<Reply<Answer>> reply) {
        constexpr double kSeconds = 10;
        const MClient::detail::GoesOn untilItsEnd;
        std::optional<Reply<Answer>> came = co_await reply.Wait(kSeconds);
        if (came && *came) co_return std::move(*came);
        const bool isLost = co_await MClient::detail::Settle(!came);
        co_return isLost ? Reply<Answer>() : std::move(*came);
    }
    platform::Answer<Reply<Answer>> reply;
};
