/*
 * Calls a chain of listeners in the order they were added, and survives what they do to the chain
 * meanwhile. The chain counts as one user of an entry and each running call as another through
 * Hold, so an entry is deleted only when the last of them lets go. A listener added during a call
 * is still reached by it, unless the chain was cleared in between.
 */
#pragma once
#include "platform/base/Callback.h"

namespace ui {

// The listeners of a widget. A listener may replace itself, add others or destroy the widget while it runs.
template <class... A>
class Event {
public:
    using Listener = platform::Callback<void(A...)>;

    Event() = default;
    Event(const Event&) = delete;
    Event& operator=(const Event&) = delete;
    ~Event() { Clear(); }

    void Set(Listener listener) {
        Clear();
        Add(std::move(listener));
    }
    void Add(Listener listener) {
        if (!listener) return;
        Entry** end = &first;
        while (*end) end = &(*end)->next;
        *end = new Entry{std::move(listener)};
    }
    void Clear() {
        while (Entry* entry = first) {
            first = entry->next;
            entry->next = nullptr;  // who runs it now stops after it
            Drop(entry);
        }
    }
    bool IsEmpty() const { return !first; }

    void operator()(A... values) const {
        Hold at(first);
        while (at.entry) {
            at.entry->call(values...);
            // The next entry is held before the old one is dropped, so the link is read while its
            // owner still lives.
            at = Hold(at.entry->next);
        }
    }

private:
    struct Entry {
        Listener call;
        Entry* next = nullptr;
        int users = 1;
    };
    struct Hold {
        explicit Hold(Entry* entry) : entry(entry) {
            if (entry) ++entry->users;
        }
        Hold& operator=(Hold&& other) noexcept {
            std::swap(entry, other.entry);
            return *this;
        }
        ~Hold() {
            if (entry) Drop(entry);
        }
        Entry* entry;
    };
    static void Drop(Entry* entry) {
        if (--entry->users == 0) delete entry;
    }
    Entry* first = nullptr;
};

}  // namespace ui
