#pragma once
#include <string>

#include "protocol/Class.h"
#include "protocol/wire/Reader.h"

// Reads an encoded message by the names of its class, for whoever shows messages.
namespace protocol {

struct EncodedField {
    const Field* field;  // none for one that the class doesn't know
    int32_t number;
    const char* at;
    const char* end;
    bool goesOn;  // another value of the same list

    std::string_view Content() const {  // of a text, bytes or a record
        const char* begin = Reader::LongVarint(at, end).end;
        return {begin, size_t(end - begin)};
    }
    std::string Scalar() const;  // a number, truth value or the name of an enumeration's member
};

template <class Visit>
void EachField(const Class& type, std::string_view bytes, Visit visit) {
    const char* at = bytes.data();
    const char* end = at + bytes.size();
    int32_t before = 0;
    while (at < end) {
        const auto tag = Reader::LongTag(at, end);
        const int32_t number = int32_t(tag.value >> 3);
        at = Reader::Skip(tag.end, end, uint32_t(tag.value));
        const Field* field = type.Find(number);
        visit(EncodedField{field, number, tag.end, at,
                           field && field->label == Label::Repeated && number == before});
        before = number;
    }
}

}  // namespace protocol
