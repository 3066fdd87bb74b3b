#pragma once
#include <cstdint>
#include <string>
#include <vector>

// One entry of the list of game-data files. It is listed as "Config_ConfigTable_Binary#20240301.json".
struct FileListModel {
    std::string name;       // as listed: the remote name
    std::string localName;  // "Config_ConfigTable_Binary.json"
    std::string stamp;      // "20240301"; only ever compared
    int64_t size = 0;       // bytes
};

// The entries in the wanted form, packed or JSON text. Names become local paths, so a name that isn't a plain file name
// is left out and logged, like a second entry for the same file. Throws std::runtime_error when it is no list at all.
std::vector<FileListModel> ReadFileList(std::string_view document, bool packed);
