#pragma once
#include <compare>
#include <concepts>
#include <cstdint>
#include <string>

namespace platform {

// A number with decimals as people count with it: some 28 digits, and nothing lost to binary fractions. What doesn't
// fit is rounded, a half to the even digit.
class Exact {
public:
    constexpr Exact() = default;
    template <std::integral T>
    constexpr Exact(T value) : digits(value < 0 ? 0 - uint64_t(value) : uint64_t(value)), negative(value < 0) {}

    friend Exact operator+(const Exact& a, const Exact& b);
    friend Exact operator-(const Exact& a, const Exact& b) { return a + -b; }
    friend Exact operator*(const Exact& a, const Exact& b);
    friend Exact operator/(const Exact& a, const Exact& b);  // 0 when b is
    Exact operator-() const;
    Exact& operator+=(const Exact& other) { return *this = *this + other; }

    friend std::strong_ordering operator<=>(const Exact& a, const Exact& b);
    friend bool operator==(const Exact& a, const Exact& b) { return (a <=> b) == 0; }

    int64_t Floor() const;
    int64_t Round() const;  // a half to the even neighbour
    std::string ToText() const;

private:
    using Digits = unsigned __int128;  // below 2^96

    template <class T>
    static Exact Fit(T digits, int decimals, bool negative);

    Digits digits = 0;
    int8_t decimals = 0;
    bool negative = false;
};

}  // namespace platform
