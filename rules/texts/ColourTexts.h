#pragma once
#include <string>
#include <string_view>

#include "platform/math/Color.h"
#include "platform/text/Format.h"
#include "platform/text/Tags.h"

// Texts in a colour, as ui::Text shows them.
namespace StringHelper {

// "3095e2" or "#3095e2"; without a code a light grey.
std::string GetColorStringByColorHashCode(std::string_view colorCode, std::string_view text);
// The text has places for values.
template <class... V>
std::string GetColorStringByColorHashCode(std::string_view colorCode, std::string_view text, const V&... values) {
    return platform::Format(GetColorStringByColorHashCode(colorCode, text), values...);
}

template <class... V>
std::string GetColorStringByColor(platform::Color color, std::string_view text, const V&... values) {
    const std::string code = platform::Format("{0:X2}{1:X2}{2:X2}", color.r, color.g, color.b);
    return GetColorStringByColorHashCode(code, text, values...);
}

using platform::WithoutTags;

}  // namespace StringHelper

namespace UILogic {
platform::Color StrToColor(std::string_view code);  // "ff8800"; see-through for anything else
}
