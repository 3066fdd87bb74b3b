/*
 * Keeps file contents by name in one map and hands them out as shared pointers, so that a reader's
 * bytes outlive their entry.
 */
#include "core/GameDataStore.h"

#include <map>

#include "platform/base/Log.h"

namespace {
std::map<std::string, GameDataStore::Bytes, std::less<>> files;
}

GameDataStore::Bytes GameDataStore::Put(std::string_view fileName, std::string bytes) {
    // A second Put under one name replaces the entry; holders of the old bytes keep them.
    return files[std::string(fileName)] = std::make_shared<const std::string>(std::move(bytes));
}

GameDataStore::Bytes GameDataStore::Look(std::string_view fileName) {
    if (auto found = files.find(fileName); found != files.end()) return found->second;
    platform::Log::Error("GameData", "해당 Json파일이 없습니다 {}", fileName);
    return std::make_shared<const std::string>();
}

GameDataStore::Bytes GameDataStore::GetLoadedJsonDataDic(std::string_view fileName) {
    // Takes its own share first, since the entry may be erased below.
    Bytes bytes = Look(fileName);
    if (fileName.find("Locale") == fileName.npos)
        if (auto found = files.find(fileName); found != files.end()) files.erase(found);
    return bytes;
}

size_t GameDataStore::Count() { return files.size(); }

void GameDataStore::Clear() { files.clear(); }
