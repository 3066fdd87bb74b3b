/*
 * Turns a message into indented JSON in two steps: Picture's constructor encodes the message into
 * bytes, and ToJson later writes the text from those bytes and the class description alone.
 * AppendRecord and AppendValue call each other for nested records, each level two spaces deeper.
 */
#include "protocol/Json.h"

#include "protocol/wire/Encoder.h"
#include "protocol/wire/Fields.h"

namespace protocol {

namespace {

void AppendRecord(std::string& out, const Class& type, std::string_view bytes, int indent);

void AppendValue(std::string& out, const EncodedField& value, int indent) {
    switch (value.field->kind) {
        case Kind::Record:
            return AppendRecord(out, *value.field->record, value.Content(), indent);
        case Kind::Text:
            return AppendQuoted(out, value.Content());
        case Kind::Bytes:
            return AppendQuoted(out, std::to_string(value.Content().size()) + " bytes");
        case Kind::Enumeration:
            return AppendQuoted(out, value.Scalar());
        default:
            out += value.Scalar();
    }
}

void AppendRecord(std::string& out, const Class& type, std::string_view bytes, int indent) {
    // Indents the fields. Cut by two at the end, the same string puts the closing brace at the
    // record's own depth.
    const std::string line = "\n" + std::string(size_t(indent) + 2, ' ');
    bool isEmpty = true, isInList = false;
    out += '{';
    EachField(type, bytes, [&](const EncodedField& value) {
        // Leaves before isEmpty and isInList change, so a skipped field brings no stray comma.
        if (!value.field || value.field->secret) return;
        if (!value.goesOn) {
            // A list stays open until another field begins or the record ends.
            if (isInList) out += ']';
            isInList = value.field->label == Label::Repeated;
            out += isEmpty ? "" : ",";
            out += line;
            AppendQuoted(out, value.field->name);
            out += isInList ? ": [" : ": ";
        } else {
            out += ", ";
        }
        isEmpty = false;
        AppendValue(out, value, indent + 2);
    });
    if (isInList) out += ']';
    if (!isEmpty) out += line.substr(0, line.size() - 2);
    out += '}';
}

}  // namespace

void AppendQuoted(std::string& out, std::string_view text) {
    constexpr char kDigits[] = "0123456789abcdef";
    out += '"';
    for (const char c : text) {
        if (c >= 0 && c < ' ')
            out.append({'\\', 'u', '0', '0', kDigits[c >> 4], kDigits[c & 15]});
        else if (c == '"' || c == '\\')
            out.append({'\\', c});
        else
            out += c;
    }
    out += '"';
}

Picture::Picture(const Message& message) : type(&message.GetClass()) {
    Encoder encoder;
    bytes = encoder.EncodeAnything(message);
}

std::string Picture::ToJson(int indent) const {
    std::string out;
    AppendRecord(out, *type, bytes, indent);
    return out;
}

}  // namespace protocol
