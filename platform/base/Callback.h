/*
 * Holds one callable of any fitting type behind two function pointers: call runs it, manage moves
 * or destroys it. The constructor picks both to suit the callable and puts it in store or on the
 * heap, so the other methods need not know which. Both pointers are null when empty, and a move
 * leaves its source empty.
 */
#pragma once
#include <cstddef>
#include <new>
#include <type_traits>
#include <utility>

namespace platform {

template <class Signature>
class Callback;

// A callable held by value, move only. Stands in for std::function, whose header every file would pay for.
template <class R, class... A>
class Callback<R(A...)> {
public:
    Callback() = default;
    Callback(std::nullptr_t) {}

    template <class F>
    requires(!std::is_same_v<std::decay_t<F>, Callback> && std::is_invocable_r_v<R, std::decay_t<F>&, A...>)
        Callback(F&& function) {
        using Held = std::decay_t<F>;
        // With 8-byte pointers a lambda that captures four of them, 32 bytes, stays in store; a
        // fifth sends it to the heap.
        if constexpr (sizeof(Held) <= sizeof store && alignof(Held) <= alignof(void*)) {
            new (store) Held(std::forward<F>(function));
            call = [](void* at, A... values) -> R { return (*static_cast<Held*>(at))(std::forward<A>(values)...); };
            manage = [](void* from, void* to) {
                if (to) new (to) Held(std::move(*static_cast<Held*>(from)));
                static_cast<Held*>(from)->~Held();
            };
        } else {
            *reinterpret_cast<Held**>(store) = new Held(std::forward<F>(function));
            call = [](void* at, A... values) -> R { return (**static_cast<Held**>(at))(std::forward<A>(values)...); };
            // A heap callable stays where it is when moved; only its address changes hands.
            manage = [](void* from, void* to) {
                if (to)
                    *static_cast<Held**>(to) = *static_cast<Held**>(from);
                else
                    delete *static_cast<Held**>(from);
            };
        }
    }

    Callback(Callback&& other) noexcept { Take(other); }
    Callback& operator=(Callback&& other) noexcept {
        if (this != &other) {
            Reset();
            Take(other);
        }
        return *this;
    }
    ~Callback() { Reset(); }

    void Reset() {
        // manage is cleared first, so a Reset reached from the callable's own destructor cannot
        // destroy it twice.
        if (auto drop = std::exchange(manage, nullptr)) drop(store, nullptr);
        call = nullptr;
    }

    explicit operator bool() const { return call != nullptr; }
    // Must not be called when empty, as call is null then.
    R operator()(A... values) const { return call(store, std::forward<A>(values)...); }

private:
    // Expects this one to be empty, since store is overwritten without destroying what it held.
    void Take(Callback& other) {
        if (other.manage) other.manage(other.store, store);
        call = std::exchange(other.call, nullptr);
        manage = std::exchange(other.manage, nullptr);
    }

    alignas(void*) mutable unsigned char store[4 * sizeof(void*)];
    R (*call)(void*, A...) = nullptr;
    void (*manage)(void* from, void* to) = nullptr;  // moves to a place, or destroys when there is none
};

}  // namespace platform
