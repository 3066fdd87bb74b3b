#pragma once
#include <optional>
#include <string>
#include <string_view>

// The cipher of cached JSON table files: AES-256 in CBC mode with a vector of zeros, as Base64 text.
class Des {
public:
    explicit Des(std::string_view key) : mKeyStream(key) {}  // 32 bytes

    std::string Encrypt(std::string_view plainText) const;
    std::optional<std::string> Decrypt(std::string_view cipherText) const;

    // RSA with PKCS#1 v1.5 padding, a byte for each letter. Throws when a letter has no single byte or the text is
    // longer than the key allows.
    static std::string encryptText(std::string_view plainText, std::string_view modulus, std::string_view exponent);

private:
    std::string mKeyStream;
};
