#pragma once
#include <charconv>
#include <optional>

#include "platform/text/Text.h"

namespace platform {

// What somebody typed, as a number of that type; none when it is anything else: ReadNumber<uint32_t>(field.Value()).
template <class T>
std::optional<T> ReadNumber(std::string_view text) {
    text = Trimmed(text);
    T number;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace platform
