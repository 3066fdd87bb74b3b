#include "platform/storage/ObjectWriter.h"

#include "platform/storage/ObjectRecords.h"

namespace platform {

ObjectWriter::ObjectWriter() {
    Raw(nrbf::StreamHeader);
    for (int32_t value : {1, -1, 1, 0}) Raw(value);  // the first object is the root; version 1.0
}

std::string ObjectWriter::Finish() {
    for (size_t i = 0; i < later.size(); ++i) {
        Waiting next = later[i];
        next.write(*this, next.id, next.what);
    }
    Raw(nrbf::MessageEnd);
    return std::move(out);
}

int* ObjectWriter::Like(const void* type, int id) {
    auto [found, added] = classes.emplace(type, id);
    return added ? nullptr : &found->second;
}

void ObjectWriter::Again(int id, int like) {
    Raw(nrbf::ClassWithId);
    Raw(id);
    Raw(like);
}

void ObjectWriter::BeginNew(int id, std::string_view className, bool system, const std::vector<MemberType>& members) {
    if (!system && !library) {
        library = NewId();
        Raw(nrbf::Library);
        Raw(library);
        PlainText("Vosk");
    }
    Raw(system ? nrbf::SystemClassWithTypes : nrbf::ClassWithTypes);
    Raw(id);
    PlainText(className);
    Raw(int32_t(members.size()));
    for (const MemberType& member : members) PlainText(member.name);
    for (const MemberType& member : members) Raw(member.type);
    for (const MemberType& member : members)
        if (member.type == nrbf::Primitive || member.type == nrbf::PrimitiveArray) Raw(member.primitive);
    if (!system) Raw(library);
}

void ObjectWriter::BeginArray(int id, uint8_t elementType, uint8_t primitive, size_t count) {
    Raw(elementType == nrbf::Primitive ? nrbf::ArrayOfPrimitives
        : elementType == nrbf::String  ? nrbf::ArrayOfStrings
                                       : nrbf::ArrayOfObjects);
    Raw(id);
    Raw(int32_t(count));
    if (elementType == nrbf::Primitive) Raw(primitive);
}

void ObjectWriter::Reference(int id) {
    Raw(nrbf::MemberReference);
    Raw(id);
}

void ObjectWriter::Null() { Raw(nrbf::Null); }

void ObjectWriter::Text(std::string_view value) {
    Raw(nrbf::ObjectString);
    Raw(NewId());
    PlainText(value);
}

void ObjectWriter::PlainText(std::string_view value) {
    uint32_t length = uint32_t(value.size());
    for (; length >= 0x80; length >>= 7) Raw(uint8_t(length | 0x80));
    Raw(uint8_t(length));
    out.append(value);
}

}  // namespace platform
