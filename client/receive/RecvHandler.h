#pragma once
#include <string_view>

#include "client/requests/Reply.h"

namespace qv::fun_message {
struct FunMessage;
}
namespace Vud {
enum class MessageType : int32_t;
}
namespace projectvosk_enum {
enum class eServerErrorCode : int32_t;
}

// Hands every received message to its handler, then an answer to the callback of the request that asked for it.
//
// Handlers stand with their feature and register themselves:
//
//     static RecvHandler::On<ResRecvMail> recvMail{[](ResRecvMail& answer) { ... }};
//
// An error that comes in place of the answer is shown to the player and ends there; a handler that takes a Reply gets
// it instead, unshown. `On<ResEquip> equip;` shows errors and does nothing else. A handler that fails is logged and
// stops neither the callback nor the next message.
namespace RecvHandler {

using Message = protocol::Shared<protocol::Message>;
using ResError = projectvosk_messages::ResError;

// What the session hands over: a message's name and its envelope.
void OnHandlerMessage(std::string_view name, const protocol::Shared<qv::fun_message::FunMessage>& envelope);
void OnMessage(Vud::MessageType type, const Message& message);

void ShowErrorMesseage(const ResError& error);
void ShowErrorMessageStatic(projectvosk_enum::eServerErrorCode code);

namespace detail {
class Handler {
public:
    virtual void Run(const Message& message, const protocol::Shared<ResError>& error) const = 0;

protected:
    explicit Handler(int32_t messageType);
    ~Handler() = default;
};
using Expecting = platform::Callback<void(const Message&, const protocol::Shared<ResError>&)>;
void Expect(int32_t answerType, Expecting callBack);
}  // namespace detail

template <class T>
class On final : detail::Handler {
public:
    On() : On([](T&) {}) {}
    explicit On(void (*handle)(T&)) : Handler(T::messageType), handle(handle) {}
    explicit On(void (*handle)(const Reply<T>&)) : Handler(T::messageType), handleReply(handle) {}

private:
    void Run(const Message& message, const protocol::Shared<ResError>& error) const override {
        if (handleReply)
            handleReply(Reply<T>::Of(message, error));
        else if (error)
            ShowErrorMesseage(*error);
        else
            handle(static_cast<T&>(*message));
    }
    void (*handle)(T&) = nullptr;
    void (*handleReply)(const Reply<T>&) = nullptr;
};

// For an answer that the server sends without a request: runs once, with the next one that no request waits for. One
// callback an answer; a later one replaces it.
template <class Answer>
void AddHandlerCallBack(OnReply<Answer> callBack) {
    detail::Expect(Answer::messageType, [callBack = std::move(callBack)](const Message& message, const auto& error) {
        callBack(Reply<Answer>::Of(message, error));
    });
}

}  // namespace RecvHandler
