#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "platform/base/Bound.h"
#include "platform/base/Log.h"

namespace platform {

// Those who hear of something, in the order in which they came. They end with their owners, and may come and go while
// they are told: that reaches those who stood here when it began, the ones removed meanwhile too.
template <class... A>
class Listeners {
public:
    using Listener = Bound<void(A...)>;

    void Add(Listener listener) {
        list.push_back(std::make_unique<Entry>(std::move(listener), ++changes));
        if (!raising && list.size() >= 2 * sizeAfterTidying) Tidy();
    }
    // The last one that is the same.
    void Remove(const Listener& listener) {
        for (size_t i = list.size(); i-- > 0;) {
            const Entry* last = list[i].get();
            if (last->removed || !last->listener.IsSame(listener)) continue;
            return RemoveIf([last](const Entry& entry) { return &entry == last; });
        }
    }
    void RemoveOwner(const Entity* owner) {
        RemoveIf([owner](const Entry& entry) { return entry.listener.Owner() == owner; });
    }
    void RemoveAll() {
        RemoveIf([](const Entry&) { return true; });
    }

    // An error of one ends it and reaches the caller.
    void Raise(A... values) {
        Each([&](const Listener& listener) { return listener(values...); });
    }
    // An error of one is logged, and the others hear of it all the same.
    void Tell(const char* origin, A... values) {
        Each([&](const Listener& listener) {
            try {
                return listener(values...);
            } catch (const std::exception& error) {
                Log::Error(origin, "a listener failed: {}", error.what());
                return true;
            }
        });
    }

private:
    struct Entry {
        Entry(Listener listener, uint64_t added) : listener(std::move(listener)), added(added) {}
        Listener listener;
        uint64_t added, removed = 0;
    };

    template <class Call>
    void Each(Call call) {
        const uint64_t now = changes;
        const size_t count = list.size();
        struct Raising {
            Listeners& of;
            ~Raising() {
                if (--of.raising == 0 && of.untidy) of.Tidy();
            }
        } whileRaising{*this};
        ++raising;
        for (size_t i = 0; i < count; ++i) {
            const Entry& entry = *list[i];
            if (entry.added > now || (entry.removed && entry.removed <= now)) continue;
            if (!call(entry.listener)) untidy = true;
        }
    }
    template <class Condition>
    void RemoveIf(Condition condition) {
        for (const auto& entry : list)
            if (!entry->removed && condition(*entry)) {
                entry->removed = ++changes;
                untidy = true;
            }
        if (untidy && !raising) Tidy();
    }
    void Tidy() {
        std::vector<std::unique_ptr<Entry>> gone;  // what they held may add and remove some as it ends
        size_t kept = 0;
        for (auto& entry : list) {
            if (entry->removed || !entry->listener.IsAlive())
                gone.push_back(std::move(entry));
            else
                list[kept++].swap(entry);
        }
        list.resize(kept);
        sizeAfterTidying = kept + 8;
        untidy = false;
    }

    std::vector<std::unique_ptr<Entry>> list;
    uint64_t changes = 0;
    size_t sizeAfterTidying = 8;
    int raising = 0;
    bool untidy = false;
};

}  // namespace platform
