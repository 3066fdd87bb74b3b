#pragma once
#include "libs/common/HalcyPrefabUtility.h"
#include "platform/base/TypeName.h"

// One object of each type among the stored settings, and texts enciphered with the caller's key (16 or 24 bytes).
class QVPrefabUtility {
public:
    static constexpr const char* prefixKey = "QVPrefab_";

    template <class T>
    static bool SaveData(const T& dataUnit) {
        platform::ObjectStore::Save(prefixKey + platform::TypeName<T>(), dataUnit);
        return true;
    }
    // None also when nothing is stored.
    template <class T>
    static std::optional<T> LoadData() {
        return platform::ObjectStore::Load<T>(prefixKey + platform::TypeName<T>());
    }

    static void EncryptSetString(std::string_view key, std::string_view value, std::string_view cipherKey);
    // None when nothing is stored, or was enciphered with another key.
    static std::optional<std::string> EncryptGetString(std::string_view key, std::string_view cipherKey);

    static std::string GetProjectName() { return HalcyPrefabUtility::GetProjectName(); }
};
