#pragma once
#include <cstdint>
#include <string>
#include <string_view>

namespace platform {

// A number as its decimal digits, the way people round it: 2.675 is 2.68, whatever binary made of it.
class Decimal {
public:
    Decimal(uint64_t magnitude, bool negative);
    static Decimal OfDouble(double value);  // 15 significant digits
    static Decimal OfFloat(float value);    // as many as tell it from its neighbours

    void Scale(int powerOfTen) { point += powerOfTen; }
    void Round(int decimals);  // half goes away from zero
    void RoundSignificant(int digits);
    void DropSign() { negative = false; }
    bool IsNegative() const { return negative; }
    bool IsZero() const { return count == 0; }
    int Exponent() const { return point - 1; }
    int IntegerDigits() const { return point > 0 && count ? point : 0; }
    int Decimals() const { return count > point ? count - point : 0; }  // up to the last that isn't 0
    // The digit left of the point at 1, 2, ...; right of it at 0, -1, ...
    char Digit(int place) const {
        int at = point - place;
        return at >= 0 && at < count ? digits[at] : '0';
    }

    // With at least so many digits before the point and exactly so many after it.
    void Append(std::string& out, int integerDigits, int decimals, bool grouped) const;

private:
    Decimal() = default;
    void Read(const char* scientific, int length);
    void Trim();
    void Keep(int kept);

    char digits[32];
    int count = 0;  // without zeros at either end
    int point = 0;  // digits before the decimal point
    bool negative = false;
};

}  // namespace platform
