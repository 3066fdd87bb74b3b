#include "platform/crypto/Aes.h"

#include <openssl/evp.h>

#include <memory>
#include <stdexcept>

namespace platform {

namespace {

std::optional<std::string> Run(bool encrypt, std::string_view from, std::string_view key, std::string_view vector) {
    const EVP_CIPHER* method = key.size() == 16   ? EVP_aes_128_cbc()
                               : key.size() == 24 ? EVP_aes_192_cbc()
                               : key.size() == 32 ? EVP_aes_256_cbc()
                                                  : nullptr;
    if (!method || vector.size() != 16 || from.size() > 1u << 30)
        throw std::invalid_argument("a cipher key has 16, 24 or 32 bytes, its vector 16, a text at most a gigabyte");
    auto bytes = [](std::string_view text) { return reinterpret_cast<const uint8_t*>(text.data()); };
    std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
    std::string to(from.size() + 16, '\0');
    auto* out = reinterpret_cast<uint8_t*>(to.data());
    int written = 0, last = 0;
    if (!context || !EVP_CipherInit_ex(context.get(), method, nullptr, bytes(key), bytes(vector), encrypt) ||
        !EVP_CipherUpdate(context.get(), out, &written, bytes(from), int(from.size())) ||
        !EVP_CipherFinal_ex(context.get(), out + written, &last))
        return std::nullopt;
    to.resize(size_t(written + last));
    return to;
}

}  // namespace

std::string AesEncrypt(std::string_view plain, std::string_view key, std::string_view vector) {
    if (auto enciphered = Run(true, plain, key, vector)) return std::move(*enciphered);
    throw std::runtime_error("the cipher failed");
}

std::optional<std::string> AesDecrypt(std::string_view enciphered, std::string_view key, std::string_view vector) {
    return Run(false, enciphered, key, vector);
}

}  // namespace platform
