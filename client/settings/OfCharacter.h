#pragma once
#include <string>

#include "core/PlayerPrefsData.h"
#include "platform/storage/Folders.h"

// A value that this machine keeps for each character, under a key that ends with the character's id. It is read once,
// and again when another character is there.
//
//     static OfCharacter<std::vector<uint32_t>> areas{"WorldMapBookmarkSettingRegistList_", NetData::GetCharInfoCuid};
template <class T>
class OfCharacter {
public:
    explicit OfCharacter(const char* keyName, uint64_t (*owner)()) : keyName(keyName), owner(owner) {}

    T& Get() {
        const uint64_t now = owner();
        if (now == of && folder == platform::DataFolder()) return value;
        of = now;
        folder = platform::DataFolder();
        if (!PlayerPrefsData::GetPrefabUtilityData(Key(), value)) Save();
        return value;
    }
    void Save() {
        PlayerPrefsData::SetPrefabUtilityData(Key(), value);
        platform::StoredSettings::Save();
    }

private:
    std::string Key() const { return PlayerPrefsData::MakePrefebsKeyword(keyName + (of ? std::to_string(of) : "")); }

    const std::string keyName;
    uint64_t (*owner)();
    uint64_t of = 0;
    std::string folder;  // from which it was read: tests have one each
    T value;
};
