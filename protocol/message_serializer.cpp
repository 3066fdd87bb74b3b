#include "protocol/message_serializer.h"

#include "protocol/Registry.h"
#include "protocol/wire/Reader.h"

using namespace protocol;

static const KnownType* Find(int32_t key) {
    return key >= 0 && size_t(key) < knownTypes.size() ? &knownTypes[key] : nullptr;
}

static Shared<Message> MessageOf(const KnownType& type, const message_serializer::Value& value) {
    auto* message = std::get_if<Shared<Message>>(&value);
    if (!message || !*message) {
        if (std::holds_alternative<message_serializer::EnumerationValue>(value))
            throw WireError(std::string("a number is no ") + type.message->name);
        return nullptr;
    }
    if (&(*message)->GetClass() != type.message)
        throw WireError(std::string((*message)->GetClass().name) + " is no " + type.message->name);
    return *message;
}

static void CheckMember(const Enumeration& type, int32_t number) {
    if (!type.Contains(number)) throw WireError(std::string(type.name) + " has no member " + std::to_string(number));
}

void message_serializer::Serialize(int32_t key, const Value& value, std::string& out) {
    const KnownType* type = Find(key);
    if (!type) return;
    if (type->message) {
        Shared<Message> message = MessageOf(*type, value);
        if (!message) throw WireError(std::string("no ") + type->message->name + " to write");
        out += message->Encode();
        return;
    }
    auto* number = std::get_if<EnumerationValue>(&value);
    if (!number) throw WireError(std::string("no ") + type->enumeration->name + " to write");
    CheckMember(*type->enumeration, number->number);
    AppendVarint(out, 1 << 3);
    AppendVarint(out, uint64_t(int64_t(number->number)));
}

message_serializer::Value message_serializer::Deserialize(int32_t key, Value value, std::string_view bytes) {
    const KnownType* type = Find(key);
    if (!type) return {};
    if (type->message) {
        Shared<Message> message = MessageOf(*type, value);
        if (!message) message = Shared<Message>(type->message->make());
        message->Decode(bytes);
        return message;
    }
    int32_t number;
    Reader{bytes.data(), bytes.data() + bytes.size()}.Value(number);
    CheckMember(*type->enumeration, number);
    return EnumerationValue{type->enumeration, number};
}
