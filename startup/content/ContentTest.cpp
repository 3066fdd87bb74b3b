/*
 * Runs the content code of the start-up against JSON texts, real files and a real RSA key. The
 * version tests build a document around one shared entry and read it through a short helper. The
 * cache test writes into a temporary folder, damages a file by hand and expects it to be refused.
 * The last test deciphers with OpenSSL directly, since Des offers no way back from encryptText.
 */
#include <gmock/gmock.h>
#include <openssl/evp.h>
#include <unistd.h>

#include <filesystem>

#include "platform/crypto/Base64.h"
#include "platform/storage/File.h"
#include "startup/content/DataCache.h"
#include "startup/content/FileList.h"
#include "startup/content/VersionConfiguration.h"

using testing::ElementsAre;
using testing::Field;

namespace {

// The process id keeps test runs side by side out of each other's files; leftovers under the same
// name go first.
std::string EmptyFolder(const char* name) {
    const std::string folder = testing::TempDir() + "/" + name + std::to_string(getpid());
    std::filesystem::remove_all(folder);
    std::filesystem::create_directories(folder);
    return folder;
}

// Its closing brace is left out, so that a test can append more fields before Document closes all
// four levels.
const std::string kEntry = R"("status":0,"loginserver":"https://login","loginserver_port":50051.0,
    "tradeserver":"https://trade","tradeserver_port":443,"assetbundle_path":"https://content/bundles",
    "json_path":"https://content/data","EditMode":0,"NewContentsActive":1)";

std::string Document(const std::string& entry) {
    return R"({"android":{"playstore":{"apk_path":"https://store","1.0":{)" + entry + "}}}}";
}

VersionConfiguration Read(const std::string& document, const char* version = "1.0") {
    return VersionConfiguration::Read(document, ePlatformType::android, eMaketType::playstore, version);
}

TEST(VersionConfiguration, ReadsWhatTheEntrySays) {
    const auto read = Read(Document(kEntry + R"(,"msg":"Hello","iostestmode":2)"));
    EXPECT_EQ(read.storePage, "https://store");
    ASSERT_TRUE(read.entry);
    EXPECT_EQ(read.entry->status, VersionConfiguration::Status::Open);
    // A port written as 50051.0 still counts as a whole number.
    EXPECT_EQ(read.entry->loginServerPort, 50051);
    EXPECT_EQ(read.entry->message, "Hello");
    // The document says 2, which isn't taken for true, while the 1 of NewContentsActive is.
    EXPECT_EQ(read.entry->iosTestMode, false);
    EXPECT_TRUE(read.entry->newContentsActive);

    EXPECT_FALSE(Read(Document(kEntry), "2.0").entry);
}

TEST(VersionConfiguration, NamesWhatIsWrong) {
    // The text to replace has to occur in kEntry; otherwise replace throws std::out_of_range
    // before a case is run.
    auto replaced = [](const std::string& from, const std::string& to) {
        std::string entry = kEntry;
        return Document(entry.replace(entry.find(from), from.size(), to));
    };
    // 115587 is 50051 + 65536, so cutting it to 16 bits would give a valid port again. The range
    // has to be checked before the number is narrowed.
    const std::pair<std::string, const char*> cases[] = {
        {"<html>503</html>", "it is no JSON object"},
        {"{}", "\"android\" is missing"},
        {R"({"android":{"playstore":[]}})", "\"playstore\" is no object"},
        {replaced(R"("status":0)", R"("status":5)"), "\"status\" isn't between 0 and 4"},
        {replaced("50051.0", "115587"), "\"loginserver_port\" is no port"},
        {replaced("443", "\"443\""), "\"tradeserver_port\" is no number"},
        {replaced(R"("json_path")", R"("json")"), "\"json_path\" is missing"},
    };
    for (const auto& [document, fault] : cases) {
        try {
            Read(document);
            ADD_FAILURE() << document;
        } catch (const std::runtime_error& error) {
            EXPECT_STREQ(error.what(), fault);
        }
    }
}

TEST(FileList, TakesOneFormAndOnlyPlainNames) {
    // Dropped from the packed names are those with a path or drive, with nothing before the # or
    // no # at all, and the second Config_ConfigTable_Binary. Two remain.
    const char* list = R"([{"name":"Config_ConfigTable_Binary#20240301.json","size":12},
        {"name":"Config_ConfigTable#20240301.json","size":40},
        {"name":"../../etc/passwd_Binary#1.json","size":1}, {"name":"C:x_Binary#1.json"}, {"name":"#1_Binary.json"},
        {"name":"NoStamp_Binary.json"}, {"name":"Config_ConfigTable_Binary#2.json","size":5},
        {"name":"Level_Binary#7#8.json","size":-3}])";
    const auto packed = ReadFileList(list, true);
    ASSERT_EQ(packed.size(), 2u);
    EXPECT_EQ(packed[0].localName, "Config_ConfigTable_Binary.json");
    EXPECT_EQ(packed[0].stamp, "20240301");
    EXPECT_EQ(packed[0].size, 12);
    // The stamp of Level_Binary#7#8.json ends at the second #, and its size of -3 is raised to 0.
    EXPECT_EQ(packed[1].stamp, "7");
    EXPECT_EQ(packed[1].size, 0);
    EXPECT_THAT(ReadFileList(list, false), ElementsAre(Field(&FileListModel::localName, "Config_ConfigTable.json")));
    EXPECT_THROW(ReadFileList("{}", true), std::runtime_error);
    EXPECT_THROW(ReadFileList("[{}]", true), std::runtime_error);
}

