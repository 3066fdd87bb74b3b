/*
 * Puts texts into colour tags and reads six-digit hex codes into colours.
 */
#include "rules/texts/ColourTexts.h"

std::string StringHelper::GetColorStringByColorHashCode(std::string_view colorCode, std::string_view text) {
    std::string tagged = "<color=";
    if (!colorCode.starts_with('#')) tagged += '#';
    // An empty code has got its # above as well, so the default goes in without one.
    return tagged.append(colorCode.empty() ? "C9C9C9" : colorCode).append(">").append(text).append("</color>");
}

platform::Color UILogic::StrToColor(std::string_view code) {
    if (code.size() != 6) return {0, 0, 0, 0};
    uint32_t number = 0;
    for (const char c : code) {
        // Setting this bit makes "F" into "f", so both cases read alike.
        const char small = char(c | 0x20);
        number = number << 4 | uint32_t(c >= '0' && c <= '9'           ? c - '0'
                                        : small >= 'a' && small <= 'f' ? small - 'a' + 10
                                                                       : 0);
    }
    return platform::Color::Hex(number);
}
