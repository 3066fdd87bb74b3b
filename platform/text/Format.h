#pragma once
#include <string>
#include <type_traits>

#include "platform/time/DateTime.h"

namespace platform {

// One value to show. Numbers and dates are shown the same everywhere: 1,234.5 and 03/01/2024 21:30:00.
class FormatValue {
public:
    FormatValue() = default;  // nothing: shows as an empty text
    FormatValue(std::nullptr_t) {}
    FormatValue(const char* value) : kind(value ? Kind::Text : Kind::None), text(value ? value : "") {}
    template <class T>
    requires(std::is_convertible_v<const T&, std::string_view> && !std::is_pointer_v<T>) FormatValue(const T& value)
        : kind(Kind::Text), text(value) {}
    FormatValue(bool value) : kind(Kind::Text), text(value ? "True" : "False") {}
    FormatValue(char value) : kind(Kind::Character), character(value) {}
    template <class T>
    requires(std::is_integral_v<T> || std::is_enum_v<T>) FormatValue(T value)
        : kind(std::is_unsigned_v<T> ? Kind::Unsigned : Kind::Integer), bytes(sizeof(T)), integer(int64_t(value)) {}
    FormatValue(float value) : kind(Kind::Float), real(value) {}
    FormatValue(double value) : kind(Kind::Double), real(value) {}
    FormatValue(DateTime value) : kind(Kind::Moment), integer(value.ticks) {}
    FormatValue(TimeSpan value) : kind(Kind::Span), integer(value.ticks) {}

private:
    friend class Formatter;
    enum class Kind : uint8_t { None, Text, Character, Integer, Unsigned, Float, Double, Moment, Span };
    Kind kind = Kind::None;
    uint8_t bytes = 8;
    std::string_view text;
    union {
        int64_t integer = 0;
        double real;
        char character;
    };
};

std::string FormatList(std::string_view format, const FormatValue* values, int count);

// Format("{0:N0} of {1,5}", owned, "all"). Patterns: N0 F1 P0 D2 X E2 G, 00 0.0000 #,0.## #,### and dates like
// yyyy-MM-dd HH:mm. A malformed format, or one that asks for a value that isn't there, shows its own text unchanged.
template <class... V>
std::string Format(std::string_view format, const V&... values) {
    const FormatValue list[sizeof...(V) + 1] = {FormatValue(values)..., FormatValue()};
    return FormatList(format, list, sizeof...(V));
}

// One value in one pattern: ToText(amount, "N0"), ToText(DateTime::Now(), "yyMMddHHmm"). A pattern that doesn't suit
// the value shows itself.
std::string ToText(const FormatValue& value, std::string_view pattern = {});

}  // namespace platform
