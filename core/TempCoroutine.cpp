/*
 * Starts small coroutines on the scene's instance that wait and then make the call.
 */
#include "core/TempCoroutine.h"

void TempCoroutine::FrameDelay(double delay, platform::Callback<void()> call) {
    // The lambda captures nothing: its closure dies with this statement, while the parameters live
    // on in the coroutine's frame through the wait.
    instance()->Run([](double delay, platform::Callback<void()> call) -> platform::Routine {
        co_await platform::Seconds(delay);
        call();
    }(delay, std::move(call)));
}

void TempCoroutine::NextFrame(platform::Callback<void()> call) {
    instance()->Run([](platform::Callback<void()> call) -> platform::Routine {
        co_await platform::NextFrame();
        co_await platform::NextFrame();
        call();
    }(std::move(call)));
}
