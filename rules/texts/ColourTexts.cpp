#include "rules/texts/ColourTexts.h"

std::string StringHelper::GetColorStringByColorHashCode(std::string_view colorCode, std::string_view text) {
    std::string tagged = "<color=";
    if (!colorCode.starts_with('#')) tagged += '#';
    return tagged.append(colorCode.empty() ? "C9C9C9" : colorCode).append(">").append(text).append("</color>");
}
