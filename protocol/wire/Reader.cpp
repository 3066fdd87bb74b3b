/*
 * Handles the forms of a field that the inlined readers leave aside, and the varints too long for
 * them. OtherField looks the field up in the message's class: an unknown one is skipped and
 * stored, a known one is rewritten by AppendUsual into a string that the message then reads like
 * other input. Skip, LongTag and LongVarint check the bounds on the way, and what breaks the
 * format ends in a WireError from Damaged.
 */
#include "protocol/wire/Reader.h"

#include <cmath>

namespace protocol {

// Seven bits go into each byte, the lowest first, and the top bit says that more follow: 300
// becomes AC 02.
void AppendVarint(std::string& out, uint64_t value) {
    for (; value > 127; value >>= 7) out += char(value | 128);
    out += char(value);
}

namespace {

// The order gives the numbers 0 to 5 that the wire format uses, so it must not change.
enum WireType : uint32_t { VarintType, Fixed64Type, SizedType, GroupType, GroupEndType, Fixed32Type };
constexpr int deepestGroup = 100;

template <class T>
T Fixed(const char*& at, const char* end) {
    T value;
    if (size_t(end - at) < sizeof value) Reader::Damaged("it ends inside a number");
    std::memcpy(&value, at, sizeof value);
    at += sizeof value;
    return value;
}

// An integer of fixed width, as the varint that the field is usually written as.
uint64_t FixedInteger(const char*& at, const char* end, uint32_t type, Kind kind) {
    bool wide = type == Fixed64Type;
    // These kinds are widened with zeros, the others below with their sign: FF FF FF FF is
    // 4294967295 here and -1 there. A Bool of 2 still passes and is refused when the message reads
    // it.
    if (kind == Kind::UInt32 || kind == Kind::UInt64 || kind == Kind::Bool) {
        uint64_t value = wide ? Fixed<uint64_t>(at, end) : Fixed<uint32_t>(at, end);
        if (kind != Kind::UInt64 && value >> 32) Reader::Damaged("a number is too large");
        return value;
    }
    int64_t value = wide ? Fixed<int64_t>(at, end) : Fixed<int32_t>(at, end);
    if (kind != Kind::Int64 && value != int32_t(value)) Reader::Damaged("a number is too large");
    return uint64_t(value);
}

void AppendReal(std::string& out, const char*& at, const char* end, uint32_t type, Kind kind) {
    double value = type == Fixed64Type ? Fixed<double>(at, end) : Fixed<float>(at, end);
    if (kind == Kind::Double) {
        out.append(reinterpret_cast<const char*>(&value), sizeof value);
        return;
    }
    float narrow = float(value);
    // A finite number that becomes infinite only by narrowing is refused; an infinity that was
    // sent as such passes.
    if (std::isinf(narrow) && !std::isinf(value)) Reader::Damaged("a number is too large");
    out.append(reinterpret_cast<const char*>(&narrow), sizeof narrow);
}

uint32_t UsualType(Kind kind) {
    switch (kind) {
        case Kind::Float:
            return Fixed32Type;
        case Kind::Double:
            return Fixed64Type;
        case Kind::Text:
        case Kind::Bytes:
        case Kind::Record:
            return SizedType;
        default:
            return VarintType;
    }
}

// Appends the field as it is usually written.
const char* AppendUsual(std::string& out, const Field& field, uint32_t type, const char* at, const char* end) {
    uint32_t usual = UsualType(field.kind);
    uint32_t tag = uint32_t(field.number) << 3 | usual;
    if (type == usual) {
        // The value is copied as it stands and only the tag gets its shortest form. Skip finds the
        // value's end and checks that it lies within the input.
        const char* after = Reader::Skip(at, end, tag);
        AppendVarint(out, tag);
        out.append(at, after);
        return after;
    }
    if (type == SizedType && field.label == Label::Repeated) {  // all elements in one block
        auto size = Reader::LongVarint(at, end);
        if (size.value > size_t(end - size.end)) Reader::Damaged("a length runs past the end");
        const char* stop = size.end + size.value;
        // Each element gets its own tag, and stop as the limit keeps the last one from reading
        // beyond the block. An empty block appends nothing.
        for (at = size.end; at < stop;) at = AppendUsual(out, field, usual, at, stop);
        return stop;
    }
    if (field.kind == Kind::Record && type == GroupType) {
        uint32_t group = uint32_t(field.number) << 3 | GroupType;
        const char* after = Reader::Skip(at, end, group);
        const char* content = at;
        // The end tag may be longer than need be, so its start can't be counted back from after
        // and is found by walking through the fields. 63 08 01 64 becomes 62 02 08 01.
        for (const char* next = at; next < after;) {  // the last field found is the group's end
            at = next;
            auto inner = Reader::LongTag(next, after);
            next = (inner.value & 7) == GroupEndType ? after : Reader::Skip(inner.end, after, uint32_t(inner.value));
        }
        AppendVarint(out, tag);
        AppendVarint(out, at - content);
        out.append(content, at);
        return after;
    }
    // What passes here is a number of fixed width for a field that is usually a varint or a real
    // of the other width.
    if (usual == SizedType || (type != Fixed32Type && type != Fixed64Type))
        Reader::Damaged("a field has a type that it can't have");
    AppendVarint(out, tag);
    if (usual == VarintType)
        AppendVarint(out, FixedInteger(at, end, type, field.kind));
    else
        AppendReal(out, at, end, type, field.kind);
    return at;
}

}  // namespace

const char* Reader::OtherField(const char* start, const char* end, Message& message) {
    Varint tag = LongTag(start, end);
    const Field* field = message.GetClass().Find(int32_t(tag.value >> 3));
    if (!field) {
        const char* after = Skip(tag.end, end, uint32_t(tag.value));
        // The bytes are taken from start, not from tag.end, so that the tag is kept with its
        // value.
        message.GetUnknownFields(true)->Append({start, size_t(after - start)});
        return after;
    }
    std::string usual;
    const char* after = AppendUsual(usual, *field, tag.value & 7, tag.end, end);
    // Read gets the rewritten copy, while after points into the original input, where the caller
    // goes on.
    message.Read({usual.data(), usual.data() + usual.size()});
    return after;
}

const char* Reader::Skip(const char* at, const char* end, uint32_t tag, int depth) {
    switch (tag & 7) {
        case VarintType:
            return LongVarint(at, end).end;
        case Fixed64Type:
            Fixed<uint64_t>(at, end);
            return at;
        case Fixed32Type:
            Fixed<uint32_t>(at, end);
            return at;
        case SizedType: {
            Varint size = LongVarint(at, end);
            if (size.value > size_t(end - size.end)) Damaged("a length runs past the end");
            return size.end + size.value;
        }
        case GroupType:
            // Skip calls itself for nested groups, so this bounds the stack: 100 groups inside
            // each other pass, one more is refused.
            if (depth == deepestGroup) Damaged("its groups are too deep");
            for (;;) {
                Varint inner = LongTag(at, end);
                // Only an end tag with the group's own number closes it. Another one goes to Skip,
                // which refuses it as an unknown type.
                if ((inner.value & 7) == GroupEndType && inner.value >> 3 == tag >> 3) return inner.end;
                at = Skip(inner.end, end, uint32_t(inner.value), depth + 1);
            }
        default:
            Damaged("a field has an unknown type");
    }
}

Reader::Varint Reader::LongTag(const char* at, const char* end) {
    Varint tag = LongVarint(at, end);
    // A tag below 8 has the field number 0.
    if (tag.value >> 32 || tag.value < 8) Damaged("a field has no valid number");
    return tag;
}

Reader::Varint Reader::LongVarint(const char* at, const char* end) {
    if (end - at >= 8) {
        uint64_t value;
        std::memcpy(&value, at, 8);
        if (uint64_t stops = ~value & 0x8080808080808080) {  // it ends in these eight bytes: join them at once
            // The lowest bit in stops marks the last byte of the number. For AC 02 it is bit 15,
            // so at moves on by 15 / 8 + 1 = 2. This needs a machine that puts the first byte
            // lowest.
            at += __builtin_ctzll(stops) / 8 + 1;
            // Clears the bytes behind the number and all top bits; the next steps close the gaps,
            // joining 7 bits to 14, 28 and 56. AC 02 is 0x022C here, and 0x2C | 0x200 >> 1 makes
            // 0x12C, which is 300.
            value &= (stops ^ (stops - 1)) & 0x7f7f7f7f7f7f7f7f;
            value = (value & 0x007f007f007f007f) | (value & 0x7f007f007f007f00) >> 1;
            value = (value & 0x00003fff00003fff) | (value & 0x3fff00003fff0000) >> 2;
            return {(value & 0x000000000fffffff) | (value & 0x0fffffff00000000) >> 4, at};
        }
    }
    uint64_t value = 0;
    for (int shift = 0; shift < 70; shift += 7) {
        if (at == end) Damaged("it ends inside a number");
        uint8_t byte = *at++;
        // Nine bytes bring 63 bits, so the tenth has room for one more: a 2 there would mean 2^64.
        if (shift == 63 && byte > 1) break;
        value |= uint64_t(byte & 127) << shift;
        if (byte < 128) return {value, at};
    }
    Damaged("a number is too long");
}

Reader::Varint Reader::ShortVarint(const char* at, const char* end, bool isSigned) {
    Varint varint = LongVarint(at, end);
    // Five bytes are enough for 32 bits, and a longer form is refused even if its value is small,
    // such as 1 in six bytes.
    if (varint.end - at <= 5 && !(varint.value >> 32)) return varint;
    // A negative number is extended to 64 bits before it is written and so takes ten bytes.
    if (isSigned && varint.end - at == 10 && int64_t(varint.value) == int32_t(varint.value)) return varint;
    Damaged("a number is too large");
}

void Reader::Damaged(const char* what) { throw WireError(std::string("damaged message: ") + what); }

void Reader::Undeclared(const Enumeration& enumeration, int32_t value) {
    throw WireError(std::string(enumeration.name) + " has no member " + std::to_string(value));
}

}  // namespace protocol
