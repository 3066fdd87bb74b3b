#pragma once
#include "platform/base/Callback.h"

namespace platform {

// The way back from other threads: what they post runs on the main thread, in the next frame's network phase.
namespace MainThread {
void Post(Callback<void()> work);
void RunPosted();
}  // namespace MainThread

// Work off the main thread, on as many threads as the machine has cores. It touches only what it was given. Routines
// write `co_await Work([...] { return Decode(bytes); })`, see scene/Answer.h.
namespace Worker {
void Run(Callback<void()> work);
}  // namespace Worker

}  // namespace platform
