#pragma once
#include <optional>
#include <string>
#include <string_view>

// Texts enciphered under a text key, as Base64. Only the key's first 16 bytes count, and the same text under the same
// key always gives the same result.
class Aes128CryptUtil {
public:
    static std::string Encrypt(std::string_view plainText, std::string_view key);
    static std::optional<std::string> Decrypt(std::string_view encryptedText, std::string_view key);
};
