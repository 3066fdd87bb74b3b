#include <ostream>

#include "protocol/generator/Files.h"

namespace generator {

void WriteRegistry(std::ostream& out, const Files& files, const std::map<std::string, int>& keys,
                   const Payloads& payloads) {
    out << "// Generated from protocol/schema.\n#include \"protocol/Registry.h\"\n\n";
    for (auto* file : files)
        if (file->message_type_count() + file->enum_type_count())
            out << "#include \"protocol/" << BaseName(file) << ".h\"\n";

    std::map<int, std::string> entries;
    for (const auto& [message, payload] : payloads)
        entries[payload.id] = "\"" + payload.name + "\", &" + CppName(message) + "::descriptor";
    std::map<int, std::string> types;
    for (auto* file : files) {
        EachMessage(file, [&](auto* message) {
            types[keys.at(message->full_name())] = "&" + CppName(message) + "::descriptor, nullptr";
        });
        for (auto* type : AllEnums(file))
            if (auto key = keys.find(type->full_name()); key != keys.end())
                types[key->second] = "nullptr, &protocol::EnumerationOf<" + CppName(type) + ">::value";
    }

    out << "\nnamespace protocol {\n\nstatic constexpr MessageEntry entries[] = {\n";
    for (const auto& [id, entry] : entries) out << "    {" << id << ", " << entry << "},\n";
    out << "};\nconstinit const std::span<const MessageEntry> messageEntries(entries);\n"
        << "\nstatic constexpr KnownType types[] = {\n";
    for (const auto& [key, type] : types) out << "    {" << type << "},\n";
    out << "};\nconstinit const std::span<const KnownType> knownTypes(types);\n\n}  // namespace protocol\n";
}

}  // namespace generator
