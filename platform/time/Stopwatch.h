/*
 * Keeps real time in two parts: the sum of earlier runs, and the tick at which the present run
 * began.
 */
#pragma once
#include "platform/time/Clock.h"
#include "platform/time/DateTime.h"

namespace platform {

// Adds up the real time between its starts and stops.
class Stopwatch {
public:
    static Stopwatch Started() {
        Stopwatch made;
        made.Start();
        return made;
    }

    void Start() {
        // A second Start keeps the first tick, so the time since then still counts.
        if (!running) startedAt = Clock::RealTicks();
        running = true;
    }
    void Stop() {
        // Taken before running is cleared, or the present run would be lost.
        passed = Elapsed();
        running = false;
    }
    void Reset() { *this = {}; }
    void Restart() { *this = Started(); }

    bool IsRunning() const { return running; }
    TimeSpan Elapsed() const { return running ? passed + TimeSpan{Clock::RealTicks() - startedAt} : passed; }
    double ElapsedSeconds() const { return Elapsed().TotalSeconds(); }

private:
    TimeSpan passed;
    int64_t startedAt = 0;
    bool running = false;
};

}  // namespace platform
