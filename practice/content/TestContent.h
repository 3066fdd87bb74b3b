#pragma once
#include <filesystem>

// The practice world as the build packed it, beside the test program.
inline std::string PackedContent() {
    return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "content";
}
