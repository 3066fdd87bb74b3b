/*
 * Converts between bytes and Base64 text, three bytes to four letters, by way of a 24-bit group.
 * Decoding looks letters up in a table built at compile time and gathers errors in a spare bit, so
 * the loop has no branch for bad input and the verdict falls once at the end.
 */
#include "platform/crypto/Base64.h"

#include <array>
#include <cstdint>

namespace platform {

namespace {

constexpr char kAlphabet[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
// Lies above the 24 bits of a group, so it survives the ORs without touching a decoded byte.
constexpr uint32_t kWrong = 1u << 31;

// What a letter adds to the 24 bits of its group of four, by its place in the group. Table files are tens of megabytes:
// four look-ups a group decode them at more than a gigabyte a second.
constexpr auto kValues = [] {
    std::array<std::array<uint32_t, 256>, 4> values;
    for (int place = 0; place < 4; ++place) {
        values[place].fill(kWrong);
        // B has the value 1: in the first place it adds 1 << 18, in the last 1.
        for (uint32_t i = 0; i < 64; ++i) values[place][uint8_t(kAlphabet[i])] = i << (18 - 6 * place);
    }
    return values;
}();

uint32_t Group(const uint8_t* at) {
    return kValues[0][at[0]] | kValues[1][at[1]] | kValues[2][at[2]] | kValues[3][at[3]];
}

}  // namespace

std::string ToBase64(std::string_view bytes) {
    // Filled with '=' beforehand, so the tail below writes just its letters and the padding is
    // already there.
    std::string text((bytes.size() + 2) / 3 * 4, '=');
    char* to = text.data();
    size_t at = 0;
    auto byte = [&](size_t i) { return uint32_t(uint8_t(bytes[i])); };
    for (; at + 3 <= bytes.size(); at += 3, to += 4) {
        const uint32_t group = byte(at) << 16 | byte(at + 1) << 8 | byte(at + 2);
        for (int i = 0; i < 4; ++i) to[i] = kAlphabet[group >> (18 - 6 * i) & 63];
    }
    // One byte left gives two letters, two give three. For "f", 0x66 << 16 yields 25 and 32, thus
    // "Zg==".
    if (const size_t left = bytes.size() - at) {
        const uint32_t group = byte(at) << 16 | (left == 2 ? byte(at + 1) << 8 : 0);
        for (size_t i = 0; i <= left; ++i) to[i] = kAlphabet[group >> (18 - 6 * i) & 63];
    }
    return text;
}

std::optional<std::string> FromBase64(std::string_view text) {
    if (text.size() % 4 != 0) return std::nullopt;
    if (text.empty()) return std::string();
    // Looks at the last two characters alone. An '=' elsewhere is not in the alphabet, so the
    // table marks it as wrong.
    const size_t padding = text[text.size() - 1] != '=' ? 0 : text[text.size() - 2] != '=' ? 1 : 2;
    std::string bytes(text.size() / 4 * 3, '\0');
    const uint8_t* from = reinterpret_cast<const uint8_t*>(text.data());
    char* to = bytes.data();
    uint32_t wrong = 0;
    auto put = [&](uint32_t group) {
        wrong |= group;
        to[0] = char(group >> 16);
        to[1] = char(group >> 8);
        to[2] = char(group);
        to += 3;
    };
    // Stops before the last group, which may hold padding.
    for (size_t groups = text.size() / 4 - 1; groups > 0; --groups, from += 4) put(Group(from));
    uint8_t last[4] = {from[0], from[1], from[2], from[3]};
    // 'A' stands for zero bits, so padding passes the table; the bytes it yields are cut off
    // below.
    for (size_t i = 4 - padding; i < 4; ++i) last[i] = 'A';
    put(Group(last));
    if (wrong & kWrong) return std::nullopt;
    bytes.resize(bytes.size() - padding);
    return bytes;
}

}  // namespace platform
