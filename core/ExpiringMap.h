#pragma once
#include "platform/base/OrderedMap.h"
#include "platform/time/Clock.h"

// Keys that hold for some seconds of game time: attackers, excluded targets, who was hurt lately.
template <class K>
class ExpiringMap {
public:
    void Set(const K& key, double seconds) { ends.Set(key, platform::Clock::Time() + seconds); }
    bool Has(const K& key) const { return Left(key) > 0; }
    double Left(const K& key) const { return ends.Get(key, 0) - platform::Clock::Time(); }
    int Count() const { return ends.Count(); }  // also those whose time is over, until they are taken out
    bool IsEmpty() const { return ends.IsEmpty(); }
    void Remove(const K& key) { ends.Remove(key); }
    void Clear() { ends.Clear(); }

    // Takes out all whose time is over, and calls with each.
    template <class F>
    void Expire(F call) {
        for (const auto& [key, end] : ends) {
            if (end > platform::Clock::Time()) continue;
            const K over = key;
            ends.Remove(over);
            call(over);
        }
    }
    void Expire() {
        Expire([](const K&) {});
    }

private:
    platform::OrderedMap<K, double> ends;
};
