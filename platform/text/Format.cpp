#include "platform/text/Format.h"

#include <charconv>
#include <cmath>

#include "platform/text/MomentPattern.h"
#include "platform/text/NumberPattern.h"

namespace platform {

class Formatter {
public:
    using Kind = FormatValue::Kind;

    // Answers false when the pattern doesn't suit the value.
    static bool Append(std::string& out, const FormatValue& value, std::string_view pattern) {
        switch (value.kind) {
            case Kind::None:
                return true;
            case Kind::Text:
                out += value.text;
                return true;
            case Kind::Character:
                out += value.character;
                return true;
            case Kind::Moment:
                return AppendMoment(out, DateTime(value.integer), pattern);
            case Kind::Span:
                return AppendSpan(out, TimeSpan{value.integer}, pattern);
            default:
                return AppendNumber(out, value, pattern);
        }
    }

private:
    static bool IsReal(const FormatValue& value) { return value.kind == Kind::Float || value.kind == Kind::Double; }

    static Decimal Digits(const FormatValue& value) {
        if (value.kind == Kind::Float) return Decimal::OfFloat(float(value.real));
        if (value.kind == Kind::Double) return Decimal::OfDouble(value.real);
        bool negative = value.kind == Kind::Integer && value.integer < 0;
        return Decimal(negative ? 0 - uint64_t(value.integer) : uint64_t(value.integer), negative);
    }

    static bool AppendNumber(std::string& out, const FormatValue& value, std::string_view pattern) {
        if (IsReal(value) && !std::isfinite(value.real)) {
            out += std::isnan(value.real) ? "NaN" : value.real < 0 ? "-Infinity" : "Infinity";
            return true;
        }
        if (pattern.empty()) pattern = "G";
        int precision = -1;
        if (!IsStandard(pattern, precision)) {
            AppendByPattern(out, Digits(value), pattern);
            return true;
        }
        Decimal number = Digits(value);
        int decimals = precision < 0 ? 2 : precision;
        char letter = char(pattern[0] & ~0x20);
        switch (letter) {
            case 'P':
                number.Scale(2);
                [[fallthrough]];
            case 'N':
            case 'F':
                number.Round(decimals);
                if (number.IsNegative()) out += '-';
                number.Append(out, 1, decimals, letter != 'F');
                if (letter == 'P') out += '%';
                return true;
            case 'D':
                if (IsReal(value)) return false;
                if (number.IsNegative()) out += '-';
                number.Append(out, std::max(precision, 1), 0, false);
                return true;
            case 'X':
                if (IsReal(value)) return false;
                AppendHexadecimal(out, value, pattern[0] == 'X', precision);
                return true;
            case 'E':
                AppendExponent(out, number, precision < 0 ? 6 : precision, pattern[0], 3);
                return true;
            case 'R':
            case 'G':
                AppendGeneral(out, number, IsReal(value), precision, value.kind == Kind::Float ? 7 : 15);
                return true;
            default:
                return false;
        }
    }

    // One letter with up to two digits.
    static bool IsStandard(std::string_view pattern, int& precision) {
        auto isLetter = [](char c) { return (c | 0x20) >= 'a' && (c | 0x20) <= 'z'; };
        if (!isLetter(pattern[0]) || pattern.size() > 3) return false;
        const char* end = pattern.data() + pattern.size();
        return pattern.size() == 1 || (pattern[1] >= '0' && pattern[1] <= '9' &&
                                       std::from_chars(pattern.data() + 1, end, precision).ptr == end);
    }

    static void AppendGeneral(std::string& out, Decimal number, bool real, int precision, int usual) {
        bool whole = number.Decimals() == 0 && number.IntegerDigits() <= 15;
        if (precision > 0)
            number.RoundSignificant(precision);
        else if (real && !whole)
            number.RoundSignificant(usual);
        bool tiny = !number.IsZero() && number.IntegerDigits() == 0 && number.Decimals() > 0 && number.Exponent() < -5;
        bool huge = real && number.IntegerDigits() > (precision > 0 ? precision : 15);
        if (tiny || huge) return AppendExponent(out, number, -1, 'E', 2);
        if (number.IsNegative()) out += '-';
        number.Append(out, 1, number.Decimals(), false);
    }

