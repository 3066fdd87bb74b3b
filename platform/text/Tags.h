#pragma once
#include <string>
#include <string_view>

namespace platform {

// What players wrote, for the middle of a text with tags: none of its own works there.
std::string WithoutTags(std::string_view words);

}  // namespace platform
