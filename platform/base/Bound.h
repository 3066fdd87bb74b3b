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
        : owner(owner), identity(IdentityOf<std::decay_t<F>>(function)), function(std::forward<F>(function)) {}

    bool IsAlive() const { return function && owner; }
    Entity* Owner() const { return owner.Get(); }

    // The same lambda of the same owner, holding nothing or the same pointers. One that holds other things, such as
    // texts, may be the same as no other.
    bool IsSame(const Bound& other) const { return owner == other.owner && identity == other.identity; }

    // Answers whether it ran.
    bool operator()(A... values) const {
        if (!IsAlive()) return false;
        function(std::forward<A>(values)...);
        return true;
    }

private:
    template <class F>
    static uint64_t IdentityOf(const F& function) {
        static const char type = 0;
        uint64_t identity = reinterpret_cast<uintptr_t>(&type);
        if constexpr (std::has_unique_object_representations_v<F>) {
            const auto* bytes = reinterpret_cast<const unsigned char*>(&function);
            for (size_t i = 0; i < sizeof function; ++i) identity = (identity ^ bytes[i]) * 0x100000001B3u;
        } else if constexpr (!std::is_empty_v<F>) {
            static uint64_t count = 0;
            identity += ++count * 0x9E3779B97F4A7C15u;
        }
        return identity;
    }

    Ref<Entity> owner;
    uint64_t identity = 0;
    Callback<void(A...)> function;
};

// A method as a callback that can be named again, to remove it: {this, Method<&UIMailPanel::OnMail>(this)}.
template <auto member, class T>
auto Method(T* self) {
    return [self](auto&&... values) { (self->*member)(std::forward<decltype(values)>(values)...); };
}

}  // namespace platform
