/*
 * Writes a decimal number by a pattern of digit places such as #,0.## or 0;(0);none.
 * AppendByPattern cuts the pattern at its semicolons and chooses a section by the number's sign.
 * The constructor of Section measures that text, the number is scaled and rounded by the measures,
 * and Section::Append walks the text again to write it. Each pass goes through PatternWalk, so
 * quotes and backslashes mean the same in all of them.
 */
#include "platform/text/NumberPattern.h"

#include <algorithm>
#include <utility>

namespace platform {

namespace {

// Walks a pattern and tells literal characters from those with a meaning.
class PatternWalk {
public:
    explicit PatternWalk(std::string_view pattern) : rest(pattern) {}
    // Steps to the next character that counts and leaves what follows it in rest. Quotes and
    // escaping backslashes are dropped. Only the quote that opened a part closes it, and an
    // unclosed one makes everything after it literal.
    bool Next() {
        for (; !rest.empty(); rest.remove_prefix(1)) {
            character = rest.front();
            if (quote) {
                if (character == quote) {
                    quote = 0;
                    continue;
                }
                literal = true;
            } else if (character == '\'' || character == '"') {
                quote = character;
                continue;
            } else if (character == '\\' && rest.size() > 1) {
                rest.remove_prefix(1);
                character = rest.front();
                literal = true;
            } else {
                literal = false;
            }
            rest.remove_prefix(1);
            return true;
        }
        return false;
    }
    std::string_view rest;
    char character = 0;
    bool literal = false;

private:
    char quote = 0;
};

// The measures of one section: #,0.## has two places of which at least one is shown, up to two
// decimals of which none must be shown, and grouping.
struct Section {
    explicit Section(std::string_view text) : text(text) {
        int commas = 0;
        for (PatternWalk walk(text); walk.Next();) {
            if (walk.literal) continue;
            switch (walk.character) {
                case '0':
                case '#':
                    // A comma between two places asks for grouping. Those after the last place
                    // stay counted in commas and divide by a thousand each.
                    grouped |= commas > 0 && !pointSeen && places > 0;
                    commas = 0;
                    if (pointSeen) {
                        ++decimals;
                        if (walk.character == '0') leastDecimals = decimals;
                    } else {
                        ++places;
                        // From the first 0 on, every place must be shown, so #0# needs two digits.
                        if (walk.character == '0' || leastPlaces) ++leastPlaces;
                    }
                    break;
                case ',':
                    if (!pointSeen) ++commas;
                    break;
                case '.':
                    if (!pointSeen) scale -= 3 * std::exchange(commas, 0);
                    pointSeen = true;
                    break;
                case '%':
                    scale += 2;
                    break;
            }
        }
        // Without a point, the commas at the end are settled here: "0," shows 1234 as 1.
        if (!pointSeen && places) scale -= 3 * commas;
    }

    void Append(std::string& out, const Decimal& number) const {
        if (number.IsNegative()) out += '-';
        int place = places;
        // As many decimals as the number has, within the limits of the pattern: 1.5 shows four in
        // 0.0000 and one in 0.##.
        int shownDecimals = std::max(leastDecimals, std::min(number.Decimals(), decimals)), decimal = 0;
        bool started = false, pointWritten = false;
        // Writes the digits from one place down to just above another, place 1 being the units. It
        // starts no higher than the number or the zeros of the pattern reach, so 7 in 00 starts at
        // place 2 and gives 07.
        auto integer = [&](int from, int to) {
            for (int at = std::min(from, std::max(number.IntegerDigits(), leastPlaces)); at > to; --at) {
                out += number.Digit(at);
                if (grouped && at > 1 && at % 3 == 1) out += ',';
            }
        };
        for (PatternWalk walk(text); walk.Next();) {
            char c = walk.character;
            if (walk.literal) {
                out += c;
            } else if (c == '0' || c == '#') {
                if (pointWritten) {
                    if (decimal < shownDecimals) out += number.Digit(-decimal++);
                } else {
                    // The first place also takes all digits that have no place of their own: 123
                    // in 00 writes 12 here and 3 at the next place.
                    integer(started ? place : 1'000, place - 1);
                    started = true;
                    --place;
                }
            } else if (c == '.') {
                // A pattern that begins with its point still shows the whole part: 12.5 in .00
                // gives 12.50.
                if (!started && decimals) integer(1'000, 0);
                if (!pointWritten && shownDecimals) out += '.';
                started = pointWritten = true;
            } else if (c != ',') {
                out += c;
            }
        }
    }

    std::string_view text;
    int places = 0, leastPlaces = 0, decimals = 0, leastDecimals = 0, scale = 0;
    bool grouped = false, pointSeen = false;
};

}  // namespace

void AppendByPattern(std::string& out, Decimal number, std::string_view pattern) {
    std::string_view sections[3] = {pattern};
    int count = 1;
    for (PatternWalk walk(pattern); count < 3 && walk.Next();) {
        if (walk.literal || walk.character != ';') continue;
        std::string_view& last = sections[count - 1];
        // rest begins behind the semicolon, so the section ends one character before it: in
        // 0;(0);none that is 10 - 8 - 1 = 1 character.
        last = last.substr(0, last.size() - walk.rest.size() - 1);
        sections[count++] = walk.rest;
    }

    auto rounded = [&](const Section& section) {
        Decimal result = number;
        result.Scale(section.scale);
        result.Round(section.decimals);
        return result;
    };
    // A section for negative numbers brings its own mark, such as brackets, so the minus is
    // dropped below. Without one, the first section is used and the minus stays.
    bool own = number.IsNegative() && count > 1 && !sections[1].empty();
    Section section(sections[own ? 1 : 0]);
    // Rounding has to come before the test for zero: in 0.0;(0.0), -0.001 becomes zero and loses
    // its brackets, while -0.1 keeps them.
    Decimal shown = rounded(section);
    if (shown.IsZero())  // what rounds to zero is shown as zero is
        section = Section(sections[count > 2 && !sections[2].empty() ? 2 : 0]);
    else if (own)
        shown.DropSign();
    section.Append(out, shown);
}

}  // namespace platform
