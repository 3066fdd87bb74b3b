/*
 * Keeps enciphered texts in the stored settings, as Base64 of the Triple DES result. Setting and
 * getting both pass the name through StoredKey, so they meet at the same entry.
 */
#include "libs/common/QVPrefabUtility.h"

#include "platform/crypto/Aes.h"
#include "platform/crypto/Digest.h"
#include "platform/text/Json.h"

using platform::StoredSettings;

// The digest's bytes as a text. What is no letter becomes the sign for that.
static std::string StoredKey(std::string_view key) {
    using Json = nlohmann::json;
    const Json digest = platform::DigestOf(platform::Digest::Md5, key);
    return Json::parse(digest.dump(-1, ' ', false, Json::error_handler_t::replace)).get<std::string>();
}

void QVPrefabUtility::EncryptSetString(std::string_view key, std::string_view value, std::string_view cipherKey) {
    StoredSettings::SetText(StoredKey(key), platform::ToBase64(platform::TripleDesEncrypt(value, cipherKey)));
}

std::optional<std::string> QVPrefabUtility::EncryptGetString(std::string_view key, std::string_view cipherKey) {
    // What doesn't decode, or decodes to nothing, ends as none here and never gets to the
    // decryption.
    const auto enciphered = platform::FromBase64(StoredSettings::GetText(StoredKey(key)));
    return enciphered && !enciphered->empty() ? platform::TripleDesDecrypt(*enciphered, cipherKey) : std::nullopt;
}
