#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// AES in CBC mode with PKCS#7 padding. A key of 16, 24 or 32 bytes chooses the strength; the vector has 16 bytes.
std::string AesEncrypt(std::string_view plain, std::string_view key, std::string_view vector);
// None when the padding is wrong: another key, or damaged bytes.
std::optional<std::string> AesDecrypt(std::string_view enciphered, std::string_view key, std::string_view vector);

}  // namespace platform
