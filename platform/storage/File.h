#pragma once
#include <optional>
#include <string>
#include <string_view>

namespace platform {

// None when it can't be read.
std::optional<std::string> ReadFile(const std::string& path);

// Whole or not at all: the file that stood there stays until the new one is complete on the disk. Makes its folder.
// Answers whether it was written; the reason for a failure is logged. What can be fetched again needn't wait for the
// disk.
bool WriteFile(const std::string& path, std::string_view bytes, bool waitForDisk = true);

}  // namespace platform
