#include "Generator.h"

#include <google/protobuf/descriptor.pb.h>
#include <google/protobuf/io/zero_copy_stream.h>
#include <google/protobuf/unknown_field_set.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <sstream>

#include "Names.h"

namespace generator {
namespace {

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

template <class Outer, class Each>
void EachEnum(const Outer* outer, const Each& each) {
    for (int i = 0; i < outer->enum_type_count(); ++i) each(outer->enum_type(i));
}

// Outer messages before the ones nested in them.
template <class Each>
void EachMessage(const Descriptor* message, const Each& each) {
    each(message);
    for (int i = 0; i < message->nested_type_count(); ++i) EachMessage(message->nested_type(i), each);
}
template <class Each>
void EachMessage(const FileDescriptor* file, const Each& each) {
    for (int i = 0; i < file->message_type_count(); ++i) EachMessage(file->message_type(i), each);
}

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

// The valid values with their names. Reserved numbers of an enumeration are valid values without a name.
std::map<int, std::string> Members(const EnumDescriptor* type) {
    std::map<int, std::string> members;
    for (int i = 0; i < type->value_count(); ++i) members[type->value(i)->number()] = type->value(i)->name();
    for (int i = 0; i < type->reserved_range_count(); ++i)
        for (int n = type->reserved_range(i)->start; n <= type->reserved_range(i)->end; ++n) members[n];
    return members;
}

std::string Local(const EnumDescriptor* type) { return CppName(type->full_name()); }
std::string Local(const Descriptor* type) { return CppName(type->full_name()); }

// Inside its own namespace: "FunRedirectMessage::ServerPort".
template <class D>
std::string Short(const D* type) {
    return type->containing_type() ? Short(type->containing_type()) + "::" + type->name() : type->name();
}

void WriteEnum(std::ostream& out, const EnumDescriptor* type, const std::string& indent) {
    out << indent << "enum class " << type->name() << " : int32_t {\n";
    for (int i = 0; i < type->value_count(); ++i)
        out << indent << "    " << type->value(i)->name() << " = " << type->value(i)->number() << ",\n";
    out << indent << "};\n";
}

// A message that travels by itself: its type's id and name, and for a request what answers it.
struct Payload {
    int id;
    std::string name;
    const Descriptor* answer = nullptr;
};
using Payloads = std::map<const Descriptor*, Payload>;

bool FindPayloads(const Generator::Files& files, Payloads& payloads, std::string* error) {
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

void WriteStruct(std::ostream& out, const Descriptor* message, const Payloads& payloads, const std::string& indent) {
    std::string inner = indent + "    ";
    out << "\n" << indent << "struct " << message->name() << " final : ::protocol::Message {\n";
    EachEnum(message, [&](auto* type) { WriteEnum(out, type, inner); });
    for (int i = 0; i < message->nested_type_count(); ++i) WriteStruct(out, message->nested_type(i), payloads, inner);
    if (message->enum_type_count() + message->nested_type_count()) out << "\n";
    for (int i = 0; i < message->field_count(); ++i) {
        const FieldDescriptor* field = message->field(i);
        bool plain = field->is_required() && field->cpp_type() != FieldDescriptor::CPPTYPE_MESSAGE &&
                     field->cpp_type() != FieldDescriptor::CPPTYPE_STRING;
        out << inner << MemberType(field) << " " << field->name() << (plain ? "{};\n" : ";\n");
    }
    if (message->field_count()) out << "\n";
    if (auto payload = payloads.find(message); payload != payloads.end()) {
        out << inner << "static constexpr int32_t messageType = " << payload->second.id << ";\n";
        if (payload->second.answer) out << inner << "using Answer = " << Local(payload->second.answer) << ";\n";
    }
    out << inner << "static const ::protocol::Class descriptor;\n"
        << inner << "const ::protocol::Class& GetClass() const override { return descriptor; }\n"
        << inner << "::protocol::Writer Write(::protocol::Writer out) const override;\n"
        << inner << "void Read(::protocol::Reader in) override;\n"
        << indent << "};\n";
}

// Few ranges are compared where they are used, many are looked up.
std::string MemberTest(const EnumDescriptor* type) {
    std::vector<std::pair<int, int>> ranges;
    for (const auto& [value, name] : Members(type)) {
        if (ranges.empty() || ranges.back().second + 1 != value) ranges.emplace_back(value, value);
        ranges.back().second = value;
    }
    if (ranges.size() > 4) return "::protocol::EnumerationOf<" + Local(type) + ">::value.Contains(int32_t(value))";
    std::string test;
    for (auto [first, last] : ranges) {
        if (!test.empty()) test += " || ";
        test += first == last ? "int32_t(value) == " + std::to_string(first)
                              : "uint32_t(value) - " + std::to_string(first) + (first < 0 ? "" : "u") +
                                    " <= " + std::to_string(last - first) + "u";
    }
    return test;
}

void WriteHeader(std::ostream& out, const FileDescriptor* file, const Payloads& payloads) {
    out << "// Generated from protocol/schema/" << file->name() << ".\n#pragma once\n"
        << "#include \"protocol/Class.h\"\n#include \"protocol/Message.h\"\n";
    for (int i = 0; i < file->dependency_count(); ++i)
        if (file->dependency(i)->enum_type_count() + file->dependency(i)->message_type_count() &&
            file->dependency(i)->package() != "google.protobuf")
            out << "#include \"protocol/" << BaseName(file->dependency(i)) << ".h\"\n";

    out << "\nnamespace " << CppNamespace(file) << " {\n";
    for (int i = 0; i < file->message_type_count(); ++i) out << "struct " << file->message_type(i)->name() << ";\n";
    EachEnum(file, [&](auto* type) {
        out << "\n";
        WriteEnum(out, type, "");
    });
    for (int i = 0; i < file->message_type_count(); ++i) WriteStruct(out, file->message_type(i), payloads, "");
    out << "\n}  // namespace " << CppNamespace(file) << "\n";

    auto enums = AllEnums(file);
    if (enums.empty()) return;
    out << "\n";
    for (auto* type : enums)
        out << "template <>\nconst protocol::Enumeration protocol::EnumerationOf<" << Local(type) << ">::value;\n";
    out << "\nnamespace " << CppNamespace(file) << " {\n";
    for (auto* type : enums)
        out << "inline bool IsMember(" << Short(type) << " value) { return " << MemberTest(type) << "; }\n";
    out << "}  // namespace " << CppNamespace(file) << "\n";
}

const char* KindOf(const FieldDescriptor* field) {
    switch (field->type()) {
        case FieldDescriptor::TYPE_INT32:
            return "Int32";
        case FieldDescriptor::TYPE_UINT32:
            return "UInt32";
        case FieldDescriptor::TYPE_INT64:
            return "Int64";
        case FieldDescriptor::TYPE_UINT64:
            return "UInt64";
        case FieldDescriptor::TYPE_BOOL:
            return "Bool";
        case FieldDescriptor::TYPE_ENUM:
            return "Enumeration";
        case FieldDescriptor::TYPE_FLOAT:
            return "Float";
        case FieldDescriptor::TYPE_DOUBLE:
            return "Double";
        case FieldDescriptor::TYPE_STRING:
            return "Text";
        case FieldDescriptor::TYPE_BYTES:
            return "Bytes";
        default:
            return "Record";
    }
}

// The tag in front of a value in its usual form.
uint32_t TagOf(const FieldDescriptor* field) {
    using google::protobuf::FieldDescriptor;
    uint32_t type = 0;
    if (field->type() == FieldDescriptor::TYPE_FLOAT) type = 5;
    if (field->type() == FieldDescriptor::TYPE_DOUBLE) type = 1;
    if (field->cpp_type() == FieldDescriptor::CPPTYPE_STRING || field->cpp_type() == FieldDescriptor::CPPTYPE_MESSAGE)
        type = 2;
    return uint32_t(field->number()) << 3 | type;
}

void WriteMessageSource(std::ostream& out, const Descriptor* message, int key) {
    std::string name = Short(message);
    auto fields = ByNumber(message);

    out << "\n::protocol::Writer " << name << "::Write(::protocol::Writer out) const {\n    out.Unknown(*this);\n";
    for (auto field = fields.rbegin(); field != fields.rend(); ++field)
        out << "    out.Field<" << (*field)->number() << ">(" << (*field)->name() << ");\n";
    out << "    return out;\n}\n";

    out << "\nvoid " << name << "::Read(::protocol::Reader in) {\n"
        << "    while (in.More()) {\n        const char* start = in.at;\n        switch (in.Tag()) {\n";
    for (auto* field : fields) {
        out << "            case " << TagOf(field) << ": in.";
        if (field->is_repeated())
            out << "List<" << TagOf(field) << ">(";
        else
            out << "Value(";
        out << field->name() << "); break;\n";
    }
    out << "            default: in.Other(start, *this);\n        }\n    }\n}\n";

    std::string table = "nullptr";
    if (!fields.empty()) {
        table = Local(message).substr(2) + "Fields";
        for (size_t at; (at = table.find("::")) != std::string::npos;) table.replace(at, 2, "_");
        out << "\nstatic constexpr ::protocol::Field " << table << "[] = {\n";
        for (auto* field : fields) {
            const char* label = field->is_repeated() ? "Repeated" : field->is_required() ? "Required" : "Optional";
            out << "    {\"" << field->name() << "\", " << field->number() << ", ::protocol::Kind::" << KindOf(field)
                << ", ::protocol::Label::" << label << ", "
                << (FindOption(field->options(), secretOption) ? "true" : "false") << ", "
                << (field->message_type() ? "&" + Local(field->message_type()) + "::descriptor" : "nullptr") << ", "
                << (field->enum_type() ? "&::protocol::EnumerationOf<" + Local(field->enum_type()) + ">::value"
                                       : "nullptr")
                << "},\n";
        }
        out << "};\n";
    }
    out << "constinit const ::protocol::Class " << name << "::descriptor{\n    \"" << message->full_name() << "\", "
        << key << ", []() -> ::protocol::Message* { return new " << name << "; }, " << table << ", " << fields.size()
        << "};\n";
}

void WriteEnumSource(std::ostream& out, const EnumDescriptor* type, int key) {
    std::string table = type->full_name() + "Members";
    std::replace(table.begin(), table.end(), '.', '_');
    auto members = Members(type);
    out << "\nstatic constexpr protocol::Enumeration::Member " << table << "[] = {\n";
    for (const auto& [value, name] : members) out << "    {" << value << ", \"" << name << "\"},\n";
    out << "};\ntemplate <>\nconstinit const protocol::Enumeration protocol::EnumerationOf<" << Local(type)
        << ">::value{\"" << type->full_name() << "\", " << key << ", " << table << ", " << members.size() << "};\n";
}

void WriteSource(std::ostream& out, const FileDescriptor* file, const std::map<std::string, int>& keys) {
    auto key = [&](const auto* type) {
        auto found = keys.find(type->full_name());
        return found == keys.end() ? -1 : found->second;
    };
    out << "// Generated from protocol/schema/" << file->name() << ".\n#include \"protocol/" << BaseName(file)
        << ".h\"\n";
    if (file->message_type_count())
        out << "\n#include \"protocol/wire/Reader.h\"\n#include \"protocol/wire/Writer.h\"\n";
    for (auto* type : AllEnums(file)) WriteEnumSource(out, type, key(type));
    if (!file->message_type_count()) return;
    out << "\nnamespace " << CppNamespace(file) << " {\n";
    EachMessage(file, [&](const Descriptor* message) { WriteMessageSource(out, message, key(message)); });
    out << "\n}  // namespace " << CppNamespace(file) << "\n";
}

// The payload class of every message id, and the types by their key.
void WriteRegistry(std::ostream& out, const Generator::Files& files, const std::map<std::string, int>& keys,
                   const Payloads& payloads) {
    out << "// Generated from protocol/schema.\n#include \"protocol/Registry.h\"\n\n";
    for (auto* file : files)
        if (file->message_type_count() + file->enum_type_count())
            out << "#include \"protocol/" << BaseName(file) << ".h\"\n";

    std::map<int, std::string> entries;
    for (const auto& [message, payload] : payloads)
        entries[payload.id] = "\"" + payload.name + "\", &" + Local(message) + "::descriptor";
    std::map<int, std::string> types;
    for (auto* file : files) {
        EachMessage(file, [&](auto* message) {
            types[keys.at(message->full_name())] = "&" + Local(message) + "::descriptor, nullptr";
        });
        for (auto* type : AllEnums(file))
            if (auto key = keys.find(type->full_name()); key != keys.end())
                types[key->second] = "nullptr, &protocol::EnumerationOf<" + Local(type) + ">::value";
    }

    out << "\nnamespace protocol {\n\nstatic constexpr MessageEntry entries[] = {\n";
    for (const auto& [id, entry] : entries) out << "    {" << id << ", " << entry << "},\n";
    out << "};\nconstinit const std::span<const MessageEntry> messageEntries(entries);\n"
        << "\nstatic constexpr KnownType types[] = {\n";
    for (const auto& [key, type] : types) out << "    {" << type << "},\n";
    out << "};\nconstinit const std::span<const KnownType> knownTypes(types);\n\n}  // namespace protocol\n";
}

void Save(Generator::Context* context, const std::string& name, const std::ostringstream& text) {
    std::unique_ptr<google::protobuf::io::ZeroCopyOutputStream> file(context->Open(name));
    std::string all = text.str();
    void* block;
    int size;
    for (size_t done = 0; done < all.size() && file->Next(&block, &size);) {
        size_t part = std::min(size_t(size), all.size() - done);
        std::memcpy(block, all.data() + done, part);
        done += part;
        if (part < size_t(size)) file->BackUp(size - int(part));
    }
}

bool IsUsable(const FileDescriptor* file, std::string* error) {
    EachMessage(file, [&](const Descriptor* message) {
        for (int i = 0; i < message->field_count(); ++i)
            if (MemberType(message->field(i)).empty() || message->field(i)->number() > 2047)
                *error = message->field(i)->full_name() + ": no such fields are expected in this protocol";
    });
    return error->empty();
}

}  // namespace

bool Generator::Generate(const FileDescriptor*, const std::string&, Context*, std::string* error) const {
    *error = "all schema files must be given together";
    return false;
}

bool Generator::GenerateAll(const Files& files, const std::string&, Context* context, std::string* error) const {
    auto keys = TypeKeys(files);
    Payloads payloads;
    if (!FindPayloads(files, payloads, error)) return false;
    for (auto* file : files) {
        if (!IsUsable(file, error)) return false;
        if (file->message_type_count() + file->enum_type_count() == 0) continue;  // only declares options
        std::ostringstream header, source;
        WriteHeader(header, file, payloads);
        WriteSource(source, file, keys);
        Save(context, BaseName(file) + ".h", header);
        Save(context, BaseName(file) + ".cpp", source);
    }
    std::ostringstream registry;
    WriteRegistry(registry, files, keys, payloads);
    Save(context, "registry.cpp", registry);
    return true;
}

}  // namespace generator
