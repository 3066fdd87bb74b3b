/*
 * Checks the cipher against a known result and undoes it with a second pass. The keys belong to
 * the whole process, so the test clears them before and after.
 */
#include "net/transport/RC4.h"

#include <gtest/gtest.h>

#include "platform/crypto/Digest.h"

using QvNet::RC4;

TEST(RC4, EnciphersAsPublished) {
    std::string text = "Plaintext";
    const auto encrypt = [&] { return RC4::Encrypt({reinterpret_cast<uint8_t*>(text.data()), text.size()}); };
    RC4::ClearProcessKey();
    EXPECT_FALSE(encrypt());
    RC4::AddProcessKey("Key");
    EXPECT_TRUE(encrypt());
    EXPECT_EQ(platform::ToHex(text), "bbf316e8d940af0ad3");
    EXPECT_TRUE(encrypt()) << "each call starts the keystream afresh";
    EXPECT_EQ(text, "Plaintext");
    RC4::ClearProcessKey();
}
