#pragma once
#include <type_traits>
#include <typeinfo>

#include "platform/base/Listeners.h"

namespace detail {

// The listeners of one event name with one shape of arguments.
class EventTable {
public:
    virtual ~EventTable() = default;
    virtual void RemoveAll() = 0;
};

using MakeTable = EventTable* (*)();
EventTable& FindTable(const char* name, const std::type_info& shape, bool survivesReset, MakeTable make);

template <class... A>
class Listeners final : public EventTable, public platform::Listeners<const A&...> {
public:
    void RemoveAll() override { platform::Listeners<const A&...>::RemoveAll(); }
};

}  // namespace detail

// An event's name with the shape of its arguments, declared once, in the lowest folder that raises or hears it:
//
//     namespace events { inline const Event<uint64_t> PartyMemberUpdate{"PartyMemberUpdate"}; }
//
// Shapes of one name don't hear each other. An argument that may be empty is a std::optional.
template <class... A>
class Event {
public:
    explicit Event(const char* name)
        : name(name),
          listeners(static_cast<detail::Listeners<A...>&>(
              detail::FindTable(name, typeid(void (*)(A...)), std::is_same_v<void(A...), void(uint64_t)>,
                                []() -> detail::EventTable* { return new detail::Listeners<A...>; }))) {}
    const char* Name() const { return name; }

private:
    friend class EventListner;
    const char* name;
    detail::Listeners<A...>& listeners;
};

// The application's event bus. A raise runs every listener of the event, in the order of registration, before it
// returns; an error in one ends the raise and reaches the code that raised it. Listeners end with their owners.
class EventListner {
public:
    template <class... A>
    static void TriggerEvent(const Event<A...>& event, const std::type_identity_t<A>&... values) {
        event.listeners.Raise(values...);
    }
    template <class... A>
    static void RegisterListner(const Event<A...>& event,
                                std::type_identity_t<platform::Bound<void(const A&...)>> callback) {
        // Only callbacks without arguments may stand here twice.
        if constexpr (sizeof...(A) > 0) event.listeners.Remove(callback);
        event.listeners.Add(std::move(callback));
    }
    // One callback, written as it was registered.
    template <class... A>
    static void RemoveEvent(const Event<A...>& event,
                            const std::type_identity_t<platform::Bound<void(const A&...)>>& callback) {
        event.listeners.Remove(callback);
    }
    // All of an owner's.
    template <class... A>
    static void RemoveEvent(const Event<A...>& event, const platform::Entity* owner) {
        event.listeners.RemoveOwner(owner);
    }
    template <class... A>
    static void RemoveAll(const Event<A...>& event) {
        event.listeners.RemoveAll();
    }
    // Every listener goes, except those of events with a single 64-bit value.
    static void Reset();
    // For managers that outlive it: they register again here.
    static void AfterReset(platform::Bound<void()> callback);
};
