/*
 * Reads a whole file into a string; a failed read leaves a log entry and gives the caller an empty
 * optional.
 */
#include "libs/common/LocalJsonLoader.h"

#include <filesystem>

#include "platform/base/Log.h"
#include "platform/storage/File.h"

std::optional<std::string> LocalJsonLoader::LoadJsonFile(std::string_view fileName, bool) {
    auto text = platform::ReadFile(std::filesystem::current_path().string().append(fileName));
    if (!text) platform::Log::Info("LocalJsonLoader", "null");
    return text;
}
