/*
 * Reads moments from text in two ways that both fill a Parts and end in Build(), which checks the
 * ranges and makes the moment. Reader takes free text: Read() chooses by the next character
 * whether numbers, a word or a zone offset follow, and each of these cuts what it has used from
 * the front of rest. The pattern form walks along the pattern instead and cuts the text to match.
 * A piece that does not fit ends the reading with an empty optional.
 */
#include <algorithm>

#include "platform/text/MomentPattern.h"
#include "platform/time/Clock.h"
#include "platform/time/DateTime.h"

namespace platform {

namespace {

bool IsDigit(char c) { return c >= '0' && c <= '9'; }
// Setting bit 0x20 turns A to Z into a to z. Bytes of longer UTF-8 letters fall outside the range,
// so Korean text is no word here.
bool IsLetter(char c) { return (c | 0x20) >= 'a' && (c | 0x20) <= 'z'; }
bool SameLetters(std::string_view a, std::string_view b) {
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [](char x, char y) { return (x | 0x20) == (y | 0x20); });
}
// 1 for the first; a name may be cut to three letters.
template <size_t n>
int NameIndex(const char* const (&names)[n], std::string_view word) {
    for (size_t i = 0; i < n; ++i)
        if (SameLetters(word, names[i]) || SameLetters(word, std::string_view(names[i]).substr(0, 3)))
            return int(i) + 1;
    return 0;
}
// 49 becomes 2049 and 50 becomes 1950; a year written with three or more digits stays as it is.
int FullYear(int year, int digits) { return digits > 2 ? year : year + (year < 50 ? 2000 : 1900); }

// What was read so far; absent parts are negative.
struct Parts {
    int year = -1, month = -1, day = -1, hour = -1, minute = 0, second = 0;
    int64_t fraction = 0;
    int half = -1;  // of the day: 0 morning, 1 afternoon
    // In ticks ahead of UTC. Empty means that the text named no zone and is already local time.
    std::optional<int64_t> offset;

    std::optional<DateTime> Build() const {
        int hours = std::max(hour, 0);
        if (half >= 0) {
            // AM and PM need an hour from 1 to 12, so "13:00 PM" fails, and so does a PM without
            // an hour.
            if (hours < 1 || hours > 12) return std::nullopt;
            // 12 counts as 0 within its half: 12 AM gives 0, 12 PM gives 12 and 9 PM gives 21.
            hours = hours % 12 + half * 12;
        }
        DateTime today = DateTime::Now();
        bool noDate = year < 0 && month < 0 && day < 0;
        if (noDate && hour < 0) return std::nullopt;
        // Without any date the moment is today. A month without a year is in this year, but a day
        // or year without a month stays at -1 and fails the check below.
        int y = year < 0 ? today.Year() : year, m = noDate ? today.Month() : month, d = noDate ? today.Day() : day;
        if (d < 0) d = 1;
        if (y < 1 || y > 9999 || m < 1 || m > 12 || d < 1 || d > DateTime::DaysInMonth(y, m) || hours > 23 ||
            minute > 59 || second > 59)
            return std::nullopt;
        DateTime moment = DateTime(y, m, d, hours, minute, second) + TimeSpan{fraction};
        // Taking off the text's offset gives UTC, and adding the machine's gives local time:
        // 09:30+01:00 is 08:30 UTC, or 17:30 on a machine nine hours ahead.
        return offset ? moment - TimeSpan{*offset} + TimeSpan{Clock::LocalOffsetTicks()} : moment;
    }
};

class Reader {
public:
    explicit Reader(std::string_view text) : rest(text) {}

    std::optional<DateTime> Read() {
        while (!rest.empty()) {
            char c = rest.front();
            bool good = true;
            // A plus or minus starts a zone only once an hour is known; the dashes within a date
            // are used up by ReadNumbers(). Each branch shortens rest or fails, so the loop ends.
            if (IsDigit(c))
                good = ReadNumbers();
            else if (IsLetter(c))
                good = ReadWord();
            else if ((c == '+' || c == '-') && parts.hour >= 0)
                good = ReadOffset();
            else if (c == ' ' || c == ',' || c == '\t')
                rest.remove_prefix(1);
            else
                good = false;
            if (!good) return std::nullopt;
        }
        return parts.Build();
    }

private:
    bool Take(char c) {
        if (rest.empty() || rest.front() != c) return false;
        rest.remove_prefix(1);
        return true;
    }
    // Answers the number of digits.
    int Number(int& value, int most = 4) {
        int digits = 0;
        // Stopping at four digits keeps value small and splits longer runs: "20240301" leaves
        // "0301", which ReadNumbers() then refuses as a separator.
        for (value = 0; digits < most && digits < int(rest.size()) && IsDigit(rest[digits]); ++digits)
            value = value * 10 + (rest[digits] - '0');
        rest.remove_prefix(digits);
        return digits;
    }