    static void AppendExponent(std::string& out, Decimal number, int decimals, char letter, int exponentDigits) {
        int exponent = number.IsZero() ? 0 : number.Exponent();
        number.Scale(-exponent);
        if (decimals >= 0) {
            number.Round(decimals);
            if (number.IntegerDigits() > 1) {  // 9.99 became 10
                number.Scale(-1);
                ++exponent;
            }
        }
        if (number.IsNegative()) out += '-';
        number.Append(out, 1, decimals < 0 ? number.Decimals() : decimals, false);
        out += letter;
        out += exponent < 0 ? '-' : '+';
        Decimal(uint64_t(std::abs(exponent)), false).Append(out, exponentDigits, 0, false);
    }

    static void AppendHexadecimal(std::string& out, const FormatValue& value, bool upper, int digits) {
        uint64_t bits = uint64_t(value.integer);
        if (value.bytes < 8) bits &= (uint64_t(1) << 8 * value.bytes) - 1;
        char text[16];
        int length = int(std::to_chars(text, text + sizeof text, bits, 16).ptr - text);
        if (digits > length) out.append(digits - length, '0');
        for (int i = 0; i < length; ++i) out += upper && text[i] >= 'a' ? char(text[i] & ~0x20) : text[i];
    }
};

namespace {

// Reads "{index[,width][:pattern]}" after its opening brace.
struct Placeholder {
    int index = 0, width = 0;
    std::string pattern;

    bool Read(std::string_view format, size_t& at) {
        auto skipBlanks = [&] {
            while (at < format.size() && format[at] == ' ') ++at;
        };
        auto number = [&](int& to) {
            auto [end, error] = std::from_chars(format.data() + at, format.data() + format.size(), to);
            at = size_t(end - format.data());
            return error == std::errc();
        };
        if (!number(index) || index < 0) return false;
        skipBlanks();
        if (at < format.size() && format[at] == ',') {
            ++at;
            skipBlanks();
            if (!number(width) || std::abs(width) > 10'000) return false;
            skipBlanks();
        }
        if (at < format.size() && format[at] == ':') {
            for (++at; at < format.size(); ++at) {
                char c = format[at];
                bool doubled = at + 1 < format.size() && format[at + 1] == c;
                if (c == '{' && !doubled) return false;
                if (c == '}' && !doubled) break;
                if (c == '{' || c == '}') ++at;
                pattern += c;
            }
        }
        return at < format.size() && format[at++] == '}';
    }
};

int Letters(std::string_view text) {
    int count = 0;
    for (char c : text) count += (c & 0xC0) != 0x80;
    return count;
}

}  // namespace

std::string FormatList(std::string_view format, const FormatValue* values, int count) {
    std::string out;
    out.reserve(format.size() + 16);
    for (size_t at = 0; at < format.size();) {
        char c = format[at++];
        if (c != '{' && c != '}') {
            out += c;
            continue;
        }
        if (at < format.size() && format[at] == c) {
            out += c;
            ++at;
            continue;
        }
        Placeholder place;
        if (c == '}' || !place.Read(format, at) || place.index >= count) return std::string(format);
        size_t start = out.size();
        if (!Formatter::Append(out, values[place.index], place.pattern)) return std::string(format);
        if (place.width) {
            int missing = std::abs(place.width) - Letters(std::string_view(out).substr(start));
            if (missing > 0) out.insert(place.width > 0 ? start : out.size(), size_t(missing), ' ');
        }
    }
    return out;
}

std::string ToText(const FormatValue& value, std::string_view pattern) {
    std::string out;
    return Formatter::Append(out, value, pattern) ? out : std::string(pattern);
}

}  // namespace platform
