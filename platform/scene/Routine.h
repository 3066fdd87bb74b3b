#pragma once
#include <coroutine>
#include <exception>
#include <optional>
#include <string_view>

#include "platform/base/Callback.h"

namespace platform {

class Component;

template <class T = void>
class Task;

// A piece of work that waits across frames, on the main thread:
//
//     Routine UIMailPanel::Claim() {
//         co_await Seconds(0.5);
//         auto answer = co_await Ask(...);
//     }
//
// A component starts it with Run(Claim()); the first step runs inside that call. A routine may await another one, and
// stopping it stops what it awaits. Task<T> is a routine that answers a value to the one that awaits it.
using Routine = Task<>;

// Names one wait of one routine. It goes stale when that wait ends, so waking twice or too late is harmless.
struct WaitToken {
    uint32_t routine = ~0u;
    uint32_t serial = 0;
};

// What a started routine is known by. Harmless when it has ended.
class RoutineHandle {
public:
    RoutineHandle() = default;
    bool IsRunning() const;
    void Stop();

private:
    friend class Routines;
    friend struct Joined;
    uint32_t routine = ~0u;
    uint32_t started = 0;
};

class Routines {
public:
    // Without a host it runs until it ends. Components use their own Run.
    static RoutineHandle Start(Routine routine, Component* host = nullptr, std::string_view name = {},
                               bool runsWhileHidden = false);
    static void StopAll(Component* host, bool alsoWhileHidden = true);
    static void Stop(Component* host, std::string_view name);
    static bool IsRunning(const Component* host, std::string_view name);
    static Component* CurrentHost();
    static int Count();
    static void Clear();  // stops all that are left, ownerless ones too

    // For what a routine can wait for: remember the routine that runs now, wake it later.
    static WaitToken Suspend(std::coroutine_handle<> at);
    static void Wake(WaitToken token);
    static void WakeAfter(WaitToken token, double seconds);  // game time
    static bool IsWaiting(WaitToken token);

private:
    friend class FrameLoop;
    friend class RoutineHandle;
    friend struct Joined;
    static void RunFrame();
    static void RunFixed();
    static void RunEndOfFrame();
};

// ---- what a routine can wait for

struct NextFrame {
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<> at) const;
    void await_resume() const noexcept {}
};

struct FixedStep {
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<> at) const;
    void await_resume() const noexcept {}
};

struct EndOfFrame {
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<> at) const;
    void await_resume() const noexcept {}
};

// Game time. 0 still means a later frame.
struct Seconds {
    double seconds;
    explicit Seconds(double seconds) : seconds(seconds) {}
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<> at) const;
    void await_resume() const noexcept {}
};

// Waits until the condition holds, asked once a frame; costs no frame when it already does. Answers false when the time
// ran out first: `if (!co_await Until([&] { return loaded; }, 10)) ...`
class Until {
public:
    static constexpr double kForever = 1e18;
    explicit Until(Callback<bool()> condition, double timeOut = kForever)
        : condition(std::move(condition)), timeOut(timeOut) {}
    bool await_ready() { return held = condition(); }
    void await_suspend(std::coroutine_handle<> at);
    bool await_resume() const;

private:
    friend class Routines;
    bool Poll(double now);  // whether the wait is over
    Callback<bool()> condition;
    double timeOut, deadline = 0;
    bool held = false;
    std::exception_ptr error;
};

// Waits for the end of a routine that was started on its own: co_await Joined{handle}.
struct Joined {
    RoutineHandle handle;
    bool await_ready() const { return !handle.IsRunning(); }
    void await_suspend(std::coroutine_handle<> at) const;
    void await_resume() const noexcept {}
};

// ---- the coroutine type itself

namespace detail {

struct PromiseBase {
    std::coroutine_handle<> waiter;
    std::exception_ptr error;

    std::suspend_always initial_suspend() noexcept { return {}; }
    struct BackToWaiter {
        bool await_ready() noexcept { return false; }
        template <class P>
        std::coroutine_handle<> await_suspend(std::coroutine_handle<P> done) noexcept {
            return done.promise().waiter ? done.promise().waiter : std::noop_coroutine();
        }
        void await_resume() noexcept {}
    };
    BackToWaiter final_suspend() noexcept { return {}; }
    void unhandled_exception() { error = std::current_exception(); }
};

template <class T>
struct Promise : PromiseBase {
    std::optional<T> value;
    Task<T> get_return_object();
    template <class V>
    void return_value(V&& v) {
        value.emplace(std::forward<V>(v));
    }
    T Take() { return std::move(*value); }
};

template <>
struct Promise<void> : PromiseBase {
    Task<void> get_return_object();
    void return_void() {}
    void Take() {}
};

}  // namespace detail

template <class T>
class [[nodiscard]] Task {
public:
    using promise_type = detail::Promise<T>;
    explicit Task(std::coroutine_handle<promise_type> handle) : handle(handle) {}
    Task(Task&& other) noexcept : handle(std::exchange(other.handle, {})) {}
    Task& operator=(Task&& other) noexcept {
        std::swap(handle, other.handle);
        return *this;
    }
    ~Task() {
        if (handle) handle.destroy();
    }

    bool await_ready() const noexcept { return false; }
    std::coroutine_handle<> await_suspend(std::coroutine_handle<> at) noexcept {
        handle.promise().waiter = at;
        return handle;
    }
    T await_resume() {
        if (handle.promise().error) std::rethrow_exception(handle.promise().error);
        return handle.promise().Take();
    }

private:
    friend class Routines;
    std::coroutine_handle<promise_type> handle;
};

namespace detail {
template <class T>
Task<T> Promise<T>::get_return_object() {
    return Task<T>{std::coroutine_handle<Promise>::from_promise(*this)};
}
inline Task<void> Promise<void>::get_return_object() {
    return Task<void>{std::coroutine_handle<Promise>::from_promise(*this)};
}
}  // namespace detail

}  // namespace platform
