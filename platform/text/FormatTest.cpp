/*
 * Holds single values and whole formats to the text they must give. The first test runs a table of
 * value, pattern and expected text through ToText, and the second gives Format placeholders,
 * widths and malformed formats. The cases share no state, so a row can be added or taken out
 * alone.
 */
#include "platform/text/Format.h"

#include <gtest/gtest.h>

#include <cmath>

using namespace platform;

// Many rows sit at an edge of a rule. 2.675 must give 2.68 although its binary value lies just
// below the half, so rounding has to work on decimal digits. In "0,,.0M" each comma before the
// point divides by a thousand: 12345678 becomes 12.345678 and then 12.3.
TEST(FormatTest, ShowsValuesByTheirPatterns) {
    struct Case {
        FormatValue value;
        const char* pattern;
        const char* expected;
    } cases[] = {
        {1234567, "N0", "1,234,567"},
        {-1234567, "n2", "-1,234,567.00"},
        {999.995, "N2", "1,000.00"},
        {2.675, "F2", "2.68"},
        {0.285f, "F2", "0.29"},
        {-0.4, "N0", "0"},
        {0.3, "P0", "30%"},
        {0.1234567f, "P4", "12.3457%"},
        {12, "P0", "1,200%"},
        {7, "D2", "07"},
        {-7, "D3", "-007"},
        {255, "X", "FF"},
        {int16_t(-1), "x6", "00ffff"},
        {INT64_MIN, "N0", "-9,223,372,036,854,775,808"},
        {UINT64_MAX, "", "18446744073709551615"},
        {0.1 + 0.2, "", "0.3"},
        {0.1f + 0.7f, "", "0.8"},
        {16777216.0f, "", "16777216"},
        {1234567.891, "", "1234567.891"},
        {1e21, "", "1E+21"},
        {0.0000012, "", "1.2E-06"},
        {12345.678, "E3", "1.235E+004"},
        {9999.9, "E2", "1.00E+004"},
        {NAN, "N0", "NaN"},
        {7, "00", "07"},
        {123, "00", "123"},
        {1.5, "0.0000", "1.5000"},
        {1234.5, "#,0.##", "1,234.5"},
        {1234.0, "#,0.##", "1,234"},
        {0, "#,0", "0"},
        {0, "#,###", ""},
        {1234567, "#,###", "1,234,567"},
        {0.5, "#.00", ".50"},
        {61.4, "0.", "61"},
        {0.456, "0.#%", "45.6%"},
        {12345678, "0,,.0M", "12.3M"},
        {-5, "0;(0);none", "(5)"},
        {0, "0;(0);none", "none"},
        {-0.001, "0.0;(0.0)", "0.0"},
        {-0.1, "0.0;(0.0)", "(0.1)"},
        {5, "0 'of' \\0", "5 of 0"},
        {1234567, "000-0000", "123-4567"},
        {"text", "N0", "text"},
        {true, "", "True"},
        {nullptr, "N0", ""},
        {DateTime(2024, 3, 1, 21, 5, 9), "yyyy-MM-dd HH:mm", "2024-03-01 21:05"},
        {DateTime(2024, 3, 1, 21, 5, 9), "yyMMddHHmm", "2403012105"},
        {DateTime(2024, 3, 1, 21, 5, 9), "", "03/01/2024 21:05:09"},
        {DateTime(2024, 3, 1, 0, 5, 9), "ddd d MMM h:mm tt", "Fri 1 Mar 12:05 AM"},
        {TimeSpan::FromSeconds(90061), "", "1.01:01:01"},
        {TimeSpan::FromSeconds(-90.5), "", "-00:01:30.5000000"},
        {TimeSpan::FromSeconds(3661), "hh\\:mm", "01:01"},
    };
    // The pattern and the expected text go into the message because all rows fail at this one
    // statement.
    for (auto& [value, pattern, expected] : cases)
        EXPECT_EQ(ToText(value, pattern), expected) << pattern << " for " << expected;
}

TEST(FormatTest, PutsValuesIntoTheirPlacesAndLeavesAMalformedTextAsItIs) {
    EXPECT_EQ(Format("{1} {0:N0}/{0:D5} {{x}}", 1234, "gold"), "gold 1,234/01234 {x}");
    // The Korean word is two characters in six bytes, and two spaces fill it up to four, so a
    // width doesn't count bytes. A negative width puts the spaces behind.
    EXPECT_EQ(Format("[{0,4}] [{0,-4}] [{1,4}]", 42, "금화"), "[  42] [42  ] [  금화]");
    EXPECT_EQ(Format("no values"), "no values");
    // One bad place spoils the whole format: "50 } {0}" comes back as it is, though its {0} alone
    // would be fine.
    for (const char* malformed : {"{0} {1}", "{", "50 } {0}", "{0", "{a}", "{-1}", "{0:D2", "{0:Q}", "{ 0}", "{0,x}"})
        EXPECT_EQ(Format(malformed, 5), malformed);
    EXPECT_EQ(Format("{0:D2}", 1.5), "{0:D2}");
}
