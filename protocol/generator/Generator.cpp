#include "protocol/generator/Generator.h"

#include <google/protobuf/io/zero_copy_stream.h>

#include <algorithm>
#include <cstring>
#include <memory>
#include <sstream>

#include "protocol/generator/Files.h"

namespace generator {
namespace {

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
                *error = message->field(i)->full_name() + ": neither this type nor a number above 2047 is supported";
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
