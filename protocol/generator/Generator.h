#pragma once
#include <google/protobuf/compiler/code_generator.h>

namespace generator {

// A plugin of protoc: makes a header and a source file of each schema file, and one registry of all types.
class Generator : public google::protobuf::compiler::CodeGenerator {
public:
    using Files = std::vector<const google::protobuf::FileDescriptor*>;
    using Context = google::protobuf::compiler::GeneratorContext;

    bool Generate(const google::protobuf::FileDescriptor* file, const std::string& parameter, Context* context,
                  std::string* error) const override;
    bool GenerateAll(const Files& files, const std::string& parameter, Context* context,
                     std::string* error) const override;
};

}  // namespace generator
