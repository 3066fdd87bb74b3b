#include "Names.h"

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

}  // namespace

std::map<std::string, int> TypeKeys(const std::vector<const FileDescriptor*>& files) {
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

}  // namespace generator
