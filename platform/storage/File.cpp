/*
 * Reads and writes whole files with plain system calls. WriteFile fills a draft beside its target
 * through OpenOrMake and WriteAll, then renames it into place; Handle closes descriptors on the
 * way out. FileLock keeps its descriptor open, since the lock lasts as long as that does.
 */
#include "platform/storage/File.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <atomic>
#include <cerrno>
#include <cstring>
#include <filesystem>

#include "platform/base/Log.h"

namespace platform {

namespace {

struct Handle {
    int number;
    ~Handle() {
        // close may overwrite errno, which callers read after the Handle is gone.
        const int fault = errno;
        if (number >= 0) close(number);
        errno = fault;
    }
};

// write may take only part of the bytes, so the loop goes on with the rest; an interrupted call is
// tried again.
bool WriteAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const ssize_t written = write(file, bytes.data(), bytes.size());
        if (written < 0 && errno == EINTR) continue;
        if (written <= 0) return false;
        bytes.remove_prefix(size_t(written));
    }
    return true;
}

}  // namespace

std::optional<std::string> ReadFile(const std::string& path) {
    const Handle file{open(path.c_str(), O_RDONLY | O_CLOEXEC)};
    struct stat about;
    if (file.number < 0 || fstat(file.number, &about) != 0 || !S_ISREG(about.st_mode)) return std::nullopt;
    std::string bytes(size_t(about.st_size), '\0');
    for (size_t at = 0; at < bytes.size();) {
        const ssize_t count = read(file.number, bytes.data() + at, bytes.size() - at);
        if (count < 0 && errno == EINTR) continue;
        // A count of 0 means the file shrank after fstat: none, rather than a text that ends in
        // zeros.
        if (count <= 0) return std::nullopt;
        at += size_t(count);
    }
    return bytes;
}

int OpenOrMake(const std::string& path, int flags) {
    std::error_code noFolder;
    std::filesystem::create_directories(std::filesystem::path(path).parent_path(), noFolder);
    const int file = open(path.c_str(), flags | O_CREAT | O_CLOEXEC, 0600);
    // open would only say ENOENT for a missing folder; the folder's own error tells why it is
    // missing.
    if (file < 0 && noFolder) errno = noFolder.value();
    return file;
}

bool IsAbsent(const std::string& path) {
    struct stat about;
    return stat(path.c_str(), &about) != 0 && (errno == ENOENT || errno == ENOTDIR);
}

std::optional<std::string> PutAside(const std::string& path) {
    std::string aside = path + ".damaged";
    for (int number = 2; !IsAbsent(aside); ++number) aside = path + ".damaged-" + std::to_string(number);
    if (rename(path.c_str(), aside.c_str()) != 0) return std::nullopt;
    return aside;
}

bool WriteFile(const std::string& path, std::string_view bytes, bool waitForDisk) {
    static std::atomic<int> next = 0;
    // Process number and counter keep the drafts of other programs and threads apart.
    const std::string draft = path + "." + std::to_string(getpid()) + "-" + std::to_string(++next) + ".part";
    {
        const Handle file{OpenOrMake(draft, O_WRONLY | O_TRUNC)};
        // fsync comes before rename, else a crash could leave the final name on bytes that never
        // reached the disk.
        if (file.number >= 0 && WriteAll(file.number, bytes) && (!waitForDisk || fsync(file.number) == 0) &&
            rename(draft.c_str(), path.c_str()) == 0)
            return true;
    }
    // Logging and unlink may change errno, so the first reason is put back for the caller.
    const int fault = errno;
    Log::Error("Storage", "{} can't be written: {}", path, std::strerror(fault));
    unlink(draft.c_str());
    errno = fault;
    return false;
}

FileLock::FileLock(const std::string& path) {
    file = OpenOrMake(path, O_RDWR);
    isTaken = file >= 0 && flock(file, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK;
}

FileLock::~FileLock() {
    if (file >= 0) close(file);
}

}  // namespace platform
