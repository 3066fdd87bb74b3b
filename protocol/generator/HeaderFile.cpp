#include <ostream>

#include "protocol/generator/Files.h"

namespace generator {
namespace {

void WriteEnum(std::ostream& out, const EnumDescriptor* type, const std::string& indent) {
    out << indent << "enum class " << type->name() << " : int32_t {\n";
    for (int i = 0; i < type->value_count(); ++i)
        out << indent << "    " << type->value(i)->name() << " = " << type->value(i)->number() << ",\n";
    out << indent << "};\n";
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
        if (payload->second.answer) out << inner << "using Answer = " << CppName(payload->second.answer) << ";\n";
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
    if (ranges.size() > 4) return "::protocol::EnumerationOf<" + CppName(type) + ">::value.Contains(int32_t(value))";
    std::string test;
    for (auto [first, last] : ranges) {
        if (!test.empty()) test += " || ";
        test += first == last ? "int32_t(value) == " + std::to_string(first)
                              : "uint32_t(value) - " + std::to_string(first) + (first < 0 ? "" : "u") +
                                    " <= " + std::to_string(last - first) + "u";
    }
    return test;
}

}  // namespace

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
        out << "template <>\nconst protocol::Enumeration protocol::EnumerationOf<" << CppName(type) << ">::value;\n";
    out << "\nnamespace " << CppNamespace(file) << " {\n";
    for (auto* type : enums)
        out << "inline bool IsMember(" << Short(type) << " value) { return " << MemberTest(type) << "; }\n";
    out << "}  // namespace " << CppNamespace(file) << "\n";
}

}  // namespace generator
