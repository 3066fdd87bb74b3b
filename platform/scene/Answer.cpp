/*
 * Retry repeats a step, each time under Within, until it answers true; Limiter hands out places in
 * the order they were asked for.
 */
#include "platform/scene/Answer.h"

#include "platform/base/Log.h"

namespace platform {

Task<bool> Retry(RetryPolicy policy, Callback<Task<bool>()> step) {
    for (int attempt = 1;; ++attempt) {
        try {
            auto done = co_await Within(policy.timeOut, step());
            if (done.value_or(false)) co_return true;
        } catch (const std::exception& error) {
            Log::Warning("Retry", "attempt {} of {} failed: {}", attempt, policy.attempts, error.what());
        }
        // A false answer, a time-out and an error all end up here; the last failure returns
        // without another pause.
        if (attempt >= policy.attempts) co_return false;
        co_await Seconds(policy.pause);
    }
}

Task<Limiter::Place> Limiter::Enter() {
    if (free > 0)
        --free;
    else
        co_await Turn{&queue};
    co_return Place(this);
}

void Limiter::Leave() {
    // Who was stopped while waiting no longer answers to its turn.
    while (!queue.empty()) {
        WaitToken next = queue.front();
        queue.erase(queue.begin());
        if (!Routines::IsWaiting(next)) continue;
        // The place passes straight to the woken routine: free stays 0, so no newcomer can take it
        // first.
        Routines::Wake(next);
        return;
    }
    ++free;
}

}  // namespace platform
