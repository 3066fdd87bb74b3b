/*
 * Enciphers and deciphers whole texts in memory through OpenSSL's EVP interface. The public
 * functions choose a method by the length of the key, then Run does the work in either direction.
 * A key or vector of the wrong length throws both ways; a failing cipher throws when enciphering
 * but answers none when deciphering, where the input may be to blame.
 */
#include "platform/crypto/Aes.h"

#include <openssl/evp.h>

#include <memory>
#include <stdexcept>

namespace platform {

namespace {

std::optional<std::string> Run(const EVP_CIPHER* method, bool encrypt, std::string_view from, std::string_view key,
                               std::string_view vector) {
    // OpenSSL takes lengths as int; this bound keeps the text and its padding within it.
    if (from.size() > 1u << 30) throw std::invalid_argument("a text to encipher has at most a gigabyte");
    auto bytes = [](std::string_view text) { return reinterpret_cast<const uint8_t*>(text.data()); };
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    // Padding adds up to one block, 16 bytes for AES and 8 for Triple-DES: 16 bytes of AES plain
    // text become 32.
    std::string to(from.size() + 16, '\0');
    auto* out = reinterpret_cast<uint8_t*>(to.data());
    int written = 0, last = 0;
    // The order is fixed, and the first failure ends the chain. The final call writes the padded
    // last block when enciphering; when deciphering it checks the padding and refuses a broken
    // block.
    if (!context || !EVP_CipherInit_ex(context.get(), method, nullptr, bytes(key), bytes(vector), encrypt) ||
        !EVP_CipherUpdate(context.get(), out, &written, bytes(from), int(from.size())) ||
        !EVP_CipherFinal_ex(context.get(), out + written, &last))
        return std::nullopt;
    // Cuts the buffer to what was really written, which after deciphering is shorter than the
    // input.
    to.resize(size_t(written + last));
    return to;
}

// The lengths must be checked here, because OpenSSL gets bare pointers and reads as many bytes as
// the method needs.
const EVP_CIPHER* Aes(std::string_view key, std::string_view vector) {
    if (vector.size() == 16 && key.size() == 16) return EVP_aes_128_cbc();
    if (vector.size() == 16 && key.size() == 24) return EVP_aes_192_cbc();
    if (vector.size() == 16 && key.size() == 32) return EVP_aes_256_cbc();
    throw std::invalid_argument("a cipher key has 16, 24 or 32 bytes, its vector 16");
}

const EVP_CIPHER* TripleDes(std::string_view key) {
    if (key.size() == 16) return EVP_des_ede_ecb();
    if (key.size() == 24) return EVP_des_ede3_ecb();
    throw std::invalid_argument("a Triple-DES key has 16 or 24 bytes");
}

std::string Enciphered(std::optional<std::string> text) {
    if (text) return std::move(*text);
    throw std::runtime_error("the cipher failed");
}

}  // namespace

std::string AesEncrypt(std::string_view plain, std::string_view key, std::string_view vector) {
    return Enciphered(Run(Aes(key, vector), true, plain, key, vector));
}
std::optional<std::string> AesDecrypt(std::string_view enciphered, std::string_view key, std::string_view vector) {
    return Run(Aes(key, vector), false, enciphered, key, vector);
}

std::string TripleDesEncrypt(std::string_view plain, std::string_view key) {
    // ECB has no vector, so an empty one is passed.
    return Enciphered(Run(TripleDes(key), true, plain, key, {}));
}
std::optional<std::string> TripleDesDecrypt(std::string_view enciphered, std::string_view key) {
    return Run(TripleDes(key), false, enciphered, key, {});
}

}  // namespace platform
