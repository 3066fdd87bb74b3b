/*
 * Checks the round trip, how keys are cut and filled, and text that isn't Base64.
 */
#include "net/util/Aes128CryptUtil.h"

#include <gtest/gtest.h>

TEST(Aes128CryptUtil, UsesTheFirstSixteenBytesOfTheKey) {
    const std::string text = "항구의 아침", key = "0123456789abcdef";
    const std::string enciphered = Aes128CryptUtil::Encrypt(text, key);
    EXPECT_EQ(Aes128CryptUtil::Decrypt(enciphered, key + "more"), text);
    EXPECT_NE(Aes128CryptUtil::Decrypt(enciphered, "other"), text);
    EXPECT_EQ(Aes128CryptUtil::Encrypt(text, "short"), Aes128CryptUtil::Encrypt(text, std::string("short\0", 6)));
    // Even an empty text fills one block, and 16 bytes make 24 Base64 characters.
    EXPECT_EQ(Aes128CryptUtil::Encrypt("", key).size(), 24u);
    EXPECT_EQ(Aes128CryptUtil::Decrypt("no Base64!", key), std::nullopt);
}
