/*
 * Computes a digest in one call to OpenSSL and writes bytes as hexadecimal text.
 */
#include "platform/crypto/Digest.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace platform {

std::string DigestOf(Digest kind, std::string_view bytes) {
    const EVP_MD* method = kind == Digest::Md5 ? EVP_md5() : kind == Digest::Sha1 ? EVP_sha1() : EVP_sha256();
    // Sized by the method, since OpenSSL writes the whole digest: 16, 20 or 32 bytes.
    std::string digest(size_t(EVP_MD_get_size(method)), '\0');
    if (!EVP_Digest(bytes.data(), bytes.size(), reinterpret_cast<uint8_t*>(digest.data()), nullptr, method, nullptr))
        throw std::runtime_error("the digest is not available");
    return digest;
}

std::string ToHex(std::string_view bytes) {
    std::string text;
    text.reserve(bytes.size() * 2);
    for (char byte : bytes) {
        // Without the cast a signed char from 0x80 up would shift to a negative index; the mask
        // below needs none.
        text += "0123456789abcdef"[uint8_t(byte) >> 4];
        text += "0123456789abcdef"[byte & 15];
    }
    return text;
}

}  // namespace platform
