#pragma once
#include "platform/storage/ObjectStore.h"
#include "platform/storage/StoredSecret.h"

// Whole objects among the stored settings, plain or enciphered by whoever gives a key (16, 24 or 32 bytes) and a
// vector (16). What can't be read, or is of another type, counts as none.
class HalcyPrefabUtility {
public:
    static constexpr const char* defaultPackageKey = "defaultPackageKey";
    // For those without a key of their own: drawn at the first use, and kept on this machine.
    static std::string defaultEncryptKey() { return platform::StoredSecret("HalcyStoreKey", 32); }
    static std::string defaultEncryptIV() { return platform::StoredSecret("HalcyStoreVector", 16); }

    template <class T>
    static bool SaveObject(std::string_view key, const T& object) {
        platform::ObjectStore::Save(key, object);
        return true;
    }
    template <class T>
    static bool SaveObject(std::string_view key, const T& object, std::string_view cipherKey, std::string_view vector) {
        const std::string text = EncryptString(platform::ToBase64(platform::WriteObject(object)), cipherKey, vector);
        if (!text.empty()) platform::StoredSettings::SetText(key, text);
        return !text.empty();
    }
    template <class T>
    static bool LoadObject(std::string_view key, std::optional<T>& object) {
        object = platform::ObjectStore::Load<T>(key);
        return object.has_value();
    }
    template <class T>
    static bool LoadObject(std::string_view key, std::optional<T>& object, std::string_view cipherKey,
                           std::string_view vector) {
        object.reset();
        const std::string text = platform::StoredSettings::GetText(key);
        if (text.empty()) return false;
        if (const auto bytes = platform::FromBase64(DecryptString(text, cipherKey, vector)))
            object = platform::ReadObject<T>(*bytes);
        return object.has_value();
    }

    // These never throw: they warn, and answer nothing.
    static std::string EncryptString(std::string_view text, std::string_view key, std::string_view vector);
    static std::string DecryptString(std::string_view base64, std::string_view key, std::string_view vector);
    static std::optional<std::string> EncryptBytes(std::string_view bytes, std::string_view key,
                                                   std::string_view vector);
    // Of what was the Base64 of bytes.
    static std::optional<std::string> DecryptBytes(std::string_view bytes, std::string_view key,
                                                   std::string_view vector);

    static std::string GetProjectName();  // of the folder in which the data folder lies
};
