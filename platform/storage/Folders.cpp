#include "platform/storage/Folders.h"

#include <cerrno>
#include <cstdlib>
#include <filesystem>

namespace platform {

namespace fs = std::filesystem;

namespace {

std::string UserPlace(const char* variable, const char* belowHome) {
    const char* base = std::getenv(variable);
    if (base && *base == '/') return std::string(base) + "/vosk";
    const char* home = std::getenv("HOME");
    return std::string(home && *home ? home : "/tmp") + "/" + belowHome + "/vosk";
}

struct Folders {
    std::string data, cache;

    Folders() {
        const char* own = std::getenv("VOSK_DATA");
        bool chosen = own && *own;
        Use(chosen ? own : UserPlace("XDG_DATA_HOME", ".local/share"),
            chosen ? std::string(own) + "/cache" : UserPlace("XDG_CACHE_HOME", ".cache"));
    }
    void Use(const std::string& newData, const std::string& newCache) {
        data = newData;
        cache = newCache;
        std::error_code ignored;  // shows when a file is written
        for (const std::string& folder : {data, cache})
            if (fs::create_directories(folder, ignored)) fs::permissions(folder, fs::perms::owner_all, ignored);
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
    path = (fs::temp_directory_path() / "vosk-XXXXXX").string();
    if (!mkdtemp(path.data()))
        throw fs::filesystem_error("no temporary folder", path, {errno, std::generic_category()});
    Used().Use(path + "/data", path + "/cache");
}

TemporaryFolders::~TemporaryFolders() {
    Used().Use(dataBefore, cacheBefore);
    std::error_code ignored;
    fs::remove_all(path, ignored);
}

}  // namespace platform
