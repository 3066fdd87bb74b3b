#pragma once
#include <google/protobuf/descriptor.h>

#include <map>
#include <string>
#include <vector>

// How schema types are spelled in the generated code, and in which order the serializer knows them.

namespace generator {

using google::protobuf::Descriptor;
using google::protobuf::EnumDescriptor;
using google::protobuf::FieldDescriptor;
using google::protobuf::FileDescriptor;

// "::qv::fun_message::FunRedirectMessage::ServerPort"
std::string CppName(const std::string& fullName);
std::string CppNamespace(const FileDescriptor* file);

// The type of the member that holds a field.
std::string MemberType(const FieldDescriptor* field);

// "envelope" for envelope.proto
std::string BaseName(const FileDescriptor* file);

// Every type of the six protocol namespaces by its full name, and its place in the serializer's order.
std::map<std::string, int> TypeKeys(const std::vector<const FileDescriptor*>& files);

}  // namespace generator
