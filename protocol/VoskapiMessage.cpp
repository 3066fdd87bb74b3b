#include "protocol/VoskapiMessage.h"

#include <algorithm>

#include "platform/base/Log.h"
#include "protocol/MessageTable.h"
#include "protocol/Registry.h"
#include "protocol/envelope.h"
#include "protocol/wire/Encoder.h"
#include "protocol/wire/Reader.h"

using namespace protocol;

namespace QvNet {
namespace {

Shared<Message> ReadPayload(const qv::fun_message::FunMessage& envelope, int32_t id, const Class* type) {
    Shared<Message> message;
    const UnknownFieldStore* store = envelope.GetUnknownFields();
    if (!store || !type) return message;
    // All parts are read as one, so that they share the limit of records.
    std::string_view content;
    std::string joined;
    const char* at = store->Bytes().data();
    const char* end = at + store->Bytes().size();
    while (at < end) {
        auto tag = Reader::LongTag(at, end);
        at = Reader::Skip(tag.end, end, uint32_t(tag.value));
        if (int32_t(tag.value >> 3) != id) continue;
        if ((tag.value & 7) != 2) Reader::Damaged("a payload is no message");
        const char* begin = Reader::LongVarint(tag.end, at).end;
        if (content.data()) {
            if (joined.empty()) joined = content;
            joined.append(begin, at);
            content = joined;
        } else {
            content = {begin, size_t(at - begin)};
        }
    }
    if (content.data()) {
        message = Shared<Message>(type->make());
        message->Decode(content);
    }
    return message;
}

}  // namespace

Shared<VoskapiMessage::FunMessage> VoskapiMessage::CreateFunMessage(const Message& msg, MessageType msg_type) {
    static thread_local Encoder encoder;
    try {
        auto envelope = New<FunMessage>();
        envelope->GetUnknownFields(true)->Append(encoder.EncodeField(int32_t(msg_type), msg));
        return envelope;
    } catch (const WireError& error) {
        ReportFailure(msg_type, error.what());
        return nullptr;
    }
}

Shared<VoskapiMessage::FunMessage> VoskapiMessage::CreateFunMessage(int32_t enumerationValue, MessageType msg_type) {
    std::string field;
    AppendVarint(field, uint64_t(msg_type) << 3);
    AppendVarint(field, uint64_t(int64_t(enumerationValue)));
    auto envelope = New<FunMessage>();
    envelope->GetUnknownFields(true)->Append(field);
    return envelope;
}

Shared<Message> VoskapiMessage::GetMessage(const FunMessage& msg, MessageType msg_type) {
    try {
        return ReadPayload(msg, int32_t(msg_type), Vud::MessageTable::GetType(msg_type));
    } catch (const WireError& error) {
        ReportFailure(msg_type, error.what());
        return nullptr;
    }
}

Shared<VoskapiMessage::FunMessage> VoskapiMessage::Deserialize(std::string_view bytes) {
    auto envelope = New<FunMessage>();
    envelope->Decode(bytes);
    return envelope;
}

void VoskapiMessage::DebugString(const FunMessage& msg, std::string& log) {
    for (const MessageEntry& entry : messageEntries) {
        auto message = ReadPayload(msg, entry.id, entry.payload);
        if (!message) continue;
        std::string text = message->Dump();
        text.erase(0, text.find('{'));
        std::erase_if(text, [](char c) { return c == '{' || c == '}'; });  // records are shown among the fields
        log += " {" + text + "}";
    }
}

void VoskapiMessage::ReportFailure(MessageType msg_type, const char* reason) {
    const Class* type = Vud::MessageTable::GetType(msg_type);
    platform::Log::Warning("Protocol", "{} ({}): {}", type ? type->name : "unknown message", msg_type, reason);
    ParsingErrorCallback.Raise(type);
}

}  // namespace QvNet
