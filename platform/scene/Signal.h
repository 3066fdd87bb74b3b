#pragma once
#include <utility>
#include <vector>

#include "platform/scene/Routine.h"

namespace platform {

// Something that happens once, for which any number of routines wait: `co_await loaded.Wait();`
// It must outlive their waiting.
class Signal {
public:
    bool IsGiven() const { return given; }
    void Give() {
        given = true;
        for (WaitToken token : std::exchange(waiting, {})) Routines::Wake(token);
    }

    struct Arrival {
        Signal& signal;
        bool await_ready() const { return signal.given; }
        void await_suspend(std::coroutine_handle<> at) const { signal.waiting.push_back(Routines::Suspend(at)); }
        void await_resume() const noexcept {}
    };
    Arrival Wait() { return {*this}; }

private:
    bool given = false;
    std::vector<WaitToken> waiting;
};

}  // namespace platform
