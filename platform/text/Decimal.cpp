#include "platform/text/Decimal.h"

#include <algorithm>
#include <charconv>

namespace platform {

Decimal::Decimal(uint64_t magnitude, bool negative) : negative(negative) {
    count = point = int(std::to_chars(digits, digits + sizeof digits, magnitude).ptr - digits);
    Trim();
}

Decimal Decimal::OfDouble(double value) {
    Decimal made;
    char text[64];
    // Beyond 15 digits a double is a whole number, which is shown in full.
    int precision = value > -1e15 && value < 1e15 ? 14 : 16;
    made.Read(text,
              int(std::to_chars(text, text + sizeof text, value, std::chars_format::scientific, precision).ptr - text));
    return made;
}

Decimal Decimal::OfFloat(float value) {
    if (value >= 1e7f || value <= -1e7f) return OfDouble(value);
    Decimal made;
    char text[64];
    made.Read(text, int(std::to_chars(text, text + sizeof text, value, std::chars_format::scientific).ptr - text));
    return made;
}

// "-1.2345e+02"
void Decimal::Read(const char* text, int length) {
    const char* end = text + length;
    const char* exponent = std::find(text, end, 'e');
    for (const char* at = text; at < exponent; ++at) {
        if (*at == '-')
            negative = true;
        else if (*at != '.')
            digits[count++] = *at;
    }
    exponent += exponent[1] == '+' ? 2 : 1;
    std::from_chars(exponent, end, point);
    ++point;
    Trim();
}

void Decimal::Trim() {
    int zeros = 0;
    while (zeros < count && digits[zeros] == '0') ++zeros;
    std::copy(digits + zeros, digits + count, digits);
    count -= zeros;
    point -= zeros;
    while (count && digits[count - 1] == '0') --count;
    if (!count) {
        point = 0;
        negative = false;
    }
}

void Decimal::Keep(int kept) {
    if (kept >= count) return;
    bool up = kept >= 0 && digits[kept] >= '5';
    count = std::max(kept, 0);
    if (up) {
        while (count && digits[count - 1] == '9') --count;
        if (count) {
            ++digits[count - 1];
        } else {
            digits[count++] = '1';
            ++point;
        }
    }
    Trim();
}

void Decimal::Round(int decimals) { Keep(point + decimals); }

void Decimal::RoundSignificant(int wanted) { Keep(wanted); }

void Decimal::Append(std::string& out, int integerDigits, int decimals, bool grouped) const {
    for (int place = std::max(IntegerDigits(), integerDigits); place > 0; --place) {
        out += Digit(place);
        if (grouped && place > 1 && place % 3 == 1) out += ',';
    }
    if (decimals > 0) out += '.';
    for (int i = 0; i < decimals; ++i) out += Digit(-i);
}

}  // namespace platform