TEST(DataCache, GivesBackOnlyWhatIsWholeAndCurrent) {
    const std::string folder = EmptyFolder("vosk-data-cache");
    // Both rounds share the folder, so the second also has to write over the damaged file of the
    // first.
    for (const auto& cipher : {std::optional<Des>(), std::optional<Des>("0123456789abcdefghijklmnopqrstuv")}) {
        const DataCache cache(folder, cipher);
        const std::string text = "한글 text";
        EXPECT_TRUE(cache.Write("Locale.json", "1", text));
        EXPECT_EQ(cache.Read("Locale.json", "1"), text);
        EXPECT_EQ(cache.Read("Locale.json", "2"), std::nullopt);
        EXPECT_EQ(platform::ReadFile(folder + "/jsondatadate/Locale.json"), "1");

        std::string kept = *platform::ReadFile(folder + "/json/Locale.json");
        EXPECT_EQ(kept, cipher ? cipher->Encrypt(text) : "7ZWc6riAIHRleHQ=");
        // Another letter of the Base64 alphabet still decodes, so it takes the sum to notice the
        // change.
        kept[2] = kept[2] == 'A' ? 'B' : 'A';
        platform::WriteFile(folder + "/json/Locale.json", kept);
        EXPECT_EQ(cache.Read("Locale.json", "1"), std::nullopt);
    }
    std::filesystem::remove_all(folder);
}

TEST(Des, PadsAndRefusesForeignTexts) {
    const Des cipher("0123456789abcdefghijklmnopqrstuv");
    // Padding gives even an empty text a full block: 16 bytes make 24 Base64 letters. Sixteen
    // letters grow to 32 bytes, which make 44.
    EXPECT_EQ(cipher.Encrypt("").size(), 24u);
    EXPECT_EQ(cipher.Decrypt(cipher.Encrypt("")), "");
    EXPECT_EQ(cipher.Encrypt(std::string(16, 'x')).size(), 44u);
    EXPECT_EQ(cipher.Decrypt("no Base64"), std::nullopt);
    // A wrong key may give nothing or garbage, so the test asks just that the text doesn't come
    // back.
    EXPECT_NE(Des("another key of the same length..").Decrypt(cipher.Encrypt("text")), "text");
}

TEST(Des, EnciphersForThePublicKeysOwner) {
    // Made for this test alone.
    const std::string key = *platform::FromBase64(
        "MIIBOQIBAAJBALLq38dOija4WxOhAFcZK8/XQbZF+EHKZXpQY0WQ85cpyUWEFJfVNo1e4vxGqzExNaNLbLV/"
        "drMcxL4tz9QwZxMCAwEAAQJACTxU"
        "lt44BkEX+nhqIxTajR0IeFc+TG8dM+YoabPkzx2z+LPrbo1OLmEd7B28PO1QDpzBid1SibV1nESfH+07kQIhAN40n+u1ZW94yOWe6D0oPI/G/"
        "08N"
        "A+gyImRYt/dxeZILAiEAziDdywPT/"
        "PuqxtznJKiB2pwkJjzjC9CpTqJIkDpt7BkCIBv9JvOquqcq4KtDs98YNWCq4TfU3NwfjIN1RV7utTB3AiBE"
        "RFxQZVcrHQqFTBn9aRWAml/ajiW//v5jvZl8su0+2QIgJf3qikLcKL6gHeEIWOFXQgAQW3zFUDQtJaKmt2k2dws=");
    // In this key's DER form the 64 bytes of the modulus start at offset 10; a key of another size
    // needs other numbers.
    const std::string modulus = key.substr(10, 64), exponent = *platform::FromBase64("AQAB");
    const std::string enciphered = Des::encryptText("señor", modulus, exponent);

    auto* at = reinterpret_cast<const uint8_t*>(key.data());
    const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> owner(
        d2i_PrivateKey(EVP_PKEY_RSA, nullptr, &at, long(key.size())), EVP_PKEY_free);
    const std::unique_ptr<EVP_PKEY_CTX, decltype(&EVP_PKEY_CTX_free)> context(EVP_PKEY_CTX_new(owner.get(), nullptr),
                                                                              EVP_PKEY_CTX_free);
    uint8_t plain[64];
    size_t size = sizeof plain;
    ASSERT_GT(EVP_PKEY_decrypt_init(context.get()), 0);
    ASSERT_GT(EVP_PKEY_decrypt(context.get(), plain, &size, reinterpret_cast<const uint8_t*>(enciphered.data()),
                               enciphered.size()),
              0);
    // The padding is random, so the enciphered bytes can't be compared with fixed ones. The ñ must
    // arrive as the single byte F1.
    EXPECT_EQ(std::string(plain, plain + size), "se\xF1or");

    // Padding takes at least 11 of the 64 bytes, which leaves 53 for the text.
    EXPECT_NO_THROW(Des::encryptText(std::string(53, 'x'), modulus, exponent));
    EXPECT_THROW(Des::encryptText(std::string(54, 'x'), modulus, exponent), std::invalid_argument);
    EXPECT_THROW(Des::encryptText("한", modulus, exponent), std::invalid_argument);
}

}  // namespace
