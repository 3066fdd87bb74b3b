/*
 * Stores bundles under the hash of their content, so checking one means reading the whole file and
 * hashing it again. Files that fail the check are deleted, and the caller learns only that the
 * bundle isn't there.
 */
#include "libs/bundles/BundleCache.h"

#include <filesystem>

#include "libs/bundles/BundleManifest.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"

namespace files = std::filesystem;

bool BundleCache::HasSum(const std::string& file, std::string_view hash) {
    // A file that can't be read counts as a mismatch.
    const auto bytes = platform::ReadFile(file);
    return bytes && BundleHashOf(*bytes) == hash;
}

std::string BundleCache::PathOf(std::string_view hash) {
    return platform::CacheFolder() + "/bundles/" + std::string(hash);
}

bool BundleCache::Has(std::string_view hash) {
    const std::string path = PathOf(hash);
    if (HasSum(path, hash)) return true;
    std::error_code ignored;
    files::remove(path, ignored);
    return false;
}

bool BundleCache::Accept(const std::string& file, std::string_view hash) {
    std::error_code error;
    if (HasSum(file, hash)) {
        files::rename(file, PathOf(hash), error);
        return !error;
    }
    files::remove(file, error);
    return false;
}

void BundleCache::RemoveAllBut(const std::set<std::string>& hashes) {
    std::error_code error;
    // An empty hash gives the folder itself. If it can't be opened, the loop has nothing to visit.
    for (const auto& file : files::directory_iterator(PathOf({}), error))
        if (!hashes.contains(file.path().filename().string())) files::remove(file.path(), error);
}
