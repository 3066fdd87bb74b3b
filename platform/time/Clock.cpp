/*
 * Takes real, UTC and local time from one replaceable source and derives the game's frame time
 * from it. The tick readings go through Used(), which falls back to the machine's clock while the
 * pointer is null. NextFrame() measures from lastTicks, which Use() must therefore renew along
 * with the source.
 */
#include "platform/time/Clock.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <ctime>

namespace platform {

namespace {

constexpr int64_t kUnixEpochTicks = 621'355'968'000'000'000;
// A frame that took longer (a breakpoint, a sleeping machine) must not throw the world through its walls.
constexpr double kLongestFrame = 1.0 / 3;

template <class Duration>
int64_t Ticks(Duration duration) {
    return std::chrono::duration_cast<std::chrono::duration<int64_t, std::ratio<1, 10'000'000>>>(duration).count();
}

// Goes on while the machine sleeps, as the server's day does.
int64_t SinceBoot() {
    std::timespec now{};
    clock_gettime(CLOCK_BOOTTIME, &now);
    return now.tv_sec * Clock::kTicksPerSecond + now.tv_nsec / 100;
}

class MachineClock final : public ClockSource {
    const int64_t start = SinceBoot();
    int64_t RealTicks() override { return SinceBoot() - start; }
    int64_t UtcTicks() override { return kUnixEpochTicks + Ticks(std::chrono::system_clock::now().time_since_epoch()); }
    int64_t LocalOffsetTicks() override {
        std::time_t now = std::time(nullptr);
        std::tm local{};
        localtime_r(&now, &local);
        return int64_t(local.tm_gmtoff) * Clock::kTicksPerSecond;
    }
};

ClockSource& Machine() {
    static MachineClock clock;
    return clock;
}

std::atomic<ClockSource*> used = nullptr;

ClockSource& Used() {
    ClockSource* source = used.load(std::memory_order_acquire);
    return source ? *source : Machine();
}

}  // namespace

int64_t Clock::RealTicks() { return Used().RealTicks(); }
int64_t Clock::UtcTicks() { return Used().UtcTicks(); }
int64_t Clock::LocalOffsetTicks() { return Used().LocalOffsetTicks(); }

ClockSource* Clock::Use(ClockSource* to) {
    ClockSource* before = used.exchange(to);
    // The new source may count from another zero, and the next delta would otherwise span the gap
    // between the two clocks.
    lastTicks = RealTicks();
    return before;
}

void Clock::NextFrame() {
    int64_t now = RealTicks();
    // A pause of 5 s gives a delta of 1/3 s. The rest is dropped, not caught up later, because
    // lastTicks still moves to now.
    delta = std::clamp(double(now - lastTicks) / kTicksPerSecond, 0.0, kLongestFrame);
    lastTicks = now;
    time += delta;
    ++frame;
}

}  // namespace platform
