/*
 * Brings a message from its envelope to those who wait for it. OnHandlerMessage unpacks it, and
 * OnMessage finds the request that it answers, then runs that request's beforeAnswer, the
 * registered handler and the callback, in this order. An error message is first traced back to the
 * answer it replaces, so a refusal takes the same way, with an error instead of content.
 */
#include "client/receive/RecvHandler.h"

#include <algorithm>
#include <unordered_map>

#include "client/receive/ServerErrors.h"
#include "client/receive/Traffic.h"
#include "client/requests/MClient.h"
#include "client/requests/Ports.h"
#include "platform/base/Log.h"
#include "protocol/Class.h"
#include "protocol/MessageTable.h"
#include "protocol/Registry.h"
#include "protocol/VoskapiMessage.h"
#include "protocol/enum_error.h"
#include "protocol/envelope.h"
#include "protocol/message_type.h"
#include "startup/core/GameCoreManager.h"

using platform::Log;
using projectvosk_enum::eServerErrorCode;
using protocol::Shared;
using Vud::MessageType;

namespace RecvHandler {

namespace {

// Handlers register while static objects of many files are built, in no fixed order. A static
// inside the function exists from the first call on, whichever file comes first.
std::unordered_map<int32_t, const detail::Handler*>& Handlers() {
    static std::unordered_map<int32_t, const detail::Handler*> handlers;
    return handlers;
}
std::unordered_map<int32_t, detail::Expecting> expected;

template <class Call>
void Guard(int32_t type, const char* what, Call call) {
    try {
        call();
    } catch (const std::exception& error) {
        Log::Error("RecvHandler", "{} of {} failed: {}", what, Vud::MessageTable::Lookup(MessageType(type)),
                   error.what());
    }
}

// "req_Equip" is answered by "res_Equip". 0 for a request without an answer of its own.
int32_t AnswerOf(std::string_view request) {
    if (!request.starts_with("req_")) return 0;
    const std::string answer = "res_" + std::string(request.substr(4));
    const auto found = std::ranges::find(protocol::messageEntries, answer, &protocol::MessageEntry::name);
    return found == protocol::messageEntries.end() ? 0 : found->id;
}

}  // namespace

detail::Handler::Handler(int32_t messageType) {
    // emplace keeps the first handler; a second one for the same message is logged and never runs.
    if (!Handlers().emplace(messageType, this).second)
        Log::Error("RecvHandler", "{} has two handlers", Vud::MessageTable::Lookup(MessageType(messageType)));
}

void detail::Expect(int32_t answerType, Expecting callBack) { expected[answerType] = std::move(callBack); }

void OnHandlerMessage(std::string_view name, const Shared<qv::fun_message::FunMessage>& envelope) {
    const auto type = MessageType(int32_t(envelope->msgtype2));
    if (!name.empty()) OnMessage(type, QvNet::VoskapiMessage::GetMessage(*envelope, type));
}

void OnMessage(MessageType type, const Message& message) {
    // Stands before the test below, so that the listeners also get what is then dropped.
    if (message) Traffic::listeners.Tell("RecvHandler", Traffic::Way::In, type, *message);
    if (GameCoreManager::isGameReconnectionUpdateType < eGameReconnectionUpdateType::GameServerConnection) return;

    int32_t answer = int32_t(type);
    Shared<ResError> error;
    std::optional<MClient::detail::Request> request;
    if (type == MessageType::res_Error) {
        if (!message) return;
        error = Shared<ResError>(static_cast<ResError*>(message.Get()));
        Log::Warning("RecvHandler", "{} was refused: {} ({})", error->PacketName,
                     protocol::NameOf(eServerErrorCode(error->Code)), int32_t(eServerErrorCode(error->Code)));
        // The error names the request, but handlers are kept under the answer's number, so
        // "req_Equip" has to become that of "res_Equip".
        answer = AnswerOf(error->PacketName);
        request = MClient::detail::TakeFailed(error->PacketName);
        Guard(answer, "the error", [&] { TreatServerError(*error); });
    } else {
        request = MClient::detail::TakeAnswered(answer, message.Get());
        if (!message && request) {  // it came damaged
            // Whoever asked still hears of it, with an error made here. Without a request nobody
            // waits, and the message is dropped below.
            error = MClient::detail::LocalError(*request);
            MClient::detail::LoseAnswer(*request);
        }
        if (!message && !error) return;
    }
    // Handler and callback get either content or an error, never both. The reference keeps the
    // temporary empty message alive to the end of the function.
    const Message& content = error ? Message() : message;

    const std::string_view name = Vud::MessageTable::Lookup(MessageType(answer));
    if (name.starts_with("res_")) ports::EnableIndicatorByServer(false, name, 0.5);
    if (request && request->beforeAnswer) request->beforeAnswer();
    // The handler goes first, so that the callback finds the state that it has stored.
    if (auto handler = Handlers().find(answer); handler != Handlers().end())
        Guard(answer, "the handler", [&] { handler->second->Run(content, error); });
    if (request)
        Guard(answer, "the callback", [&] { request->finish(content, error); });
    else if (auto callBack = expected.extract(answer))
        Guard(answer, "the callback", [&] { callBack.mapped()(content, error); });
}

}  // namespace RecvHandler
