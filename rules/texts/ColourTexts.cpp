#include "rules/texts/ColourTexts.h"

std::string StringHelper::GetColorStringByColorHashCode(std::string_view colorCode, std::string_view text) {
    std::string tagged = "<color=";
    if (!colorCode.starts_with('#')) tagged += '#';
    return tagged.append(colorCode.empty() ? "C9C9C9" : colorCode).append(">").append(text).append("</color>");
}

std::string StringHelper::WithoutTags(std::string_view words) {
    std::string harmless;
    for (const char c : words) c == '<' ? void(harmless += "\u2039") : harmless.push_back(c);
    return harmless;
}
