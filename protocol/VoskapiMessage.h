#pragma once
#include "platform/base/Listeners.h"
#include "protocol/Message.h"

namespace qv::fun_message {
struct FunMessage;
}
namespace Vud {
enum class MessageType : int32_t;
}

namespace QvNet {

// Puts a message into an envelope and takes it out again. The envelope carries it as the field whose number is the
// message's type id.
class VoskapiMessage {
public:
    using FunMessage = qv::fun_message::FunMessage;
    using MessageType = Vud::MessageType;

    // None when the message can't be written. The type id of the envelope itself is set when it is sent.
    static protocol::Shared<FunMessage> CreateFunMessage(const protocol::Message& msg, MessageType msg_type);
    static protocol::Shared<FunMessage> CreateFunMessage(int32_t enumerationValue, MessageType msg_type);

    // None when the envelope holds no such message, or a damaged one.
    static protocol::Shared<protocol::Message> GetMessage(const FunMessage& msg, MessageType msg_type);
    template <class T>
    static protocol::Shared<T> GetMessage(const FunMessage& msg, MessageType msg_type) {
        protocol::Shared<protocol::Message> message = GetMessage(msg, msg_type);
        if (!message) return nullptr;
        if (&message->GetClass() == &T::descriptor) return protocol::Shared<T>(static_cast<T*>(message.Get()));
        ReportFailure(msg_type, "another message was expected");
        return nullptr;
    }

    // Throws WireError.
    static protocol::Shared<FunMessage> Deserialize(std::string_view bytes);

    // Appends " {field: value, ...}" for each message in the envelope. Secrets are left out.
    static void DebugString(const FunMessage& msg, std::string& log);

    // Told which class of message could not be written or read; none for an unknown type id.
    static inline platform::Listeners<const protocol::Class*> ParsingErrorCallback;

    // A message with the name of its type.
    VoskapiMessage(std::string msg_type, protocol::Shared<protocol::Message> message)
        : msg_type(std::move(msg_type)), message(std::move(message)) {}
    std::string GetBytes() const { return message ? message->Encode() : std::string(); }

    std::string msg_type;
    protocol::Shared<protocol::Message> message;

private:
    static void ReportFailure(MessageType msg_type, const char* reason);
};

}  // namespace QvNet
