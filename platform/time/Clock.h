#pragma once
#include <cstdint>

namespace platform {

// Where all time comes from. A test puts in a ManualClock and runs an hour in a second.
class ClockSource {
public:
    virtual ~ClockSource() = default;
    virtual int64_t RealTicks() = 0;         // 100 ns units since the program started, never backwards
    virtual int64_t UtcTicks() = 0;          // 100 ns units since the start of year 1
    virtual int64_t LocalOffsetTicks() = 0;  // what local time is ahead of UTC
};

class ManualClock final : public ClockSource {
public:
    void Advance(double seconds) { ticks += int64_t(seconds * 1e7 + 0.5); }
    int64_t RealTicks() override { return ticks; }
    int64_t UtcTicks() override { return utcAtStart + ticks; }
    int64_t LocalOffsetTicks() override { return localOffset; }

    int64_t utcAtStart = 638'396'640'000'000'000;  // 2024-01-01, a Monday
    int64_t localOffset = 0;

private:
    int64_t ticks = 0;
};

class Clock {
public:
    static constexpr double kFixedStep = 0.02;
    static constexpr int64_t kTicksPerSecond = 10'000'000;

    static double Time() { return time; }      // game time of this frame, in seconds
    static double Delta() { return delta; }    // since the last frame, at most a third of a second
    static uint64_t Frame() { return frame; }  // frames since the start
    static double RealSeconds() { return double(RealTicks()) / kTicksPerSecond; }  // now, not this frame's
    static int64_t RealTicks();
    static int64_t UtcTicks();
    static int64_t LocalOffsetTicks();

    // Null brings back the machine's clock. Answers the one used before.
    static ClockSource* Use(ClockSource* to);

private:
    friend class FrameLoop;
    static void NextFrame();
    static inline double time = 0, delta = 0;
    static inline uint64_t frame = 0;
    static inline int64_t lastTicks = 0;
};

}  // namespace platform
