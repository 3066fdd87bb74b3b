#pragma once
#include <algorithm>
#include <random>
#include <string>

#include "protocol/Class.h"
#include "protocol/wire/Reader.h"

namespace protocol {

// Encodes made-up messages of any class, with values of the size that real ones have.
class Filler {
public:
    explicit Filler(uint64_t seed) : random(seed) {}

    int longestList = 3;        // of a message; lists inside its records stay short
    int optionalPercent = 100;  // how many of the optional fields are there

    std::string Fill(const Class& type) { return Fill(type, longestList); }
    uint64_t Below(uint64_t limit) { return random() % limit; }

private:
    std::string Fill(const Class& type, int longest) {
        std::string out;
        for (const Field* field = type.fields; field != type.fields + type.count; ++field) {
            uint64_t times = 1;
            if (field->label == Label::Repeated) times = longest;
            if (field->label == Label::Optional && int(Below(100)) >= optionalPercent) times = 0;
            for (; times; --times) Append(out, *field);
        }
        return out;
    }

    void Append(std::string& out, const Field& field) {
        bool isSized = field.kind == Kind::Text || field.kind == Kind::Bytes || field.kind == Kind::Record;
        int wireType = isSized ? 2 : field.kind == Kind::Float ? 5 : field.kind == Kind::Double ? 1 : 0;
        AppendVarint(out, uint64_t(field.number) << 3 | wireType);
        switch (field.kind) {
            case Kind::Bool:
                return AppendVarint(out, Below(2));
            case Kind::UInt32:
                return AppendVarint(out, Below(2) ? Below(200) : Below(200000000));
            case Kind::Int32:
                return AppendVarint(out, Below(10) ? Below(50000) : -1 - Below(50000));
            case Kind::UInt64:
                return AppendVarint(out, Below(3) ? Below(uint64_t(1) << 52) : Below(5000));
            case Kind::Int64:
                return AppendVarint(out, 1700000000000 + Below(100000000000));  // mostly moments
            case Kind::Enumeration:
                return AppendVarint(out, uint64_t(int64_t(AnyMember(*field.enumeration))));
            case Kind::Float:
                return AppendRaw(out, float(Below(100000)) / 16);
            case Kind::Double:
                return AppendRaw(out, double(Below(100000)) / 16);
            case Kind::Text:
            case Kind::Bytes:
                return AppendSized(out, "Ö" + std::string("l, \"Brot\" und mehr").substr(0, Below(20)));
            case Kind::Record:
                return AppendSized(out, Fill(*field.record, std::min(longestList, 2)));
        }
    }

    int32_t AnyMember(const Enumeration& type) {
        const auto* member = &type.members[Below(type.count)];
        return *member->name ? member->value : type.members[0].value;
    }

    static void AppendSized(std::string& out, const std::string& bytes) {
        AppendVarint(out, bytes.size());
        out += bytes;
    }
    template <class T>
    static void AppendRaw(std::string& out, T value) {
        out.append(reinterpret_cast<const char*>(&value), sizeof value);
    }

    std::mt19937_64 random;
};

}  // namespace protocol
