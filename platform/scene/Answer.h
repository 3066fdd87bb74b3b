#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "platform/base/MainThread.h"
#include "platform/scene/Routine.h"

namespace platform {

// What a callback will give and a routine waits for:
//
//     Answer<Reply> answer;
//     http.Get(address, [answer](Reply reply) { answer.Give(std::move(reply)); });
//     std::optional<Reply> reply = co_await answer.Wait(10);   // none when the time ran out
//
// Copies share one value. Only the first answer counts. Main thread only.
template <class T>
class Answer {
public:
    void Give(T value) const {
        if (state->value) return;
        state->value.emplace(std::move(value));
        Routines::Wake(state->token);
    }
    bool IsGiven() const { return state->value.has_value(); }

    Task<std::optional<T>> Wait(double timeOut) const {
        Answer self = *this;  // the awaiting side may outlive the object it was asked on
        co_await Arrival{self.state.get(), timeOut};
        co_return std::move(self.state->value);
    }

private:
    struct State {
        std::optional<T> value;
        WaitToken token;
    };
    struct Arrival {
        State* state;
        double timeOut;
        bool await_ready() const { return state->value.has_value(); }
        void await_suspend(std::coroutine_handle<> at) const {
            state->token = Routines::Suspend(at);
            if (timeOut < Until::kForever) Routines::WakeAfter(state->token, timeOut);
        }
        void await_resume() const noexcept {}
    };
    std::shared_ptr<State> state = std::make_shared<State>();
};

// Runs something on another thread and waits for what it answers: `auto rows = co_await Work([bytes] { ... });`
// An error of the work is an error of the routine.
template <class F>
auto Work(F work) -> Task<std::invoke_result_t<F>> {
    using T = std::invoke_result_t<F>;
    struct Outcome {
        std::optional<T> value;
        std::exception_ptr error;
    };
    Answer<std::shared_ptr<Outcome>> answer;
    Worker::Run([work = std::move(work), answer]() mutable {
        auto outcome = std::make_shared<Outcome>();
        try {
            outcome->value.emplace(work());
        } catch (...) {
            outcome->error = std::current_exception();
        }
        MainThread::Post([answer = std::move(answer), outcome] { answer.Give(outcome); });
    });
    auto outcome = co_await answer.Wait(Until::kForever);
    if ((*outcome)->error) std::rethrow_exception((*outcome)->error);
    co_return std::move(*(*outcome)->value);
}

// Waits at most so long for a routine; then stops it and answers none.
template <class T>
Task<std::optional<T>> Within(double timeOut, Task<T> task) {
    Answer<T> answer;
    std::exception_ptr error;
    auto watched = [](Task<T> task, Answer<T> answer, std::exception_ptr* error) -> Routine {
        try {
            answer.Give(co_await std::move(task));
        } catch (...) {
            *error = std::current_exception();
        }
    };
    struct Stopping {
        RoutineHandle handle;
        ~Stopping() { handle.Stop(); }
    } running{Routines::Start(watched(std::move(task), answer, &error), Routines::CurrentHost())};
    co_await Until([&] { return !running.handle.IsRunning(); }, timeOut);
    if (error) std::rethrow_exception(error);
    if (!answer.IsGiven()) co_return std::nullopt;
    co_return co_await answer.Wait(0);
}

// Runs them side by side and answers what they answered, in their order: `co_await All(std::move(tasks))`. Stopping it
// stops them all; the first error is its error.
template <class T>
Task<std::vector<T>> All(std::vector<Task<T>> tasks) {
    std::vector<std::optional<T>> answers(tasks.size());
    std::exception_ptr error;
    auto watched = [](Task<T> task, std::optional<T>& answer, std::exception_ptr& error) -> Routine {
        try {
            answer.emplace(co_await std::move(task));
        } catch (...) {
            if (!error) error = std::current_exception();
        }
    };
    struct Stopping {
        std::vector<RoutineHandle> handles;
        ~Stopping() {
            for (RoutineHandle& handle : handles) handle.Stop();
        }
    } running;
    for (size_t i = 0; i < tasks.size(); ++i)
        running.handles.push_back(
            Routines::Start(watched(std::move(tasks[i]), answers[i], error), Routines::CurrentHost()));
    for (const RoutineHandle& handle : running.handles) {
        co_await Joined{handle};
        if (error) std::rethrow_exception(error);
    }
    std::vector<T> values;
    values.reserve(answers.size());
    for (auto& answer : answers) values.push_back(std::move(*answer));
    co_return values;
}

struct RetryPolicy {
    int attempts;
    double pause;                      // seconds between two attempts
    double timeOut = Until::kForever;  // of one attempt
};

// Tries until a step answers true. A step that takes too long or fails by an error counts as failed.
Task<bool> Retry(RetryPolicy policy, Callback<Task<bool>()> step);

// Lets so many in at once: `auto place = co_await downloads.Enter();` leaves when `place` goes.
class Limiter {
public:
    explicit Limiter(int places) : free(places) {}
    Limiter(const Limiter&) = delete;

    class Place {
    public:
        explicit Place(Limiter* of) : of(of) {}
        Place(Place&& other) noexcept : of(std::exchange(other.of, nullptr)) {}
        ~Place() {
            if (of) of->Leave();
        }

    private:
        Limiter* of;
    };
    Task<Place> Enter();

private:
    void Leave();
    struct Turn {
        std::vector<WaitToken>* queue;
        bool await_ready() const noexcept { return false; }
        void await_suspend(std::coroutine_handle<> at) const { queue->push_back(Routines::Suspend(at)); }
        void await_resume() const noexcept {}
    };
    int free;
    std::vector<WaitToken> queue;
};

}  // namespace platform
