/*
 * Runs WriteFile and ReadFile on a real temporary folder: a new file, a replaced one and a write
 * that must fail.
 */
#include "platform/storage/File.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "platform/storage/Folders.h"

namespace platform {
namespace {

TEST(File, ReplacesWholeAndLeavesNothingBehindOnFailure) {
    const TemporaryFolders folders;
    const std::string folder = folders.Path() + "/new";
    const std::string path = folder + "/deep/settings.json";

    EXPECT_EQ(ReadFile(path), std::nullopt);
    EXPECT_TRUE(WriteFile(path, "first"));
    EXPECT_TRUE(WriteFile(path, std::string(1, '\0') + "second"));
    EXPECT_EQ(ReadFile(path), std::string(1, '\0') + "second");

    // A file can't be renamed over a folder, so this fails after its draft was written.
    EXPECT_FALSE(WriteFile(folder + "/deep", "a folder stands there"));
    EXPECT_EQ(ReadFile(folder + "/deep"), std::nullopt);
    // Two entries are "deep" and settings.json; a draft left behind would make three.
    EXPECT_EQ(std::distance(std::filesystem::recursive_directory_iterator(folder), {}), 2);
}

}  // namespace
}  // namespace platform
