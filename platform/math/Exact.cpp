/*
 * Reckons with decimal numbers kept as unsigned digits, a count of decimals and a sign. The
 * operators make their result with room to spare, in 128 or 256 bits, and hand it to Fit, which
 * drops surplus decimals and rounds once. Comparing is a subtraction whose sign is read. Zero
 * never carries a minus sign, and Fit and the negation both see to that.
 */
#include "platform/math/Exact.h"

#include <algorithm>
#include <array>
#include <bit>

namespace platform {
namespace {

using Digits = unsigned __int128;
using Wide = unsigned _BitInt(256);  // what two numbers make before they are rounded

// 2^96 is about 7.9 * 10^28, so any 28 digits fit, and some numbers of 29.
constexpr int kMostDecimals = 28, kBits = 96;
constexpr Digits kEnd = Digits(1) << kBits;

template <class T>
constexpr auto kPowers = [] {
    // 10^38 is the highest power of ten that 128 bits hold.
    constexpr int kCount = sizeof(T) == sizeof(Digits) ? 39 : 77;
    std::array<T, kCount> powers{};
    powers[0] = 1;
    for (int i = 1; i < kCount; ++i) powers[i] = powers[i - 1] * T(10);
    return powers;
}();

int BitsOf(Digits value) {
    const auto high = uint64_t(value >> 64);
    return high ? 64 + std::bit_width(high) : std::bit_width(uint64_t(value));
}
int BitsOf(Wide value) {
    const auto high = Digits(value >> 128);
    return high ? 128 + BitsOf(high) : BitsOf(Digits(value));
}

}  // namespace

// Drops as many decimals as it must.
template <class T>
Exact Exact::Fit(T digits, int decimals, bool negative) {
    if constexpr (sizeof(T) > sizeof(Digits))  // these are divided bit by bit
        if (BitsOf(digits) <= 128) return Fit(Digits(digits), decimals, negative);
    // 301 / 1000 lies just under the decimal digits in a bit, so this never drops too many: 100
    // bits are 4 over and give 1 digit. The loop adds what is still missing.
    const int tooLong = std::max(0, BitsOf(digits) - kBits) * 301 / 1000;  // digits, at least
    for (int drop = std::max({0, decimals - kMostDecimals, tooLong});; ++drop) {
        const T unit = kPowers<T>[drop], rest = digits % unit;
        T kept = digits / unit;
        const T half = unit / T(2);
        // A half goes to the even digit: 25 becomes 2 and 35 becomes 4. Each pass starts again
        // from the full digits, so nothing is rounded twice.
        if (drop && (rest > half || (rest == half && kept % T(2) != T(0)))) kept += T(1);
        // Rounding up can itself reach 2^96, so the test comes after it.
        if (kept >= T(kEnd)) continue;
        Exact result;
        result.digits = Digits(kept);
        result.decimals = int8_t(std::max(0, decimals - drop));
        result.negative = negative && kept != T(0);
        return result;
    }
}

Exact operator+(const Exact& a, const Exact& b) {
    // Both are below 2^96, so their sum can't overflow 128 bits.
    if (a.decimals == b.decimals && a.negative == b.negative)
        return Exact::Fit(a.digits + b.digits, a.decimals, a.negative);
    const int decimals = std::max(a.decimals, b.decimals);
    // Brings both to the same decimals: 1.5 + 0.25 becomes 150 + 25 with two decimals.
    const Wide first = Wide(a.digits) * kPowers<Wide>[decimals - a.decimals];
    const Wide second = Wide(b.digits) * kPowers<Wide>[decimals - b.decimals];
    if (a.negative == b.negative) return Exact::Fit(first + second, decimals, a.negative);
    // The digits are unsigned, so the smaller is taken from the larger, whose sign wins.
    return first >= second ? Exact::Fit(first - second, decimals, a.negative)
                           : Exact::Fit(second - first, decimals, b.negative);
}

Exact operator*(const Exact& a, const Exact& b) {
    const int decimals = a.decimals + b.decimals;
    const bool negative = a.negative != b.negative;
    // A product has at most as many bits as its factors together.
    if (BitsOf(a.digits) + BitsOf(b.digits) <= 127) return Exact::Fit(a.digits * b.digits, decimals, negative);
    return Exact::Fit(Wide(a.digits) * Wide(b.digits), decimals, negative);
}

// As on paper, digit by digit, until nothing is left or no digit more fits.
Exact operator/(const Exact& a, const Exact& b) {
    if (!b.digits) return {};
    Digits quotient = a.digits / b.digits, rest = a.digits % b.digits;
    int decimals = a.decimals - b.decimals;
    // Decimals can start below zero, and then the loop must go on: 1 / 0.25 starts as 1 / 25 with
    // -2 decimals and reaches 4 after two steps.
    while ((rest || decimals < 0) && decimals < kMostDecimals && quotient < kEnd / 10) {
        rest *= 10;
        quotient = quotient * 10 + rest / b.digits;
        rest %= b.digits;
        ++decimals;
    }
    // What is left is less than b's digits, so it decides only the last digit.
    if (rest * 2 > b.digits || (rest * 2 == b.digits && quotient % 2)) ++quotient;
    return Exact::Fit(quotient, decimals, a.negative != b.negative);
}

Exact Exact::operator-() const {
    Exact result = *this;
    result.negative = !negative && digits;
    return result;
}

std::strong_ordering operator<=>(const Exact& a, const Exact& b) {
    const Exact difference = a - b;
    if (!difference.digits) return std::strong_ordering::equal;
    return difference.negative ? std::strong_ordering::less : std::strong_ordering::greater;
}

int64_t Exact::Floor() const {
    const Digits unit = kPowers<Digits>[decimals], whole = digits / unit;
    // The digits have no sign, so a negative number with a remainder goes one further from zero:
    // -2.5 becomes -(2 + 1).
    return negative ? -int64_t(whole + (digits % unit != 0)) : int64_t(whole);
}
int64_t Exact::Round() const {
    const Digits unit = kPowers<Digits>[decimals], rest = digits % unit;
    Digits whole = digits / unit;
    if (rest * 2 > unit || (rest * 2 == unit && whole % 2)) ++whole;
    return negative ? -int64_t(whole) : int64_t(whole);
}

std::string Exact::ToText() const {
    std::string text;
    Digits left = digits;
    // Digits come lowest first and are turned around later. Going on up to place == decimals gives
    // the zeros in front: 5 with two decimals becomes 0.05.
    for (int place = 0; left || place <= decimals; ++place, left /= 10) {
        if (place == decimals && place) text += '.';
        text += char('0' + int(left % 10));
    }
    if (negative) text += '-';
    std::ranges::reverse(text);
    // Only behind a point may zeros go; otherwise 100 would become 1.
    if (decimals) text.erase(text.find_last_not_of('0') + 1);
    if (text.ends_with('.')) text.pop_back();
    return text;
}

}  // namespace platform
