/*
 * Keeps each table file as three files of the same name in sibling folders: text, sum and stamp.
 * The stamp decides whether the other two count, so Write removes it first and puts it back last,
 * and Read looks at it before anything else.
 */
#include "startup/content/DataCache.h"

#include <filesystem>

#include "platform/crypto/Base64.h"
#include "platform/crypto/Digest.h"
#include "platform/storage/File.h"

namespace {

std::string Sum(std::string_view text) { return platform::ToHex(platform::DigestOf(platform::Digest::Sha256, text)); }

}  // namespace

DataCache::DataCache(std::string folder, std::optional<Des> cipher)
    : folder(std::move(folder)), cipher(std::move(cipher)) {
    std::error_code error;
    // The parameter of the same name has been moved from, hence this->folder. A folder that can't
    // be made throws nothing here.
    for (const char* part : {"/json", "/jsonbinary_export", "/jsondatadate", "/jsondatasum"})
        std::filesystem::create_directories(this->folder + part, error);
}

std::string DataCache::Path(const char* part, std::string_view fileName) const {
    return folder + part + std::string(fileName);
}

std::optional<std::string> DataCache::Read(std::string_view fileName, std::string_view stamp) const {
    if (platform::ReadFile(Path("/jsondatadate/", fileName)) != stamp) return std::nullopt;
    const auto text = platform::ReadFile(Path("/json/", fileName));
    // The sum covers the text as stored, so damage is found before anything is decoded or
    // deciphered.
    if (!text || platform::ReadFile(Path("/jsondatasum/", fileName)) != Sum(*text)) return std::nullopt;
    return cipher ? cipher->Decrypt(*text) : platform::FromBase64(*text);
}

bool DataCache::Write(std::string_view fileName, std::string_view stamp, std::string_view content) const {
    const std::string text = cipher ? cipher->Encrypt(content) : platform::ToBase64(content);
    Forget(fileName);
    // The && stops at the first failure, so no stamp is written for an incomplete file.
    return platform::WriteFile(Path("/json/", fileName), text, false) &&
           platform::WriteFile(Path("/jsondatasum/", fileName), Sum(text), false) &&
           platform::WriteFile(Path("/jsondatadate/", fileName), stamp, false);
}

void DataCache::Forget(std::string_view fileName) const {
    std::error_code ignored;
    std::filesystem::remove(Path("/jsondatadate/", fileName), ignored);
}
