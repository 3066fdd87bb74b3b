#include <algorithm>
#include <ostream>

#include "protocol/generator/Files.h"

namespace generator {
namespace {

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
        table = CppName(message).substr(2) + "Fields";
        for (size_t at; (at = table.find("::")) != std::string::npos;) table.replace(at, 2, "_");
        out << "\nstatic constexpr ::protocol::Field " << table << "[] = {\n";
        for (auto* field : fields) {
            const char* label = field->is_repeated() ? "Repeated" : field->is_required() ? "Required" : "Optional";
            out << "    {\"" << field->name() << "\", " << field->number() << ", ::protocol::Kind::" << KindOf(field)
                << ", ::protocol::Label::" << label << ", " << (IsSecret(field) ? "true" : "false") << ", "
                << (field->message_type() ? "&" + CppName(field->message_type()) + "::descriptor" : "nullptr") << ", "
                << (field->enum_type() ? "&::protocol::EnumerationOf<" + CppName(field->enum_type()) + ">::value"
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
    out << "};\ntemplate <>\nconstinit const protocol::Enumeration protocol::EnumerationOf<" << CppName(type)
        << ">::value{\"" << type->full_name() << "\", " << key << ", " << table << ", " << members.size() << "};\n";
}

}  // namespace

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

}  // namespace generator
