/*
 * Finds the data and cache folders once, on first use, and keeps both paths in one static Folders.
 * TemporaryFolders swaps these shared paths and puts them back when it ends, so whoever asks
 * DataFolder or CacheFolder meanwhile gets the test's places.
 */
#include "platform/storage/Folders.h"

#include <cerrno>
#include <cstdlib>
#include <filesystem>

namespace platform {

namespace fs = std::filesystem;

namespace {

std::string UserPlace(const char* variable, const char* belowHome) {
    const char* base = std::getenv(variable);
    // A variable counts only with an absolute path; otherwise the home folder decides. With
    // HOME=/home/a and no XDG_CACHE_HOME, the cache is /home/a/.cache/vosk.
    if (base && *base == '/') return std::string(base) + "/vosk";
    const char* home = std::getenv("HOME");
    return std::string(home && *home ? home : "/tmp") + "/" + belowHome + "/vosk";
}

struct Folders {
    std::string data, cache;

    Folders() {
        const char* own = std::getenv("VOSK_DATA");
        bool chosen = own && *own;
        data = chosen ? own : UserPlace("XDG_DATA_HOME", ".local/share");
        cache = chosen ? data + "/cache" : UserPlace("XDG_CACHE_HOME", ".cache");
    }
};
Folders& Used() {
    static Folders folders;
    return folders;
}

}  // namespace

const std::string& DataFolder() { return Used().data; }
const std::string& CacheFolder() { return Used().cache; }

TemporaryFolders::TemporaryFolders() : dataBefore(DataFolder()), cacheBefore(CacheFolder()) {
    // mkdtemp writes the name it chose over the six X, in the string itself.
    path = (fs::temp_directory_path() / "vosk-XXXXXX").string();
    if (!mkdtemp(path.data()))
        throw fs::filesystem_error("no temporary folder", path, {errno, std::generic_category()});
    Used().data = path + "/data";
    Used().cache = path + "/cache";
}

TemporaryFolders::~TemporaryFolders() {
    Used().data = dataBefore;
    Used().cache = cacheBefore;
    std::error_code ignored;
    fs::remove_all(path, ignored);
}

}  // namespace platform
