/*
 * Keeps the latest log lines in memory and, on a fatal signal, writes the signal's name, a
 * backtrace and those lines to a file. WriteCrashReports comes first: it stores the path, hooks
 * Remember into the log and installs Report as the handler. From then on Remember fills the ring
 * of lines, which Report reads when the program crashes.
 */
#include "startup/platform/CrashReport.h"

#include <execinfo.h>
#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <atomic>
#include <csignal>
#include <cstring>

#include "platform/base/Log.h"

// Nothing here may allocate or lock once the program has crashed, so all of it lies ready in fixed places.
namespace {

constexpr int kSignals[] = {SIGSEGV, SIGBUS, SIGFPE, SIGILL, SIGABRT};
struct sigaction before[std::size(kSignals)];
char reportPath[4096];

struct Line {
    char text[240];
    std::atomic<size_t> length = 0;
};
Line lines[64];
std::atomic<unsigned> nextLine = 0;
platform::Log::Listener nextListener = nullptr;

void Remember(platform::LogLevel level, const char* origin, std::string_view text) {
    Line& line = lines[nextLine++ % std::size(lines)];
    // Zero until the copy is done, so a crash in between skips this slot instead of printing half
    // a line.
    line.length = 0;
    size_t length = 0;
    for (std::string_view part : {std::string_view(origin), std::string_view(": "), text, std::string_view("\n")}) {
        // Parts before the line break leave one byte free for it. After "Device: " with 8 bytes, a
        // text of 300 is cut to 240 - 8 - 1 = 231, and the break takes the last byte.
        const size_t fits = std::min(part.size(), sizeof line.text - length - (part == "\n" ? 0 : 1));
        std::memcpy(line.text + length, part.data(), fits);
        length += fits;
    }
    line.length = length;
    if (nextListener) nextListener(level, origin, text);
}

void Put(int file, const char* text, size_t length) {
    while (length > 0) {
        const ssize_t written = write(file, text, length);
        if (written <= 0) return;
        text += written;
        length -= size_t(written);
    }
}

void Report(int signal) {
    const int file = open(reportPath, O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC, 0600);
    if (file >= 0) {
        const char* name = sigabbrev_np(signal);
        Put(file, "Crashed: ", 9);
        Put(file, name, std::strlen(name));
        Put(file, "\n\n", 2);
        void* frames[64];
        backtrace_symbols_fd(frames, backtrace(frames, std::size(frames)), file);
        Put(file, "\n", 1);
        for (unsigned i = 0; i < std::size(lines); ++i) {
            // The slot to be filled next holds the oldest line: after 70 lines that is 70 % 64 =
            // 6. Unused slots have length 0 and print nothing.
            const Line& line = lines[(nextLine + i) % std::size(lines)];
            Put(file, line.text, line.length);
        }
        close(file);
    }
    // Returning repeats the fault, and whoever listened before us deals with it.
    for (size_t i = 0; i < std::size(kSignals); ++i) sigaction(kSignals[i], &before[i], nullptr);
}

}  // namespace

void WriteCrashReports(const std::string& path) {
    if (path.size() >= sizeof reportPath) return;
    const bool isFirst = reportPath[0] == 0;
    std::strcpy(reportPath, path.c_str());
    // A later call only changes the path. Hooking in again would make Remember its own next
    // listener and store Report in before, so both would repeat without end.
    if (!isFirst) return;
    void* frame;
    backtrace(&frame, 1);  // loads what it needs
    nextListener = platform::Log::SetListener(Remember);
    struct sigaction action = {};
    action.sa_handler = Report;
    for (size_t i = 0; i < std::size(kSignals); ++i) sigaction(kSignals[i], &action, &before[i]);
}
