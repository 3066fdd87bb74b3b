#pragma once
#include <cstddef>
#include <memory>
#include <string>
#include <string_view>

#include "platform/base/Port.h"

// The table files that start-up fetched, by local name ("Config_ConfigTable_Binary.json"), as the server sent them.
// Main thread only; the bytes may go to any thread.
namespace GameDataStore {

using Bytes = std::shared_ptr<const std::string>;

Bytes Put(std::string_view fileName, std::string bytes);
// Empty, and an error in the log, when there is none.
Bytes Look(std::string_view fileName);
// The store forgets the file with this, unless it is a locale table: those are read again with each change of language.
Bytes GetLoadedJsonDataDic(std::string_view fileName);
size_t Count();
void Clear();

// The content of a data asset in a loaded bundle; null when there is none.
inline platform::Port<Bytes(std::string_view assetName, std::string_view bundleName)> LoadBinaryAsset{
    "LoadBinaryAsset"};

}  // namespace GameDataStore
