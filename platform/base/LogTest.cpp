/*
 * Logs one warning full of control characters and checks the exact text that reaches the listener.
 */
#include "platform/base/Log.h"

#include <gtest/gtest.h>

#include <string>

using namespace platform;

TEST(Log, ShowsWhatOthersWroteAsPlainText) {
    static std::string logged;
    const auto before = Log::SetListener([](LogLevel, const char*, std::string_view text) { logged = text; });
    // The literal is split after \x9b because the 2 that follows would be read as another hex
    // digit.
    Log::Warning("Test", "{} left after {} s",
                 "수달\x1b[2J\r\x7f\xc2\x9b"
                 "2J é\n12:00:00 I Shop: sold",
                 2.5);
    Log::SetListener(before);
    EXPECT_EQ(logged, "수달?[2J???2J é\n    12:00:00 I Shop: sold left after 2.5 s");
}
