/*
 * Reads the memory use of the process and of the machine, and tells listeners when the machine
 * runs short. Look is hooked to the end of the frame but reads the kernel's figures only about
 * every five seconds, and keeps in isLow whether the shortage was already told.
 */
#include "platform/usage/Usage.h"

#include <malloc.h>
#include <unistd.h>

#include <charconv>
#include <fstream>

#include "platform/scene/FrameLoop.h"
#include "platform/time/Clock.h"

namespace platform {

namespace {

// "MemTotal:       24098532 kB"
int64_t ReadEntry(std::string_view file, std::string_view name) {
    size_t at = file.find(name);
    if (at == file.npos) return 0;
    at = file.find_first_of("0123456789", at);
    int64_t kilobytes = 0;
    if (at != file.npos) std::from_chars(file.data() + at, file.data() + file.size(), kilobytes);
    return kilobytes * 1024;
}

std::string ReadKernelFile(const char* path) {
    std::ifstream file(path);
    // Read to the end of the stream, as files under /proc report no size. One that does not open
    // gives an empty text.
    return {std::istreambuf_iterator<char>(file), {}};
}

Bind readMemory{ReadSystemMemory, [] {
                    const std::string file = ReadKernelFile("/proc/meminfo");
                    return SystemMemory{ReadEntry(file, "MemAvailable:"), ReadEntry(file, "MemTotal:")};
                }};

Listeners<>& Worried() {
    static auto& listeners = *new Listeners<>;
    return listeners;
}
bool isLow = false;
int64_t nextLook = 0;

void Look() {
    constexpr int64_t kEvery = 5 * Clock::kTicksPerSecond;
    constexpr int kLow = 5, kPlenty = 10;  // percent of all
    const int64_t now = Clock::RealTicks();
    // After the clock is set back, the next look may lie more than five seconds ahead; then it
    // happens at once.
    if (now < nextLook && nextLook - now <= kEvery) return;
    nextLook = now + kEvery;
    const SystemMemory memory = ReadSystemMemory();
    // Two limits prevent repeats: told under 5 percent, it stays low at 7 and is told again only
    // after reaching 10. If nothing could be read, 0 >= 0 counts as plenty.
    if (memory.available * 100 >= memory.total * (isLow ? kPlenty : kLow)) {
        isLow = false;
    } else if (!isLow) {
        isLow = true;
        Worried().Tell("LowMemory");
    }
}

FrameHook hook(Phase::EndOfFrame, "LowMemory", Look);

}  // namespace

Usage Usage::Now() {
    const auto heap = mallinfo2();
    const std::string pages = ReadKernelFile("/proc/self/statm");  // all, then those in memory
    int64_t resident = 0;
    if (const size_t second = pages.find(' '); second != pages.npos)
        std::from_chars(pages.data() + second + 1, pages.data() + pages.size(), resident);
    // Blocks mapped on their own lie outside the arena, so hblkhd goes into both sums. The
    // resident figure is in pages until multiplied here.
    return {int64_t(heap.uordblks + heap.hblkhd), int64_t(heap.arena + heap.hblkhd), resident * sysconf(_SC_PAGESIZE)};
}

void LowMemory::Listen(Bound<void()> listener) { Worried().Add(std::move(listener)); }

}  // namespace platform
