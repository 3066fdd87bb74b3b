/*
 * Pins the checksums, hash keys and ids to fixed values, so that keys already stored elsewhere
 * keep matching. The checksum tests come first, since the key tests build on them: a key is the
 * digest, low byte first for a checksum, in Base64 without padding. The file test goes through a
 * temporary folder, and the id test draws many times because its results are random.
 */
#include <gtest/gtest.h>

#include <set>
#include <sstream>
#include <vector>

#include "libs/common/HalcyEncryptionUtility.h"
#include "libs/common/QVUIDUtility.h"
#include "platform/storage/Folders.h"

using Type = QVEncryption::EncryptType;

TEST(ChecksumTest, GivesThePublishedCheckValues) {
    EXPECT_EQ(uint16_t(QVEncryptor_CRC16::Compute("123456789")), 0xDE76);
    EXPECT_EQ(uint32_t(QVEncryptor_CRC32::Compute("123456789")), 0xCBF43926);
    // The 16-bit register starts at 0 and an empty text leaves it there, so 0xFFFF shows that the
    // result is inverted at the end.
    EXPECT_EQ(uint16_t(QVEncryptor_CRC16::Compute("")), 0xFFFF);
    // The Korean character takes several bytes in UTF-8 but counts as one question mark, which
    // makes two with the real one.
    EXPECT_EQ(QVEncryptor_CRC32::Compute("용?"), QVEncryptor_CRC32::Compute("??"));
    const uint8_t bytes[] = "xx123456789x";
    // Offset 2 skips "xx" and count 9 stops before the last x and the terminating zero.
    EXPECT_EQ(uint32_t(QVEncryptor_CRC32::Compute(bytes, 2, 9)), 0xCBF43926);
}

TEST(ChecksumTest, GoesOnUntilItIsStartedAnew) {
    QVEncryptor_CRC32 crc;
    crc.ComputeHash("1234");
    // The register carries "1234" over, so the second call gives the checksum of all nine digits.
    EXPECT_EQ(uint32_t(QVEncryptor_CRC32::ToInt(crc.ComputeHash("56789"))), 0xCBF43926);
    std::string text(10'000, 'a');
    std::istringstream stream(text);
    EXPECT_EQ(QVEncryptor_CRC32::Compute(stream), QVEncryptor_CRC32::Compute(text));
    // The table has to follow the polynomial given to the constructor, not the default of the
    // type.
    EXPECT_NE(QVEncryptor_CRC16(0xA001).ComputeHash("a"), QVEncryptor_CRC16().ComputeHash("a"));
}

TEST(QVEncryptionTest, MakesShortKeysOfBytesObjectsAndFiles) {
    // The two bytes FF FF are "//8=" in Base64, and the padding is cut.
    EXPECT_EQ(QVEncryption::CreateEncryptionHashByBytes(Type::Type_CRC16, ""), "//8");
    // The checksum 0x352441C2 goes in as C2 41 24 35; with the high byte first the key would
    // differ.
    EXPECT_EQ(QVEncryption::CreateEncryptionHashByBytes(Type::Type_CRC32, "abc"), "wkEkNQ");
    EXPECT_EQ(QVEncryption::CreateEncryptionHashByBytes(Type::Type_MD5, "abc"), "kAFQmDzST7DWlj99KOF/cg");
    EXPECT_EQ(QVEncryption::CreateEncryptionHashByBytes(Type::Type_SHA1, "abc"), "qZk+NkcGgWq6PiVxeFDCbJzQ2J0");
    EXPECT_FALSE(QVEncryption::CreateEncryptionHashByBytes(Type(9), "abc"));

    platform::TemporaryFolders folders;
    // The folder "new" doesn't exist yet, so the write has to make it.
    std::string path = folders.Path() + "/new/file";
    std::vector<int> object{1, 2, 3};
    EXPECT_TRUE(QVEncryption::WriteObjectToFile(object, path));
    for (Type type : {Type::Type_CRC16, Type::Type_MD5})
        EXPECT_EQ(QVEncryption::CreateEncryptionHashFromFile(type, path),
                  QVEncryption::CreateEncryptionHashByObject(type, object));
    EXPECT_FALSE(QVEncryption::CreateEncryptionHashFromFile(Type::Type_MD5, path + "-missing"));

    EXPECT_TRUE(QVEncryption::WriteHashToFile("wkEkNQ", path));
    // The loaded text still ends in CR LF; reading it through the stream drops these two bytes.
    std::istringstream written(*QVEncryption::LoadHashKeyFromFile(path));
    EXPECT_EQ(QVEncryption::LoadHashFromMemoryStream(written), "wkEkNQ");
}

TEST(HalcyEncryptionUtilityTest, KnowsOneKindMoreThanTheEngine) {
    using Type = HalcyEncryptionUtility::EncryptType;
    const auto key = [](Type type) { return HalcyEncryptionUtility::CreateEncryptionHashByBytes(type, "123456789"); };
    // These are the bytes 76 DE, from the check value 0xDE76 above.
    EXPECT_EQ(key(Type::Type_CRC16), "dt4");
    EXPECT_EQ(key(Type::Type_CRC32), "Jjn0yw");
    EXPECT_EQ(key(Type::Type_SHA256), "FeKw08M4keuw8e9gnsQZQgwg4yDOlMZfvIwzEkSOsiU");
    EXPECT_EQ(key(Type(5)), std::nullopt);
}

TEST(QVUIDUtilityTest, DrawsFromTheAgreedCharacters) {
    std::set<std::string> drawn;
    for (int i = 0; i < 2000; ++i) {
        std::string id = QVUIDUtility::Generate();
        EXPECT_EQ(id.size(), 12u);
        EXPECT_EQ(id.find_first_of("OZi~`!@#$%^&*()_-+=[{]}<>,.?/:;"), id.npos) << id;
        drawn.insert(id);
        int32_t number = QVUIDUtility::GenerateInt();
        EXPECT_TRUE(number >= 0 && number <= 999'999'999);
        // Even a negative argument has to give a number below 10.
        EXPECT_LT(QVUIDUtility::GenerateInt(-5), 10);
    }
    EXPECT_EQ(drawn.size(), 2000u);
}
