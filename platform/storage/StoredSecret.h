#pragma once
#include <string>

namespace platform {

// A key that only this machine needs to know: drawn at its first use, and kept among the stored settings.
std::string StoredSecret(std::string_view name, size_t length);

}  // namespace platform
