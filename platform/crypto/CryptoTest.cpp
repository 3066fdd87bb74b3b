/*
 * Checks the ciphers, digests and Base64 against known results, then their round trips and
 * refusals. Binary results are compared through ToHex, so those tests lean on it as well.
 */
#include <gtest/gtest.h>

#include "platform/crypto/Aes.h"
#include "platform/crypto/Base64.h"
#include "platform/crypto/Digest.h"

namespace platform {
namespace {

TEST(Base64, GivesEveryBytesBackAndRefusesWhatIsNone) {
    // The lengths 0 to 4 cover an empty text, both kinds of padding, a full group and a full group
    // with a tail.
    for (auto [plain, text] :
         {std::pair{"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {"foob", "Zm9vYg=="}}) {
        EXPECT_EQ(ToBase64(plain), text);
        EXPECT_EQ(FromBase64(text), plain);
    }
    std::string all;
    // 7 is odd, so the 1,024 steps pass through each byte value four times; the length leaves one
    // byte after 341 groups.
    for (int i = 0; i < 1024; ++i) all += char(i * 7);
    EXPECT_EQ(FromBase64(ToBase64(all)), all);
    // Wrong in turn: the length, a lone letter, a foreign letter, '=' before a letter, a line
    // break in a text of valid length, padding alone, and padding before the end.
    for (const char* wrong : {"Zg=", "Z===", "Zm9v!A==", "Zm=v", "Zm9v\nZg=", "====", "Zg==Zm9v"})
        EXPECT_EQ(FromBase64(wrong), std::nullopt) << wrong;
}

// The published examples of both algorithms.
TEST(Aes, EnciphersAsPublished) {
    // The length is given because the first byte is zero, where a C string would end.
    const std::string vector("\0\1\2\3\4\5\6\7\10\11\12\13\14\15\16\17", 16);
    const std::string key("\x2b\x7e\x15\x16\x28\xae\xd2\xa6\xab\xf7\x15\x88\x09\xcf\x4f\x3c");
    const std::string plain("\x6b\xc1\xbe\xe2\x2e\x40\x9f\x96\xe9\x3d\x7e\x11\x73\x93\x17\x2a");
    const std::string enciphered = AesEncrypt(plain, key, vector);
    // The plain text fills one block, so padding adds a second; the published value covers the
    // first.
    EXPECT_EQ(ToHex(enciphered.substr(0, 16)), "7649abac8119b246cee98e9b12e9197d");
    EXPECT_EQ(AesDecrypt(enciphered, key, vector), plain);
    // 20 bytes are no whole number of blocks.
    EXPECT_EQ(AesDecrypt(enciphered.substr(0, 20), key, vector), std::nullopt);
    // Not compared with none: under a wrong key the last block may by chance end in valid padding.
    EXPECT_NE(AesDecrypt(enciphered, std::string(16, 'x'), vector), plain);
    EXPECT_THROW(AesEncrypt("", "short", vector), std::invalid_argument);
}

TEST(TripleDes, EnciphersAsPublished) {
    const std::string key(
        "\x01\x23\x45\x67\x89\xab\xcd\xef\x23\x45\x67\x89\xab\xcd\xef\x01\x45\x67\x89\xab\xcd\xef\x01\x23");
    const std::string enciphered = TripleDesEncrypt("The qufck brown fox jump", key);
    // 24 bytes make three blocks of 8, and a fourth holds the padding.
    EXPECT_EQ(ToHex(enciphered.substr(0, 24)), "a826fd8ce53b855fcce21c8112256fe668d5c05dd9b6b900");
    EXPECT_EQ(TripleDesDecrypt(enciphered, key), "The qufck brown fox jump");
    EXPECT_EQ(TripleDesDecrypt(enciphered.substr(0, 20), key), std::nullopt);
    EXPECT_THROW(TripleDesEncrypt("", "short"), std::invalid_argument);
}

TEST(Digest, AgreesWithPublishedValues) {
    EXPECT_EQ(ToHex(DigestOf(Digest::Md5, "abc")), "900150983cd24fb0d6963f7d28e17f72");
    EXPECT_EQ(ToHex(DigestOf(Digest::Sha1, "abc")), "a9993e364706816aba3e25717850c26c9cd0d89d");
    EXPECT_EQ(ToHex(DigestOf(Digest::Sha256, "abc")),
              "ba7816bf8f01cfea414140de5dae2223b00361a396177a9cb410ff61f20015ad");
}

}  // namespace
}  // namespace platform
