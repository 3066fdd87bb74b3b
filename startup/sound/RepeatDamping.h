#pragma once
#include <algorithm>
#include <cstdint>

#include "platform/base/OrderedMap.h"

// Keeps a crowd of equal sounds from drowning the rest: what comes right after another one-shot of its channel is a
// little quieter, and a sound that repeats quickly sinks step by step. Times are in real seconds.
class RepeatDamping {
public:
    float Volume(uint32_t sound, float volume, double now) {
        if (now <= last + 0.1) volume *= 0.8f;
        last = now;

        Repeats& own = sounds[sound];
        if (now <= own.last + 0.2)
            ++own.count;
        else if (now >= own.last + 1)
            own.count = 0;
        else
            --own.count;
        own.count = std::clamp(own.count, 0, 4);
        own.last = now;
        return volume * (1 - 0.2f * float(own.count));
    }

private:
    struct Repeats {
        double last = -1;
        int count = 0;
    };
    double last = -1;
    platform::OrderedMap<uint32_t, Repeats> sounds;
};
