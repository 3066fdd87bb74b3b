#include "protocol/generator/Schema.h"

#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/unknown_field_set.h>

#include <algorithm>
#include <cctype>

namespace generator {
namespace {

std::string Replace(std::string text, const std::string& from, const std::string& to) {
    for (size_t at = 0; (at = text.find(from, at)) != std::string::npos; at += to.size())
        text.replace(at, from.size(), to);
    return text;
}

const std::vector<std::string> namespaces = {
    "qv.fun_message",   "qv.fun_rpc_message",   "razevazurov_urediv",
    "projectvosk_enum", "projectvosk_messages", "projectvosk_rpc_messages",
};

// Sorts by namespace, then by name without regard to case; a nested type follows its outer type.
struct Place {
    size_t space;
    std::vector<std::string> path;
    bool operator<(const Place& other) const { return space != other.space ? space < other.space : path < other.path; }
};

class Order {
public:
    void Add(const FileDescriptor* file) {
        auto found = std::find(namespaces.begin(), namespaces.end(), file->package());
        if (found == namespaces.end()) return;
        Place place{size_t(found - namespaces.begin()), {}};
        for (int i = 0; i < file->enum_type_count(); ++i) Add(place, file->enum_type(i));
        for (int i = 0; i < file->message_type_count(); ++i) Add(place, file->message_type(i));
    }

    std::map<std::string, int> Keys() const {
        std::map<std::string, int> keys;
        for (const auto& [place, name] : types) keys.emplace(name, int(keys.size()));
        return keys;
    }

private:
    template <class D>
    Place Enter(Place outer, const D* type) {
        std::string name = type->name();
        for (char& c : name) c = char(std::tolower(c));
        outer.path.push_back(name);
        types.emplace(outer, type->full_name());
        return outer;
    }
    void Add(const Place& outer, const EnumDescriptor* type) { Enter(outer, type); }
    void Add(const Place& outer, const Descriptor* type) {
        Place place = Enter(outer, type);
        for (int i = 0; i < type->enum_type_count(); ++i) Add(place, type->enum_type(i));
        for (int i = 0; i < type->nested_type_count(); ++i) Add(place, type->nested_type(i));
    }

    std::map<Place, std::string> types;
};

constexpr int payloadOption = 50000;  // of message_type.proto
constexpr int secretOption = 50001;   // of options.proto

// The plugin doesn't link the schema's own options, so it sees them as unknown fields.
template <class Options>
const google::protobuf::UnknownField* FindOption(const Options& options, int number) {
    const auto& fields = options.unknown_fields();
    for (int i = 0; i < fields.field_count(); ++i)
        if (fields.field(i).number() == number) return &fields.field(i);
    return nullptr;
}

}  // namespace

std::map<std::string, int> TypeKeys(const Files& files) {
    Order order;
    for (auto* file : files) order.Add(file);
    return order.Keys();
}

std::string CppName(const std::string& fullName) { return "::" + Replace(fullName, ".", "::"); }
std::string CppNamespace(const FileDescriptor* file) { return Replace(file->package(), ".", "::"); }

std::string BaseName(const FileDescriptor* file) { return file->name().substr(0, file->name().rfind('.')); }

std::string MemberType(const FieldDescriptor* field) {
    std::string type, fallback;
    switch (field->type()) {
        case FieldDescriptor::TYPE_INT32:
            type = "int32_t";
            break;
        case FieldDescriptor::TYPE_UINT32:
            type = "uint32_t";
            break;
        case FieldDescriptor::TYPE_INT64:
            type = "int64_t";
            break;
        case FieldDescriptor::TYPE_UINT64:
            type = "uint64_t";
            break;
        case FieldDescriptor::TYPE_BOOL:
            type = "bool";
            break;
        case FieldDescriptor::TYPE_FLOAT:
            type = "float";
            break;
        case FieldDescriptor::TYPE_DOUBLE:
            type = "double";
            break;
        case FieldDescriptor::TYPE_STRING:
            return field->is_repeated() ? "std::vector<::protocol::Text>" : "::protocol::Text";
        case FieldDescriptor::TYPE_BYTES:
            return field->is_repeated() ? "std::vector<::protocol::Bytes>" : "::protocol::Bytes";
        case FieldDescriptor::TYPE_MESSAGE:
            type = "::protocol::Shared<" + CppName(field->message_type()->full_name()) + ">";
            return field->is_repeated() ? "std::vector<" + type + ">" : type;
        case FieldDescriptor::TYPE_ENUM:
            type = CppName(field->enum_type()->full_name());
            if (int first = field->enum_type()->value(0)->number()) fallback = ", " + std::to_string(first);
            break;
        default:
            return "";  // the plugin refuses the schema
    }
    if (field->is_repeated()) return "std::vector<" + type + ">";
    if (field->is_optional()) return "::protocol::Optional<" + type + fallback + ">";
    return type;
}

bool FindPayloads(const Files& files, Payloads& payloads, std::string* error) {
    std::map<std::string, const Descriptor*> byName;
    for (auto* file : files) {
        for (auto* type : AllEnums(file)) {
            for (int i = 0; i < type->value_count(); ++i) {
                const auto* value = type->value(i);
                const auto* payload = FindOption(value->options(), payloadOption);
                if (!payload) continue;
                const Descriptor* message = nullptr;
                for (const char* space : {"qv.fun_message.", "projectvosk_messages."})
                    if (!message) message = file->pool()->FindMessageTypeByName(space + payload->length_delimited());
                if (!message) {
                    *error = value->name() + " names the message " + payload->length_delimited() + ", which is missing";
                    return false;
                }
                payloads[message] = {value->number(), value->name()};
                byName[value->name()] = message;
            }
        }
    }
    for (auto& [message, payload] : payloads) {
        if (payload.name.rfind("req_", 0) != 0) continue;
        if (auto answer = byName.find("res_" + payload.name.substr(4)); answer != byName.end())
            payload.answer = answer->second;
    }
    return true;
}

bool IsSecret(const FieldDescriptor* field) { return FindOption(field->options(), secretOption); }

std::vector<const EnumDescriptor*> AllEnums(const FileDescriptor* file) {
    std::vector<const EnumDescriptor*> all;
    auto add = [&](const EnumDescriptor* type) { all.push_back(type); };
    EachEnum(file, add);
    EachMessage(file, [&](const Descriptor* message) { EachEnum(message, add); });
    return all;
}

std::vector<const FieldDescriptor*> ByNumber(const Descriptor* message) {
    std::vector<const FieldDescriptor*> fields;
    for (int i = 0; i < message->field_count(); ++i) fields.push_back(message->field(i));
    std::sort(fields.begin(), fields.end(), [](auto* a, auto* b) { return a->number() < b->number(); });
    return fields;
}

std::map<int, std::string> Members(const EnumDescriptor* type) {
    std::map<int, std::string> members;
    for (int i = 0; i < type->value_count(); ++i) members[type->value(i)->number()] = type->value(i)->name();
    for (int i = 0; i < type->reserved_range_count(); ++i)
        for (int n = type->reserved_range(i)->start; n <= type->reserved_range(i)->end; ++n) members[n];
    return members;
}

}  // namespace generator
