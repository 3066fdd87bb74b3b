/*
 * Turns the value of one encoded field into text, choosing how to read its bytes by the kind that
 * the class declares.
 */
#include "protocol/wire/Fields.h"

#include <cstdio>
#include <cstring>

namespace protocol {

template <class T>
static std::string Real(const char* at) {
    T value;
    char text[32];
    std::memcpy(&value, at, sizeof value);
    // Six significant digits are kept, so even the longest results, such as -1.79769e+308, fit in
    // text.
    return {text, size_t(std::snprintf(text, sizeof text, "%g", double(value)))};
}

// field must not be null: a field that the class doesn't know has no kind to go by.
std::string EncodedField::Scalar() const {
    switch (field->kind) {
        case Kind::Float:
            return Real<float>(at);
        case Kind::Double:
            return Real<double>(at);
        case Kind::Bool:
            return *at ? "true" : "false";
        case Kind::UInt32:
        case Kind::UInt64:
            return std::to_string(Reader::LongVarint(at, end).value);
        case Kind::Enumeration: {
            const auto value = int32_t(Reader::LongVarint(at, end).value);
            const auto* member = field->enumeration->Find(value);
            return member && *member->name ? member->name : std::to_string(value);
        }
        default:
            // The cast brings back the sign: a varint of 2^64 - 1 is shown as -1.
            return std::to_string(int64_t(Reader::LongVarint(at, end).value));
    }
}

}  // namespace protocol
