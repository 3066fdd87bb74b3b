#pragma once
#include <google/protobuf/descriptor.h>

#include <map>
#include <string>
#include <vector>

// What the generated code needs to know of the schema: names as C++ spells them, types in their order, message ids.
namespace generator {

using google::protobuf::Descriptor;
using google::protobuf::EnumDescriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::FileDescriptor;
using Files = std::vector<const FileDescriptor*>;

// "::qv::fun_message::FunRedirectMessage::ServerPort"
std::string CppName(const std::string& fullName);
template <class D>
std::string CppName(const D* type) {
    return CppName(type->full_name());
}
std::string CppNamespace(const FileDescriptor* file);

// The type of the member that holds a field.
std::string MemberType(const FieldDescriptor* field);

// "envelope" for envelope.proto
std::string BaseName(const FileDescriptor* file);

// Inside its own namespace: "FunRedirectMessage::ServerPort".
template <class D>
std::string Short(const D* type) {
    return type->containing_type() ? Short(type->containing_type()) + "::" + type->name() : type->name();
}

// Every type of the six protocol namespaces by its full name, and its place in the serializer's order.
std::map<std::string, int> TypeKeys(const Files& files);

// A message that travels by itself: its type's id and name, and for a request what answers it.
struct Payload {
    int id;
    std::string name;
    const Descriptor* answer = nullptr;
};
using Payloads = std::map<const Descriptor*, Payload>;
// False and an error when an id names a message that is missing.
bool FindPayloads(const Files& files, Payloads& payloads, std::string* error);

// A token, a key or personal data.
bool IsSecret(const FieldDescriptor* field);

std::vector<const FieldDescriptor*> ByNumber(const Descriptor* message);

// The valid values with their names. Reserved numbers of an enumeration are valid values without a name.
std::map<int, std::string> Members(const EnumDescriptor* type);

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

// Those in messages too.
std::vector<const EnumDescriptor*> AllEnums(const FileDescriptor* file);

}  // namespace generator
