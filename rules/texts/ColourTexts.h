#pragma once
#include <string>
#include <string_view>

#include "platform/text/Format.h"

// Texts in a colour, as ui::Text shows them.
namespace StringHelper {

// "3095e2" or "#3095e2"; without a code a light grey.
std::string GetColorStringByColorHashCode(std::string_view colorCode, std::string_view text);
// The text has places for values.
template <class... V>
std::string GetColorStringByColorHashCode(std::string_view colorCode, std::string_view text, const V&... values) {
    return platform::Format(GetColorStringByColorHashCode(colorCode, text), values...);
}

// What players wrote, for the middle of a text with tags: none of its own works there.
std::string WithoutTags(std::string_view words);

}  // namespace StringHelper
