#include <cstdio>
#include <cstring>

#include "protocol/Class.h"
#include "protocol/Message.h"
#include "protocol/wire/Encoder.h"
#include "protocol/wire/Reader.h"

namespace protocol {
namespace {

constexpr size_t longestText = 200;

// Shows a message from its encoding and the names of its class, so no class needs code of its own for it.
class Dumper {
public:
    std::string out;

    void Record(const Class& type, std::string_view bytes) {
        const char* at = bytes.data();
        const char* end = at + bytes.size();
        int32_t before = 0;
        out += '{';
        while (at < end) {
            auto tag = Reader::LongTag(at, end);
            int32_t number = int32_t(tag.value >> 3);
            at = Reader::Skip(tag.end, end, uint32_t(tag.value));
            const Field* field = type.Find(number);
            bool again = field && field->label == Label::Repeated && number == before;
            if (again)
                out.back() = ',';  // the list goes on
            else if (before)
                out += ',';
            if (before) out += ' ';
            before = number;
            if (!again) out += field ? field->name : std::to_string(number);
            if (!again) out += field && field->label == Label::Repeated ? ": [" : ": ";
            if (!field || field->secret)
                out += "(hidden)";  // an unknown field may hold anything
            else
                Value(*field, tag.end, at);
            if (field && field->label == Label::Repeated) out += ']';
        }
        out += '}';
    }

private:
    static std::string_view Content(const char* at, const char* end) {
        return {Reader::LongVarint(at, end).end, size_t(end - Reader::LongVarint(at, end).end)};
    }

    void Value(const Field& field, const char* at, const char* end) {
        switch (field.kind) {
            case Kind::Record:
                return Record(*field.record, Content(at, end));
            case Kind::Text:
                return Quoted(Content(at, end));
            case Kind::Bytes:
                out += std::to_string(Content(at, end).size()) + " bytes";
                return;
            case Kind::Float:
                return Real<float>(at);
            case Kind::Double:
                return Real<double>(at);
            case Kind::Bool:
                out += *at ? "true" : "false";
                return;
            case Kind::Int32:
            case Kind::Int64:
                out += std::to_string(int64_t(Reader::LongVarint(at, end).value));
                return;
            case Kind::UInt32:
            case Kind::UInt64:
                out += std::to_string(Reader::LongVarint(at, end).value);
                return;
            case Kind::Enumeration: {
                auto value = int32_t(Reader::LongVarint(at, end).value);
                const auto* member = field.enumeration->Find(value);
                out += member && *member->name ? member->name : std::to_string(value);
            }
        }
    }

    template <class T>
    void Real(const char* at) {
        T value;
        char text[32];
        std::memcpy(&value, at, sizeof value);
        out.append(text, std::snprintf(text, sizeof text, "%g", double(value)));
    }

    void Quoted(std::string_view text) {
        out += '"';
        for (char c : text.substr(0, longestText)) {
            if (c == '"' || c == '\\') out += '\\';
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
    dumper.out.erase(0, dumper.out.rfind('.') + 1) += ' ';
    dumper.Record(GetClass(), encoder.EncodeAnything(*this));
    return std::move(dumper.out);
}

}  // namespace protocol
