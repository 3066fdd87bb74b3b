#pragma once
#include "platform/base/Callback.h"
#include "platform/base/Ref.h"

namespace platform {

template <class Signature>
class Bound;

// What events, timers and requests keep: a callback with the object it works for, written {this, lambda}.
// Once the owner is gone the callback is never run again.
template <class... A>
class Bound<void(A...)> {
public:
    Bound() = default;

    template <class Owner, class F>
    Bound(Owner* owner, F&& function)
        : owner(owner), function(std::forward<F>(function)), identity(&identityOf<std::decay_t<F>>) {}

    bool IsAlive() const { return function && owner; }
    Entity* Owner() const { return owner.Get(); }

    // The same lambda of the same owner, wherever it was written down again.
    bool IsSame(const Bound& other) const { return owner == other.owner && identity == other.identity; }

    // Answers whether it ran.
    bool operator()(A... values) const {
        if (!IsAlive()) return false;
        function(std::forward<A>(values)...);
        return true;
    }

private:
    template <class F>
    static inline const char identityOf = 0;

    Ref<Entity> owner;
    Callback<void(A...)> function;
    const void* identity = nullptr;
};

// A method as a callback that can be named again, to remove it: {this, Method<&UIMailPanel::OnMail>(this)}.
template <auto member, class T>
auto Method(T* self) {
    return [self](auto&&... values) { (self->*member)(std::forward<decltype(values)>(values)...); };
}

}  // namespace platform
