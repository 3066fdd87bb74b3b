#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// AES in CBC mode with PKCS#7 padding. A key of 16, 24 or 32 bytes chooses the strength; the vector has 16 bytes.
std::string AesEncrypt(std::string_view plain, std::string_view key, std::string_view vector);
// None when the padding is wrong: another key, or damaged bytes.
std::optional<std::string> AesDecrypt(std::string_view enciphered, std::string_view key, std::string_view vector);

// Triple-DES in ECB mode with the same padding. A key has 16 or 24 bytes.
std::string TripleDesEncrypt(std::string_view plain, std::string_view key);
std::optional<std::string> TripleDesDecrypt(std::string_view enciphered, std::string_view key);

}  // namespace platform
