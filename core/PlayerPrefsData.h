#pragma once
#include "platform/storage/ObjectStore.h"

// Whole values that this machine remembers. They reach the disk with the next StoredSettings::Save.
class PlayerPrefsData {
public:
    static std::string MakePrefebsKeyword(std::string_view keyword = {}) {
        return std::string("defaultPackageKey.").append(keyword);
    }
    template <class T>
    static bool SetPrefabUtilityData(std::string_view saveKey, const T& saveObject) {
        platform::ObjectStore::Save(saveKey, saveObject);
        return true;
    }
    // False with an empty value when there is none of that type; a damaged text counts as none.
    template <class T>
    static bool GetPrefabUtilityData(std::string_view loadKey, T& loadobj) {
        std::optional<T> found = platform::ObjectStore::Load<T>(loadKey);
        loadobj = found ? std::move(*found) : T();
        return found.has_value();
    }
};
