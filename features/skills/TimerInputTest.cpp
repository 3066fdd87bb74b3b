/*
 * Plays strings of key presses on a fresh TimerInput, started at 0:00 so that Begin itself has to
 * raise it to the least, and compares the time that comes out.
 */
#include "features/skills/TimerInput.h"

#include <gtest/gtest.h>

// m, s: a field is picked; digits; x: delete; M: the most; + and -: a step.
TEST(TimerInput, KeepsToTheCoolDown) {
    constexpr struct {
        int least;
        // Begin picks the minutes, so a step without an earlier s moves by a whole minute: 1:30
        // less one is 0:30, which a least of 90 raises to 1:30 again.
        const char* keys;
        int minute, second;
    } kCases[] = {
        {90, "", 1, 30},     {90, "m0", 1, 30},  {90, "s4", 1, 34},        {90, "s45", 1, 45}, {90, "m2s0", 2, 0},
        {90, "m777", 59, 30}, {90, "-", 1, 30},  {90, "sM+", 2, 0},        {90, "mMsM+", 59, 59}, {0, "s12xx", 0, 0},
        {0, "s12x7", 0, 17}, {5, "s3", 0, 5},    {90, "m3s07", 3, 7},      {30, "s9", 0, 39},
    };
    for (const auto& [least, keys, minute, second] : kCases) {
        TimerInput input;
        input.Begin(0, 0, least);
        for (const char* key = keys; *key; ++key) switch (*key) {
                case 'm':
                case 's':
                    input.Pick(*key == 'm');
                    break;
                case 'x':
                    input.Delete();
                    break;
                case 'M':
                    input.Most();
                    break;
                case '+':
                case '-':
                    input.Step(*key == '+' ? 1 : -1);
                    break;
                default:
                    input.Type(*key - '0');
            }
        // Both fields go into one number, 1:34 as 134, so a single comparison covers them.
        EXPECT_EQ(input.Minute() * 100 + input.Second(), minute * 100 + second) << least << " " << keys;
    }
}
