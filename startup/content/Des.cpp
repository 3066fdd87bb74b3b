/*
 * Turns text into AES ciphertext as Base64 and back with the key held by the object, and
 * separately enciphers short texts with an RSA public key given as raw bytes. The RSA path first
 * shrinks the text to one byte a letter, then builds an OpenSSL key from modulus and exponent and
 * enciphers with it.
 */
#include "startup/content/Des.h"

#include <openssl/core_names.h>
#include <openssl/evp.h>
#include <openssl/param_build.h>
#include <openssl/rsa.h>

#include <memory>
#include <stdexcept>

#include "platform/crypto/Aes.h"
#include "platform/crypto/Base64.h"

namespace {

// The length is given because a view made from the literal alone would end at its first null.
constexpr std::string_view kVector{"\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0\0", 16};

template <auto free>
struct FreeWith {
    void operator()(auto* held) const { free(held); }
};
// Frees an OpenSSL object on every way out, exceptions included.
template <class T, auto free>
using Held = std::unique_ptr<T, FreeWith<free>>;

const uint8_t* Bytes(std::string_view text) { return reinterpret_cast<const uint8_t*>(text.data()); }

// Latin letters have the same code in one byte; UTF-8 writes those above 127 with two.
std::string InSingleBytes(std::string_view text) {
    std::string bytes;
    for (size_t i = 0; i < text.size(); ++i) {
        uint8_t letter = uint8_t(text[i]);
        if (letter >= 0x80) {
            // C2 and C3 are the lead bytes of the codes 128 to 255; each needs a second byte. For
            // ñ, C3 B1, the shift leaves C0, and the low six bits of B1 make it F1.
            if ((letter & 0xFE) != 0xC2 || i + 1 == text.size()) throw std::invalid_argument("no Latin letter");
            letter = uint8_t(letter << 6 | (text[++i] & 0x3F));
        }
        bytes += char(letter);
    }
    return bytes;
}

}  // namespace

std::string Des::Encrypt(std::string_view plainText) const {
    return platform::ToBase64(platform::AesEncrypt(plainText, mKeyStream, kVector));
}

std::optional<std::string> Des::Decrypt(std::string_view cipherText) const {
    const auto enciphered = platform::FromBase64(cipherText);
    return enciphered ? platform::AesDecrypt(*enciphered, mKeyStream, kVector) : std::nullopt;
}

std::string Des::encryptText(std::string_view plainText, std::string_view modulus, std::string_view exponent) {
    // Comes first, so that the length limit counts letters: "señor" is six bytes in UTF-8 but five
    // here.
    const std::string plain = InSingleBytes(plainText);
    const Held<BIGNUM, BN_free> n(BN_bin2bn(Bytes(modulus), int(modulus.size()), nullptr));
    const Held<BIGNUM, BN_free> e(BN_bin2bn(Bytes(exponent), int(exponent.size()), nullptr));
    // The builder refers to n and e until OSSL_PARAM_BLD_to_param has run, so they must outlive
    // that call.
    const Held<OSSL_PARAM_BLD, OSSL_PARAM_BLD_free> builder(OSSL_PARAM_BLD_new());
    OSSL_PARAM_BLD_push_BN(builder.get(), OSSL_PKEY_PARAM_RSA_N, n.get());
    OSSL_PARAM_BLD_push_BN(builder.get(), OSSL_PKEY_PARAM_RSA_E, e.get());
    const Held<OSSL_PARAM, OSSL_PARAM_free> parts(OSSL_PARAM_BLD_to_param(builder.get()));

    const Held<EVP_PKEY_CTX, EVP_PKEY_CTX_free> maker(EVP_PKEY_CTX_new_from_name(nullptr, "RSA", nullptr));
    // Stays null when no key can be built, which the check before enciphering turns into the
    // exception.
    EVP_PKEY* made = nullptr;
    EVP_PKEY_fromdata_init(maker.get());
    EVP_PKEY_fromdata(maker.get(), &made, EVP_PKEY_PUBLIC_KEY, parts.get());
    const Held<EVP_PKEY, EVP_PKEY_free> key(made);

    const Held<EVP_PKEY_CTX, EVP_PKEY_CTX_free> context(EVP_PKEY_CTX_new(key.get(), nullptr));
    // An RSA result is as long as the modulus; size passes this room in and receives the length
    // used.
    std::string enciphered(modulus.size(), '\0');
    size_t size = enciphered.size();
    if (!context || EVP_PKEY_encrypt_init(context.get()) <= 0 ||
        EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) <= 0 ||
        EVP_PKEY_encrypt(context.get(), reinterpret_cast<uint8_t*>(enciphered.data()), &size, Bytes(plain),
                         plain.size()) <= 0)
        throw std::invalid_argument("the text can't be enciphered with this key");
    return enciphered;
}
