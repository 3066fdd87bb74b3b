#pragma once
#include <bit>
#include <cstdint>
#include <cstring>
#include <limits>
#include <string_view>
#include <type_traits>

namespace gamedata {

// Reads MessagePack from memory, value by value. Every read answers what is wrong, or null; a count that the rest of
// the bytes can't hold is refused, so nothing large is allocated for it. Texts stay where they are.
//
// The common forms are read in place, so that the position stays in a register; the others on a copy of the reader.
class MessagePackReader {
public:
    using Problem = const char*;
    static constexpr Problem kCutShort = "the file is cut short";
    static constexpr uint8_t kNil = 0xc0;

    explicit MessagePackReader(std::string_view bytes)
        : at(reinterpret_cast<const uint8_t*>(bytes.data())), end(at + bytes.size()) {}

    size_t Left() const { return size_t(end - at); }

    bool TakeNil() {
        if (at == end || *at != kNil) return false;
        ++at;
        return true;
    }

    // A whole number of any form that fits.
    template <class T>
    requires std::is_integral_v<T>
    [[gnu::always_inline]] Problem Read(T& value) {
        if (at == end) return kCutShort;
        const uint8_t tag = *at;
        if (tag < 0x80) {
            value = T(tag);
            ++at;
            return nullptr;
        }
        if (tag >= 0xcc && tag <= 0xcf && Left() >= 9) {
            const int width = 1 << (tag - 0xcc);
            const uint64_t number = BigEndian(at + 1, 8) >> (64 - 8 * width);
            if (number > uint64_t(std::numeric_limits<T>::max())) return kTooLarge;
            value = T(number);
            at += 1 + width;
            return nullptr;
        }
        return OnCopy([&](MessagePackReader& in) {
            bool isNegative = false;
            uint64_t number = 0;
            if (Problem problem = in.ReadNumber(number, isNegative)) return problem;
            if (isNegative ? std::is_unsigned_v<T> || int64_t(number) < int64_t(std::numeric_limits<T>::min())
                           : number > uint64_t(std::numeric_limits<T>::max()))
                return kTooLarge;
            value = T(number);
            return Problem();
        });
    }

    Problem Read(bool& value) {
        if (at == end) return kCutShort;
        if (*at != 0xc2 && *at != 0xc3) return "expected true or false";
        value = *at++ == 0xc3;
        return nullptr;
    }

    // A whole number will do.
    [[gnu::always_inline]] Problem Read(float& value) {
        if (Left() >= 5 && *at == 0xca) {
            value = std::bit_cast<float>(uint32_t(BigEndian(at + 1, 4)));
            at += 5;
            return nullptr;
        }
        return OnCopy([&](MessagePackReader& in) { return in.ReadReal(value); });
    }

    // Not yet looked at: it may be no UTF-8. Nil leaves the text absent.
    [[gnu::always_inline]] Problem Read(std::string_view& value) {
        if (TakeNil()) return nullptr;
        size_t length = 0;
        if (at != end && (*at & 0xe0) == 0xa0)
            length = *at++ & 0x1f;
        else if (Problem problem = OnCopy([&](auto& in) { return in.ReadCount(length, 0xd9, 1, "expected a text"); }))
            return problem;
        if (length > Left()) return kCutShort;
        value = {reinterpret_cast<const char*>(at), length};
        at += length;
        return nullptr;
    }

    [[gnu::always_inline]] Problem ReadArray(size_t& count) {
        return ReadContainer(count, 0x90, 0xdc, "expected a list");
    }
    [[gnu::always_inline]] Problem ReadMap(size_t& count) { return ReadContainer(count, 0x80, 0xde, "expected a map"); }

    // One value of any kind.
    Problem Skip() {
        return OnCopy([](MessagePackReader& in) { return in.SkipValues(); });
    }

private:
    static constexpr Problem kTooLarge = "the number is too large or too small";

    static uint64_t BigEndian(const uint8_t* at, int width) {
        uint64_t value;
        if (width == 8) {
            std::memcpy(&value, at, 8);
            return __builtin_bswap64(value);
        }
        value = 0;
        for (int i = 0; i < width; ++i) value = value << 8 | at[i];
        return value;
    }

    template <class F>
    [[gnu::always_inline]] Problem OnCopy(F&& read) {
        MessagePackReader copy = *this;
        Problem problem = read(copy);
        *this = copy;
        return problem;
    }

    [[gnu::always_inline]] Problem ReadContainer(size_t& count, uint8_t shortTag, uint8_t longTag, Problem expected) {
        if (at != end && (*at & 0xf0) == shortTag)
            count = *at++ & 0x0f;
        else if (Problem problem = OnCopy([&](auto& in) { return in.ReadCount(count, longTag, 2, expected); }))
            return problem;
        return count > Left() ? kCutShort : nullptr;
    }

    // A count behind its tag, in so many bytes or twice or four times as many, up to 4.
    Problem ReadCount(size_t& count, uint8_t tag, int narrowest, Problem expected);
    Problem ReadNumber(uint64_t& number, bool& isNegative);
    Problem ReadReal(float& value);
    Problem SkipValues();

    const uint8_t* at;
    const uint8_t* end;
};

}  // namespace gamedata
