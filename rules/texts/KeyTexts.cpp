/*
 * Names a key by its own text, its character or its platform name, in this order.
 */
#include "rules/texts/KeyTexts.h"

#include <cctype>

#include "gamedata/lookups/Locale.h"

using platform::Key;

std::string GetKeyCodeStr(Key key) {
    constexpr std::string_view kKeypad = "Keypad", kKeypadSigns = "./*-+";
    if (key == Key::None) return std::string(GameCoreGroupLowData::GetLocaleByTid("Option_0693"));
    if (key == Key::Return) return "Enter";
    if (key == Key::Escape) return "Esc";
    // The code itself serves as the character here. Space lies just before this range and so keeps
    // its name.
    if (key >= Key::Exclaim && key <= Key::Tilde) return {char(std::toupper(int(key)))};
    const std::string_view name = platform::NameOf(key);
    if (!name.starts_with(kKeypad)) return std::string(name);
    // Keys before KeypadPeriod wrap around to a huge number, so they too keep the rest of their
    // name.
    const size_t sign = size_t(key) - size_t(Key::KeypadPeriod);
    return "Keypad " + std::string(sign < kKeypadSigns.size() ? kKeypadSigns.substr(sign, 1)
                                                              : name.substr(kKeypad.size()));
}
