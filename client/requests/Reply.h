#pragma once
#include "platform/base/Bound.h"
#include "platform/scene/Answer.h"
#include "protocol/message_character.h"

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
    // An empty reply when it takes too long: for those who have more to do. What comes later is taken over all the
    // same.
    platform::Task<Reply<Answer>> Soon() const { return WaitAWhile(reply); }

private:
    static platform::Task<Reply<Answer>> Wait(platform::Answer<Reply<Answer>> reply) {
        co_return *co_await reply.Wait(platform::Until::kForever);
    }
    static platform::Task<Reply<Answer>> WaitAWhile(platform::Answer<Reply<Answer>> reply) {
        constexpr double kSeconds = 10;
        co_return (co_await reply.Wait(kSeconds)).value_or(Reply<Answer>());
    }
    platform::Answer<Reply<Answer>> reply;
};
