/*
 * Checks keys with a text of their own, printed characters, platform names and the keypad.
 */
#include "rules/texts/KeyTexts.h"

#include <gtest/gtest.h>

using platform::Key;

TEST(KeyTexts, SayWhatStandsOnTheKey) {
    // Keypad5 keeps its digit from the name, while KeypadPeriod and KeypadPlus become signs.
    for (auto [key, text] : {std::pair{Key::T, "T"}, {Key::Alpha1, "1"}, {Key::BackQuote, "`"}, {Key::Escape, "Esc"},
                             {Key::Return, "Enter"}, {Key::F12, "F12"}, {Key::Keypad5, "Keypad 5"},
                             {Key::KeypadPeriod, "Keypad ."}, {Key::KeypadPlus, "Keypad +"}, {Key::Space, "Space"}})
        EXPECT_EQ(GetKeyCodeStr(key), text);
}
