/*
 * Enciphers and deciphers bytes and texts with AES and turns failures into a logged warning and an
 * empty answer. The four cipher methods pass their work as a lambda to one wrapper, which catches
 * exceptions and treats an empty optional as a failure too. The text forms add Base64, so that the
 * result can be stored as text.
 */
#include "libs/common/HalcyPrefabUtility.h"

#include <filesystem>

#include "platform/base/Log.h"
#include "platform/crypto/Aes.h"
#include "platform/storage/Folders.h"

template <class Do>
static auto Try(const char* operation, Do action) -> decltype(action()) {
    try {
        if (auto done = action()) return done;
        platform::Log::Warning("ObjectStore", "{}: it wasn't enciphered with this key", operation);
    } catch (const std::exception& error) {
        platform::Log::Warning("ObjectStore", "{}: {}", operation, error.what());
    }
    return {};
}

std::optional<std::string> HalcyPrefabUtility::EncryptBytes(std::string_view bytes, std::string_view key,
                                                            std::string_view vector) {
    return Try("EncryptBytes", [&] { return std::optional(platform::AesEncrypt(bytes, key, vector)); });
}
std::optional<std::string> HalcyPrefabUtility::DecryptBytes(std::string_view bytes, std::string_view key,
                                                            std::string_view vector) {
    // Undoes one step more than EncryptBytes does, so the bytes must have been Base64 before they
    // were enciphered: to get "abc" back, encipher "YWJj".
    return Try("DecryptBytes", [&]() -> std::optional<std::string> {
        const auto text = platform::AesDecrypt(bytes, key, vector);
        return text ? platform::FromBase64(*text) : std::nullopt;
    });
}

std::string HalcyPrefabUtility::EncryptString(std::string_view text, std::string_view key, std::string_view vector) {
    // An empty answer can only mean failure, because padding makes even an empty text a full
    // block.
    return Try("EncryptString",
               [&] { return std::optional(platform::ToBase64(platform::AesEncrypt(text, key, vector))); })
        .value_or("");
}
// Here an empty answer may also be a text that was empty when it was enciphered.
std::string HalcyPrefabUtility::DecryptString(std::string_view base64, std::string_view key, std::string_view vector) {
    return Try("DecryptString",
               [&]() -> std::optional<std::string> {
                   const auto bytes = platform::FromBase64(base64);
                   return bytes ? platform::AesDecrypt(*bytes, key, vector) : std::nullopt;
               })
        .value_or("");
}

std::string HalcyPrefabUtility::GetProjectName() {
    // "x/Game/Data" gives "Game". A slash at the end would give "Data", as parent_path would then
    // remove only the slash.
    return std::filesystem::path(platform::DataFolder()).parent_path().filename();
}
