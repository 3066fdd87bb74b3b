#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// None when it can't be read.
std::optional<std::string> ReadFile(const std::string& path);

// Opens it for writing, with these flags of the system's, and makes it and its folder when there are none. Below 0 it
// couldn't; errno then has the first reason.
int OpenOrMake(const std::string& path, int flags);

// Whether there is no such file. One that is there but can't be read holds something, and nobody may write over it.
bool IsAbsent(const std::string& path);

// Gives a damaged file another name, which no earlier one has. Answers that name; none when the disk refuses.
std::optional<std::string> PutAside(const std::string& path);

// Whole or not at all: the file that stood there stays until the new one is complete on the disk. Makes its folder.
// Answers whether it was written; the reason for a failure is logged, and in errno. What can be fetched again needn't
// wait for the disk.
bool WriteFile(const std::string& path, std::string_view bytes, bool waitForDisk = true);

// Keeps a place for one program at a time, by a file of that name. It is free again however that program ends.
class FileLock {
public:
    explicit FileLock(const std::string& path);
    ~FileLock();
    FileLock(const FileLock&) = delete;
    bool IsTaken() const { return isTaken; }  // by somebody else

private:
    int file;
    bool isTaken;
};

}  // namespace platform