    bool ReadNumbers() {
        int first = 0;
        int digits = Number(first);
        if (rest.empty() || IsLetter(rest.front()) || rest.front() == ' ' || rest.front() == ',') {
            if (IsHalfNext()) return digits <= 2 && Set(parts.hour, first);  // "9 PM"
            // A short number is the day if a month is known or more text follows, as in "1 Mar
            // 2024". A lone "0" is neither day nor year and fails.
            if (digits <= 2 && parts.day < 0 && (parts.month >= 0 || !rest.empty())) return Set(parts.day, first);
            return parts.month >= 0 && Set(parts.year, FullYear(first, digits));
        }
        if (Take(':')) return ReadTime(first);
        char separator = rest.front();
        if (separator != '-' && separator != '/' && separator != '.') return false;
        rest.remove_prefix(1);
        int second = 0, third = 0;
        if (!Number(second)) {  // "1-Mar-2024"
            size_t length = std::find_if_not(rest.begin(), rest.end(), IsLetter) - rest.begin();
            second = NameIndex(kMonthNames, rest.substr(0, length));
            rest.remove_prefix(length);
            if (!second || !Take(separator)) return false;
            int yearDigits = Number(third);
            return yearDigits && Date(FullYear(third, yearDigits), second, first);
        }
        bool yearFirst = digits > 2;
        // Two parts are year and month, or month and day: "2024-3" is 1 March 2024, "3/1" is 1
        // March of this year.
        if (!Take(separator)) return yearFirst ? Date(first, second, 1) : Date(DateTime::Now().Year(), first, second);
        int thirdDigits = Number(third);
        if (!thirdDigits) return false;
        return yearFirst ? Date(first, second, third) : Date(FullYear(third, thirdDigits), first, second);
    }

    bool IsHalfNext() const {
        // Looks past the spaces without using them up, as ReadWord() takes the AM or PM later. The
        // min keeps substr() within bounds when nothing but spaces is left.
        std::string_view next = rest.substr(std::min(rest.find_first_not_of(' '), rest.size())).substr(0, 2);
        return SameLetters(next, "AM") || SameLetters(next, "PM");
    }

    bool Date(int year, int month, int day) {
        return Set(parts.year, year) && Set(parts.month, month) && Set(parts.day, day);
    }
    static bool Set(int& part, int to) {
        // A part given twice, such as a second date or hour, makes the whole text unreadable
        // instead of replacing the first.
        if (part >= 0) return false;
        part = to;
        return true;
    }

    bool ReadTime(int hour) {
        if (!Set(parts.hour, hour) || !Number(parts.minute, 2)) return false;
        if (!Take(':')) return true;
        if (!Number(parts.second, 2)) return false;
        if (!Take('.')) return true;
        // The first digit counts 1,000,000 ticks, so ".25" adds 2,000,000 + 500,000. After seven
        // digits the unit is 0, and further digits are read without effect.
        int64_t unit = TimeSpan::kTicksPerSecond / 10;
        if (rest.empty() || !IsDigit(rest.front())) return false;
        for (; !rest.empty() && IsDigit(rest.front()); rest.remove_prefix(1), unit /= 10)
            parts.fraction += (rest.front() - '0') * unit;
        return true;
    }

    bool ReadOffset() {
        int sign = rest.front() == '-' ? -1 : 1;
        rest.remove_prefix(1);
        int hours = 0, minutes = 0;
        // The colon and the minutes may be absent: "+09:00", "+0900" and "+9" all give nine hours.
        if (!Number(hours, 2)) return false;
        Take(':');
        Number(minutes, 2);
        parts.offset = sign * (hours * 60 + minutes) * 60 * TimeSpan::kTicksPerSecond;
        return true;
    }

