/*
 * Checks that DayFile goes on with a file that an earlier one began, and that its destructor
 * returns though nothing can be written.
 */
#include "tools/diagnostics/DayFile.h"

#include <gtest/gtest.h>

#include "platform/base/Log.h"
#include "platform/storage/File.h"
#include "platform/storage/Folders.h"

namespace {

auto Says(const char* text) {
    return [text] { return std::string(text); };
}

}  // namespace

TEST(DayFile, AppendsWhatEarlierRunsBegan) {
    platform::TemporaryFolders folders;
    const std::string path = folders.Path() + "/logs/today.txt";
    for (int run = 0; run < 2; ++run) {
        DayFile file;
        file.Add(path, Says("one"));
        file.Add(path, Says("two"));
    }
    // Read only after both files are destroyed. The byte order mark stands once at the start, and
    // ",\n" joins entries across runs, with none after the last.
    EXPECT_EQ(platform::ReadFile(path), "\xEF\xBB\xBFone,\ntwo,\none,\ntwo");
}

TEST(DayFile, EndsThoughTheDiskIsFull) {
    platform::Log::SetLevel(platform::LogLevel::Off);
    {
        DayFile file;
        for (int entry = 0; entry < 100; ++entry) file.Add("/dev/full", Says("lost"));
    }
    platform::Log::SetLevel(platform::LogLevel::Info);
}
