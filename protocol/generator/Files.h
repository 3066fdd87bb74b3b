#pragma once
#include <iosfwd>

#include "protocol/generator/Schema.h"

// The generated files.
namespace generator {

void WriteHeader(std::ostream& out, const FileDescriptor* file, const Payloads& payloads);
void WriteSource(std::ostream& out, const FileDescriptor* file, const std::map<std::string, int>& keys);
// The payload class of every message id, and the types by their key.
void WriteRegistry(std::ostream& out, const Files& files, const std::map<std::string, int>& keys,
                   const Payloads& payloads);

}  // namespace generator
