#pragma once
#include "client/requests/Reply.h"

namespace Vud {
enum class MessageType : int32_t;
}

// Sends every request to the game server. The named senders stand in the headers beside this one, one a topic:
//
//     MClient::OnReqEquipment(gsn, slotType, slotIndex, {this, [this](const Reply<ResEquip>& reply) { ... }});
//     auto reply = co_await MClient::OnReqEquipment(gsn, slotType, slotIndex);
namespace MClient {

// Most requests wait in a queue, from which the next one leaves when the last was answered or took too long.
struct Manner {
    bool inQueue = true;
    bool showIndicator = false;  // the wait indicator, from when the request leaves until it is answered
    bool blockInput = false;     // the same from the call on, and for up to a minute
    // It changes what the player owns. Without an answer nobody knows whether it did, so a new connection tells.
    bool changesOwned = false;
};

constexpr Manner kAtOnce{.inQueue = false}, kOwning{.changesOwned = true};

constexpr double kPatience = 3;  // seconds after which the queue goes on without an answer
constexpr double kGrace = 30;    // seconds after which an answer isn't expected any more

namespace detail {

struct Request {
    Vud::MessageType type;
    int32_t answerType;  // 0: the protocol has none, so only an error may come
    protocol::Shared<protocol::Message> message;
    Manner manner;
    platform::Callback<void()> beforeAnswer;
    platform::Callback<void(const protocol::Shared<protocol::Message>& answer,
                            const protocol::Shared<projectvosk_messages::ResError>& error)>
        finish;
    // Whether an answer names what this request is about; none where answers don't tell.
    bool (*isAbout)(const protocol::Message& request, const protocol::Message& answer) = nullptr;
    uint64_t serial = 0;
    double sentAt = 0;
};
void Send(Request request);
// The request that this message answers, or that failed; none when nobody asked. To be asked about every message.
std::optional<Request> TakeAnswered(int32_t answerType, const protocol::Message* answer);
std::optional<Request> TakeFailed(std::string_view requestName);
protocol::Shared<projectvosk_messages::ResError> LocalError(const Request& request);  // something failed on this side
void LoseAnswer(const Request& request);                                              // it never came, or can't be read

template <class Message>
struct AnswerOf {
    using Type = protocol::Message;
    static constexpr int32_t id = 0;
};
template <class Message>
requires requires { typename Message::Answer; }
struct AnswerOf<Message> {
    using Type = typename Message::Answer;
    static constexpr int32_t id = Type::messageType;
};

}  // namespace detail

template <class Message>
using AnswerTo = typename detail::AnswerOf<Message>::Type;

namespace detail {
template <class Message, class Answer = AnswerTo<Message>>
bool NamesTheSame(const protocol::Message& request, const protocol::Message& answer) {
    return static_cast<const Message&>(request).Tid == static_cast<const Answer&>(answer).Tid;
}
template <class Message>
constexpr auto IsAbout() -> decltype(Request::isAbout) {
    if constexpr (requires(Message request, AnswerTo<Message> answer) { request.Tid == answer.Tid; })
        return NamesTheSame<Message>;
    return nullptr;
}
}  // namespace detail

// `beforeAnswer` runs right before the handler of this very request's answer: for what the handler has to know of it.
template <class Message>
Sent<AnswerTo<Message>> OnSendMessage(protocol::Shared<Message> reqData, OnReply<AnswerTo<Message>> CallBack = {},
                                      Manner manner = {}, platform::Callback<void()> beforeAnswer = {}) {
    using Answer = AnswerTo<Message>;
    platform::Answer<Reply<Answer>> reply;
    detail::Send({.type = Vud::MessageType(Message::messageType),
                  .answerType = detail::AnswerOf<Message>::id,
                  .message = std::move(reqData),
                  .manner = manner,
                  .beforeAnswer = std::move(beforeAnswer),
                  .finish =
                      [reply, CallBack = std::move(CallBack)](const auto& answer, const auto& error) {
                          const auto came = Reply<Answer>::Of(answer, error);
                          reply.Give(came);
                          CallBack(came);
                      },
                  .isAbout = detail::IsAbout<Message>()});
    return Sent<Answer>(reply);
}

// What a sender answers that sends nothing: a reply without answer or error, at once.
template <class Answer>
Sent<Answer> Refuse(const OnReply<Answer>& callBack) {
    platform::Answer<Reply<Answer>> reply;
    reply.Give({});
    callBack({});
    return Sent<Answer>(reply);
}

// Drops every request that waits or is out. Each gets its reply, an error, in the next frame.
void ReStart();

}  // namespace MClient