    bool ReadWord() {
        size_t length = std::find_if_not(rest.begin(), rest.end(), IsLetter) - rest.begin();
        std::string_view word = rest.substr(0, length);
        rest.remove_prefix(length);
        if (SameLetters(word, "T") && parts.day >= 0 && parts.hour < 0) return true;
        if (SameLetters(word, "Z") || SameLetters(word, "GMT") || SameLetters(word, "UTC")) {
            parts.offset = 0;
            return true;
        }
        if (SameLetters(word, "AM") || SameLetters(word, "PM")) return Set(parts.half, (word[0] | 0x20) == 'p');
        if (int month = NameIndex(kMonthNames, word)) return Set(parts.month, month);
        // A weekday is accepted but not compared with the date. A word that is no name either
        // gives 0 and fails the reading.
        return NameIndex(kDayNames, word) > 0;
    }

    std::string_view rest;
    Parts parts;
};

}  // namespace

std::optional<DateTime> DateTime::Parse(std::string_view text) { return Reader(text).Read(); }

std::optional<DateTime> DateTime::Parse(std::string_view text, std::string_view pattern) {
    if (pattern.size() == 1) pattern = StandardMomentPattern(pattern[0]);
    Parts parts;
    auto number = [&](size_t least, size_t most, int& into) {
        size_t digits = 0;
        into = 0;
        for (; digits < most && digits < text.size() && IsDigit(text[digits]); ++digits)
            into = into * 10 + (text[digits] - '0');
        text.remove_prefix(digits);
        return digits >= least;
    };
    auto name = [&](const auto& names, bool full, int& into) {
        for (size_t i = 0; i < std::size(names); ++i) {
            std::string_view wanted = std::string_view(names[i]).substr(0, full ? 99 : 3);
            if (!SameLetters(text.substr(0, wanted.size()), wanted)) continue;
            text.remove_prefix(wanted.size());
            into = int(i) + 1;
            return true;
        }
        return false;
    };
    char quote = 0;
    for (size_t at = 0; at < pattern.size();) {
        char c = pattern[at];
        // A run of the same letter is one field, and its length says how the field is written: M
        // for one or two digits, MM for exactly two, MMM for a short name, MMMM for a full one.
        size_t end = std::min(pattern.find_first_not_of(c, at), pattern.size());
        size_t length = end - at;
        size_t digits = std::min<size_t>(length, 2);
        bool good = true;
        int ignored = 0;
        // The quotes themselves are not expected in the text; what stands between them is matched
        // letter by letter.
        if (c == '\'' || c == '"') {
            quote = quote == c ? 0 : c;
            ++at;
            continue;
        }
        if (quote || std::string_view("yMdHhmsft").find(c) == std::string_view::npos) {
            good = !text.empty() && text.front() == c;
            if (good) text.remove_prefix(1);
            end = at + 1;
        } else if (c == 'y') {
            good = number(length, length < 3 ? 2 : length, parts.year);
            // The pattern's length decides about the century, not the digits found: "yy" turns 24
            // into 2024, while "yyyy" leaves 0024 as year 24.
            parts.year = FullYear(parts.year, int(length));
        } else if (c == 'M') {
            good = length > 2 ? name(kMonthNames, length > 3, parts.month) : number(digits, 2, parts.month);
        } else if (c == 'd') {
            good = length > 2 ? name(kDayNames, length > 3, ignored) : number(digits, 2, parts.day);
        } else if (c == 'H' || c == 'h') {
            good = number(digits, 2, parts.hour);
        } else if (c == 'm') {
            good = number(digits, 2, parts.minute);
        } else if (c == 's') {
            good = number(digits, 2, parts.second);
        } else if (c == 'f') {
            int value = 0;
            good = length <= 7 && number(length, length, value);
            // The digits are scaled up to seven places, which are ticks: "089" for fff becomes
            // 890,000, or 89 ms.
            parts.fraction = value;
            for (size_t i = length; i < 7; ++i) parts.fraction *= 10;
        } else if (c == 't') {
            std::string_view word = text.substr(0, length);
            good = word.size() == length && ((word[0] | 0x20) == 'a' || (word[0] | 0x20) == 'p');
            if (good) parts.half = (word[0] | 0x20) == 'p';
            text.remove_prefix(word.size());
        }
        if (!good) return std::nullopt;
        at = end;
    }
    if (!text.empty()) return std::nullopt;
    // Build() would refuse a year without a month, so a pattern with just a year means January.
    if (parts.year > 0 && parts.month < 0) parts.month = 1;
    return parts.Build();
}

}  // namespace platform
