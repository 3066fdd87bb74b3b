/*
 * Reads and writes a small file without destroying contents that can't be read. Read records in
 * outOfReach and isDamaged what Write must respect, so it has to come first. Troubles of all
 * KeptFiles gather in one list until TakeTroubles empties it.
 */
#include "platform/storage/KeptFile.h"

#include <cerrno>
#include <cstring>
#include <utility>

#include "platform/base/Log.h"
#include "platform/storage/File.h"

namespace platform {

static std::vector<KeptFile::Trouble> troubles;

bool KeptFile::Read(const Callback<bool(const std::string&)>& use) {
    errno = 0;
    const std::optional<std::string> text = ReadFile(path);
    const int fault = errno;
    // A folder is refused by ReadFile without a system error; errno is then still 0, and EIO
    // serves as the reason.
    outOfReach = text || IsAbsent(path) ? 0 : fault ? fault : EIO;
    if (outOfReach) Log::Error("Storage", "{} can't be read, and is left alone: {}", path, std::strerror(outOfReach));
    if (!text || use(*text)) return bool(text);
    const auto aside = PutAside(path);
    isDamaged = !aside;
    Log::Error("Storage", "{} is damaged; it is kept as {}", path, aside.value_or(path));
    troubles.push_back({path, {}, aside.value_or(path)});
    return false;
}

bool KeptFile::Write(std::string_view text) {
    errno = outOfReach;
    // If PutAside worked but WriteFile failed, isDamaged is still set; IsAbsent lets the next try
    // through.
    const bool isWritten = !outOfReach && (!isDamaged || IsAbsent(path) || PutAside(path)) && WriteFile(path, text);
    const int fault = errno;
    isDamaged &= !isWritten;
    if (!isWritten && !isRefused) troubles.push_back({path, std::strerror(fault), {}});
    isRefused = !isWritten;
    return isWritten;
}

std::vector<KeptFile::Trouble> KeptFile::TakeTroubles() { return std::exchange(troubles, {}); }

}  // namespace platform
