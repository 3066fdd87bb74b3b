/*
 * Writes a message as one line of text. The message is first encoded, then EachField walks the
 * bytes with the class description, and Record and Value call each other for nested records, all
 * appending to the same string. Secret fields and those not in the class show only a placeholder
 * for their value.
 */
#include "protocol/Message.h"
#include "protocol/wire/Encoder.h"
#include "protocol/wire/Fields.h"

namespace protocol {
namespace {

constexpr size_t longestText = 200;

// Shows a message from its encoding and the names of its class, so no class needs code of its own for it.
class Dumper {
public:
    std::string out;

    void Record(const Class& type, std::string_view bytes) {
        bool isFirst = true;
        out += '{';
        EachField(type, bytes, [&](const EncodedField& value) {
            const bool isList = value.field && value.field->label == Label::Repeated;
            // Each element closes its list with a bracket, which the next one turns into a comma:
            // "[1]" becomes "[1," and then "[1, 2]". The bracket must still be the last character
            // here.
            if (value.goesOn)
                out.back() = ',';  // the list goes on
            else if (!isFirst)
                out += ',';
            if (!isFirst) out += ' ';
            isFirst = false;
            if (!value.goesOn) out += value.field ? value.field->name : std::to_string(value.number);
            if (!value.goesOn) out += isList ? ": [" : ": ";
            if (!value.field || value.field->secret)
                out += "(hidden)";  // an unknown field may hold anything
            else
                Value(value);
            if (isList) out += ']';
        });
        out += '}';
    }

private:
    void Value(const EncodedField& value) {
        switch (value.field->kind) {
            case Kind::Record:
                return Record(*value.field->record, value.Content());
            case Kind::Text:
                return Quoted(value.Content());
            case Kind::Bytes:
                out += std::to_string(value.Content().size()) + " bytes";
                return;
            default:
                out += value.Scalar();
        }
    }

    void Quoted(std::string_view text) {
        out += '"';
        for (char c : text.substr(0, longestText)) {
            if (c == '"' || c == '\\') out += '\\';
            // Where char is signed, the bytes of multi-byte characters are negative and must pass
            // unchanged.
            out += c >= 0 && c < ' ' ? ' ' : c;  // one line stays one line
        }
        out += text.size() > longestText ? "...\"" : "\"";
    }
};

}  // namespace

std::string Message::Dump() const {
    Encoder encoder;
    Dumper dumper;
    dumper.out = GetClass().name;
    // Keeps what follows the last dot. Without a dot, npos + 1 is 0 and nothing is cut.
    dumper.out.erase(0, dumper.out.rfind('.') + 1) += ' ';
    dumper.Record(GetClass(), encoder.EncodeAnything(*this));
    return std::move(dumper.out);
}

}  // namespace protocol
