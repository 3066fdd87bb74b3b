#pragma once
#include <chrono>
#include <thread>

#include "platform/scene/TestWorld.h"

namespace platform {

// Frames for as long as other threads or a server need, until it is done. Answers whether it was within 20 s.
template <class F>
bool PlayUntil(TestWorld& world, F isDone) {
    const auto late = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!isDone() && std::chrono::steady_clock::now() < late) {
        world.Frame();
        std::this_thread::sleep_for(std::chrono::microseconds(200));
    }
    return isDone();
}

}  // namespace platform
