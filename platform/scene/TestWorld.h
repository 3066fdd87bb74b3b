/*
 * Puts a hand-driven clock in place for as long as the object lives and resets the frame loop at
 * both ends.
 */
#pragma once
#include "platform/scene/FrameLoop.h"
#include "platform/time/Clock.h"

namespace platform {

// An empty world with its own time, for one test.
class TestWorld {
public:
    TestWorld() {
        FrameLoop::Reset();
        before = Clock::Use(&clock);
    }
    ~TestWorld() {
        FrameLoop::Reset();
        Clock::Use(before);
    }
    void Frame(double seconds = Clock::kFixedStep) {
        clock.Advance(seconds);
        FrameLoop::Run();
    }
    void Play(double seconds, double frame = Clock::kFixedStep) {
        // Half a frame less absorbs rounding: 0.9 s in frames of 0.3 stops at 0.75, after three.
        for (double until = Clock::Time() + seconds - frame / 2; Clock::Time() < until;) Frame(frame);
    }

    ManualClock clock;

private:
    ClockSource* before;
};

}  // namespace platform
