#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// The standard alphabet, with padding, without line breaks.
std::string ToBase64(std::string_view bytes);
std::optional<std::string> FromBase64(std::string_view text);

}  // namespace platform
