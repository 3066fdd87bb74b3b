#pragma once
#include <string>

namespace platform {

// What belongs to this player, on this machine: settings, options.
// VOSK_DATA names another place, else the desktop's rules decide (~/.local/share/vosk).
const std::string& DataFolder();
// What can be fetched again at any time: downloaded tables, bundles, pictures.
const std::string& CacheFolder();

// A new data and cache folder for one test, gone at its end.
class TemporaryFolders {
public:
    TemporaryFolders();
    ~TemporaryFolders();
    const std::string& Path() const { return path; }

private:
    std::string path, dataBefore, cacheBefore;
};

}  // namespace platform
