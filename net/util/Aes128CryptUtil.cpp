/*
 * Enciphers text with AES into Base64 and back, passing the same 16 key bytes for both of the last
 * arguments. Text that isn't Base64 gives none.
 */
#include "net/util/Aes128CryptUtil.h"

#include "platform/crypto/Aes.h"
#include "platform/crypto/Base64.h"

static std::string KeyBytes(std::string_view key) {
    std::string bytes(key.substr(0, 16));
    // Fills a short key with zero bytes: "short" gets eleven.
    bytes.resize(16);
    return bytes;
}

std::string Aes128CryptUtil::Encrypt(std::string_view plainText, std::string_view key) {
    const std::string bytes = KeyBytes(key);
    return platform::ToBase64(platform::AesEncrypt(plainText, bytes, bytes));
}

std::optional<std::string> Aes128CryptUtil::Decrypt(std::string_view encryptedText, std::string_view key) {
    const auto enciphered = platform::FromBase64(encryptedText);
    if (!enciphered) return std::nullopt;
    const std::string bytes = KeyBytes(key);
    return platform::AesDecrypt(*enciphered, bytes, bytes);
}
