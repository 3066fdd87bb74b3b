/*
 * Writes a date or a time span by a pattern such as yyyy-MM-dd HH:mm. AppendMoment and AppendSpan
 * first turn an empty or one-letter pattern into a full one, then hand it to WalkMomentPattern,
 * which cuts it into runs of one letter and calls back for each. The callback appends the part
 * that belongs to the run and returns true, or returns false to have the run copied as it stands.
 * Output goes to the end of the caller's string.
 */
#include "platform/text/MomentPattern.h"

#include "platform/text/Decimal.h"
#include "platform/time/Clock.h"

namespace platform {

namespace {

// At least that many digits, with zeros in front: 5 in two digits is 05. The value must not be
// negative, or the cast makes it a huge number.
void AppendInteger(std::string& out, int64_t value, int digits) {
    Decimal(uint64_t(value), false).Append(out, digits, 0, false);
}

// "f" keeps zeros at the end, "F" drops them.
void AppendFraction(std::string& out, int64_t ticks, int digits, bool dropZeros) {
    // What is left of the second becomes a decimal fraction: 5000000 ticks scaled by seven places
    // are 0.5. The ticks must not be negative here either.
    Decimal fraction(uint64_t(ticks % TimeSpan::kTicksPerSecond), false);
    fraction.Scale(-7);
    // Digit(0) is the first place after the point. A second has seven places of ticks, so a run of
    // ten f still gives seven digits.
    for (int i = 0; i < digits && i < (dropZeros ? std::min(7, fraction.Decimals()) : 7); ++i)
        out += fraction.Digit(-i);
}

// Calls letter(c, length) for each run of one letter; quoted and escaped parts are copied.
template <class Letter>
void WalkMomentPattern(std::string& out, std::string_view pattern, Letter letter) {
    for (size_t at = 0; at < pattern.size();) {
        char c = pattern[at];
        if (c == '\'' || c == '"') {
            size_t end = pattern.find(c, at + 1);
            // Without a closing quote, npos as the length takes all the rest.
            out += pattern.substr(at + 1, end == pattern.npos ? end : end - at - 1);
            at = end == pattern.npos ? pattern.size() : end + 1;
        } else if (c == '\\' && at + 1 < pattern.size()) {
            out += pattern[at + 1];
            at += 2;
        } else if (c == '%') {  // lets a single letter stand as a pattern of its own
            ++at;
        } else {
            // MMM is one call with length 3, so the callback can tell a short name from a number
            // or a full name.
            size_t end = pattern.find_first_not_of(c, at);
            int length = int((end == pattern.npos ? pattern.size() : end) - at);
            if (!letter(c, length)) out.append(length, c);
            at += length;
        }
    }
}

}  // namespace

std::string_view StandardMomentPattern(char letter) {
    switch (letter) {
        case 'd':
            return "MM/dd/yyyy";
        case 'D':
            return "dddd, dd MMMM yyyy";
        case 't':
            return "HH:mm";
        case 'T':
            return "HH:mm:ss";
        case 'f':
            return "dddd, dd MMMM yyyy HH:mm";
        case 'F':
            return "dddd, dd MMMM yyyy HH:mm:ss";
        case 'g':
            return "MM/dd/yyyy HH:mm";
        case 'G':
            return "MM/dd/yyyy HH:mm:ss";
        case 'm':
        case 'M':
            return "MMMM dd";
        case 'y':
        case 'Y':
            return "yyyy MMMM";
        case 's':
            return "yyyy-MM-ddTHH:mm:ss";
        case 'u':
            return "yyyy-MM-dd HH:mm:ssZ";
        case 'o':
        case 'O':
            return "yyyy-MM-ddTHH:mm:ss.fffffff";
        case 'r':
        case 'R':
            // GMT needs its quotes, as the M would be written as the month. The T and Z in the
            // patterns above mean nothing to AppendMoment and are copied without them.
            return "ddd, dd MMM yyyy HH:mm:ss 'GMT'";
        default:
            return {};
    }
}

bool AppendMoment(std::string& out, DateTime moment, std::string_view pattern) {
    if (pattern.empty()) pattern = "G";
    // One letter is taken for a standard pattern, so the day number alone is asked for by "%d":
    // two characters, of which the walk skips the first.
    if (pattern.size() == 1) {
        pattern = StandardMomentPattern(pattern[0]);
        if (pattern.empty()) return false;
    }
    // Three letters cut March to Mar, and longer runs give the whole name, as no name reaches 99
    // characters.
    auto name = [&](const char* full, int length) { out += std::string_view(full).substr(0, length == 3 ? 3 : 99); };
    WalkMomentPattern(out, pattern, [&](char c, int length) {
        switch (c) {
            case 'y':
                // Up to two letters give the year within its century, so yy shows 2024 as 24. A
                // longer run gives the full year, filled up to the length of the run.
                AppendInteger(out, length <= 2 ? moment.Year() % 100 : moment.Year(), length);
                return true;
            case 'M':
                if (length > 2)
                    name(kMonthNames[moment.Month() - 1], length);
                else
                    AppendInteger(out, moment.Month(), length);
                return true;
            case 'd':
                if (length > 2)
                    name(kDayNames[int(moment.DayOfWeek())], length);
                else
                    AppendInteger(out, moment.Day(), length);
                return true;
            case 'H':
                AppendInteger(out, moment.Hour(), std::min(length, 2));
                return true;
            case 'h':
                // Hours 0 and 12 both show as 12, and 13 as 1: (13 + 11) % 12 + 1.
                AppendInteger(out, (moment.Hour() + 11) % 12 + 1, std::min(length, 2));
                return true;
            case 'm':
                AppendInteger(out, moment.Minute(), std::min(length, 2));
                return true;
            case 's':
                AppendInteger(out, moment.Second(), std::min(length, 2));
                return true;
            case 'f':
            case 'F':
                AppendFraction(out, moment.ticks, length, c == 'F');
                return true;
            case 't':
                // A single t leaves just the A or the P.
                out += std::string_view(moment.Hour() < 12 ? "AM" : "PM").substr(0, length);
                return true;
            default:
                return false;
        }
    });
    return true;
}

bool AppendSpan(std::string& out, TimeSpan span, std::string_view pattern) {
    // The sign is written once in front and the parts are taken from positive ticks, as
    // AppendInteger and AppendFraction need. INT64_MIN has no positive counterpart, so it shows
    // one tick short.
    if (span.ticks < 0) {
        out += '-';
        span.ticks = span.ticks == INT64_MIN ? INT64_MAX : -span.ticks;
    }
    if (pattern.size() <= 1) {
        if (!pattern.empty() && std::string_view("ctTgG").find(pattern[0]) == std::string_view::npos) return false;
        // Days and fractions appear only where there are some: 90061 seconds give 1.01:01:01, and
        // -90.5 give -00:01:30.5000000. The five letters accepted above all lead to this same
        // choice.
        pattern = span.Days() ? (span.ticks % TimeSpan::kTicksPerSecond ? "d.hh:mm:ss.fffffff" : "d.hh:mm:ss")
                              : (span.ticks % TimeSpan::kTicksPerSecond ? "hh:mm:ss.fffffff" : "hh:mm:ss");
    }
    WalkMomentPattern(out, pattern, [&](char c, int length) {
        switch (c) {
            case 'd':
                AppendInteger(out, span.Days(), length);
                return true;
            case 'h':
            case 'H':
                // Unlike a date's, these runs aren't held to two digits: hhh shows one hour as
                // 001.
                AppendInteger(out, span.Hours(), length);
                return true;
            case 'm':
                AppendInteger(out, span.Minutes(), length);
                return true;
            case 's':
                AppendInteger(out, span.Seconds(), length);
                return true;
            case 'f':
            case 'F':
                AppendFraction(out, span.ticks, length, c == 'F');
                return true;
            default:
                return false;
        }
    });
    return true;
}

}  // namespace platform
